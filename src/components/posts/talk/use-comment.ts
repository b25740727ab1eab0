import { watch } from 'vue'
import { submitted, useAction } from '@/common/action'
import { useEntered } from '@/common/screen'
import { isViewer, type Board, type Post } from '@/modules/posts'
import { showToast } from '@/platform/dialog/dialog'
import type { Talk } from './use-talk'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** Comments being written, by their board and post. */
    commentDrafts: Record<string, CommentDraft>
  }
}

interface CommentDraft {
  text: string
  /** What was sent last, and how often the customer had said that before. It may have arrived. */
  sent?: { text: string; times: number }
}

/**
 * The comment that is being typed under a post. If the reply to it is lost, it stays in its field until the
 * post shows it, and isn't sent again before the post has been asked for it.
 */
export function useComment(board: Board, talk: Talk) {
  const draft = useEntered('commentDrafts', { text: '' }, { of: `${board.name}:${talk.post.id}` })

  const timesOf = (text: string, { comments }: Post) =>
    comments.filter(({ content, user }) => content === text && isViewer(user?.uid)).length

  /** Whether the post shows it. What has been typed meanwhile is a comment of its own. */
  function hasArrived(post: Post) {
    const { text, sent } = draft.value
    return sent?.text === text && timesOf(text, post) > sent.times
  }

  /** A card shows the first comments only, so it may look as before. */
  function end() {
    draft.forget()
    talk.show()
    showToast('评论成功')
  }

  if (hasArrived(talk.post)) draft.forget()
  watch(
    () => talk.post,
    post => hasArrived(post) && end(),
  )

  const send = useAction(async () => {
    const text = (draft.value.text = draft.value.text.trim())
    if (!text) return
    if (draft.value.sent?.text === text) {
      const post = await submitted(() => board.detail(talk.post.long_id), '发送中...', false)
      if (hasArrived(post)) return end()
      if (!draft.value.sent) return
    }
    draft.value.sent = { text, times: timesOf(text, talk.post) }
    await talk.say(text)
    draft.value.sent = undefined
    if (draft.value.text === text) end()
  })

  return { draft, send }
}
