/*
 * Follows one touch through `begin`, `move` and `end`. The hint in `text` is also the state: `end`
 * goes by it.
 */
import { ref } from 'vue'

const FAR = 60

/** Calls `back` when a list is pulled down from its top and released. */
export function usePullBack(isAtTop: () => boolean, back: () => unknown) {
  const text = ref('')
  let start: number | undefined
  return {
    text,
    begin({ touches }: TouchEvent) {
      start = isAtTop() ? touches[0].clientY : undefined
    },
    move({ touches }: TouchEvent) {
      if (start === undefined) return
      const way = touches[0].clientY - start
      // A pull of exactly 60 still counts as short.
      text.value = way > FAR ? '松开加载' : way > 0 ? '下拉加载' : ''
    },
    end({ type }: TouchEvent) {
      const isFar = text.value === '松开加载'
      text.value = ''
      start = undefined
      // A cancelled touch only resets the hint.
      if (isFar && type === 'touchend') back()
    },
  }
}
