import { nextTick, onActivated, onDeactivated, watch } from 'vue'
import type { ApiReply } from '@/api/service'
import { onBottom, onPullDown, useScreen, useShown } from '@/platform/stack/hooks'
import type { RowOf } from './page'
import { usePagedList, type ListOptions } from './paged-list'

/** A paged list tied to its screen: reaching the bottom loads more, and pulling down restarts it. */
export function useScreenList<Reply extends ApiReply>(
  ask: (page: number) => Promise<Reply | undefined>,
  options?: ListOptions<RowOf<Reply['data']>>,
) {
  const list = usePagedList(ask, options)
  onBottom(list.atBottom)
  onPullDown(list.restart)

  const screen = useScreen()
  const shown = useShown()
  let isKeptBack = false
  onDeactivated(() => (isKeptBack = true))
  onActivated(() => (isKeptBack = false))

  // Rows that don't fill the screen can't be scrolled to their end, so the next page follows at once.
  watch(
    () => list.page,
    async page => {
      await nextTick()
      const { scrollHeight = 0, clientHeight = 0 } = screen.scroller ?? {}
      if (page > 1 && shown.value && !isKeptBack && scrollHeight <= clientHeight) list.more()
    },
  )
  return list
}
