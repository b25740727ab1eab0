import { onMounted, type Ref } from 'vue'
import { below, pressBack, top, type Screen } from './stack'

const edge = 20

/** A swipe from the left edge closes the screen, as the phone's own screens do. */
export function useSwipeBack(frame: Ref<HTMLElement | null>, screen: Screen) {
  let start: Touch | undefined

  const move = (to: number) => {
    const style = frame.value?.style
    if (style) style.transform = to > 0 ? `translateX(${to}px)` : ''
  }

  onMounted(() => {
    const element = frame.value!
    element.addEventListener(
      'touchstart',
      event => {
        const touch = event.touches[0]
        const fromEdge = touch.clientX - element.getBoundingClientRect().left < edge
        start = fromEdge && below() && screen === top.value ? touch : undefined
        if (start) below().covered = false
      },
      { passive: true },
    )
    element.addEventListener(
      'touchmove',
      event => start && move(event.touches[0].clientX - start.clientX),
      { passive: true },
    )
    const end = (event: TouchEvent) => {
      if (!start) return
      const way = event.changedTouches[0].clientX - start.clientX
      start = undefined
      if (event.type === 'touchend' && way > element.clientWidth / 3) pressBack()
      else below().covered = true
      move(0)
    }
    element.addEventListener('touchend', end)
    element.addEventListener('touchcancel', end)
  })
}
