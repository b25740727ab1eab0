import { couponGods } from '@/api/api-list'
import { unasked } from '@/api/service'
import { isDuring } from '@/common/fun'
import { useRecord } from '@/common/loading'
import { onTurn } from '@/common/screen'

/** The batches on offer. They open and close at their own hours, and can be claimed anew every day. */
export function useBatches() {
  const batches = useRecord(() => couponGods(), { of: { kind: 'account' } })
  const openings = (now: Date) =>
    (batches.value ?? []).map(({ open_hours }) => open_hours?.some(hours => isDuring(hours, now)))
  onTurn(
    now => now.toDateString() + openings(now),
    () => unasked(batches.load),
  )
  return batches
}
