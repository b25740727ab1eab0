import { ref } from 'vue'
import { isReloaded, onLeft, useEntry, useQuery } from '@/common/screen'
import { startDraft, type Board, type Post, type PostType } from '@/modules/posts'

/** The post being written, which outlives its screen. A new one starts from the earlier post. */
export function usePostDraft(board: Board, type: PostType, earlier?: Post) {
  const { id = '', long_id } = useQuery<'/pagesCampusInfo/submit-forms'>()
  const { before, keep, forget } = useEntry('postDrafts', [board.name, id, long_id].join(':'))
  // A phone may end the app during the payment. The form that is opened next is for another post.
  const kept = before?.isSent && !isReloaded() ? undefined : before
  const draft = ref(startDraft(board, type, { earlier, kept }))
  keep(() => draft.value)
  onLeft(() => draft.value.isSent && forget())
  return Object.assign(draft, { forget })
}
