/*
 * Checks the draft, sends it as a new post and then pays for it or says that it is done.
 * `sendOnce` wraps the sending, with a warning that offers the customer's own posts if an earlier
 * attempt may have arrived. The order matters: nothing is sent before the required items are
 * filled in, and payment needs the id from the accepted reply.
 */
import type { Ref } from 'vue'
import { accepted, need, useAction } from '@/common/action'
import { sendOnce } from '@/common/action/send-once'
import { changing } from '@/common/changes'
import { useVisit, useWays, type Entered } from '@/common/screen'
import { pay } from '@/modules/payment'
import {
  answerKey,
  missingItem,
  written,
  type Board,
  type PostDraft,
  type PostType,
} from '@/modules/posts'
import { showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'

/** Publishes a post and leads to the customer's own posts, where it can also be paid for later. */
export function usePublishing(
  board: Board,
  type: PostType,
  typeId: Code,
  draft: Ref<PostDraft> & Entered,
) {
  const visit = useVisit()
  const { goto1 } = useWays()
  const mine = board.routes.mine(type.id, type.is_task)

  return useAction(async () => {
    const missing = missingItem(type, draft.value)
    need(!missing, `${missing?.label_name}是必填项`, missing && answerKey(missing))
    const reply = await sendOnce({
      entered: draft,
      warning: {
        title: '上一次发布可能已提交',
        again: '仍要发布',
        look: '查看我的发布',
        open: go => go(mine),
      },
      question: [board.publishing.question],
      prepare: () => visit(written(board, type, typeId, draft.value)),
      send: post => changing({ kind: board.name, id: '' }, board.add(post)),
    })
    // `Object` turns an accepted null or undefined into an empty object. `total` is then
    // undefined, `Number` makes it NaN, and the post counts as free.
    const { id, total_fee: total } = Object(accepted(reply))
    // Goes to the list before paying, so a payment that fails or is broken off leaves the customer
    // where the post can be paid for later.
    goto1(mine)
    if (Number(total) > 0) await pay(board.payment, { id, total })
    else showToast(board.publishing.done)
  })
}
