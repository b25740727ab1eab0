import { computed, onActivated, onDeactivated, ref, watch } from 'vue'
import type { ApiReply, PostOptions } from '@/api/service'
import { onBottom, onPullDown, useScreen, useShown } from '@/platform/stack/hooks'
import type { RowOf } from './page'
import { usePagedList, type ListOptions } from './paged-list'

/**
 * A paged list tied to its screen: reaching the bottom loads more, and pulling down restarts it. The
 * screen asks for the first page itself, as with `onShow(list.restart)`.
 */
export function useScreenList<Reply extends ApiReply>(
  ask: (page: number, options?: PostOptions) => Promise<Reply | undefined>,
  options?: ListOptions<RowOf<Reply['data']>>,
) {
  const list = usePagedList(ask, options)
  onBottom(list.atBottom)
  onPullDown(list.restart)

  const screen = useScreen()
  const shown = useShown()
  /** False while `KeepAlive` holds the list back. */
  const isActive = ref(true)
  onActivated(() => (isActive.value = true))
  onDeactivated(() => (isActive.value = false))
  const isSeen = computed(() => shown.value && isActive.value)

  /** Rows that don't fill the screen can't be scrolled, so the next page follows at once. */
  function fill() {
    const page = screen.scroller
    const isShort = page && page.scrollHeight <= page.clientHeight
    if (isSeen.value && isShort && list.rows.length && !list.failed) list.more()
  }
  // Only new rows lead on, so a server that repeats itself can't keep the list busy.
  watch([() => list.rows.length, isSeen], fill, { flush: 'post' })
  return list
}
