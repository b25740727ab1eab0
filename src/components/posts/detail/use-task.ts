/*
 * Lets either side of a task give it up with a reason or complete it, both through `change` for
 * the campus board. A typed reason is shared between attempts until it has been sent.
 */
import { campusInfoTaskCancel, campusInfoTaskComplete } from '@/api/api-list'
import { agreed, useAction } from '@/common/action'
import { campus, type Post } from '@/modules/posts'
import { change } from '../change'

/** What both sides of a task do, each from their own screen. */
export function useTask() {
  /** Offered again if it could not be sent. */
  let cancelRemark = ''

  return {
    giveUp: useAction(async (post: Post, title: string, outcome: string) => {
      const input = {
        placeholder: '请输入取消原因',
        maxLength: 100,
        required: '请填写取消原因',
        value: cancelRemark,
      }
      // `input` already holds the old text. If the question ends without an answer, the next one
      // starts afresh; if sending fails, the line after `change` is skipped and the reason is
      // kept.
      cancelRemark = ''
      const { value: cancel_remark } = await agreed('取消原因', { title, input })
      cancelRemark = cancel_remark
      await change(
        campus,
        post,
        () => campusInfoTaskCancel({ _id: post.id, cancel_remark }),
        post.status === 10 ? '取消成功' : outcome,
      )
      cancelRemark = ''
    }),

    completeOrder: useAction(async (post: Post) => {
      await agreed(`是否完成该${post.typeName}？`)
      await change(campus, post, () => campusInfoTaskComplete({ _id: post.id }), '任务已完成')
    }),
  }
}
