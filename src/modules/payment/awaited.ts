import { agreed } from '@/common/action'
import { give, peek } from '@/common/hand-over'
import { onShow, useRepeat } from '@/common/screen'
import { same } from '@/common/values'
import type { Code } from '@/store/types'
import type { PaymentKind } from './kinds'

/** A payment that the messenger has got, until it is known what became of it. */
export interface AwaitedPayment {
  kind: PaymentKind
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
    awaitedPayments: AwaitedPayment[]
  }
}

/** What a screen knows by which it recognises the payment, and its outcome, afterwards. */
export interface Awaiting {
  of?: Code
  before?: unknown
}

/** After this time, the customer pays for something else. */
const lifetime = 30 * 60_000

const all = () => (peek('awaitedPayments') ?? []).filter(({ at }) => Date.now() - at < lifetime)

export const awaited = (kind: PaymentKind, of?: Code) =>
  all().filter(payment => payment.kind === kind && (of === undefined || same(of, payment.of)))

export function awaitPayment(kind: PaymentKind, { of = '', before = 0 }: Awaiting) {
  const payment = { kind, of: String(of), before: String(before), at: Date.now() }
  awaited(kind, of).forEach(settle)
  give('awaitedPayments', [...all(), payment])
  return payment
}

/** The outcome is known, or another try has begun. */
export function settle({ at }: AwaitedPayment) {
  const others = all().filter(payment => payment.at !== at)
  give('awaitedPayments', others)
}

/** Call this before something new is ordered that must be paid: the last one may be the same. */
export async function agreedToPayAgain(kind: PaymentKind, of?: Code) {
  if (!awaited(kind, of).length) return
  await agreed('还没有收到上一笔支付的结果。如果已经付款，再次支付可能会重复。', {
    confirmText: '仍要支付',
  })
}

/** How often the operator is asked about a payment after the customer has come back, and the pause between. */
const patience = 15
const period = 2000

/**
 * Shows what became of payments in the messenger. Only the operator can tell, who may hear of them some
 * seconds after the customer is back. So `isHeard` asks for a while, and `reload` follows once it is true.
 * A screen that is about one payment says `of` what.
 */
export function usePaymentNews(
  kind: PaymentKind,
  isHeard: (payment: AwaitedPayment) => Promise<unknown>,
  reload?: () => unknown,
  of?: Code,
) {
  let left = patience
  onShow(() => (left = patience))
  useRepeat(period, async () => {
    const payments = awaited(kind, of)
    if (!payments.length) return
    const heard = await Promise.all(payments.map(isHeard))
    const isOver = --left <= 0
    payments.filter((_, index) => isOver || heard[index]).forEach(settle)
    if (isOver) left = patience
    if (heard.some(Boolean)) await reload?.()
  }).start()
}
