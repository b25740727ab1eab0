import { readonly, ref, watch } from 'vue'
import { clockOffset } from '@/api/server-clock'
import { useShown } from '@/platform/stack/hooks'

const now = ref(Date.now())
const tick = () => (now.value = Date.now())
let lookers = 0
let timer = 0

/**
 * The time in milliseconds, which moves on every second. All that count down on a screen share this
 * one clock, and it rests while nobody looks at any of them.
 */
export function useClock() {
  watch(
    useShown(),
    (isShown, _, cleanUp) => {
      if (!isShown) return
      tick()
      if (!lookers++) timer = window.setInterval(tick, 1000)
      cleanUp(() => {
        if (!--lookers) clearInterval(timer)
      })
    },
    { immediate: true },
  )
  return readonly(now)
}

/** The server may be a little late to see that another hour has begun. */
const MARGIN = 2000

/**
 * Runs once `turn` gives something else than a moment ago, such as another hour. Who was away meanwhile
 * has it run on the way back.
 */
export function onTurn(turn: (now: Date) => number | string, run: () => unknown) {
  const at = (time: number) => turn(new Date(time + clockOffset() * 1000 - MARGIN))
  watch(useClock(), (now, before) => at(now) !== at(before) && run())
}
