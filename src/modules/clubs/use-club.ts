import { clubDetail, clubUpdate, clubUserRole } from '@/api/api-list'
import { unasked, type ApiReply, type PostOptions } from '@/api/service'
import { accepted, asCustomer, submitted } from '@/common/action'
import { changing, onChanged } from '@/common/changes'
import { useRecord } from '@/common/loading'
import type { Picture } from '@/common/pictures'
import { code, same } from '@/common/values'
import { stayDuring } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import type { Terms } from './terms'
import { updateOf, type ClubUpdate } from './update'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What a screen is changing of a club, kept for a reload. */
    clubDraft: {
      of: string
      name?: string
      intro?: string
      tags?: readonly string[]
      terms?: Terms
      wall?: Picture[]
    }
  }
}

/** Something about a club, which is read again after each change of that club. */
export function useOfClub<Data, T = Data>(
  club_id: Code,
  ask: (fields: { club_id: Code }, options?: PostOptions) => Promise<ApiReply<Data>>,
  read?: (data: Data) => T,
) {
  const record = useRecord((options?: PostOptions) => ask({ club_id }, options), { read })
  onChanged('club', id => same(id, club_id) && record.load(unasked))
  return record
}

export const useClub = (club_id: Code) => useOfClub(club_id, clubDetail)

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
