import { errands } from '../errands/records'
import { sum } from '../orders/basket'
import { isDropped, progress, TO_PAY } from '../orders/progress'
import { orders, type Order } from '../orders/records'
import type { Call } from '../protocol/call'
import { signedIn } from '../users/records'
import { creditOf, paidTopUps } from './records'

interface Change {
  describe: string
  remarks: string
  /** In cents, below 0 for what was spent. */
  amount: number
  time: number
}

/** An order or an errand, as far as it concerns the stored value. Times are 0 for never. */
interface Purchase {
  kind: string
  name: string
  priced: { stored: number; thanks: number }
  created_at: number
  dropped_at: number
  completed_at: number
}

const changesOf = ({ kind, name, priced, ...at }: Purchase): Change[] => [
  { describe: `${kind}支付`, remarks: name, amount: -priced.stored, time: at.created_at },
  { describe: `${kind}退回`, remarks: name, amount: priced.stored, time: at.dropped_at },
  { describe: `${kind}完成赠送`, remarks: name, amount: priced.thanks, time: at.completed_at },
]

function ofOrder(order: Order, now: number): Purchase {
  const { priced, created_at, cancelled_at } = order
  const dropped_at = cancelled_at || Math.min(created_at + TO_PAY, now)
  // An order may be refunded after it was collected.
  const { completed_at } = progress({ ...order, cancelled_at: 0 }, cancelled_at || now)
  return {
    kind: '外卖订单',
    name: priced.shop.name,
    priced,
    created_at,
    dropped_at: isDropped(progress(order, now)) ? dropped_at : 0,
    completed_at,
  }
}

/**
 * All that has changed the caller's stored value, the newest first. It is worked out from what was
 * topped up and bought, so that it can't differ from those.
 */
export function storedChanges(call: Call): Change[] {
  const { uid } = signedIn(call)
  const now = call.operator.now()
  const isOwn = (row: { uid: number }) => row.uid === uid
  const purchases = [
    ...orders(call.operator)
      .filter(isOwn)
      .map(order => ofOrder(order, now)),
    ...errands(call.operator)
      .filter(isOwn)
      .map(errand => ({
        ...errand,
        kind: '跑腿订单',
        name: errand.priced.type.name,
        dropped_at: errand.cancelled_at,
      })),
  ]
  const added = paidTopUps(call).map(topUp => ({
    describe: '账户充值',
    remarks: Number(topUp.pack.give_amount) ? `含赠送${topUp.pack.give_amount}元` : '',
    amount: creditOf(topUp),
    time: topUp.paid_at,
  }))
  return [...added, ...purchases.flatMap(changesOf)]
    .filter(({ amount, time }) => amount && time && time <= now)
    .toSorted((one, other) => one.time - other.time)
    .toReversed()
}

/** The caller's stored value in cents. */
export const balanceOf = (call: Call): number =>
  sum(storedChanges(call).map(({ amount }) => amount))
