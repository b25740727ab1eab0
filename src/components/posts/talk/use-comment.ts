import { shallowReactive, watch } from 'vue'
import { submitted, useAction } from '@/common/action'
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

  /** One that may have arrived, and the comments that the post had before it. */
  let unheard: { content: string; earlier: PostComment[] } | undefined

  function end(content: string) {
    unheard = undefined
    // What has been typed meanwhile is a comment of its own.
    if (comment.text !== content) return
    comment.text = ''
    done()
  }

  function look({ comments }: Post) {
    if (!unheard) return
    const { content, earlier } = unheard
    const isIt = ({ id, content: said, user }: PostComment) =>
      said === content && isViewer(user?.uid) && earlier.every(known => !same(known.id, id))
    if (comments.some(isIt)) end(content)
  }
  watch(post, look)

  async function sendOnce() {
    const content = (comment.text = comment.text.trim())
    if (!content) return
    if (unheard?.content === content) {
      look(await submitted(() => board.detail(post().long_id), '发送中...', false))
      // The post may also have been read again meanwhile.
      if (!unheard) return
    }
    unheard = { content, earlier: post().comments }
    await send(content)
    end(content)
  }

  return comment
}
