/*
 * Keeps the mall's stock and each customer's exchanges, and carries out new ones. begin takes
 * stock and points at once and files the exchange; for a voucher it also sets a timer, and settle
 * then hands it over or undoes both. The exchange in the list is the object that settle changes,
 * so the outcome shows there without another step.
 */
import { give } from '../coupons/records'
import { addPoints } from '../points/records'
import { records, written, type Operator } from '../protocol/operator'
import { users } from '../users/records'
import { exchangedBefore, seeds, type Item, type Voucher } from './items'

export const exchangeConfig = records('exchangeConfig', () => ({ open_submit_address: 1 }))

/**
 * Copies, because count changes with each exchange and the seeds must stay as they are.
 */
export const items = records('exchangeItems', () => seeds.map(item => ({ ...item })))

interface Exchange {
  id: number
  /** As it was then. */
  item: Item
  quantity: number
  /** Goods: 1 once they have been claimed. */
  good_result: 0 | 1
  /** 0 in progress, 1 succeeded, 2 failed. */
  third_result: 0 | 1 | 2
  remark: string
  created_at: number
}

const DAY = 86_400

/**
 * waiting and done have the same results; only the seeded remark tells them apart.
 */
const ends = {
  claimed: { good_result: 1, third_result: 1 },
  waiting: { good_result: 0, third_result: 1 },
  done: { good_result: 0, third_result: 1 },
  running: { good_result: 0, third_result: 0 },
  failed: { good_result: 0, third_result: 2 },
} as const

/** All exchanges by uid, the newest first. */
export const exchanges = records('exchanges', operator => {
  const [{ uid }] = users(operator)
  const list = exchangedBefore.map(([id, quantity, daysAgo, end], index): Exchange => {
    const item = items(operator).find(item => item.id === id)!
    // Counts down with the list: of 12 rows the newest gets 940012 and the oldest 940001.
    return {
      id: 940_000 + exchangedBefore.length - index,
      item: { ...item },
      quantity,
      ...ends[end],
      remark: end === 'waiting' ? '周末来取' : '',
      created_at: operator.now() - Math.round(daysAgo * DAY),
    }
  })
  return new Map([[uid, list]])
})

/** What the app reads as a record. */
export const toLog = (uid: number, { item, created_at, ...exchange }: Exchange) => ({
  ...exchange,
  log_no: `DH${written(created_at).replace(/\D/g, '')}${exchange.id}`,
  third_message: (exchange.third_result === 2 && 'fails' in item && item.fails) || '',
  type: item.type,
  exchange_info: { name: item.name, images: item.pictures[0] },
  price: item.price * 1000,
  amount: item.price * 1000 * exchange.quantity,
  user_id: uid,
  createtime_text: written(created_at),
})

/** Takes the points. Goods wait to be claimed, and vouchers come by themselves. */
export function begin(operator: Operator, uid: number, item: Item, quantity: number, remark = '') {
  // Checks neither stock nor balance, so the caller must do that first. item has to be the record
  // from items, as its count is changed here.
  const all = exchanges(operator)
  const exchange: Exchange = {
    id: 950_000 + [...all.values()].flat().length,
    item: { ...item },
    quantity,
    good_result: 0,
    third_result: item.type === 'COUPON' ? 0 : 1,
    remark,
    created_at: operator.now(),
  }
  all.set(uid, [exchange, ...(all.get(uid) ?? [])])
  item.count -= quantity
  // An item that costs nothing leaves no entry in the points.
  if (item.price) addPoints(operator, uid, -item.price * 1000 * quantity, `兑换${item.name}`)
  if (item.type === 'COUPON')
    operator.after(item.takes, () => settle(operator, uid, exchange, item))
  return exchange
}

function settle(operator: Operator, uid: number, exchange: Exchange, item: Voucher) {
  // Coupon ids follow the item, so item 1 gives 91.
  if (item.coupon) give(operator, uid, { id: 90 + item.id, shop_id: 0, ...item.coupon })
  exchange.third_result = item.fails ? 2 : 1
  if (!item.fails) return
  // Gives back exactly what begin took.
  item.count += exchange.quantity
  addPoints(operator, uid, item.price * 1000 * exchange.quantity, '兑换失败退回')
}
