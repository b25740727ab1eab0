import type { ApiReply } from '@/api/service'
import { onBottom, onPullDown } from '@/platform/stack/hooks'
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
  return list
}
