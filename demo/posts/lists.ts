/*
 * Finds posts on a board for the different lists and for single lookups. The lists share one
 * source, which leaves out removed posts and puts the newest first; each narrows it by its own
 * rule and turns the rest into the form that callers see, by the page. Lookups compare ids as text
 * and refuse when nothing fits.
 */
import { page, refuse, type Call } from '../protocol/call'
import { signedIn } from '../users/records'
import { isTop, longId, type Post } from './post'
import { posts } from './records'
import { shown } from './shown'
import type { Board } from './types'

const listed = (board: Board, { operator }: Call) =>
  posts(operator)
    .filter(post => post.type.board === board && !post.isRemoved)
    .toSorted((one, other) => other.created_at - one.created_at)

/**
 * Rows must arrive filtered and in their final order.
 */
const pageOf = (rows: Post[], call: Call) =>
  page(
    rows.map(post => shown(call, post)),
    call,
  )

/** Matches a code, codes joined by commas, or anything if none is given. */
const fits = (wished: string | undefined, value: number) =>
  !wished || wished.split(',').includes(String(value))

/** What a search looks through: neither pictures nor the contact, which aren't kept as text. */
const wordsOf = ({ type, tags, contents }: Post) =>
  [type.name, ...tags, ...contents.map(({ value }) => value)]
    .filter(value => typeof value === 'string')
    .join('\n')
    .toLowerCase()

/** What the board shows: approved posts and tasks still to be taken, those on top first. */
export function all(board: Board, call: Call) {
  const { operator, fields } = call
  const { type_id = '0', keyword = '' } = fields
  // An empty keyword becomes one empty word, which every text contains, so nothing is filtered
  // out. Several words must all occur, in whatever order.
  const words = keyword.trim().toLowerCase().split(/\s+/)
  const rows = listed(board, call).filter(
    post =>
      post.status === 20 &&
      (!post.type.is_task || post.task_status === 10) &&
      (type_id === '0' || !type_id || String(post.type.id) === type_id) &&
      words.every(word => wordsOf(post).includes(word)),
  )
  // Both halves keep the order of rows, so posts are newest first among those on top and again
  // below them.
  const onTop = rows.filter(post => isTop(operator, post))
  return pageOf([...onTop, ...rows.filter(post => !onTop.includes(post))], call)
}

/**
 * Unlike the public list, this includes posts of any status unless some are asked for. A type is
 * required: without type_id no post matches.
 */
export function mine(board: Board, call: Call) {
  const { uid } = signedIn(call)
  const { status, type_id, task_status } = call.fields
  const rows = listed(board, call).filter(
    post =>
      post.uid === uid &&
      String(post.type.id) === type_id &&
      fits(status, post.status) &&
      fits(task_status, post.task_status),
  )
  return pageOf(rows, call)
}

/**
 * Tasks that the caller has taken on, looked for on the campus board alone.
 */
export function taken(call: Call) {
  const { uid } = signedIn(call)
  const rows = listed('campus', call).filter(
    ({ taker, task_status }) => taker === uid && fits(call.fields.task_status, task_status),
  )
  return pageOf(rows, call)
}

export function collected(board: Board, call: Call) {
  const { uid } = signedIn(call)
  // Status isn't looked at, so a collected post stays listed until it is removed.
  const rows = listed(board, call).filter(({ collectors }) => collectors.includes(uid))
  return page(
    rows.map(post => ({ id: post.id, service: shown(call, post) })),
    call,
  )
}

/**
 * A missing id equals no text and so ends in the refusal.
 */
export const postNamed = (board: Board, { operator }: Call, id?: string) =>
  posts(operator).find(
    post => post.type.board === board && !post.isRemoved && String(post.id) === id,
  ) ?? refuse('信息不存在或已删除')

export const postWithLongId = (board: Board, { operator, fields }: Call) =>
  posts(operator).find(
    post => post.type.board === board && !post.isRemoved && String(longId(post)) === fields.long_id,
  ) ?? refuse('信息不存在或已删除')

/** A post of the caller's own, which they may change. */
export function own(call: Call, post: Post) {
  // Relies on refuse not returning; otherwise the post would be handed out all the same.
  if (post.uid !== signedIn(call).uid) refuse('没有权限')
  return post
}
