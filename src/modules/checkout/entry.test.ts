/*
 * Runs getMarketingParams over a table in which a case holds the page's query, the deal's fields
 * on a cart line and the fields that must come out. The query passes through checkoutWith into the
 * checkout's entry, which decides what deals are looked for; the cart line then supplies the ids.
 * So the first case gets nothing from a seckill line, because its query names no deal.
 */
import { expect, it } from 'vitest'
import { getMarketingParams, type CheckoutQuery } from './entry'
import { cartOf, checkoutWith, line } from './fixture'

/**
 * What both groupon cases expect. It is spread first, so that the case with a count of '3' can
 * override the quantity of 1, which is the fallback for a query without a count.
 */
const group = { groupon_good_id: 5, groupon_good_quantity: 1, before_pdb_amount: 0 }

it.each<[CheckoutQuery, object, object]>([
  [{}, { is_open_seckill: true, seckill: { id: 5 } }, {}],
  [{ is_alone_buy: '' }, {}, { is_market_only_buy: 1 }],
  [{ from: 'seckill' }, { is_open_seckill: true, seckill: { id: 5 } }, { seckill_good_id: 5 }],
  [
    { from: 'gather' },
    { is_open_gather: true, gather_discount: { id: 5 } },
    { gather_discount_good_id: 5 },
  ],
  [
    { from: 'bargain' },
    { is_open_bargain: true, bargain: { id: 5, bargain_open: { id: 6 } } },
    { bargain_good_id: 5, bargain_open_id: 6 },
  ],
  [
    { from: 'groupon', groupon_good_count: '3' },
    { is_open_groupon: true, groupon: { id: 5, group_mode: '2' }, people_count: 4 },
    { ...group, groupon_open_id: 0, groupon_good_quantity: '3', people_count: 4 },
  ],
  [
    { from: 'groupon' },
    {
      is_open_groupon: true,
      groupon: { id: 5, is_common_address: 1 },
      groupon_open_id: 8,
      leader_address_info: { preinstall_address_id: 11 },
    },
    { ...group, groupon_open_id: 8, preinstall_address_id: 11 },
  ],
  [
    { common_from: 'localGroup' },
    { is_open_local_group: true, local_group_good: { id: 5, status: 1 } },
    { from_local_group: 1, local_group_good_id: 5 },
  ],
  [
    { common_from: 'localGroup' },
    { is_open_local_group: true, local_group_good: { id: 5, status: 0 } },
    { from_local_group: 1 },
  ],
])('tells the server of the deal: %j', (query, deal, fields) => {
  const checkout = checkoutWith({ query, cart: cartOf(line(6), line(7, deal)) })
  expect(getMarketingParams(checkout)).toEqual(fields)
})
