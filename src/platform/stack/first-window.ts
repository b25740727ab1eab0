import { onMounted, onUnmounted, ref, watch, type WatchSource } from 'vue'
import { quietMoment } from '../quiet'
import { useScreen } from './hooks'

/** The longest wait for pictures, in milliseconds. */
const patience = 1500

const arrival = (picture: HTMLImageElement) =>
  new Promise(resolve => {
    picture.addEventListener('load', resolve, { once: true })
    picture.addEventListener('error', resolve, { once: true })
  })

const painted = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))

const isAwaited = (picture: HTMLImageElement) => !picture.complete && picture.loading !== 'lazy'

/**
 * Turns true once the top of the screen has been painted with its pictures. Content outside the
 * viewport should wait for it, so that it doesn't delay the visible part on a slow phone.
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
    await quietMoment()
    done()
  }
  onMounted(() => watch(isFilled, now => now && wait(), { immediate: true, flush: 'post' }))

  return isDrawn
}
