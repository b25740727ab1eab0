/*
 * Handles likes, collections, comments and stickers on posts. The handlers look up the post and
 * change its lists in place; where they return the post, they build it with `shown` after the
 * change, so that the app sees the new state.
 */
import { ledgerPage, refuse, type Call } from '../protocol/call'
import { signedIn } from '../users/records'
import { ago } from './ago'
import { answerLater } from './answers'
import { memberOf } from './people'
import { commentId } from './post'
import { postNamed } from './lists'
import { shown } from './shown'
import { stickerAddress, stickerAt } from './stickers'
import type { Board } from './types'

/**
 * Changes the given list itself and returns true if the uid was added, false if it was taken out.
 */
const toggle = (uids: number[], uid: number) => {
  const at = uids.indexOf(uid)
  if (at < 0) uids.push(uid)
  else uids.splice(at, 1)
  return at < 0
}

export function zan(board: Board, call: Call) {
  const post = postNamed(board, call, call.fields.object_id)
  const isLiked = toggle(post.likes, signedIn(call).uid)
  const info = shown(call, post)
  return board === 'campus'
    ? { info }
    : { info, zan_counts: post.likes.length, zan_action: isLiked ? 1 : 0 }
}

export const collect = (board: Board, call: Call) =>
  toggle(postNamed(board, call, call.fields.object_id).collectors, signedIn(call).uid)
    ? '收藏成功'
    : '取消收藏'

export function comment(board: Board, call: Call) {
  const { uid } = signedIn(call)
  const post = postNamed(board, call, call.fields._id)
  // Blank text trims to '' and is refused like a missing one.
  const content = call.fields.content?.trim() || refuse('请填写评论内容')
  const id = commentId()
  post.comments.push({ id, uid, content, time: call.operator.now() })
  answerLater(call.operator, post, id)
  return { info: shown(call, post) }
}

export function commentDelete(board: Board, call: Call) {
  const { uid } = signedIn(call)
  const post = postNamed(board, call, call.fields.entity_id)
  // Compared as text, because the id arrives as a string.
  const at = post.comments.findIndex(({ id }) => String(id) === call.fields._id)
  if (at < 0) refuse('评论已经删除')
  if (post.comments[at].uid !== uid) refuse('只能删除自己的评论')
  post.comments.splice(at, 1)
  return { info: shown(call, post) }
}

export function faceComment(call: Call) {
  const { uid } = signedIn(call)
  const post = postNamed('campus', call, call.fields._id)
  // Only the name is kept, so that `stickerAddress` can later build the address for the origin of
  // whoever asks.
  const content = stickerAt(call.fields.content) ?? refuse('表情不存在')
  post.stickers.push({ uid, content, time: call.operator.now() })
  return { info: shown(call, post) }
}

export function getFaceComments(call: Call) {
  const { stickers } = postNamed('campus', call, call.fields._id)
  // `toReversed` copies, so the newest come first while the stored list keeps its order.
  const rows = stickers.toReversed().map(({ uid, content, time }) => ({
    content: stickerAddress(call.origin, content),
    user_name: '',
    user: memberOf(call.operator, uid),
    created_at: ago(time, call.operator.now()),
  }))
  return ledgerPage(rows, call)
}
