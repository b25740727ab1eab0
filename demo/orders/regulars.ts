import type { Call } from '../protocol/call'
import { signedIn } from '../users/records'
import { cents } from './basket'
import { isDropped, isOver, progress } from './progress'
import { orders } from './records'

/** Cents that every regular has charged. */
const CHARGED = 2000
/** Cents that a delivered order adds to them. */
const THANKS = 50

/** What a regular's level takes off the goods and off the delivery, by the sum of the goods. */
export const levelRules = {
  goods: [
    { min: 20, max: 50, discount: 1 },
    { min: 50, max: 500, discount: 3 },
  ],
  delivery: [{ min: 20, max: 500, discount: 1 }],
}

const isRegular = ({ mode }: Call) => mode === 'regulars'

export function levelOff(call: Call, of: keyof typeof levelRules, goods: number) {
  const rule = levelRules[of].find(({ min, max }) => cents(min) <= goods && goods < cents(max))
  return isRegular(call) ? cents(rule?.discount ?? 0) : 0
}

export const thanksFor = (call: Call) => (isRegular(call) ? THANKS : 0)

/** The caller's stored value in cents. What was spent on a cancelled order is back in it. */
export function balanceOf(call: Call): number {
  if (!isRegular(call)) return 0
  const { uid } = signedIn(call)
  return orders(call.operator)
    .filter(order => order.uid === uid)
    .reduce((balance, order) => {
      const state = progress(order, call.operator.now())
      if (isDropped(state)) return balance
      return balance - order.priced.stored + (isOver(state) ? THANKS : 0)
    }, CHARGED)
}
