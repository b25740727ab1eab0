import { StepEnded, type ApiReply } from '@/api/service'
import { accepted, need, tellOfNoReply, type agreed } from '@/common/action'
import { sendOnce } from '@/common/action/send-once'
import { offerSubscription } from '@/common/action/subscribe'
import { alert } from '@/common/fun'
import type { Entered } from '@/common/screen'
import type { Code } from '@/store/types'

export interface RefundShop {
  id: Code
  label: string
  /** A request to this shop is still open. */
  isAsked?: boolean
}

export interface RefundReason {
  value: number
  title: string
}

/** What the customer has filled in. */
export interface RefundDraft {
  shop?: RefundShop
  reason?: RefundReason
  explanation: string
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** Requests being written, by the `key` of their terms. */
    refundDrafts: Record<string, RefundDraft>
  }
}

/** How one kind of order is given up: all in which the forms of takeaway and errands differ. */
export interface RefundTerms {
  /** Tells this order's request from all others. */
  key: string
  /** A single shop is chosen from the start, even where the choice is not shown. */
  shops?: { list: RefundShop[]; isShown: boolean; isNeeded: boolean }
  /** All that can be refunded, where the form says so. */
  plan?: string
  amounts: { label: string; amount: Code; note?: string; red?: boolean }[]
  /** Without these, the explanation is the only reason. */
  reasons?: RefundReason[]
  /** `prompt` is the placeholder, and the toast for an empty text. */
  explanation: { label: string; prompt: string }
  /** A rule of the operator, in small print. */
  rule?: string
  button: string
  question: Parameters<typeof agreed>
  /** Reads the order again. If it is no longer as these terms say, that is shown and the action ends. */
  assure?: () => Promise<void>
  /** The paid order is cancelled outright, which fails if somebody has taken it meanwhile. */
  cancels: boolean
  send: (draft: RefundDraft) => Promise<ApiReply>
  /** Shows the outcome, and resolves when it is time to leave. */
  tell: (outcome: string) => Promise<unknown>
}

export const shopPrompt = '请选择要退款的商铺'
export const reasonPrompt = '请选择退款原因'

const TAKEN = 20

/** Ends the action at the first thing that the draft lacks. */
export function checkRefund(terms: RefundTerms, { shop, reason, explanation }: RefundDraft) {
  if (terms.shops?.isNeeded) {
    if (shop?.isAsked) {
      alert('当前商铺已申请退款了，请等待商家同意')
      throw new StepEnded('asked already')
    }
    need(shop?.id, shopPrompt, 'shop')
  }
  need(reason || !terms.reasons, reasonPrompt, 'reason')
  need(explanation, terms.explanation.prompt, 'explanation')
}

/** Sends what was entered and returns the outcome's text. A failure ends the action. */
export async function sendRefund(
  terms: RefundTerms,
  draft: RefundDraft,
  entered: Entered,
  showOrder: () => void,
) {
  const reply = await sendOnce({
    entered,
    warning: {
      title: '上一次申请可能已提交',
      again: '仍要提交',
      look: '查看订单',
      open: () => showOrder(),
    },
    question: terms.question,
    // The question may have been open for long.
    prepare: terms.assure,
    send: () => terms.send(draft),
    lost: () => tellOfNoReply('申请'),
  })
  if (terms.cancels && reply.status === TAKEN) return '订单已被接，无法直接取消，需申请退款！'
  accepted(reply)
  await offerSubscription('refund')
  return '提交成功！'
}
