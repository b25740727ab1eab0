import { ref, watch, type Ref } from 'vue'
import { agreed, need, pause, useAction } from '@/common/action'
import { goto, goto1 } from '@/common/fun'
import { useOnTop, useVisit } from '@/common/screen'
import { pay } from '@/modules/payment'
import { agreedToRepeat, submitNoted } from '@/common/action/unanswered'
import { missingItem, written, type Board, type PostDraft, type PostType } from '@/modules/posts'
import { stayDuring } from '@/platform/stack/stack'
import { showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'

/** Publishes a post once, lets it be paid and leads to the customer's own posts. */
export function usePublishing(board: Board, type: PostType, typeId: Code, draft: Ref<PostDraft>) {
  const visit = useVisit()
  const isOnTop = useOnTop()
  const mine = board.routes.mine(type.id, type.is_task)
  const key = `post:${board.name}:${type.id}`

  // After a reload, a post that has been sent is not offered again.
  const isDone = ref(draft.value.isSent)
  watch(
    () => isDone.value && isOnTop(),
    isDue => isDue && goto1(mine),
    { immediate: true },
  )

  async function send() {
    const post = await visit(written(board, type, typeId, draft.value))
    return submitNoted(key, () => board.add(post))
  }

  return useAction(async () => {
    const missing = missingItem(type, draft.value)
    need(!missing, `${missing?.label_name}是必填项`)
    await agreedToRepeat(key, {
      title: '上一次发布可能已提交',
      again: '仍要发布',
      look: ['查看我的发布', () => goto(mine)],
    })
    await agreed(board.publishing.question)
    // Going back would hide the outcome from the customer.
    const created = await stayDuring(send)
    draft.value.isSent = true
    const { id, total_fee: total } = Object(created)
    if (!(Number(total) > 0)) showToast(board.publishing.done)
    else if (isOnTop()) await pay(board.payment, { id, total })
    await pause(1000)
    isDone.value = true
  })
}
