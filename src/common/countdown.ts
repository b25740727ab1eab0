import { ref } from 'vue'
import { useDelay } from './screen'

/** Seconds that are left, by the clock: a phone that slept meanwhile has not stood still. */
export function useCountdown() {
  const delay = useDelay()
  const left = ref(0)
  let callOff = () => {}

  function start(seconds: number) {
    const end = Date.now() + seconds * 1000
    const tick = () => {
      left.value = Math.max(0, Math.round((end - Date.now()) / 1000))
      if (left.value) callOff = delay(1000, tick)
    }
    callOff()
    tick()
  }
  return { left, start }
}
