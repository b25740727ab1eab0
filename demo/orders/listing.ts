import type { Call } from '../protocol/call'
import { written } from '../protocol/operator'
import type { Order } from './records'
import { archivedOrder, listedOrder } from './shown'

const TEN_DAYS = 10 * 86_400

const newestFirst = (own: Order[]) =>
  own.toSorted((one, other) => other.created_at - one.created_at || other.id - one.id)

/** The orders that the list asks for, newest first. Only running ones stay longer than ten days. */
export function listing(own: Order[], { operator, fields: { status, has_refund } }: Call) {
  const statuses = status && status !== '-1' ? status.split(',') : undefined
  return newestFirst(own)
    .map(order => listedOrder(operator, order))
    .filter(row => Number(row.status) < 30 || operator.now() - row.created_at < TEN_DAYS)
    .filter(row => !statuses || statuses.includes(String(row.status)))
    .filter(row => has_refund !== '1' || row.has_refund)
}

/** Whether something was placed on one of the days for which the archive is asked. */
export function isAskedFor({ created_at }: { created_at: number }, { fields }: Call) {
  const { created_at_start: first = '', created_at_end: last = '' } = fields
  const [day] = written(created_at).split(' ')
  return first <= day && day <= last
}

/** The orders of some days that are over. The archive gets an order as soon as it ends. */
export const archive = (own: Order[], call: Call) =>
  newestFirst(own)
    .filter(order => isAskedFor(order, call))
    .map(order => archivedOrder(call.operator, order))
    .filter(row => Number(row.status) >= 30)
