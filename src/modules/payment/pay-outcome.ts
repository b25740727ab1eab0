import { code } from '@/common/values'

const cancelled = [99, 100]

/**
 * What an order's status means for its payment. Closing the pay code while unpaid counts as
 * cancelling.
 */
export function payOutcome(status: unknown, isClosed: boolean) {
  const state = code(status)
  if (cancelled.includes(state)) return 'cancelled'
  if (state) return 'paid'
  return isClosed ? 'cancelled' : 'unpaid'
}
