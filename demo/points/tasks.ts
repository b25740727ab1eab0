import { modules } from '../agency/records'
import { records, writtenDay, type Operator } from '../protocol/operator'
import { users } from '../users/records'
import { addPoints } from './records'

type Once = 'register' | 'login' | 'order'
type Daily = 'COLLECT_SHOP' | 'ORDER_EVAL'

/** The day on which each customer last earned a task's points. */
const earned = records('earnedTasks', operator => {
  const [{ uid }] = users(operator)
  return new Map(['register', 'login', 'order'].map(task => [`${uid} ${task}`, 'before']))
})

/** Gives the points of a task that a customer has done, unless they have earned them already. */
export function rewardTask(operator: Operator, uid: number, name: Once | Daily) {
  const { status, once_task_config, day_task_config } = modules(operator).exchange
  const once = Object.entries(once_task_config).find(([task]) => task === name)?.[1]
  const task = once ?? day_task_config.find(task => task.name === name)
  const key = `${uid} ${name}`
  const today = writtenDay(operator.now())
  const last = earned(operator).get(key)
  if (!status || !task?.status || (once ? last : last === today)) return
  earned(operator).set(key, today)
  addPoints(operator, uid, task.reward_money, task.text)
}
