import { clubDetail, clubUpdate, clubUserRole } from '@/api/api-list'
import { asNow, type ApiReply } from '@/api/service'
import { accepted, asCustomer, submitted } from '@/common/action'
import { changing, settled } from '@/common/changes'
import { useRecord } from '@/common/loading'
import type { Picture } from '@/common/pictures'
import { code } from '@/common/values'
import { stayDuring } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { updateOf, type ClubUpdate } from './update'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What is being changed of a club. */
    clubCorrections: Record<
      string,
      { name?: string; intro?: string; tags?: readonly string[]; wall?: Picture[] }
    >
  }
}

/** Something about a club, which is read again after each change of that club. */
export const useOfClub = <Data, T = Data>(
  id: Code,
  ask: (fields: { club_id: Code }) => Promise<ApiReply<Data>>,
  read?: (data: Data) => T,
) =>
  useRecord(() => ask({ club_id: id }), {
    read,
    of: { kind: 'club', id },
  })

/** The club. A form that began with what is being changed would bring it back. */
export const useClub = (club_id: Code) =>
  useOfClub(club_id, async fields => {
    const send = asNow()
    await settled('club')
    return send(() => clubDetail(fields))
  })

/** The customer's own role in a club. */
export const useOwnRole = (club_id: Code) =>
  useOfClub(club_id, asCustomer(clubUserRole), data => code(data?.role))

/**
 * Changes a club. Each change sends the whole of it, which is asked for anew, or an old copy would undo
 * what another leader has changed meanwhile.
 */
export async function saveClub(club_id: Code, changes: Partial<ClubUpdate>) {
  const update = async () => {
    const newest = accepted(await clubDetail({ club_id }))
    return clubUpdate({ ...updateOf(newest), club_id, ...changes })
  }
  await stayDuring(() =>
    submitted(() => changing({ kind: 'club', id: club_id }, update()), '保存中...'),
  )
}
