/*
 * Lets a customer call off an errand or ask for the money back; the way depends on how far it has
 * come. An unpaid errand is simply called off, and a paid one that nobody has taken is refunded at
 * once. Once a runner has it, a request is kept and decide answers it later.
 */
import { yuan } from '../orders/basket'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { longNumber, type Operator } from '../protocol/operator'
import { moneyOf, refundable } from './money'
import { ownErrand } from './own'
import { callOff } from './payment'
import { statusOf } from './progress'
import { ended, type Errand, type Refund } from './records'

/** Seconds that a runner takes to answer a request. */
const TO_DECIDE = 15

/**
 * Matches anywhere in the reason, so a longer text that contains one of these phrases counts as
 * well.
 */
const changedMind = /不想|不要了|不用了|不需要|[拍点下买选]错|多拍|改主意/

const reasonOf = ({ fields }: Call) => fields.remarks || refuse('请输入退款的「原因」')

/** Keeps a request for all that was paid, less what the runner is owed by now. */
function file({ operator }: Call, errand: Errand, remarks: string) {
  const now = operator.now()
  const refund: Refund = {
    plan: 0,
    status: 0,
    amount: refundable(operator, errand),
    remarks,
    message: '',
    created_at: now,
    updated_at: now,
  }
  // The caller gets the same object that the errand keeps, so a later change of its status shows
  // in the records.
  errand.refunds.push(refund)
  return refund
}

function refusalOf(errand: Errand, { remarks, updated_at }: Refund) {
  // Judged at the time of the answer, so decide must set updated_at first. An errand delivered
  // while the request was waiting is refused.
  if (statusOf(errand, updated_at) >= 30) return '已经送到了，如有问题请联系客服'
  return changedMind.test(remarks) && '东西已经在办了，没法退。如有其他问题，请写明原因再申请'
}

/** A runner grants every request, unless the customer has only changed their mind. */
function decide(errand: Errand, refund: Refund) {
  refund.updated_at = refund.created_at + TO_DECIDE
  refund.message = refusalOf(errand, refund) || ''
  refund.status = refund.message ? 2 : 1
  if (!refund.message) callOff(errand, ended.refunded, refund.updated_at)
}

function recordsOf(call: Call) {
  const errand = ownErrand(call)
  return errand.refunds.map((refund, at) => ({
    ...refund,
    id: errand.id * 100 + at + 1,
    long_id: longNumber(refund.created_at, errand.id),
    actual: yuan(moneyOf(errand).actual),
    amount: yuan(refund.amount),
  }))
}

const standing = ({ operator }: { operator: Operator }, errand: Errand) =>
  statusOf(errand, operator.now())

export const refunds = {
  '/run/cancel': call => {
    const errand = ownErrand(call)
    if (standing(call, errand)) refuse('订单已支付或已结束，无法直接取消')
    callOff(errand, ended.cancelledUnpaid, call.operator.now())
  },

  '/run/cancel_paid': call => {
    const errand = ownErrand(call)
    const status = standing(call, errand)
    if (status === 20 || status === 25) refuse('订单已被接，无法直接取消', 20)
    if (status !== 10) refuse('订单尚未支付或已结束，无法取消')
    // The reason is read before anything is stored, so a request without one leaves the errand as
    // it was.
    file(call, errand, reasonOf(call)).status = 1
    callOff(errand, ended.cancelled, call.operator.now())
  },

  '/run_refund/create': call => {
    const { operator, fields } = call
    const errand = ownErrand(call)
    if (fields.plan !== '0' || fields.actor !== '0') refuse('只能申请整单退款')
    if (![20, 25].includes(standing(call, errand))) refuse('只有进行中的订单可以申请退款')
    // Only a waiting request blocks another; after a refusal the customer may ask again.
    if (errand.refunds.at(-1)?.status === 0) refuse('已申请退款，请等待骑手处理')
    const refund = file(call, errand, reasonOf(call))
    operator.after(TO_DECIDE, () => decide(errand, refund))
  },

  '/run_refund/getManyByRun': recordsOf,
  '/customer2/getHistoryRunRefund': recordsOf,
} satisfies Endpoints
