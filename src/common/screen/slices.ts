import { computed, ref, watch } from 'vue'
import { quietMoment } from '@/platform/quiet'
import { useSeen } from './seen'

/** Draws a list row by row while its screen is seen, so that a tap in between is answered at once. */
export function useSlices<T>(rows: () => T[], first = 0) {
  const count = ref(first)
  const seen = useSeen()
  watch(
    () => (count.value < rows().length ? count.value : undefined),
    async drawn => {
      if (drawn === undefined) return
      await quietMoment()
      await seen()
      count.value = drawn + 1
    },
    { immediate: true },
  )
  return computed(() => rows().slice(0, count.value))
}
