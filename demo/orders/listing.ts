import type { Call } from '../protocol/call'
import type { Order } from './records'
import { listedOrder } from './shown'

const TEN_DAYS = 10 * 86_400

/** The orders that the list asks for, newest first. Only running ones stay longer than ten days. */
export function listing(own: Order[], { operator, fields: { status, has_refund } }: Call) {
  const statuses = status && status !== '-1' ? status.split(',') : undefined
  return own
    .toSorted((one, other) => other.created_at - one.created_at || other.id - one.id)
    .map(order => listedOrder(operator, order))
    .filter(row => Number(row.status) < 30 || operator.now() - row.created_at < TEN_DAYS)
    .filter(row => !statuses || statuses.includes(String(row.status)))
    .filter(row => has_refund !== '1' || row.has_refund)
}
