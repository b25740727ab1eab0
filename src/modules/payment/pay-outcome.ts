import { code } from '@/common/values'

const cancelled = [99, 100]

/** What an order's status says of its payment. An unpaid one is given up once its pay code is closed. */
export function payOutcome(status: unknown, isClosed: boolean) {
  const state = code(status)
  if (cancelled.includes(state)) return 'cancelled'
  if (state) return 'paid'
  return isClosed ? 'cancelled' : 'unpaid'
}
