import { clubDetail, clubUpdate, clubUserRole } from '@/api/api-list'
import { after, unasked, type ApiReply } from '@/api/service'
import { accepted, asCustomer, pause, submitted } from '@/common/action'
import { changing, settled } from '@/common/changes'
import { dataOf, unlessEnded, useRecord } from '@/common/loading'
import type { Picture } from '@/common/pictures'
import { code } from '@/common/values'
import { stayDuring } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import type { Terms } from './terms'
import { updateOf, type ClubUpdate } from './update'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What is being changed of a club. */
    clubCorrections: Record<
      string,
      {
        name?: string
        intro?: string
        tags?: readonly string[]
        wall?: Picture[]
        terms?: Terms
      }
    >
  }
}

/** Something about a club, which is read again after each change of one. */
export const useOfClub = <Data, T = Data>(
  id: Code,
  ask: (fields: { club_id: Code }) => Promise<ApiReply<Data>>,
  read?: (data: Data) => T,
) =>
  useRecord(() => ask({ club_id: id }), {
    read,
    of: { kind: 'club' },
  })

/** The club. A form that began with what is being changed would bring it back. */
export const useClub = (club_id: Code) =>
  useRecord(
    after(
      () => settled('club'),
      () => clubDetail({ club_id }),
    ),
    { of: { kind: 'club', id: club_id } },
  )

/** The customer's own role in a club. */
export const useOwnRole = (club_id: Code) =>
  useOfClub(club_id, asCustomer(clubUserRole), data => code(data?.role))

/**
 * Changes a club. Each change sends the whole of it, which is asked for anew, or an old copy would undo
 * what another leader has changed meanwhile. Gives the club as the server has saved it, if that is known.
 */
export function saveClub(club_id: Code, changes: Partial<ClubUpdate>) {
  const ask = () => clubDetail({ club_id })
  const update = async () => {
    const newest = accepted(await ask())
    const reply = await clubUpdate({ ...updateOf(newest), club_id, ...changes })
    const reread = () => Promise.race([unasked(ask).catch(unlessEnded), pause(2000)])
    const saved = reply.status === 1 ? await reread() : undefined
    return { ...reply, data: saved ? dataOf(saved) : undefined }
  }
  const send = () => changing({ kind: 'club', id: club_id }, update(), ({ data }) => data)
  return stayDuring(() => submitted(send, '保存中...'))
}
