import type { ApiReply } from '@/api/service'
import type { OrderKey } from '@/common/changes'
import { joinNew, type PagedList } from '@/common/loading'
import { useRepeat } from '@/common/screen'
import { code } from '@/common/values'
import type { Code } from '@/store/types'
import { isAwaited, LAPSED, type ShownOrders } from '../payment'

interface Row {
  id: Code
  status: Code
}

/** How a list of orders is loaded. Until they are done, orders also move on by themselves. */
export const asOrders = (of: OrderKey['kind']) =>
  ({
    of,
    moves: ({ status }: Row) => code(status) < 30,
    bottom: 'throttled',
    join: joinNew,
  }) as const

/**
 * Nobody tells a list of an unpaid order that is paid in the messenger or runs out of time, so it looks from
 * time to time while it shows one. Returns those that it shows.
 */
export function useUnpaidNews(kind: OrderKey['kind'], list: PagedList<ApiReply, Row>): ShownOrders {
  const isUnpaid = ({ id, status }: Row) =>
    code(status) === 0 || (code(status) === LAPSED && isAwaited(kind, id))
  const shown = () => list.rows.filter(isUnpaid)
  const reload = () => list.renewRows(isUnpaid)
  useRepeat(20_000, async () => {
    if (shown().length) await reload()
  }).start()
  return { shown, reload }
}
