import { unlessEnded, useRecord } from '@/common/loading'
import { enter, onPullDown, onShow, useQuery } from '@/common/screen'
import type { Board } from '@/modules/posts'

/** The post that the screen was opened for. */
export function usePost(board: Board) {
  const { long_id = '' } = useQuery<'/pagesCampusInfo/service-order-detail'>()
  const post = useRecord(() => board.detail(long_id), { isEmpty: ({ id }) => !id })
  enter(post.load)
  onPullDown(post.load)
  // The customer may come back from paying in the messenger.
  onShow(() => post.state !== 'loading' && post.load().catch(unlessEnded))
  return post
}
