import { watchEffect } from 'vue'
import { unasked } from '@/api/service'
import { agreed, pause, useAction } from '@/common/action'
import { getData } from '@/common/fun'
import { clockOf } from '@/common/mixin'
import { onShow, useRepeat, useScreen } from '@/common/screen'
import { cents, same, yuan } from '@/common/values'
import { t } from '@/locales'
import { useStore } from '@/store'
import { stored } from '@/store/stored'
import type { Code } from '@/store/types'
import { kindOf, type PaymentKind } from './kinds'

/** A payment that the messenger or Alipay has got, until it is known what became of it. */
export interface AwaitedPayment {
  kind: PaymentKind
  /** What is paid for, such as the id of an order. */
  of: string
  /** Which sum of that it adds to, where there are several. */
  extra?: string
  /** What it adds to, as it was before. Missing where the same is paid for only once. */
  before?: string
  /** In yuan. */
  total?: string
  /** In milliseconds. */
  at: number
  /** The operator has told of it. */
  isHeard?: boolean
  /** Some bills can be paid without a login. */
  isVisitors?: boolean
}

declare module '@/platform/storage' {
  interface Stored {
    /** The phone may end the app while the customer pays. */
    awaitedPayments: AwaitedPayment[]
  }
}

/** What a screen knows by which it recognises the payment, and its outcome, afterwards. */
export interface Awaiting {
  of?: Code
  extra?: string
  before?: Code
  total?: Code
}

/** After this time, the customer pays for something else. */
const lifetime = 30 * 60_000

const notes = stored('awaitedPayments', [])
const isOver = ({ at }: AwaitedPayment) => Date.now() - at >= lifetime
const all = () => notes.value.filter(payment => !isOver(payment))

/** A login that has run out names nobody, but its customer must not pay twice. */
const isVisitor = () => !Number(useStore().userInfo.uid ?? getData('recordsOf'))

/** After a sign-out, the notes wait for their customer. */
export const awaited = (kinds: PaymentKind | readonly PaymentKind[], of?: Code, extra?: string) =>
  all().filter(
    payment =>
      !payment.isHeard &&
      (payment.isVisitors || !isVisitor()) &&
      [kinds].flat().includes(payment.kind) &&
      (of === undefined || same(of, payment.of)) &&
      (extra === undefined || extra === payment.extra),
  )

/**
 * The payments for the same that were begun after this one. What comes first is taken for the newest, as
 * whoever tries again has often not paid before. So this one has come once they have, too.
 */
export const begunSince = ({ kind, of, extra, at }: AwaitedPayment) =>
  all().filter(
    other => other.kind === kind && other.of === of && other.extra === extra && other.at > at,
  )

export function awaitPayment(kind: PaymentKind, { of = '', extra, before, total }: Awaiting) {
  const payment: AwaitedPayment = {
    ...{ kind, of: String(of), extra, at: Date.now() },
    before: before === undefined ? undefined : String(before),
    total: total ? yuan(cents(total)) : undefined,
    isVisitors: isVisitor(),
  }
  // What is paid for only once is tried again.
  if (before === undefined) awaited(kind, of).forEach(settle)
  notes.value = [...all(), payment]
  return payment
}

/** Nothing was paid, or another try has begun. */
export function settle({ at }: AwaitedPayment) {
  notes.value = all().filter(payment => payment.at !== at)
}

export const isAwaited = (kind: PaymentKind, of: Code) => awaited(kind, of).length > 0

/** The state of what the operator takes for unpaid. */
export const unpaidWord = (kind: PaymentKind, of: Code, usual = t('daiZhiFu')) =>
  isAwaited(kind, of) ? '支付确认中' : usual

/** The question before something unpaid is called off or deleted. */
export const cancelQuestion = (question: string, kind: PaymentKind, of: Code, deed = '取消') =>
  isAwaited(kind, of) ? `正在确认支付结果，如果已经付款，请不要${deed}。${question}` : question

/** Call this before something is paid for that may be paid already, unless the screen shows that by now. */
export async function agreedToPayAgain(
  kind: PaymentKind,
  { of, extra }: Awaiting = {},
  isShown: (payment: AwaitedPayment) => boolean = () => false,
) {
  if (awaited(kind, of, extra).every(isShown)) return
  await agreed('还没有收到上一笔支付的结果。如果已经付款，再次支付可能会重复。', {
    confirmText: '仍要支付',
  })
}

/** How often the operator is asked soon after the customer has come back, and how often from then on. */
const patience = 15
const periods = { early: 2000, late: 20_000 }

/**
 * Finds out what became of payments in the messenger. Only the operator can tell, who may hear of them late, so
 * `isHeard` asks until then, and `reload` follows until it succeeds.
 * A screen that shows what is paid for says by `isOpen` whether that still looks unpaid. The note stays then:
 * other screens may show the same as unpaid for longer.
 */
export function followPayments(
  kinds: PaymentKind | readonly PaymentKind[],
  isHeard: (payment: AwaitedPayment) => Promise<unknown>,
  reload: () => unknown = () => {},
  isOpen?: (payment: AwaitedPayment) => unknown,
) {
  // The operator tells nothing without a login.
  const open = () =>
    useStore().userInfo.login ? awaited(kinds).filter(payment => !isOpen || isOpen(payment)) : []
  let asks = 0
  const repeat = useRepeat(
    () => (asks < patience ? periods.early : periods.late),
    async () => {
      notes.value.filter(isOver).forEach(settle)
      const payments = open()
      if (!payments.length) return
      asks++
      const heard = await Promise.all(payments.map(isHeard))
      if (!heard.some(Boolean)) return
      await unasked(reload)
      if (isOpen) return
      const known = payments.filter((_, index) => heard[index]).map(({ at }) => at)
      notes.value = all().map(note => (known.includes(note.at) ? { ...note, isHeard: true } : note))
    },
  )
  onShow(() => {
    asks = 0
    repeat.restart()
  })

  return open
}

/**
 * The same, and asks about one payment after the other, the newest first, as customers who have not paid can say
 * so. The next question comes a moment later, or a double tap would answer it.
 */
export function usePaymentNews(...given: Parameters<typeof followPayments>) {
  const screen = useScreen()
  const open = followPayments(...given)
  const deny = useAction((payment: AwaitedPayment) => {
    settle(payment)
    return pause(700)
  })
  watchEffect(() => {
    const payment = deny.running.value ? undefined : open().at(-1)
    const what = payment && [kindOf(payment.kind)?.name, payment.total && '¥' + payment.total]
    screen.question = what && {
      text: `正在确认${clockOf(payment.at / 1000)}的支付：${what.filter(Boolean).join(' ')}`,
      answer: '我还没付款',
      take: () => deny(payment),
    }
  })
}
