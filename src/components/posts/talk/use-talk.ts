/*
 * Holds what the screen needs to show and change the likes and comments of a post. The post itself
 * belongs to the caller and is read through `post()`; the only state kept here is which part is
 * open. Liking, commenting, sending stickers and deleting all go through `send`, which reads the
 * post out of the reply's `info` and passes on just the fields that the action concerns.
 */
import { shallowReactive } from 'vue'
import type { ApiReply } from '@/api/service'
import { agreed, signedIn, useAction } from '@/common/action'
import { copyData } from '@/common/fun'
import {
  isSamePerson,
  isViewer,
  readPost,
  type Board,
  type Post,
  type PostComment,
} from '@/modules/posts'
import { showActionSheet } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import { sendChange, stillLooks } from '../change'

/** What can be open: the field for a comment, or the menu, which holds stickers on a board that has them. */
type Part = 'field' | 'menu'

/** The likes and comments of a post. */
export function useTalk(board: Board, post: () => Post) {
  /** Each reply holds the post as it is now. */
  const send = <T>(
    text: string,
    ask: (id: Code) => Promise<ApiReply<T>>,
    newsOf: (now: Post, reply: T) => Partial<Post> | undefined,
  ) => sendChange(board, post(), ask, text, reply => newsOf(readPost(Object(reply).info), reply))

  // Leaves the comment field alone, as the customer may have opened it while a request was under
  // way.
  function closeMenu() {
    if (talk.open === 'menu') talk.open = undefined
  }

  const talk = shallowReactive({
    // A getter, so that readers and watchers of `talk.post` follow the caller's current post
    // instead of the one at setup.
    get post() {
      return post()
    },
    open: undefined as Part | undefined,

    isLiked: () => post().zans.some(({ user_id }) => isViewer(user_id)),
    isAuthor: ({ user }: PostComment) => isSamePerson(user?.uid, post().member.uid),

    show: (part?: Part) => (talk.open = part),
    // A tap on the part that is open closes it; a tap on the other one switches to that.
    async toggle(part: Part) {
      await signedIn()
      talk.show(talk.open === part ? undefined : part)
    },

    /** The same request takes a like back. */
    like: useAction(async () => {
      await signedIn()
      // As one request both sets and removes a like, sending it after the state has changed would
      // do the opposite of what was tapped.
      if (!(await stillLooks(board, post(), talk.isLiked))) return
      const ask = (object_id: Code) => board.zan({ object_id })
      // The count in the reply itself goes first, even if it is 0; the one read from the post
      // stands in only for null or undefined. The menu closes after a failure, too.
      await send('加载中...', ask, ({ zans, zan_counts }, reply) => ({
        zans,
        zan_counts: reply.zan_counts ?? zan_counts,
      })).finally(closeMenu)
    }),

    // After a comment has been sent, an empty list can't be the present state, so it counts as no
    // news and what is shown stays.
    say: (content: string) =>
      send(
        '发送中...',
        _id => board.comment({ _id, content, reply_comment_id: '' }),
        ({ comments, comment_count }) =>
          comments.length ? { comments, comment_count } : undefined,
      ),

    sendSticker: useAction((content: string) =>
      send(
        '发送中...',
        _id => board.faceComment!({ _id, content }),
        ({ faceComments, face_comment_count }) =>
          faceComments.length ? { faceComments, face_comment_count } : undefined,
      ).finally(closeMenu),
    ),

    answer: useAction(async ({ id, entity_id, content, user }: PostComment) => {
      // The index decides: 0 copies, 1 deletes. Deleting is offered only for the viewer's own
      // comments, so 1 can't be chosen for others.
      const chosen = await showActionSheet(isViewer(user?.uid) ? ['复制', '删除'] : ['复制'])
      if (chosen === 0) await copyData(content)
      if (chosen !== 1) return
      await agreed('确定删除该评论吗？')
      // Ignores the post's id that `send` passes in, since the request names the comment.
      const ask = () => board.commentDelete({ _id: id, entity_id })
      // Not every server counts them anew.
      await send('删除中...', ask, ({ comments, comment_count = post().comment_count }) => ({
        comments,
        comment_count,
      }))
    }),
  })

  return talk
}

export type Talk = ReturnType<typeof useTalk>
