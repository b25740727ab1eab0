import { shallowReactive, watch } from 'vue'
import { answered, useAction } from '@/common/action'
import { same } from '@/common/values'
import { isViewer, type Board, type Post, type PostComment } from '@/modules/posts'

/**
 * The comment that is being typed under a post. If the reply to it is lost, it stays in its field until the
 * post shows it, and isn't sent again before the post has been asked for it.
 */
export function useComment(
  board: Board,
  post: () => Post,
  send: (content: string) => Promise<unknown>,
  done: () => unknown,
) {
  const comment = shallowReactive({
    text: '',
    write: (text: string) => (comment.text = text),
    send: useAction(sendOnce),
  })

  /** The comments that the post had before one that may have arrived. */
  let earlier: PostComment[] | undefined

  const hasArrived = ({ comments }: Post) =>
    comments.some(
      ({ id, content, user }) =>
        content === comment.text &&
        isViewer(user?.uid) &&
        earlier?.every(known => !same(known.id, id)),
    )

  function end() {
    earlier = undefined
    comment.text = ''
    done()
  }
  watch(post, now => hasArrived(now) && end())

  async function sendOnce() {
    const content = (comment.text = comment.text.trim())
    if (!content) return
    if (earlier) {
      const ask = () => board.detail(post().long_id)
      const { data } = await answered(ask, '发送中...', false)
      if (hasArrived(data)) return end()
    }
    earlier = post().comments
    await send(content)
    earlier = undefined
    // What has been typed meanwhile is a comment of its own.
    if (comment.text === content) end()
  }

  return comment
}
