import { computed } from 'vue'
import { orderAll } from '@/api/api-list'
import type { PostOptions } from '@/api/service'
import { accepted } from '@/common/action'
import { joinNew, useLatest, useTabbedList } from '@/common/loading'
import { onShow, useRepeat } from '@/common/screen'
import { code, same } from '@/common/values'
import { t } from '@/locales'
import { listedOrders, type OrderRow } from '@/modules/orders'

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

  const ask = ({ status, has_refund = '' }: Tab, page: number, options?: PostOptions) =>
    orderAll({ status, page, has_refund, limit: LIMIT, _order_by: 'id desc' }, options)

  const { tab, list } = useTabbedList(tabList, ask, {
    bottom: 'throttled',
    join: joinNew,
  })

  const begin = useLatest()

  /**
   * An unpaid order is paid in the messenger or on its own screen, or runs out of time, and nobody
   * tells the list. Its card is updated in place, so the customer stays where they have scrolled to.
   */
  async function rereadUnpaid() {
    const unpaid = list.rows.filter(({ status }) => code(status) === 0)
    if (!unpaid.length) return
    const isNewest = begin()
    const length = Math.ceil((list.rows.indexOf(unpaid.at(-1)!) + 1) / LIMIT)
    const replies = await Promise.all(
      Array.from({ length }, (_, index) => ask(tabList[tab.value], index + 1, { repeats: true })),
    )
    const fresh = replies.flatMap(reply => accepted(reply) ?? [])
    const wasRestarted = !list.rows.includes(unpaid[0])
    if (!isNewest() || wasRestarted) return

    const freshOf = ({ id }: OrderRow) => fresh.find(row => same(row.id, id))
    // An order is missing if it was deleted, or if newer ones have pushed it off its page.
    if (unpaid.every(freshOf)) list.rows = list.rows.map(row => freshOf(row) ?? row)
    else await list.restart()
  }
  onShow(rereadUnpaid)
  useRepeat(20_000, rereadUnpaid).start()

  return { tabList, tab, list, orders: computed(() => listedOrders(list.rows)) }
}
