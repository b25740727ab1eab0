/*
 * Turns touch events into a pulled distance and, on release, a run of the handlers. `begin`
 * accepts a single finger on unscrolled content, `move` drops a gesture that sets out sideways or
 * upwards, and `end` refreshes if the distance suffices.
 */
import { ref, type Ref } from 'vue'
import { isScrolled } from '../drag-off'

const reach = 60

/** Tracks the pull-to-refresh gesture. Only the indicator moves, not the page. */
export function usePull(
  page: Ref<HTMLElement | undefined>,
  enabled: () => boolean,
  handlers: Set<() => unknown>,
) {
  const pulled = ref(0)
  const refreshing = ref(false)
  let start: { x: number; y: number } | undefined

  function begin({ touches, target }: TouchEvent) {
    const [{ clientX, clientY }] = touches
    const idle = enabled() && !refreshing.value && touches.length === 1
    const isAtTop = idle && !isScrolled(target as Element, page.value!.parentElement)
    start = isAtTop ? { x: clientX, y: clientY } : undefined
  }

  function move({ touches: [{ clientX, clientY }], defaultPrevented }: TouchEvent) {
    // A list with a pull of its own has taken this one.
    if (defaultPrevented) start = undefined
    if (!start) return void (pulled.value = 0)
    const down = clientY - start.y
    const aside = Math.abs(clientX - start.x)
    if (!pulled.value && down <= aside) return void (start = undefined)
    // Half the finger's way: 120 px down gives 60, enough to refresh, and 90 is the limit. The
    // floor of 1 keeps `pulled` above zero, so moving back up doesn't cancel the gesture.
    pulled.value = Math.min(Math.max(down, 1) / 2, reach * 1.5)
  }

  async function end() {
    const enough = pulled.value >= reach
    start = undefined
    pulled.value = 0
    if (!enough) return
    refreshing.value = true
    // The async wrapper turns a synchronous throw into a rejection, so a failing handler neither
    // stops the others nor leaves `refreshing` on.
    await Promise.allSettled([...handlers].map(async run => run()))
    refreshing.value = false
  }

  return { pulled, refreshing, begin, move, end }
}
