import { reactive } from 'vue'
import { latest } from '@/common/loading'
import { getMapInputTips } from '@/common/place'
import type { Place } from '@/store/types'
import { hasPosition } from './place'

/** Places that a typed text may mean. A later text wins over an answer still under way. */
export function usePlaceTips() {
  const asked = latest()

  const tips = reactive({
    places: [] as Place[],
    loading: false,

    async search(keyword: string) {
      const isNewest = asked()
      tips.loading = true
      const found = keyword.trim() ? await getMapInputTips({ keyword }) : []
      if (!isNewest()) return
      tips.places = found.filter(hasPosition)
      tips.loading = false
    },

    clear() {
      asked()
      tips.places = []
      tips.loading = false
    },
  })

  return tips
}
