/*
 * Loads the post named in the screen's query, on entering and on pulling down, and loads it again
 * when news of its payment calls for that.
 */
import { unasked } from '@/api/service'
import { dataOf, useRecord } from '@/common/loading'
import { enter, onPullDown, useQuery } from '@/common/screen'
import { same } from '@/common/values'
import { usePaymentNews } from '@/modules/payment'
import type { Board } from '@/modules/posts'

/** The post that the screen was opened for. */
export function usePost(board: Board) {
  const { long_id = '' } = useQuery<'/pagesCampusInfo/service-order-detail'>()
  const post = useRecord(() => board.detail(long_id), {
    isEmpty: ({ id }) => !id,
    of: ({ id }) => ({ kind: board.name, id }),
  })
  enter(post.load)
  onPullDown(post.load)
  // The news matters only while the loaded post is the one paid for and its status is still 0.
  usePaymentNews(
    board.payment,
    async () => dataOf(await unasked(() => board.detail(long_id)))?.status,
    post.load,
    ({ of }) => same(post.value?.id, of) && post.value?.status === 0,
  )
  return post
}
