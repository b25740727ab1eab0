import { useDelay } from './timers'

/** Returns the listeners for a long press, to be bound with `v-on`. */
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
    /** The click that ends a long press must not reach the parent as a tap. */
    click(event: Event) {
      if (held) event.stopPropagation()
    },
  }
}
