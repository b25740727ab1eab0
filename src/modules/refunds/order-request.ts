/*
 * Builds the terms for giving up a takeaway order: the shops to choose from, the amount and the
 * call that is sent. The states of the order and of its first shop decide whether it is cancelled
 * outright or a refund is requested, and the question and the call both follow that decision.
 */
import { orderCancelPaid, refundCreate } from '@/api/api-list'
import { pause } from '@/common/action'
import { changing } from '@/common/changes'
import { code } from '@/common/values'
import { t } from '@/locales'
import { showToast } from '@/platform/dialog/dialog'
import { statusTables } from '@/store/status-tables'
import { refundedAmount, type Order, type OrderShop } from '../orders'
import type { RefundDraft, RefundShop, RefundTerms } from './request'

/** The table's other reasons are the operator's and the runner's. */
const reasons = [1, 2, 8, 9].map(value => ({ value, title: statusTables.reasonTitle[value] }))

/**
 * Returns a list of one or none, so that flatMap drops shops that can't be asked. The open request
 * (10) is tested first: a shop with status 20 and refund_status 10 stays listed, marked as asked.
 */
function offered({ shop_info: { id, name }, status, refund_status }: OrderShop): RefundShop[] {
  if (refund_status === 10) return [{ id, label: `${name} (退款申请中)`, isAsked: true }]
  const isPast = [11, 20].includes(refund_status) || [20, 40].includes(status)
  return isPast ? [] : [{ id, label: name }]
}

function shopChoice({ order_type, status, shops }: Order) {
  // Type 2 shows the choice just while its first shop has status 10, and types other than 1 and 2
  // never show it. Type 1 at status 5 shows it without requiring it, so checkRefund then skips the
  // shop.
  const isShown = order_type === 1 ? status !== 10 : order_type === 2 && shops[0].status === 10
  const isGathering = order_type === 1 && status === 5
  return { list: shops.flatMap(offered), isShown, isNeeded: isShown && !isGathering }
}

/**
 * The amount stays the full total_price; an earlier refund appears only as a note. Fees of 0.10
 * and goods of 0.20 give （已退款0.3元）, and a sum of zero gives no note.
 */
function amount(order: Order) {
  const refunded = code(order.show_refund_details) === 2 ? (refundedAmount(order) ?? 0) : 0
  return {
    label: `${t('tuiKuan')}${t('jinE')}：`,
    amount: order.total_price,
    note: refunded > 0 ? `（已退款${refunded}元）` : undefined,
  }
}

/** A takeaway order that no shop has accepted is cancelled; for any other the shop is asked. */
export function orderRefundTerms(order: Order): RefundTerms {
  const { id, order_type, status, shops } = order
  // Needs at least one shop, since the first one is read unchecked. With that shop at 0, type 1
  // cancels at status 15 but asks for a refund at status 20, while type 2 cancels at any status.
  const cancels = shops[0].status === 0 && ([5, 10, 15].includes(status) || order_type === 2)

  function request({ shop, reason, explanation }: RefundDraft) {
    const why = { reason: reason?.value, remarks: explanation }
    // Without a chosen shop, the refund request carries shop_id 0.
    return cancels
      ? orderCancelPaid({ _id: id, ...why })
      : refundCreate({ plan: 0, actor: 0, order_id: id, shop_id: shop?.id ?? 0, ...why })
  }

  return {
    key: `refund:order:${id}`,
    shops: shopChoice(order),
    amounts: [amount(order)],
    reasons,
    explanation: { label: `${t('tuiKuan')}${t('shuoMing')}：`, prompt: '请输入退款说明' },
    button: t('tiJiao') + t('shenQing'),
    question: [
      cancels ? '确定要取消订单吗？' : '确定要提交吗，提交后需要商家同意，请知晓！',
      { confirmColor: '#586c94' },
    ],
    cancels,
    send: draft => changing({ kind: 'order', id }, request(draft)),
    tell(outcome) {
      showToast(outcome)
      return pause(2000)
    },
  }
}
