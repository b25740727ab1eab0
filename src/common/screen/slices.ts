import { computed, onUnmounted, ref, watch, type ShallowRef } from 'vue'
import { quietMoment } from '@/platform/quiet'
import { useScreen } from '@/platform/stack/hooks'
import { useSeen } from './seen'

/**
 * Draws a list row by row while its screen is seen, so that a tap in between is answered at once. Each
 * row after the `first` ones waits for a `moment`.
 */
export function useSlices<T>(rows: () => T[], first = 0, moment = quietMoment) {
  const count = ref(first)
  const seen = useSeen()
  watch(
    () => (count.value < rows().length ? count.value : undefined),
    async drawn => {
      if (drawn === undefined) return
      await moment()
      await seen()
      count.value = drawn + 1
    },
    { immediate: true },
  )
  return computed(() => rows().slice(0, count.value))
}

/**
 * Returns a function that resolves once the customer is at most a window away from an element, which may
 * be at once.
 */
export function useNear(element: Readonly<ShallowRef<HTMLElement | null>>) {
  const screen = useScreen()
  let eye: IntersectionObserver | undefined
  onUnmounted(() => eye?.disconnect())
  return () =>
    new Promise<void>(resolve => {
      eye?.disconnect()
      eye = new IntersectionObserver(
        entries => {
          if (!entries.at(-1)!.isIntersecting) return
          eye?.disconnect()
          resolve()
        },
        { root: screen.scroller, rootMargin: '0px 0px 100%' },
      )
      if (element.value) eye.observe(element.value)
    })
}
