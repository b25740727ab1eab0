export {
  agreedToPayAgain,
  cancelQuestion,
  followPayments,
  isAwaited,
  unpaidWord,
  usePaymentNews,
} from './awaited'
export type { Payable, PaymentKind } from './kinds'
export { commonWxPayment, pay, type Bill } from './pay'
export { extrasOf, outcomeOf, payOutcome } from './pay-outcome'
export * from './use-order-payment'
export * from './use-told-payment'
