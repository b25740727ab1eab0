import { computed, ref, watch } from 'vue'
import { quietMoment } from '@/platform/quiet'

/** Draws a list row by row, so that a tap in between is answered at once. */
export function useSlices<T>(rows: () => T[], first = 0) {
  const count = ref(first)
  watch(
    () => (count.value < rows().length ? count.value : undefined),
    async drawn => {
      if (drawn === undefined) return
      await quietMoment()
      count.value = drawn + 1
    },
    { immediate: true },
  )
  return computed(() => rows().slice(0, count.value))
}
