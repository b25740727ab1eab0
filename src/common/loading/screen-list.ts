import type { ApiReply } from '@/api/service'
import { onBottom, onPullDown } from '@/platform/stack/hooks'
import type { RowOf } from './page'
import { usePagedList, type ListOptions } from './paged-list'

/** The paged list that a screen consists of: its bottom brings more, and pulling it down begins anew. */
export function useScreenList<Reply extends ApiReply>(
  ask: (page: number) => Promise<Reply | undefined>,
  options?: ListOptions<RowOf<Reply['data']>>,
) {
  const list = usePagedList(ask, options)
  onBottom(list.atBottom)
  onPullDown(list.restart)
  return list
}
