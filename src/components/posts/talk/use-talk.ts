import { shallowReactive } from 'vue'
import type { ApiReply } from '@/api/service'
import { agreed, signedIn, submitted, useAction } from '@/common/action'
import { changing } from '@/common/changes'
import { copyData } from '@/common/fun'
import { inOrder } from '@/common/loading'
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
import { useComment } from './use-comment'

/** What can be open: the field for a comment, or the menu, which holds stickers on a board that has them. */
type Part = 'field' | 'menu'

/**
 * The likes and comments of a post. Each reply tells them as they are now, so that the customer sees at once
 * what they have done. All that show the post read it again besides.
 */
export function useTalk(board: Board, post: () => Post) {
  const talk = shallowReactive({
    get post() {
      return post()
    },
    open: undefined as Part | undefined,
    comment: useComment(board, post, comment, () => void talk.show()),

    isLiked: () => post().zans.some(({ user_id }) => isViewer(user_id)),
    isAuthor: ({ user }: PostComment) => isSamePerson(user?.uid, post().member.uid),

    show: (part?: Part) => (talk.open = part),
    async toggle(part: Part) {
      await signedIn()
      talk.show(talk.open === part ? undefined : part)
    },
    like,
    sendSticker: useAction(sendSticker),
    answer: useAction(answer),
  })

  const beginLike = inOrder()

  const send = <T>(text: string, ask: (id: Code) => Promise<ApiReply<T>>) => {
    const { id } = post()
    return submitted(() => changing({ kind: 'post', id }, ask(id)), text, false)
  }

  const take = (fields: Partial<Post>) => Object.assign(post(), fields)

  function closeMenu() {
    if (talk.open === 'menu') talk.open = undefined
  }

  /** The same request takes a like back. Two quick taps are two requests. */
  async function like() {
    await signedIn()
    try {
      const isNews = beginLike()
      const ask = (object_id: Code) => board.zan({ object_id })
      const { info, zan_counts } = await send('加载中...', ask)
      if (isNews()) take({ zans: readPost(info).zans, zan_counts: zan_counts ?? info.zan_counts })
    } finally {
      closeMenu()
    }
  }

  async function comment(content: string) {
    const reply = await send('发送中...', _id =>
      board.comment({ _id, content, reply_comment_id: '' }),
    )
    const { comments, comment_count } = readPost(reply?.info)
    if (comments.length) take({ comments, comment_count })
  }

  async function sendSticker(content: string) {
    try {
      const reply = await send('发送中...', _id => board.faceComment!({ _id, content }))
      const { faceComments, face_comment_count } = readPost(reply?.info)
      if (faceComments.length) take({ faceComments, face_comment_count })
    } finally {
      closeMenu()
    }
  }

  async function answer({ id, entity_id, content, user }: PostComment) {
    const chosen = await showActionSheet(isViewer(user?.uid) ? ['复制', '删除'] : ['复制'])
    if (chosen === 0) await copyData(content)
    if (chosen !== 1) return
    await agreed('确定删除该评论吗？')
    const { info } = await send('删除中...', () => board.commentDelete({ _id: id, entity_id }))
    take({ comments: readPost(info).comments })
  }

  return talk
}

export type Talk = ReturnType<typeof useTalk>
