import { pause } from '@/common/action'

/**
 * Whether a payment is done. If the messenger is to take it, this lasts until it has opened, since a
 * second tap would open it twice.
 */
export async function isPaid(payment: Promise<object | undefined>) {
  const result = await payment
  const isDone = Boolean(result && 'isPaySuccess' in result && result.isPaySuccess)
  if (!isDone) await pause(1500)
  return isDone
}
