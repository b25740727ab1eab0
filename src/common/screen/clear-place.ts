import { onMounted, onUnmounted, ref, type Ref } from 'vue'
import { onPageScroll } from '@/platform/stack/hooks'
import { useDelay } from './timers'

/** What a finger needs around the middle of a button, in pixels. */
const finger = 44

/** How far a float has to stand above its place, so that it covers nothing that looks like a button. */
function wayUp(float: HTMLElement) {
  const { offsetLeft: left, offsetTop: place, offsetWidth: width, offsetHeight: height } = float
  const screen = float.closest('.screen')!
  const origin = screen.getBoundingClientRect()
  const middles = [...screen.querySelectorAll('button, .pill')]
    .filter(button => !float.contains(button))
    .map(button => {
      const { x, y, width, height } = button.getBoundingClientRect()
      return { x: x + width / 2 - origin.x, y: y + height / 2 - origin.y }
    })
    .filter(({ x }) => x > left && x < left + width)
    .sort((one, other) => other.y - one.y)

  let top = place
  for (const { y } of middles)
    if (y + finger / 2 > top && y - finger / 2 < top + height) top = y - finger / 2 - height
  return top < 0 ? 0 : top - place
}

/**
 * For what floats over a page: while that scrolls, it is in the way. Two seconds after the last scroll it gets
 * a place where it covers no button.
 */
export function useClearPlace(float: Readonly<Ref<HTMLElement | null>>) {
  const isInTheWay = ref(false)
  const translate = ref('')
  const delay = useDelay()

  let cancel = () => {}
  function settle() {
    cancel()
    cancel = delay(isInTheWay.value ? 2000 : 300, () => {
      translate.value = `0 ${wayUp(float.value!)}px`
      isInTheWay.value = false
    })
  }
  onPageScroll(() => {
    isInTheWay.value = true
    settle()
  })

  // What is on the page comes later than the float, or changes.
  const growth = new ResizeObserver(settle)
  onMounted(() => {
    for (const part of float.value!.closest('.page')!.children) growth.observe(part)
  })
  onUnmounted(() => growth.disconnect())

  return { isInTheWay, translate }
}
