import { readonly, ref, watch } from 'vue'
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
