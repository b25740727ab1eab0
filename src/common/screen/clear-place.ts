import { onMounted, onUnmounted, ref, type Ref } from 'vue'
import { onPageScroll } from '@/platform/stack/hooks'
import { useDelay } from './timers'

/** What a finger needs around the middle of a button, in pixels. */
const finger = 44

/** How far each float stands from its place. One that is still on its way can't be measured. */
const ways = new WeakMap<Element, number>()

/** What a float must leave free, from the top of the screen. */
type Span = [from: number, to: number]

/** How far a float has to stand above its place, so that it covers nothing that looks like a button. */
function wayUp(float: HTMLElement) {
  const { offsetLeft: left, offsetTop: place, offsetWidth: width, offsetHeight: height } = float
  const screen = float.closest('.screen')!
  const origin = screen.getBoundingClientRect()
  const buttons: Span[] = []
  const floats: Span[] = []
  for (const button of screen.querySelectorAll<HTMLElement>('button, .pill')) {
    if (float.contains(button)) continue
    const way = ways.get(button)
    if (way !== undefined) {
      // All floats stand at the same edge.
      const top = button.offsetTop + way
      floats.push([top, top + button.offsetHeight])
      continue
    }
    const box = button.getBoundingClientRect()
    const x = box.x + box.width / 2 - origin.x
    const y = box.y + box.height / 2 - origin.y
    if (x > left && x < left + width) buttons.push([y - finger / 2, y + finger / 2])
  }

  const topAbove = (spans: Span[]) =>
    spans
      .sort(([, one], [, other]) => other - one)
      .reduce((top, [from, to]) => (to > top && from < top + height ? from - height : top), place)
  const top = topAbove([...buttons, ...floats])
  // Where everything is taken, it at least leaves the others alone.
  return (top < 0 ? topAbove(floats) : top) - place
}

/**
 * For what floats over a page: while that scrolls, it is in the way. Two seconds after the last scroll it gets
 * a place where it covers no button.
 */
export function useClearPlace(float: Readonly<Ref<HTMLElement | null>>) {
  const putAway = ref(false)
  const translate = ref('')
  const delay = useDelay()

  let cancel = () => {}
  function settle() {
    cancel()
    cancel = delay(putAway.value ? 2000 : 300, () => {
      const way = wayUp(float.value!)
      ways.set(float.value!, way)
      translate.value = `0 ${way}px`
      putAway.value = false
    })
  }
  onPageScroll(() => {
    putAway.value = true
    settle()
  })

  // What is on the page comes later than the float, or changes.
  const growth = new ResizeObserver(settle)
  onMounted(() => {
    for (const part of float.value!.closest('.page')!.children) growth.observe(part)
  })
  onUnmounted(() => growth.disconnect())

  return { putAway, translate }
}
