import { shallowReactive } from 'vue'
import { agreed, signedIn, submitted, useAction } from '@/common/action'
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

/** What can be open: the field for a comment, or the menu, which holds stickers on a board that has them. */
type Part = 'field' | 'menu'

/**
 * The likes and comments of a post. They change a copy of it: a list or a screen that loads the post
 * anew leaves them as they are.
 */
export function useTalk(board: Board, sent: Post) {
  const talk = shallowReactive({
    post: { ...sent },
    open: undefined as Part | undefined,
    draft: '',

    isLiked: () => talk.post.zans.some(({ user_id }) => isViewer(user_id)),
    isAuthor: ({ user }: PostComment) => isSamePerson(user?.uid, talk.post.member.uid),

    show: (part?: Part) => (talk.open = part),
    async toggle(part: Part) {
      await signedIn()
      talk.show(talk.open === part ? undefined : part)
    },
    write: (text: string) => (talk.draft = text),
    like,
    comment: useAction(comment),
    sendSticker: useAction(sendSticker),
    answer: useAction(answer),
  })

  const beginLike = inOrder()

  const change = (fields: Partial<Post>) => (talk.post = { ...talk.post, ...fields })

  function closeMenu() {
    if (talk.open === 'menu') talk.open = undefined
  }

  /** The same request takes a like back. Two quick taps are two requests. */
  async function like() {
    await signedIn()
    try {
      const isNews = beginLike()
      const ask = () => board.zan({ object_id: talk.post.id })
      const { info, zan_counts } = await submitted(ask, '加载中...', false)
      if (isNews()) change({ zans: readPost(info).zans, zan_counts: zan_counts ?? info.zan_counts })
    } finally {
      closeMenu()
    }
  }

  async function comment() {
    const content = (talk.draft = talk.draft.trim())
    if (!content) return
    const ask = () => board.comment({ _id: talk.post.id, content, reply_comment_id: '' })
    const reply = await submitted(ask, '发送中...', false)
    const { comments, comment_count } = readPost(reply?.info)
    if (comments.length) change({ comments, comment_count })
    // What has been typed meanwhile is a comment of its own.
    if (talk.draft === content) Object.assign(talk, { draft: '', open: undefined })
  }

  async function sendSticker(content: string) {
    try {
      const ask = () => board.faceComment!({ _id: talk.post.id, content })
      const reply = await submitted(ask, '发送中...', false)
      const { faceComments, face_comment_count } = readPost(reply?.info)
      if (faceComments.length) change({ faceComments, face_comment_count })
    } finally {
      closeMenu()
    }
  }

  async function answer({ id, entity_id, content, user }: PostComment) {
    const chosen = await showActionSheet(isViewer(user?.uid) ? ['复制', '删除'] : ['复制'])
    if (chosen === 0) await copyData(content)
    if (chosen !== 1) return
    await agreed('确定删除该评论吗？')
    const ask = () => board.commentDelete({ _id: id, entity_id })
    const { info } = await submitted(ask, '删除中...', false)
    change({ comments: readPost(info).comments })
  }

  return talk
}

export type Talk = ReturnType<typeof useTalk>
