/*
 * Gathers what publishers can do with their own post: cancel, complete, pay, take down and delete.
 * Each action that changes the post asks first and then sends its request through `change`, which
 * reports success. Completing, and cancelling with a reason, are handed to `useTask`.
 */
import { campusInfoTaskCancel } from '@/api/api-list'
import { agreed, pause, useAction } from '@/common/action'
import { gone } from '@/common/changes'
import { useLeave, useQuery, useWays } from '@/common/screen'
import { agreedToPayAgain, cancelQuestion, pay } from '@/modules/payment'
import { needsReason, type Board, type Post } from '@/modules/posts'
import { change } from '../change'
import { useTask } from './use-task'

/** What publishers do with a post of theirs. */
export function useOwnPost(board: Board) {
  const { is_share } = useQuery()
  const { rgoto } = useWays()
  const leave = useLeave()
  const task = useTask()

  const cancel = useAction(async (post: Post) => {
    const usual = '是否取消该订单？'
    // It can also be cancelled once its payment is known.
    const question = post.status ? usual : cancelQuestion(usual, board.payment, post.id)
    await agreed(question, { title: post.is_task ? '提示' : '温馨提示' })
    // Wrapped in a function so that the request starts only when `change` calls it, after the
    // question has been answered.
    const send = () =>
      post.is_task ? campusInfoTaskCancel({ _id: post.id, cancel_remark: '' }) : board.cancel(post)
    await change(board, post, send, '取消成功')
  })

  return {
    // A post that needs a reason is asked for one by `giveUp`; the others get the plain question
    // of `cancel`.
    cancelOrder: (post: Post) =>
      needsReason(post) ? task.giveUp(post, '取消', '已提出申请') : cancel(post),

    completeOrder: task.completeOrder,

    payment: useAction(async ({ id, total_fee }: Post) => {
      await agreedToPayAgain(board.payment, { of: id })
      await pay(board.payment, { id, total: total_fee })
    }),

    setDown: useAction(async (post: Post) => {
      await agreed('是否下架？', { title: '温馨提示' })
      await change(board, post, () => board.setDown(post.long_id), '成功下架')
    }),

    deleteInfo: useAction(async (post: Post) => {
      await agreed('是否删除该订单？')
      await change(board, post, () => board.remove({ _id: post.id }), '删除成功', gone)
      // Leaves the success message a second on this screen before it goes.
      await pause(1000)
      if (!is_share) leave()
      else rgoto('/pages/index/index')
    }),
  }
}
