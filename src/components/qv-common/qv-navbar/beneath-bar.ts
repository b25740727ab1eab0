import type { Ref } from 'vue'
import { onPageScroll } from '@/common/screen'

/** Once the page has scrolled so far, nothing shows through the bar any more. */
const gone = 24
/** From here on the bar is solid. */
const covered = 180

/**
 * For what stands at the head of a page: it fades out where it slides beneath the navigation bar, as
 * long as that is clear. The bar blurs all that passes there, but white fields and pictures would still
 * stain it and hide its buttons.
 */
export function useBeneathBar(head: Readonly<Ref<HTMLElement | null>>) {
  /** Where the head begins on the page. Read once on each way down, as a layout takes its time. */
  let start: number | undefined

  onPageScroll(top => {
    const element = head.value
    if (!element || top > covered) return
    start = top > 0 ? (start ?? element.getBoundingClientRect().top + top) : undefined
    element.style.webkitMaskImage = start === undefined ? '' : mask(top, top - start)
  })
}

/** `passed` is how far the element has gone beyond the top of the window. */
function mask(scrolled: number, passed: number) {
  const rest = Math.max(1 - scrolled / gone, 0)
  const edge = `var(--below-bar) + ${passed}px`
  return `linear-gradient(rgb(0 0 0 / ${rest}) calc(${edge} - 12px), #000 calc(${edge}))`
}
