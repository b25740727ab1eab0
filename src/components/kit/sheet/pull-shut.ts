/*
 * Tracks one touch from `begin` through `move` to `end`: `start` exists only while the touch may
 * still be a pull, and `pulled` is the distance by which `end` decides between closing and sliding
 * back.
 */
import type { Ref } from 'vue'

/** Pulled down by a finger, a sheet closes. Where something in it is scrolled, the finger scrolls. */
export function usePullShut(
  panel: Ref<HTMLElement | null>,
  enabled: () => boolean,
  shut: () => void,
) {
  let start: { x: number; y: number; time: number } | undefined
  let pulled = 0

  // Climbs from the touched element to the panel, whose own scroll position isn't looked at.
  const isScrolled = (element: Element | null): boolean =>
    element !== null &&
    element !== panel.value &&
    (element.scrollTop > 0 || isScrolled(element.parentElement))

  function begin({ touches, target, timeStamp }: TouchEvent) {
    pulled = 0
    start =
      enabled() && touches.length === 1 && !isScrolled(target as Element)
        ? { x: touches[0].clientX, y: touches[0].clientY, time: timeStamp }
        : undefined
  }

  function move({ touches }: TouchEvent) {
    if (!start) return
    const down = touches[0].clientY - start.y
    const aside = Math.abs(touches[0].clientX - start.x)
    // The first movement decides: unless it goes more down than sideways, the rest of the touch is
    // ignored.
    if (!pulled && down <= aside) return void (start = undefined)
    // At least 1, so that a finger moving back up doesn't bring on the direction test again.
    pulled = Math.max(down, 1)
    panel.value!.style.translate = `0 ${pulled}px`
  }

  function end({ type, timeStamp }: TouchEvent) {
    if (!start || !pulled) return
    const element = panel.value!
    // In pixels per millisecond: 60 pixels in 100 ms make 0.6, a flick. A slower pull must pass a
    // third of the height.
    const isFlick = pulled > 40 && pulled / (timeStamp - start.time) > 0.5
    start = undefined
    // A cancelled touch never closes the sheet. On closing, the panel keeps its pulled position.
    if (type === 'touchend' && (isFlick || pulled > element.offsetHeight / 3)) return shut()
    element.style.translate = ''
    element.animate({ translate: [`0 ${pulled}px`, '0 0'] }, { duration: 200, easing: 'ease-out' })
  }

  return { begin, move, end }
}
