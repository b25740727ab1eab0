import { useRecord } from '@/common/loading'
import { enter, onPullDown, useQuery } from '@/common/screen'
import type { Board } from '@/modules/posts'

/** The post that the screen was opened for. */
export function usePost(board: Board) {
  const { long_id = '' } = useQuery<'/pagesCampusInfo/service-order-detail'>()
  const post = useRecord(() => board.detail(long_id), { isEmpty: ({ id }) => !id })
  enter(post.load)
  onPullDown(post.load)
  return post
}
