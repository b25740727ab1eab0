import { writtenDay } from '../protocol/operator'

const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

const steps: [until: number, unit: number, words: string][] = [
  [HOUR, MINUTE, '分钟前'],
  [DAY, HOUR, '小时前'],
  [7 * DAY, DAY, '天前'],
]

/** When something was said, as neighbours tell it. What is older than a week has its day. */
export function ago(time: number, now: number) {
  const passed = now - time
  if (passed < MINUTE) return '刚刚'
  for (const [until, unit, words] of steps)
    if (passed < until) return Math.floor(passed / unit) + words
  return writtenDay(time)
}
