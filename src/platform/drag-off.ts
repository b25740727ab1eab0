import type { Ref } from 'vue'

/**
 * Whether an element between the touched one and `frame` is scrolled down. A downward drag then
 * belongs to that element.
 */
export const isScrolled = (element: Element | null, frame: Element | null): boolean =>
  element !== null &&
  element !== frame &&
  (element.scrollTop > 0 || isScrolled(element.parentElement, frame))

interface Options {
  axis: 'x' | 'y'
  /** Whether a touch may move the element. */
  allows: (touch: Touch) => boolean
  /** Called when the drag was far or fast enough. Returns false to bring the element back anyway. */
  off: () => boolean
  begins?: () => void
  returns?: () => void
}

/** Lets a finger push an element away, to the right or down. Released too early, it slides back. */
export function useDragOff(
  element: Ref<HTMLElement | null>,
  { axis, allows, off, begins, returns }: Options,
) {
  let start: { x: number; y: number; time: number } | undefined
  let way = 0

  const shift = (way: number) => (axis === 'x' ? `${way}px` : `0 ${way}px`)

  function begin({ touches, timeStamp }: TouchEvent) {
    const [touch] = touches
    way = 0
    start =
      touches.length === 1 && allows(touch)
        ? { x: touch.clientX, y: touch.clientY, time: timeStamp }
        : undefined
  }

  function move({ touches: [{ clientX, clientY }] }: TouchEvent) {
    if (!start) return
    const [x, y] = [clientX - start.x, clientY - start.y]
    const [along, aside] = axis === 'x' ? [x, y] : [y, x]
    if (!way) {
      if (along <= Math.abs(aside)) return void (start = undefined)
      begins?.()
    }
    way = Math.max(along, 1)
    element.value!.style.translate = shift(way)
  }

  function end({ type, timeStamp }: TouchEvent) {
    if (!start || !way) return
    const { style, offsetWidth, offsetHeight } = element.value!
    const isFar = way > (axis === 'x' ? offsetWidth : offsetHeight) / 3
    const isFlick = way > 40 && way / (timeStamp - start.time) > 0.5
    start = undefined
    if (type === 'touchend' && (isFar || isFlick) && off()) return
    style.translate = ''
    const slide = element.value!.animate(
      { translate: [shift(way), '0 0'] },
      { duration: 200, easing: 'ease-out' },
    )
    slide.onfinish = () => returns?.()
  }

  return { begin, move, end }
}
