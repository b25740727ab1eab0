import { computed, onActivated, onDeactivated, ref, watch } from 'vue'
import type { ApiReply } from '@/api/service'
import { isAtEnd, onBottom, onPullDown, useScreen, useShown } from '@/platform/stack/hooks'
import type { RowOf } from './page'
import { usePagedList, type ListOptions, type PagedList } from './paged-list'

/**
 * Loads the next page of a list when the customer reaches the end of the rows, or sees it without
 * scrolling. `isActive` is false while something else is shown in the list's place.
 */
export function useListEnd(list: PagedList<ApiReply, unknown>, isActive: () => boolean) {
  const screen = useScreen()
  const shown = useShown()
  const isSeen = computed(() => shown.value && isActive())

  function fill() {
    const seesEnd = isSeen.value && screen.scroller && isAtEnd(screen.scroller)
    if (seesEnd && list.rows.length && !list.failed) list.more()
  }
  onBottom(() => isActive() && list.atBottom())
  // Only new rows lead on, so a server that repeats itself can't keep the list busy.
  watch([() => list.rows.length, isSeen], fill, { flush: 'post' })
}

/**
 * A paged list tied to its screen: reaching the bottom loads more, and pulling down restarts it. The
 * screen asks for the first page itself, as with `onShow(list.restart)`.
 */
export function useScreenList<Reply extends ApiReply>(
  ask: (page: number) => Promise<Reply | undefined>,
  options?: ListOptions<RowOf<Reply['data']>>,
) {
  const list = usePagedList(ask, options)
  /** False while `KeepAlive` holds the list back. */
  const isActive = ref(true)
  onActivated(() => (isActive.value = true))
  onDeactivated(() => (isActive.value = false))
  useListEnd(list, () => isActive.value)
  onPullDown(list.restart)
  return list
}
