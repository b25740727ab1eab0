import { computed, reactive } from 'vue'
import { asReply, unlessEnded, useRecord } from '@/common/loading'
import { getMapInputTips } from '@/common/place'
import { hasPosition } from './place'

/** Place suggestions for a typed text. Replies for an earlier text are ignored. */
export function usePlaceTips() {
  const tips = useRecord(
    async (keyword: string) => asReply(keyword.trim() ? await getMapInputTips({ keyword }) : []),
    { read: places => places.filter(hasPosition), keeps: false },
  )

  return reactive({
    places: computed(() => tips.value ?? []),
    loading: computed(() => tips.asking),
    search: (keyword: string) => tips.load(keyword).catch(unlessEnded),
    clear: tips.reset,
  })
}
