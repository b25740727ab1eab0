import { useRecord } from '@/common/loading'
import { enter, onPullDown, useQuery } from '@/common/screen'
import type { Board } from '@/modules/posts'

/** The post that the screen was opened for. */
export function usePost(board: Board) {
  const { long_id = '' } = useQuery<'/pagesCampusInfo/service-order-detail'>()
  const post = useRecord(() => board.detail(long_id), { isEmpty: ({ id }) => !id })
  // The customer may come back from paying in the messenger.
  enter(post.load, { again: post.load })
  onPullDown(post.load)
  return post
}
