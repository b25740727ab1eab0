/*
 * Answers for the group deals: the settings, the categories, the shops with deals and the deals
 * themselves. Both lists start from `shopsWithDeals`, which filters by zone and category and sorts
 * by monthly sales. Deals are gathered shop by shop and keep that order, unless the call names a
 * single shop.
 */
import { page, pageWithin, type Call, type Endpoints } from '../protocol/call'
import { shops, type ShopRecord } from '../shops/catalogue'
import { byOrder, isFound, sellerOf } from '../shops/search'
import { shopById } from '../shops/storefront'
import { listed } from '../shops/terms'
import { zoneOf } from '../zones/records'
import { cates, isOfKind, localGroup } from './records'

function shopsWithDeals(call: Call) {
  const { zone_id } = zoneOf(call)
  // A shop without a count of deals drops out here. An empty or unknown `cate_id` keeps the rest,
  // as `isOfKind` then falls back to true.
  return shops(call.operator)
    .filter(({ zones, local_group_count }) => local_group_count && zones.includes(zone_id))
    .filter(({ id }) => isOfKind(id, call.fields.cate_id))
    .toSorted(byOrder('monthly_sales desc'))
}

/** A shop that customers go to names no time of delivery. */
const shopShown = (shop: ShopRecord) => ({
  ...sellerOf(shop),
  send_limit: shop.site_send ? shop.send_limit : 0,
})

/** A shop's deals as the list has them. It calls the field `localGroup`, and the menu `local_group`. */
const dealsOf = (shop: ShopRecord, call: Call) =>
  listed(shop.goods, call).flatMap(({ local_group, ...good }) =>
    local_group ? { ...good, shop: shopShown(shop), localGroup: local_group } : [],
  )

/**
 * In market mode the later spread replaces the stored `show_mode`; in other modes it spreads
 * `false`, which adds nothing.
 */
export default {
  '/localGroup/config': ({ operator, mode }) => ({
    ...localGroup(operator),
    ...(mode === 'market' && { show_mode: 'good' }),
  }),
  '/localGroup/cates': () => cates,
  '/localGroup/shops': call =>
    page(
      shopsWithDeals(call)
        .filter(shop => isFound(shop, call.fields.keyword ?? ''))
        .map(({ id, name, image_url, match_score, monthly_sales, coordinate, labels }) => ({
          id,
          name,
          image_url: image_url.replace('/shops/', '/fronts/'),
          match_score: match_score.toFixed(1),
          sales: monthly_sales,
          coordinate,
          labels,
        })),
      call,
    ),
  '/localGroup/goods': call => {
    const { shop_id, cate_id, keyword = '' } = call.fields
    // A missing or zero `shop_id` is falsy as a number and means all shops. A named shop is
    // wrapped in a list, so that both branches give the same type; the category still applies to
    // it.
    const found = Number(shop_id)
      ? [shopById(call, shop_id)].filter(({ id }) => isOfKind(id, cate_id))
      : shopsWithDeals(call)
    const rows = found.flatMap(shop => dealsOf(shop, call))
    // Here the keyword is looked for in the titles of the deals, while the list of shops leaves
    // the match to `isFound`.
    return pageWithin(
      rows.filter(({ title }) => title.includes(keyword.trim())),
      call,
    )
  },
} satisfies Endpoints
