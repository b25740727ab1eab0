import { unasked } from '@/api/service'
import { dataOf, useRecord } from '@/common/loading'
import { enter, onPullDown, useQuery } from '@/common/screen'
import { same } from '@/common/values'
import { usePaymentNews } from '@/modules/payment'
import type { Board } from '@/modules/posts'

/** The post that the screen was opened for. */
export function usePost(board: Board) {
  const { long_id = '' } = useQuery<'/pagesCampusInfo/service-order-detail'>()
  const post = useRecord(() => board.detail(long_id), { isEmpty: ({ id }) => !id })
  enter(post.load, { again: post.load })
  onPullDown(post.load)
  usePaymentNews(
    board.payment,
    async ({ of }) =>
      same(of, post.value?.id) && dataOf(await board.detail(long_id, unasked))?.status,
    post.load,
  )
  return post
}
