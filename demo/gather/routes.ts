/*
 * Lists the goods with a gather discount in the customer's zone, along with the sharing texts and
 * the categories to filter by. The categories and the goods come from the same offers and the same
 * test of kind, so each category listed besides the general one has at least one good behind it.
 */
import { SOLD_OUT } from '../deals/left'
import { pageWithin, type Call, type Endpoints } from '../protocol/call'
import { records } from '../protocol/operator'
import { shops } from '../shops/catalogue'
import { sellerOf } from '../shops/search'
import { tags } from '../shops/tags'
import { listed } from '../shops/terms'
import { signedIn } from '../users/records'
import { zoneOf } from '../zones/records'

const OFF_THE_SHELF = 0

const gather = records('gather', () => ({
  background_image: '',
  share_title: '聚优惠：好东西聚一起，一件也是优惠价',
  share_image: '/cards/fresh-fruit.png',
  share_poster: '/posters/gather.png',
}))

const ALL = { id: 100, name: '全部' }

/** The goods of a gather discount with the kinds of shops that sell them. */
function offers(call: Call) {
  // A shop may belong to several zones. Goods without a discount drop out, and the discount is
  // split off from the good it came with.
  const { zone_id } = zoneOf(call)
  return shops(call.operator)
    .filter(({ zones }) => zones.includes(zone_id))
    .flatMap(shop =>
      listed(shop.goods, call).flatMap(({ gather_discount: deal, ...good }) =>
        deal ? { deal, good, shop } : [],
      ),
    )
}

type Offer = ReturnType<typeof offers>[number]

/**
 * A missing kind counts as '0'. Both '0' and '100' accept each shop, while '7' needs a shop with
 * tag 7.
 */
const isOfKind = ({ shop }: Offer, kind = '0') =>
  [0, ALL.id].includes(Number(kind)) || shop.tags.some(({ id }) => String(id) === kind)

function row({ deal, good, shop }: Offer) {
  // The good's own status goes before the deal's: 1 gives OFF_THE_SHELF, 2 gives SOLD_OUT, and
  // only other values let deal.status through.
  const isGone = good.status === 2
  return {
    good_id: good.id,
    price: deal.price,
    status: good.status === 1 ? OFF_THE_SHELF : isGone ? SOLD_OUT : deal.status,
    is_limit_buy: deal.is_limit_buy,
    limit_buys: deal.limit_buys,
    tags: deal.tags,
    good: { image: good.image, title: good.title, price: good.price },
    shop: sellerOf(shop),
  }
}

export default {
  '/gatherDiscount/config': ({ operator }) => gather(operator),
  '/gatherDiscount/cates': call => {
    const all = offers(call)
    const used = tags.filter(({ id }) => all.some(offer => isOfKind(offer, String(id))))
    return [ALL, ...used.map(({ id, name }) => ({ id, name }))]
  },
  '/gatherDiscount/goods': call => {
    // Called for its check alone; the uid isn't needed.
    signedIn(call)
    const rows = offers(call).filter(offer => isOfKind(offer, call.fields.cate_id))
    return pageWithin(rows.map(row), call)
  },
} satisfies Endpoints
