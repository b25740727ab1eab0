import { onUnmounted, ref, toValue, watch } from 'vue'
import { StepEnded } from '@/api/service'
import { useShown } from '@/platform/stack/hooks'

/**
 * Returns a `setTimeout` whose callbacks never run after the screen has closed. Each call returns a
 * function that cancels its timer.
 */
export function useDelay() {
  const timers = new Set<number>()
  let closed = false
  onUnmounted(() => {
    closed = true
    timers.forEach(clearTimeout)
  })
  return (milliseconds: number, run: () => unknown) => {
    if (closed) return () => {}
    const timer = window.setTimeout(() => {
      timers.delete(timer)
      run()
    }, milliseconds)
    timers.add(timer)
    return () => clearTimeout(timer)
  }
}

/**
 * Repeats `run` while the screen is visible, one run at a time. A failed run doesn't stop the
 * repetition; returning false does. A period given as a function is drawn anew for each run.
 */
export function useRepeat(milliseconds: number | (() => number), run: () => unknown) {
  const shown = useShown()
  const delay = useDelay()
  const active = ref(false)
  let running = false
  let callOff = () => {}

  const next = () => {
    callOff()
    if (active.value && shown.value && !running) callOff = delay(toValue(milliseconds), turn)
  }
  async function turn() {
    running = true
    try {
      if ((await run()) === false) active.value = false
    } catch (error) {
      if (!(error instanceof StepEnded)) throw error
    } finally {
      running = false
      next()
    }
  }
  watch([active, shown], next)

  return {
    start: () => (active.value = true),
    /** The next run is a whole period from now, also where one was due sooner. */
    restart() {
      active.value = true
      next()
    },
    stop: () => (active.value = false),
  }
}
