import { unasked, type ApiReply } from '@/api/service'
import { onChanged, wasOpened, type OrderKey } from '@/common/changes'
import type { PagedList } from '@/common/loading'
import { useRepeat } from '@/common/screen'
import { code, same } from '@/common/values'
import type { Code } from '@/store/types'

interface Row {
  id: Code
  status: Code
}

/**
 * Keeps a list of orders up to date with what the customer does on any screen. Orders also move on by
 * themselves: `renew` is for the way back to the list. And nobody tells it of an unpaid one that is paid
 * in the messenger or runs out of time, so it looks from time to time while it shows one.
 */
export function useFollowedList(kind: OrderKey['kind'], list: PagedList<ApiReply, Row>) {
  const renewRows = (isConcerned: (row: Row) => boolean) => list.renewRows(isConcerned, unasked)
  const isUnpaid = ({ status }: Row) => code(status) === 0
  useRepeat(20_000, async () => {
    if (list.rows.some(isUnpaid)) await renewRows(isUnpaid)
  }).start()
  onChanged(kind, changed => renewRows(({ id }) => same(id, changed)))
  return {
    renew: () => renewRows(({ id, status }) => code(status) < 30 || wasOpened({ kind, id })),
  }
}
