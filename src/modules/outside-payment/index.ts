import { commonWxPayment, isPaid } from '../payment'
import type { OutsidePayment } from './order'

export * from './keypad'
export * from './order'
export * from './top-up'

/** Pays an amount in yuan for another system. Returns whether it is paid. */
export const payOutside = (total: string, payment: OutsidePayment, mode?: 'appRecharge') =>
  isPaid(commonWxPayment('app-recharge', { total, json: JSON.stringify(payment) }, mode))
