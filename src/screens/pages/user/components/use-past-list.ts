import { watch } from 'vue'
import type { ApiReply } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import { asCustomer } from '@/common/action'
import type { OrderKey } from '@/common/changes'
import { useScreenList } from '@/common/loading'
import { enter } from '@/common/screen'
import { asOrders, useUnpaidNews } from '@/modules/orders'
import type { Code } from '@/store/types'
import type { Days } from './days'

/** The customer's archived orders from some days, which may change. */
export function usePastList<Data extends { id: Code; status: Code }[] | null>(
  kind: OrderKey['kind'],
  ask: (fields: Fields) => Promise<ApiReply<Data>>,
  days: () => Days,
) {
  const list = useScreenList(
    asCustomer(page => {
      const { first, last } = days()
      const range = { created_at_start: first, created_at_end: last }
      return ask({ type: 'all', page, limit: 10, ...range })
    }),
    asOrders(kind),
  )
  useUnpaidNews(kind, list)
  enter(list.restart)
  watch(days, list.restart)
  return list
}
