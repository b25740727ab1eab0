import { ref } from 'vue'
import { serverTime } from '@/api/common-params'
import { twoDigits } from '../values'
import { useDelay } from './timers'

/** Seconds that a time which is over already still runs: a step that loads it again must not loop. */
const grace = 3

/**
 * Seconds that are left, by the clock: a phone that slept meanwhile has not stood still. `atZero` runs
 * once for each start.
 */
export function useCountdown(atZero?: () => unknown) {
  const delay = useDelay()
  const left = ref(0)
  let callOff = () => {}

  function start(seconds: number) {
    const length = seconds > 0 ? seconds : atZero ? grace : 0
    const end = Date.now() + length * 1000
    const tick = () => {
      left.value = Math.max(0, Math.round((end - Date.now()) / 1000))
      if (left.value) callOff = delay(1000, tick)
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

/** Time that is left: "00:14:59", or "2:03:14:59" with days. The brief form drops hours that are 0. */
export function timeLeft(left: number, form: 'full' | 'brief' = 'full') {
  const { days, hours, minutes, seconds } = timeParts(left)
  const clock = form === 'brief' && left < 3600 ? [minutes, seconds] : [hours, minutes, seconds]
  return (days ? `${days}:` : '') + clock.map(twoDigits).join(':')
}
