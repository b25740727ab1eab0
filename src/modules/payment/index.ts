export {
  agreedToPayAgain,
  begunSince,
  cancelQuestion,
  followPayments,
  isAwaited,
  unpaidWord,
  usePaymentNews,
  type AwaitedPayment,
} from './awaited'
export type { Payable, PaymentKind } from './kinds'
export { commonWxPayment, pay, type Bill } from './pay'
export { extraOf, LAPSED, outcomeOf, payOutcome, shownBy, type Extra } from './pay-outcome'
export * from './use-order-payment'
export * from './use-told-payment'
