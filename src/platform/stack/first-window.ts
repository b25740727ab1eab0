import { onMounted, onUnmounted, ref, watch, type WatchSource } from 'vue'
import { useScreen } from './hooks'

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
  const isDrawn = ref(false)
  const done = () => (isDrawn.value = true)

  let timer: number | undefined
  onUnmounted(() => clearTimeout(timer))

  async function wait() {
    timer ??= window.setTimeout(done, patience)
    await painted()
    const pictures = [...(screen.scroller?.querySelectorAll('img') ?? [])]
    await Promise.all(pictures.filter(isAwaited).map(arrival))
    await painted()
    done()
  }
  onMounted(() => watch(isFilled, now => now && wait(), { immediate: true, flush: 'post' }))

  return isDrawn
}
