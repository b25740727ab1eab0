import { priceOf, runningCut, type Cut } from '../bargains/records'
import { placesOf, type Places } from '../groups/places'
import { refusal, sum, type Asked } from '../orders/basket'
import { refuse, type Call } from '../protocol/call'
import type { Good, ShopRecord } from '../shops/catalogue'
import { isOn } from './flash-sale'
import { boughtIn, dealKinds, offerNow, RUNNING, SOLD_OUT, type DealKind } from './left'

/** The deal in which all goods of an order are bought. */
export interface Deal {
  kind: DealKind
  good: Good
  /** The price of one piece in yuan, without what was chosen with it. */
  price: string | number
  /** The places in a group that the order pays for. */
  places?: Places
  /** The price cut whose price holds. It is told as a discount. */
  cut?: Cut
}

interface Purchase {
  call: Call
  good: Good
  pieces: number
  uid: number
}

type Terms = Omit<Deal, 'kind' | 'good'>

/** The field of an order that names a deal, and the deal's own terms. */
const deals: Record<DealKind, { field: string; terms: (purchase: Purchase) => Terms }> = {
  groupon: {
    field: 'groupon_good_id',
    terms({ call, good, pieces, uid }) {
      const places = placesOf(call, good, pieces, uid)
      return { price: places.price, places }
    },
  },
  seckill: {
    field: 'seckill_good_id',
    terms({ call: { operator }, good: { seckill } }) {
      if (!isOn(seckill!, operator.now())) refuse('现在不是秒杀时间', refusal.goodsGone)
      return { price: seckill!.price }
    },
  },
  gather_discount: {
    field: 'gather_discount_good_id',
    terms: ({ good }) => ({ price: good.gather_discount!.price }),
  },
  bargain: {
    field: 'bargain_good_id',
    terms({ call: { operator, fields }, good, uid }) {
      const cut = runningCut(operator, good, uid)
      if (!cut || String(cut.id) !== fields.bargain_open_id)
        return refuse('砍价已结束，请重新发起', refusal.goodsGone)
      return { price: priceOf(cut, operator.now()), cut }
    },
  },
  local_group: {
    field: 'local_group_good_id',
    terms: ({ good }) => ({ price: good.local_group!.price }),
  },
}

function checkLimits({ call: { operator }, good, pieces, uid }: Purchase, kind: DealKind) {
  const { title, unit } = good
  const { status, stock_mode, stocks, limit_buys } = offerNow(operator, good, kind)!
  const gone = (text: string) => refuse(`「${title}」${text}`, refusal.goodsGone)
  if (status !== RUNNING) gone(status === SOLD_OUT ? '的活动价已抢光' : '的活动已结束')
  if (stock_mode === 2 && pieces > stocks) gone(`的活动价只剩${stocks}${unit}了`)
  if (limit_buys && boughtIn(operator, good, kind, { uid }) + pieces > limit_buys)
    gone(`的活动价每人限购${limit_buys}${unit}`)
}

/** Deals to use at the shop are neither delivered nor sold with other goods. */
function checkLocal({ fields }: Call, good: Good) {
  if (fields.from_local_group !== '1')
    refuse(`「${good.title}」请从到店团购下单`, refusal.goodsGone)
  if (fields.kind !== '1' || !good.local_group_fetch_type!.includes(fields.fetch_type ?? ''))
    refuse('该团购不支持此用餐方式')
}

/** The deal that an order's fields name, if any; a deal that can't be had ends the call. */
export function dealOf(
  call: Call,
  shop: ShopRecord,
  asked: Asked[],
  uid: number,
): Deal | undefined {
  const { operator, fields } = call
  const goods = asked.flatMap(({ id }) => shop.goods.find(good => good.id === id) ?? [])
  const [good] = goods
  const local = goods.find(({ local_group }) => local_group)
  if (local) checkLocal(call, local)
  else if (fields.from_local_group === '1') refuse('该商品没有到店团购', refusal.goodsGone)

  const kind = dealKinds.find(kind => Number(fields[deals[kind].field]))
  if (fields.is_market_only_buy === '1') return undefined
  if (!kind) {
    if (local && offerNow(operator, local, 'local_group')?.status === RUNNING)
      refuse('团购信息有误，请重新下单', refusal.goodsGone)
    return undefined
  }
  const { field, terms } = deals[kind]
  if (goods.some(other => other !== good) || String(good?.[kind]?.id) !== fields[field])
    refuse('活动信息有误，请重新下单', refusal.goodsGone)
  const pieces = sum(asked.map(({ quantity }) => quantity))
  const purchase = { call, good, pieces, uid }
  checkLimits(purchase, kind)
  return { kind, good, ...terms(purchase) }
}
