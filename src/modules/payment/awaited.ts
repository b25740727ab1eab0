import { agreed } from '@/common/action'
import { give, peek, take } from '@/common/hand-over'
import { onShow, useRepeat } from '@/common/screen'
import { same } from '@/common/values'
import type { Code } from '@/store/types'
import type { PaymentKind } from './kinds'

/** A payment that the messenger has got, until it is known what became of it. */
interface AwaitedPayment {
  kind: string
  /** What is paid for, such as the id of an order. */
  of: string
  /** What the payment changes, as it was before. Whatever waits to be paid has the status 0. */
  before: string
  /** In milliseconds. */
  at: number
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The phone may end the app while the customer pays. */
    awaitedPayment: AwaitedPayment
  }
}

/** What a screen knows by which it recognises the payment, and its outcome, afterwards. */
export interface Awaiting {
  of?: Code
  before?: unknown
}

/** After this time, the customer pays for something else. */
const lifetime = 30 * 60_000

export function awaitPayment(kind: PaymentKind, { of = '', before = 0 }: Awaiting) {
  const payment = { kind, of: String(of), before: String(before), at: Date.now() }
  give('awaitedPayment', payment)
  return payment
}

export function awaited(kind: PaymentKind, of?: Code) {
  const payment = peek('awaitedPayment')
  const isAsked = payment?.kind === kind && (of === undefined || same(of, payment.of))
  return isAsked && Date.now() - payment.at < lifetime ? payment : undefined
}

/** The outcome is known. Another payment may have begun meanwhile. */
export function settle({ at }: AwaitedPayment) {
  if (peek('awaitedPayment')?.at === at) take('awaitedPayment')
}

/** Call this before something new is ordered that must be paid: the last one may be the same. */
export async function agreedToPayAgain(kind: PaymentKind, of?: Code) {
  if (!awaited(kind, of)) return
  await agreed('还没有收到上一笔支付的结果，可能已经成功。再次支付可能会重复。', {
    confirmText: '仍要支付',
  })
}

/** How often the operator is asked about a payment after the customer has come back, and the pause between. */
const patience = 15
const period = 2000

/**
 * Shows what became of a payment in the messenger. Only the operator can tell, who may hear of it some
 * seconds after the customer is back. So `isHeard` asks for a while, and `reload` follows once it is true.
 */
export function usePaymentNews(
  kind: PaymentKind,
  isHeard: (payment: AwaitedPayment) => Promise<unknown>,
  reload?: () => unknown,
) {
  let left = patience
  onShow(() => (left = patience))
  useRepeat(period, async () => {
    const payment = awaited(kind)
    if (!payment) return
    const isKnown = await isHeard(payment)
    if (!isKnown && --left > 0) return
    settle(payment)
    left = patience
    if (isKnown) await reload?.()
  }).start()
}
