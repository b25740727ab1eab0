export type { Payable, PaymentKind } from './kinds'
export { commonWxPayment, pay, type Bill } from './pay'
export * from './use-order-payment'
