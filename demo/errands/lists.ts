import { isAskedFor } from '../orders/listing'
import { page, type Call, type Endpoints } from '../protocol/call'
import { shownErrand } from './detail'
import { allOwn, ownErrand } from './own'
import { statusOf } from './progress'
import { ended, type Errand } from './records'

const TEN_DAYS = 10 * 86_400

/** Errands as a list shows them, newest first. */
const rowsOf = (call: Call, errands: Errand[]) =>
  page(
    errands
      .toSorted((one, other) => other.created_at - one.created_at || other.id - one.id)
      .map(errand => shownErrand(call, errand)),
    call,
  )

const isDone = (status: number) => status === 30 || status === 40
const isCancelled = (status: number) =>
  status >= ended.unpaid && status !== ended.refunded && status !== ended.refundedByOffice

/** The errands that one tab of the list shows. Those that are over leave it after ten days. */
const listed = (isIn: (status: number, errand: Errand) => boolean) => (call: Call) => {
  const now = call.operator.now()
  const errands = allOwn(call).filter(errand => {
    const status = statusOf(errand, now)
    return isIn(status, errand) && (status < 30 || now - errand.created_at < TEN_DAYS)
  })
  return rowsOf(call, errands)
}

/** The errands of some days that are over. The archive gets an errand as soon as it ends. */
const archive = (call: Call) =>
  rowsOf(
    call,
    allOwn(call).filter(
      errand => isAskedFor(errand, call) && statusOf(errand, call.operator.now()) >= 30,
    ),
  )

const detail = (call: Call) => shownErrand(call, ownErrand(call))

export const lists = {
  '/customer2/getRunOrderDetail': detail,
  '/customer2/getHistoryRunDetails': detail,
  '/customer2/getHistoryRunList': archive,
  '/customer2/getRunOrders': listed(() => true),
  '/customer2/getPendingRunOrders': listed(status => status < 30),
  '/customer2/getCompletedRunOrders': listed(isDone),
  '/customer2/getCancelRunOrders': listed(isCancelled),
  '/customer2/getRefundRunOrders': listed((_, { refunds }) => refunds.length > 0),
} satisfies Endpoints
