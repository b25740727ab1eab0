import { isSameDay, type Operator } from '../protocol/operator'
import { grow, growthChanges } from './records'

interface Task {
  /** The growth value that it earns, for each `order_money` yuan where that counts. */
  amount: number
  remark: string
  order_money?: number
  /** Whether it still counts as done, and earns nothing more, at a time after it was done. */
  lasts?: (time: number, now: number) => boolean
}

/** What customers can do for growth value. */
const tasks = {
  sign_in: { amount: 5, remark: '每日签到', lasts: isSameDay },
  order_complete: { amount: 10, remark: '完成订单', order_money: 10 },
  recharge_member: { amount: 10, remark: '储值卡充值', order_money: 10 },
  month_card: {
    amount: 50,
    remark: '开通省钱卡',
    lasts: (time, now) => now - time < 31 * 86_400,
  },
  invite: { amount: 50, remark: '邀请新用户' },
  publish_info: { amount: 10, remark: '发布便民信息' },
  publish_campus: { amount: 10, remark: '发布校园信息' },
  day_login: { amount: 1, remark: '每日首次登录', lasts: isSameDay },
  first_login: { amount: 20, remark: '首次登录', lasts: () => true },
} satisfies Record<string, Task>

const isDone = (operator: Operator, uid: number, { remark, lasts }: Task) =>
  growthChanges(operator, uid).some(
    change => change.remark === remark && lasts?.(change.time, operator.now()),
  )

/** Adds the growth value for a task, and gives its amount. */
export function growBy(operator: Operator, uid: number, type: keyof typeof tasks, spent = 0) {
  const task: Task = tasks[type]
  const times = task.order_money ? Math.floor(spent / task.order_money) : 1
  const amount = isDone(operator, uid, task) ? 0 : times * task.amount
  if (amount) grow(operator, uid, amount, task.remark)
  return amount
}

/** All tasks, as the app gets them. */
export const tasksShown = (operator: Operator, uid: number) =>
  Object.entries(tasks).map(([type, task]: [string, Task]) => ({
    type,
    amount: task.amount,
    order_money: task.order_money ?? 0,
    done: isDone(operator, uid, task),
  }))
