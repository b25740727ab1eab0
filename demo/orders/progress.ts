import { refuse } from '../protocol/call'
import type { Order } from './records'

/** Seconds in which an order must be paid. */
export const TO_PAY = 15 * 60

/** How a paid order goes on, by the seconds since its payment. Life takes longer. */
const steps = [
  { after: 0, status: 10, part: 0 },
  { after: 12, status: 20, part: 10 },
  { after: 25, status: 25, part: 10 },
  { after: 45, status: 26, part: 20 },
  { after: 120, status: 30, part: 25 },
]

const CANCELLED = 100

/**
 * Where an order is at a moment: its own state, that of the shop's part, and the runner's way from the
 * shop (0) to the buyer (1). Below 0 they are still coming to the shop.
 */
export function progress({ created_at, paid_at, cancelled_at }: Order, now: number) {
  if (cancelled_at)
    return { status: paid_at ? 101 : CANCELLED, part: 0, way: 0, readied_at: 0, completed_at: 0 }
  if (!paid_at)
    return {
      status: now - created_at < TO_PAY ? 0 : CANCELLED,
      part: 0,
      way: 0,
      readied_at: 0,
      completed_at: 0,
    }
  const [taken, ready, left, done] = steps.slice(1).map(({ after }) => paid_at + after)
  const { status, part } = steps.findLast(({ after }) => now >= paid_at + after)!
  const way = now < left ? (now - left) / (left - taken) / 2 : (now - left) / (done - left)
  return {
    status,
    part,
    way: Math.min(1, way),
    readied_at: now >= ready ? ready : 0,
    completed_at: now >= done ? done : 0,
  }
}

export function cancel(order: Order, now: number) {
  const { status } = progress(order, now)
  if (status > 10) refuse('商家已接单，请联系商家取消', 20)
  order.cancelled_at = now
}
