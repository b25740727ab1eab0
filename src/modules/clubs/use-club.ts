import { clubDetail, clubUpdate } from '@/api/api-list'
import { submitted } from '@/common/action'
import { useRecord } from '@/common/loading'
import type { Code } from '@/store/types'
import { updateOf, type ClubUpdate } from './update'

/**
 * A club that its leader changes. Each change sends the whole club, so nothing can be saved before
 * it has loaded.
 */
export function useClub(club_id: Code = '') {
  const club = useRecord(() => clubDetail({ club_id }))

  async function save(changes: Partial<ClubUpdate>) {
    if (!club.value) return
    const update = { ...updateOf(club.value), club_id, ...changes }
    await submitted(() => clubUpdate(update), '保存中...')
  }
  return { club, save }
}
