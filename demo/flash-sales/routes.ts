/*
 * Serves the flash sales of a zone: one request gives the time slots and categories, the other the
 * goods for a chosen slot and category. Both start from the zone's goods that have a flash sale,
 * so a category is offered only if a shop with such goods carries its tag.
 */
import { flashSaleNow } from '../deals/left'
import { fillsSlot, slotsAt } from '../deals/flash-sale'
import { FLASH_SALES } from '../deals/offers'
import { pageWithin, type Call, type Endpoints } from '../protocol/call'
import type { Good, ShopRecord } from '../shops/catalogue'
import { shopsOfZone } from '../shops/search'
import { timeOf } from '../time-zone'
import { tags } from '../shops/tags'

/** Goods with a flash sale, each beside its shop. */
const onOffer = (call: Call) =>
  shopsOfZone(call).flatMap(shop =>
    shop.goods.filter(({ seckill }) => seckill).map(good => ({ good, shop })),
  )

/** The category that holds everything. */
const ALL = { id: 0, name: '全部' }

/**
 * The outer price is the sale's; good.price stays the good's own, so the app can show both.
 */
function row({ operator, fields }: Call, good: Good, shop: ShopRecord) {
  const { id, price, status, is_limit_buy, limit_buys } = flashSaleNow(operator, good, fields)
  return {
    id,
    good_id: good.id,
    good: { title: good.title, image: good.image, price: good.price },
    shop: { name: shop.name, coordinate: shop.coordinate },
    price,
    status,
    is_limit_buy,
    limit_buys,
  }
}

export default {
  '/seckill/processing': call => {
    // The set removes repeated tags; filtering tags by it keeps the order of that list.
    const used = new Set(onOffer(call).flatMap(({ shop }) => shop.tags.map(({ id }) => id)))
    const cates = tags.filter(({ id }) => used.has(id)).map(({ id, name }) => ({ id, name }))
    return { id: FLASH_SALES, hours: slotsAt(call.operator.now()), cates: [ALL, ...cates] }
  },

  '/seckill/goodList': call => {
    const { date, hour, cate_id } = call.fields
    // The Z makes the parsing independent of the machine's time zone; timeOf then converts the
    // result for fillsSlot.
    const start = timeOf(Date.parse(`${date}T${hour}Z`))
    // A cate_id of 0, or a missing one, lets each shop through.
    const rows = onOffer(call)
      .filter(({ shop }) => !Number(cate_id) || shop.tags.some(({ id }) => String(id) === cate_id))
      .filter(({ good }) => fillsSlot(good.seckill!, start))
      .map(({ good, shop }) => row(call, good, shop))
    return pageWithin(rows, call)
  },
} satisfies Endpoints
