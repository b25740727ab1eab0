/*
 * Loads the customer's orders page by page for the chosen tab. The tab's filters go through ask to
 * orderAll, and the resulting list feeds both the watch for unpaid orders and the computed orders.
 */
import { computed } from 'vue'
import { orderAll } from '@/api/api-list'
import { asCustomer } from '@/common/action'
import { useTabbedList } from '@/common/loading'
import { t } from '@/locales'
import { asOrders, listedOrders, useUnpaidNews } from '@/modules/orders'

const LIMIT = 10

/** The customer's recent orders under their four tabs. */
export function useOrderList() {
  const tabList = [
    { title: t('quanBu'), status: '-1' },
    { title: t('jinXingZhong'), status: '20,25,26,27,28' },
    { title: t('daiPingJia'), status: '30' },
    { title: t('tuiKuan'), status: '', has_refund: '1' },
  ]
  type Tab = (typeof tabList)[number]

  // Tabs without has_refund send it as an empty text. Sorting by falling id puts the highest ids
  // on the first page.
  const ask = asCustomer(({ status, has_refund = '' }: Tab, page: number) =>
    orderAll({ status, page, has_refund, limit: LIMIT, _order_by: 'id desc' }),
  )

  const { tab, list } = useTabbedList(tabList, ask, asOrders('order'))
  const unpaid = useUnpaidNews('order', list)

  return { tabList, tab, list, unpaid, orders: computed(() => listedOrders(list.rows)) }
}
