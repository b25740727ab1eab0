import { nextTick, watch, type Ref } from 'vue'
import { useScreen } from '@/common/screen'

/**
 * Gives each tab of a page its own scroll position, which begins at the top. The tab `renewed` loads
 * its content anew each time and so has none to return to. Returns the positions that are kept.
 */
export function useTabPlaces<Tab>(tab: Ref<Tab>, renewed: Tab) {
  const screen = useScreen()
  const places = new Map<Tab, number>()
  watch(tab, async (now, last) => {
    if (last !== renewed) places.set(last, screen.scroller?.scrollTop ?? 0)
    await nextTick()
    screen.scroller?.scrollTo({ top: places.get(now) ?? 0 })
  })
  return places
}
