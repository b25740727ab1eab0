/*
 * Answers what the home and its second pages ask for: the layout itself, and the lists that are
 * fetched separately, such as specials, rankings, announcements and the shops a customer has
 * bought from. Lists of goods start from the shops of the caller's zone, while layouts are built
 * from all shops of the operator.
 */
import { orders } from '../orders/records'
import { page, refuse, type Endpoints } from '../protocol/call'
import { shops } from '../shops/catalogue'
import { shopsOfZone } from '../shops/search'
import { visitor } from '../users/records'
import { announcements } from './announcements'
import { bestSellers, specials } from './featured'
import { layouts, secondPages } from './layouts'

/** How often users had bought from a shop before the demo began, by uid and shop id. */
const earlier: Record<number, Record<number, number> | undefined> = {
  20001: { 1101: 12, 1001: 7, 1201: 3, 1007: 2 },
}

const buyers = ['小鹿乱撞', '阿杰', '桂子树下', '一只橘猫', '米市口老王', '今天不减肥', '晴天']

export default {
  '/user/getDiyInfo': ({ operator, fields }) => {
    const all = layouts(operator)
    // An unknown or absent id gets the first layout, so this never refuses, unlike the second
    // pages below.
    const { order } = all.find(({ id }) => String(id) === fields.diy_config_id) ?? all[0]
    return { order }
  },

  '/user/getCustomSecondPageConfig': ({ operator, fields }) =>
    secondPages(operator).find(({ id }) => String(id) === fields.custom_page_id) ??
    refuse('页面不存在'),

  '/user/getShoppingLogs': call => {
    // Visitors who aren't signed in count as uid 0, which has no entry in `earlier`.
    const uid = visitor(call)?.uid ?? 0
    const paid = orders(call.operator).filter(
      order => order.uid === uid && order.paid_at && !order.cancelled_at,
    )
    // Adds both sources: with 12 earlier purchases and one paid order, shop 1101 shows 13. Shops
    // with none are dropped.
    return shops(call.operator)
      .map(({ id, name, image_url }) => ({
        shop_id: id,
        title: name,
        image_url,
        payCount:
          (earlier[uid]?.[id] ?? 0) + paid.filter(({ priced }) => priced.shop.id === id).length,
      }))
      .filter(({ payCount }) => payCount)
      .toSorted((a, b) => b.payCount - a.payCount)
  },

  '/home/getDumpGoods': call => page(specials(shopsOfZone(call)), call),

  '/home/getTodayBestProducts': call =>
    bestSellers(shopsOfZone(call), Number(call.fields.min_price) || 0).slice(0, 20),

  '/announce/newest': ({ operator, fields }) =>
    announcements(operator)[Number(fields.column_type ?? 0)] ?? [],

  '/customer/getBroadcast': () =>
    buyers.map((nick_name, index) => ({ nick_name, avatar_url: `/avatars/${index + 1}.png` })),
} satisfies Endpoints
