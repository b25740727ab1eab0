import { storedByErrands } from '../errands/progress'
import { isRegular } from '../levels/records'
import type { Call } from '../protocol/call'
import { signedIn } from '../users/records'
import { cents } from './basket'
import { isDropped, isOver, progress } from './progress'
import { orders } from './records'

/** The stored value, in cents, that every regular starts with. */
const CHARGED = 2000
/** The cents that each completed order adds to the stored value. */
export const THANKS = 50

/** A regular's level discounts on goods and on delivery, by the goods' total in yuan. */
export const levelRules = {
  goods: [
    { min: 20, max: 50, discount: 1 },
    { min: 50, max: 500, discount: 3 },
  ],
  delivery: [{ min: 20, max: 500, discount: 1 }],
}

export function levelOff(call: Call, of: keyof typeof levelRules, goods: number) {
  const rule = levelRules[of].find(({ min, max }) => cents(min) <= goods && goods < cents(max))
  return isRegular(call) ? cents(rule?.discount ?? 0) : 0
}

export const thanksFor = (call: Call) => (isRegular(call) ? THANKS : 0)

/** The caller's stored value in cents. Cancelled orders are refunded to it. */
export function balanceOf(call: Call): number {
  if (!isRegular(call)) return 0
  const { uid } = signedIn(call)
  return orders(call.operator)
    .filter(order => order.uid === uid)
    .reduce(
      (balance, order) => {
        const state = progress(order, call.operator.now())
        if (isDropped(state)) return balance
        return balance - order.priced.stored + (isOver(state) ? THANKS : 0)
      },
      CHARGED + storedByErrands(call.operator, uid),
    )
}
