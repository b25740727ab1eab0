import { onMounted, ref, watch, type WatchSource } from 'vue'
import { useScreen } from '@/platform/stack/hooks'
import { useDelay } from './timers'

/** Nothing waits longer for a picture than this. */
const patience = 1500

const arrival = (picture: HTMLImageElement) =>
  new Promise(resolve => {
    picture.addEventListener('load', resolve, { once: true })
    picture.addEventListener('error', resolve, { once: true })
  })

const painted = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))

const isAwaited = (picture: HTMLImageElement) => !picture.complete && picture.loading !== 'lazy'

/**
 * Turns true once what the screen shows first is painted with its pictures. What lies below or beside
 * that is drawn only then: on a slow phone it would keep the customer waiting for what they see.
 */
export function useFirstWindow(isFilled: WatchSource<boolean> = () => true) {
  const screen = useScreen()
  const delay = useDelay()
  const isDrawn = ref(false)
  const done = () => (isDrawn.value = true)

  async function wait() {
    delay(patience, done)
    await painted()
    const pictures = [...(screen.scroller?.querySelectorAll('img') ?? [])]
    await Promise.all(pictures.filter(isAwaited).map(arrival))
    await painted()
    done()
  }
  onMounted(() => watch(isFilled, now => now && wait(), { immediate: true, flush: 'post' }))

  return isDrawn
}
