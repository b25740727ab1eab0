import { commonWxPayment } from '../payment'
import type { OutsidePayment } from './order'

export * from './keypad'
export * from './order'
export * from './top-up'

/** Pays an amount in yuan for another system. */
export const payOutside = (
  total: string,
  payment: OutsidePayment,
  options: Parameters<typeof commonWxPayment>[2],
) => commonWxPayment('app-recharge', { total, json: JSON.stringify(payment) }, options)
