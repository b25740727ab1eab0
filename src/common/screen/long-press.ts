import { useDelay } from './timers'

/** Makes an element answer when it is held: `v-on="useLongPress(open)"` with what this gives. */
export function useLongPress(run: () => unknown) {
  const delay = useDelay()
  let callOff = () => {}
  let held = false

  const release = () => callOff()
  return {
    pointerdown() {
      held = false
      callOff = delay(500, () => {
        held = true
        run()
      })
    },
    pointerup: release,
    pointerleave: release,
    pointercancel: release,
    /** What is below it answers short taps, but not the one that ends a long press. */
    click(event: Event) {
      if (held) event.stopPropagation()
    },
  }
}
