import { ref } from 'vue'
import { serverTime } from '@/api/server-clock'
import { twoDigits } from '../values'
import { useDelay } from './timers'

/**
 * A countdown that starts at zero still waits this many seconds, so that an `atZero` that reloads
 * and restarts it doesn't loop at full speed.
 */
const grace = 3

/**
 * Counts seconds down against the clock, so it stays right after the phone has slept. `atZero` runs
 * once per start.
 */
export function useCountdown(atZero?: () => unknown) {
  const delay = useDelay()
  const left = ref(0)
  let callOff = () => {}

  function start(seconds: number) {
    const isOver = !(seconds > 0)
    const end = Date.now() + (isOver ? grace : seconds) * 1000
    const tick = () => {
      const rest = Math.max(0, Math.round((end - Date.now()) / 1000))
      left.value = isOver ? 0 : rest
      if (rest) callOff = delay(1000, tick)
      else atZero?.()
    }
    callOff()
    tick()
  }

  return {
    left,
    start,
    /** Counts down to a moment on the server's clock, in Unix seconds. */
    until: (moment: number) => start(moment - serverTime()),
    stop: () => callOff(),
  }
}

export const timeParts = (seconds: number) => ({
  days: Math.floor(seconds / 86_400),
  hours: Math.floor(seconds / 3600) % 24,
  minutes: Math.floor(seconds / 60) % 60,
  seconds: Math.floor(seconds) % 60,
})

/** Formats seconds as "00:14:59", or "2:03:14:59" with days. The brief form omits hours that are 0. */
export function timeLeft(left: number, form: 'full' | 'brief' = 'full') {
  const { days, hours, minutes, seconds } = timeParts(left)
  const clock = form === 'brief' && left < 3600 ? [minutes, seconds] : [hours, minutes, seconds]
  return (days ? `${days}:` : '') + clock.map(twoDigits).join(':')
}
