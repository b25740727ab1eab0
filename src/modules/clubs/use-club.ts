import { clubDetail, clubUpdate, clubUserRole } from '@/api/api-list'
import { accepted, asCustomer, submitted } from '@/common/action'
import { useRecord } from '@/common/loading'
import { code } from '@/common/values'
import type { Code } from '@/store/types'
import { updateOf, type ClubUpdate } from './update'

/** A club that its leader changes. Nothing can be saved before it has loaded. */
export function useClub(club_id: Code = '') {
  const club = useRecord(() => clubDetail({ club_id }))

  /**
   * Each change sends the whole club. It is asked for anew, or an old copy would undo what another
   * screen or another leader has changed meanwhile. The record's own loads give way to newer ones, which
   * would call off the change when the customer comes back to the app.
   */
  async function save(changes: Partial<ClubUpdate>) {
    await submitted(async () => {
      const newest = accepted(await clubDetail({ club_id }))
      return clubUpdate({ ...updateOf(newest), club_id, ...changes })
    }, '保存中...')
  }
  return { club, save }
}

/** The customer's own role in a club. */
export const useOwnRole = (club_id: Code) =>
  useRecord(
    asCustomer(() => clubUserRole({ club_id })),
    { read: data => code(data?.role) },
  )
