import { ref } from 'vue'
import { getOnlineRiders } from '@/api/api-list'
import { unlessEnded } from '@/common/loading'
import type { Position } from '@/store/types'
import type { RiderTypeCounts } from './nearby'
import { useAtRest } from './use-at-rest'

declare module '@/api/replies' {
  interface BesideData {
    '/home/getOnlineRiders': { rider_type_counts?: RiderTypeCounts | null }
  }
}

/** Counts the people near a position who are ready for an errand. */
export function useNearby(position: () => Position) {
  /** Missing until the first answer. A count that fails later leaves the last one. */
  const counts = ref<RiderTypeCounts>()

  const count = useAtRest(async isNewest => {
    const user_position = position()
    const isNowhere = !user_position || user_position.includes('0,0')
    const reply = isNowhere
      ? undefined
      : await getOnlineRiders({ user_position }, { repeats: true }).catch(unlessEnded)
    if (!isNewest()) return
    if (reply?.status === 1) counts.value = reply.rider_type_counts ?? {}
    else counts.value ??= {}
  })

  return { counts, count }
}
