import { unpaidWord } from '../payment'
import type { Post } from './records'

type State = Pick<Post, 'id' | 'status' | 'is_task' | 'task_status' | 'refund_status'>

export interface Step {
  /** 0 to 2. */
  at: number
  /** Replaces the step's label while the task is there. */
  label?: string
}

const steps: Partial<Record<number, Step>> = {
  30: { at: 2, label: '已完成' },
  99: { at: 2, label: '已取消' },
  100: { at: 2, label: '已取消' },
  101: { at: 2, label: '已退款' },
  102: { at: 2, label: '已退款' },
}

/** A task that waits for somebody may still be under review. */
const waiting: Partial<Record<number, string>> = { 10: '待审核', 20: '待接单' }

export function stepOf({ id, status, task_status }: State): Step {
  if (task_status === 0) return { at: 0, label: unpaidWord('campus-info', id) }
  if (task_status === 10) return { at: 0, label: waiting[status] ?? '审核不通过' }
  return steps[task_status] ?? { at: 1 }
}

/** Whether a task still waits for somebody who takes it. */
export const isOpen = ({ is_task, task_status }: State) => is_task && task_status === 10

/** Once a task has been taken, its publisher must give a reason and ask the taker. */
export const needsReason = ({ is_task, task_status }: State) =>
  is_task && task_status !== 0 && task_status !== 10

/** What the publisher of a post may do. */
export function publisherActions(post: State) {
  const { status, is_task, task_status, refund_status } = post
  const isRunning = is_task ? status < 40 && task_status < 25 : status < 15
  return {
    cancel: isRunning && refund_status !== 10,
    pay: status === 0,
    confirm: is_task && task_status === 25,
    setDown: !is_task && status === 20,
    remove: !is_task && (status === 60 || status === 70),
  }
}

/** What the taker of a task may do. Where there is nothing to do, the state is shown instead. */
export function takerActions({ task_status, refund_status }: State) {
  const isFree = refund_status === 0 || refund_status === 12
  return {
    work: task_status === 20 && isFree,
    refund: refund_status === 10,
    showsState: task_status !== 20 && refund_status === 0,
  }
}
