import { commonWxPayment } from '../payment'
import type { OutsidePayment } from './order'

export * from './keypad'
export * from './order'
export * from './top-up'

/** Pays an amount in yuan for another system. Returns whether it is paid. */
export async function payOutside(total: string, payment: OutsidePayment, mode?: 'appRecharge') {
  const bill = { total, json: JSON.stringify(payment) }
  const result = await commonWxPayment('app-recharge', bill, mode)
  return Boolean(result && 'isPaySuccess' in result && result.isPaySuccess)
}
