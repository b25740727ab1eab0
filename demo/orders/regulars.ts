import { isRegular } from '../levels/records'
import type { Call } from '../protocol/call'
import { cents } from './basket'

/** The cents that each completed order adds to a regular's stored value. */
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
