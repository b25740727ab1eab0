/*
 * Pins down the buttons on an errand's card, in the live list and in the archive. Each row's
 * fields become an order through readRunOrder, and the captions are compared in order, joined by
 * spaces.
 */
import { expect, it } from 'vitest'
import { archivedErrandButtons, errandCardButtons, readRunOrder } from '.'

it.each([
  [{ status: '0' }, '立即支付 再来一单', ''],
  [{ status: 10, show_link_btn: true }, '联系客服 再来一单', '联系客服'],
  [{ status: 30 }, '评价晒单 再来一单', '评价晒单'],
  [{ status: 30, open_source: '3' }, '再来一单', ''],
  [{ status: 40, open_source: 3, run_kind: '1' }, '查看评价', '查看评价'],
  [{ status: 40, has_refund: '1' }, '再来一单', ''],
  [{ status: 20, extra: { proxy_purchase_goods: { shop_id: 7 } } }, '', ''],
  [{ status: 20, extra: { proxy_purchase_goods: [] as [] } }, '再来一单', ''],
])('offers for %j: %s; in the archive: %s', (fields, live, archived) => {
  // A row's fields win over these, so open_source counts as 0 unless the row names another.
  const own = { id: 1, long_id: '1', kind: 'buy', actual: 1, open_source: 0 }
  const order = readRunOrder({ ...own, ...fields })
  const offered = [errandCardButtons(order), archivedErrandButtons(order)]
  const captions = offered.map(buttons => buttons.map(({ caption }) => caption).join(' '))
  expect(captions).toEqual([live, archived])
})
