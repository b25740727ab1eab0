import { unasked, type PostOptions } from '@/api/service'
import { markOpened, onChanged } from '@/common/changes'
import { dataOf, useRecord } from '@/common/loading'
import { enter, onPullDown, useQuery } from '@/common/screen'
import { same } from '@/common/values'
import { usePaymentNews } from '@/modules/payment'
import type { Board } from '@/modules/posts'

/** The post that the screen was opened for. */
export function usePost(board: Board) {
  const { long_id = '' } = useQuery<'/pagesCampusInfo/service-order-detail'>()
  markOpened({ kind: 'post', id: long_id })
  const post = useRecord((options?: PostOptions) => board.detail(long_id, options), {
    isEmpty: ({ id }) => !id,
  })
  enter(post.load, { again: post.load })
  onPullDown(post.load)
  onChanged('post', id => (!post.value || same(id, post.value.id)) && post.load(unasked))
  usePaymentNews(
    board.payment,
    async () => dataOf(await board.detail(long_id, unasked))?.status,
    post.load,
    () => post.value?.id ?? '',
  )
  return post
}
