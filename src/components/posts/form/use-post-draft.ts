import { peek } from '@/common/hand-over'
import { isReloaded, useKept, useQuery } from '@/common/screen'
import { startDraft, type Board, type Post, type PostType } from '@/modules/posts'

/** The post being written, which outlasts a reload. A new one starts from the earlier post. */
export function usePostDraft(board: Board, type: PostType, earlier?: Post) {
  const { id = '', long_id } = useQuery<'/pagesCampusInfo/submit-forms'>()
  const of = [board.name, id, long_id].join(':')
  const kept = peek('postDraft')
  // A phone may end the app during the payment. The form that is opened next is for another post.
  const isOver = kept?.isSent && !isReloaded()
  const fresh = startDraft(board, type, of, {
    earlier,
    kept: kept?.of === of && !isOver ? kept : undefined,
  })
  return useKept('postDraft', fresh, fresh)
}
