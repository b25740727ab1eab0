import { book } from '../campus-balance/records'
import { identities } from '../identity/records'
import { refuse, type Call } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import { signedIn } from '../users/records'
import { isNeighbour, neighbours } from './people'
import { refundId, type Post } from './post'
import { posts } from './records'

/** Seconds until a fellow student takes a task that nobody else has taken, and until it is done. */
const TAKING = 180
const DOING = 60
/** Seconds until they answer or confirm something. */
const ANSWER = 15

const findTask = ({ operator, fields }: Call) =>
  posts(operator).find(({ id, type }) => type.is_task && String(id) === fields._id) ??
  refuse('任务不存在')

/** Taken, and no refund has been asked for or granted. One that was refused changes nothing. */
const isRunning = ({ task_status, refund_status }: Post) =>
  task_status === 20 && refund_status !== 10 && refund_status !== 11

/** From now on the task can be taken. */
export function openTask(operator: Operator, post: Post) {
  if (isNeighbour(post.uid)) return
  operator.after(TAKING, () => {
    if (post.status !== 20 || post.task_status !== 10) return
    take(operator, post, neighbours[post.id % neighbours.length].uid)
    work(operator, post)
  })
}

/** A fellow student does what they have taken. */
function work(operator: Operator, post: Post) {
  const { taker } = post
  operator.after(DOING, () => {
    if (post.taker === taker && isRunning(post)) post.task_status = 25
  })
}

function take(operator: Operator, post: Post, uid: number) {
  Object.assign(post, { task_status: 20, taker: uid, take_at: operator.now() })
}

export function taskTake(call: Call) {
  const post = findTask(call)
  const { uid } = signedIn(call)
  if (identities(call.operator)[uid]?.status !== 1) refuse('用户未认证，请先完成身份认证')
  if (post.uid === uid) refuse('不能接自己发布的任务')
  if (post.status !== 20) refuse('任务还没有通过审核')
  if (post.taker === uid) refuse('这个任务已经是你的了，请到“已接事项”查看')
  if (post.task_status !== 10) refuse('手慢了，任务已经被接走')
  take(call.operator, post, uid)
  return []
}

function confirm(operator: Operator, post: Post) {
  if (post.task_status !== 25) return
  post.task_status = 30
  if (post.taker) book(operator, post.taker, `完成${post.type.name}`, post.reward)
}

export function taskComplete(call: Call) {
  const { operator } = call
  const post = findTask(call)
  const { uid } = signedIn(call)
  if (uid === post.uid && post.task_status === 25) confirm(operator, post)
  else if (uid === post.taker && isRunning(post)) {
    post.task_status = 25
    if (isNeighbour(post.uid)) operator.after(ANSWER, () => confirm(operator, post))
  } else refuse('任务状态已经变化，请刷新后再试')
  return []
}

/** The publisher calls the task off, or asks its taker for the money; the taker gives it back. */
export function taskCancel(call: Call) {
  const { operator, fields } = call
  const post = findTask(call)
  const { uid } = signedIn(call)
  const remarks = fields.cancel_remark ?? ''
  if (uid === post.taker && isRunning(post)) {
    Object.assign(post, { task_status: 10, taker: undefined, take_at: 0, refund_status: 0 })
    openTask(operator, post)
  } else if (uid !== post.uid) refuse('没有权限')
  else if (post.task_status === 0) Object.assign(post, { task_status: 100, status: 50 })
  else if (post.task_status === 10) Object.assign(post, { task_status: 101, status: 50 })
  else if (isRunning(post)) {
    if (!remarks) refuse('请填写取消原因')
    post.refund_status = 10
    post.refunds.unshift({ remarks, time: operator.now() })
    if (isNeighbour(post.taker)) operator.after(ANSWER, () => answer(operator, post, remarks))
  } else refuse('任务状态已经变化，请刷新后再试')
  return []
}

/** Fellow students give nothing back for a mere change of mind. */
const answer = (operator: Operator, post: Post, remarks: string) =>
  settle(operator, post, !remarks.includes('不想'))

function settle(operator: Operator, post: Post, isGranted: boolean) {
  if (post.refund_status !== 10) return
  post.refund_status = isGranted ? 11 : 12
  if (isGranted) operator.after(ANSWER, () => Object.assign(post, { task_status: 102, status: 50 }))
  else if (isNeighbour(post.taker)) work(operator, post)
}

export const answerRefund = (isGranted: boolean) => (call: Call) => {
  const { uid } = signedIn(call)
  const post =
    posts(call.operator).find(
      post => post.refunds.length && String(refundId(post)) === call.fields._id,
    ) ?? refuse('退款申请不存在')
  if (post.taker !== uid || post.refund_status !== 10) refuse('退款申请已经处理')
  settle(call.operator, post, isGranted)
  return []
}
