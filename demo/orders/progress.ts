import { refuse } from '../protocol/call'
import { admits, completedAt } from '../groups/records'
import { isInLocker } from '../lockers/records'
import type { Order } from './records'

/** Seconds in which an order must be paid. */
export const TO_PAY = 15 * 60

/** The app's `order_type` for each way that an order can reach its buyer. */
export const orderTypes = { runner: 1, shop: 2, fetched: 3, eaten: 4, shipped: 5 }

export function wayOf({ sent, priced }: Order): keyof typeof orderTypes {
  if (sent.kind === '1') return sent.fetch_type === '0' ? 'eaten' : 'fetched'
  if (sent.kind === '2') return 'shipped'
  return priced.shop.self_send ? 'shop' : 'runner'
}

/**
 * Seconds after the payment, or after a group is complete, at which each stage is reached, much
 * sooner than in real life.
 */
const TAKEN = 12
export const READY = 25
const LEFT = 45
const BROUGHT = 120
const COLLECTED = 300

/** Bought for use at the shop, on any day until it expires. */
export const isVoucher = ({ priced }: Order) => priced.lines.some(({ good }) => good.local_group)

type Step = [after: number, status: number, part: number]

const atCounter: Step[] = [
  [0, 25, 0],
  [TAKEN, 25, 10],
  [COLLECTED, 30, 25],
]
const sentByShop: Step[] = [
  [0, 10, 0],
  [TAKEN, 25, 10],
  [LEFT, 25, 20],
  [BROUGHT, 30, 25],
]

/** The stages of a paid order, each with the order's status and that of the shop's part. */
const steps: Record<keyof typeof orderTypes, Step[]> = {
  runner: [
    [0, 10, 0],
    [TAKEN, 20, 10],
    [READY, 25, 10],
    [LEFT, 26, 20],
    [BROUGHT, 30, 25],
  ],
  shop: sentByShop,
  shipped: sentByShop,
  fetched: atCounter,
  eaten: atCounter,
}

export const GATHERING = 5
const REVIEWED = 40
/** Nobody paid in time, or others have filled the group. */
const EXPIRED = 99
const CANCELLED = 100
export const REFUNDED = 101

/**
 * Whether an unpaid order can still be paid: in time, and before others fill the group that it
 * joins.
 */
function isPayable({ created_at, priced: { deal } }: Order, now: number) {
  const { joined, count = 0 } = deal?.places ?? {}
  return now - created_at < TO_PAY && (!joined || admits(joined, count, now))
}

const standing = (status: number) => ({ status, part: 0, way: 0, readied_at: 0, completed_at: 0 })

/**
 * An order's state at a given time: its status, that of the shop's part, and the runner's progress
 * from the shop (0) to the buyer (1). Below 0 the runner is still on the way to the shop.
 */
export function progress(order: Order, now: number) {
  const { paid_at, cancelled_at } = order
  if (cancelled_at) return standing(paid_at ? REFUNDED : CANCELLED)
  if (!paid_at) return standing(isPayable(order, now) ? 0 : EXPIRED)
  const completed_at = order.group ? completedAt(order.group, now) : paid_at
  if (completed_at === undefined) return standing(GATHERING)
  const begun = Math.max(paid_at, completed_at)
  if (order.collected_at)
    return {
      ...standing(order.isReviewed ? REVIEWED : 30),
      part: 25,
      readied_at: begun + READY,
      completed_at: order.collected_at,
    }

  const heldAt = order.heldAt ?? (isInLocker(order) || isVoucher(order) ? READY : Infinity)
  const passed = Math.min(Math.max(0, now - begun), heldAt)
  const [after, status, part] = steps[wayOf(order)].findLast(([after]) => passed >= after)!
  const way = (passed - LEFT) / (passed < LEFT ? 2 * (LEFT - TAKEN) : BROUGHT - LEFT)
  return {
    status: order.isReviewed ? REVIEWED : status,
    part,
    way: Math.min(1, way),
    readied_at: passed >= READY ? begun + READY : 0,
    completed_at: status === 30 ? begun + after : 0,
  }
}

export type Progress = ReturnType<typeof progress>

export const isOver = ({ status }: Progress) => status >= 30

export const isDropped = ({ status }: Progress) => status >= EXPIRED

/** The address can be changed until the order leaves the shop. */
export function mayChangeAddress(order: Order, { status, part }: Progress) {
  return ['runner', 'shop'].includes(wayOf(order)) && status >= 10 && status < 30 && part < 20
}

export function cancel(order: Order, now: number) {
  const state = progress(order, now)
  if (isOver(state)) refuse('订单已结束，无法取消')
  if (state.part) refuse('商家已接单，请联系商家取消', 20)
  order.cancelled_at = now
}
