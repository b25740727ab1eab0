import { handleIsInTime } from '@/common/fun'
import { code, isOne, parseJson, same } from '@/common/values'
import { t } from '@/locales'
import type { Code, Settings } from '@/store/types'
import type { GrouponShop } from './record'

/** Fees by distance, the nearest first. `p` is in yuan. */
type FeeTable = { p?: Code }[]

declare module '@/store/types' {
  interface Settings {
    /** What the platform's runners cost. */
    plt_price?: FeeTable | null
    /** What the platform charges where shops deliver by themselves. */
    plt_shop_price?: FeeTable | null
  }
}

const firstFee = (table: FeeTable | null | undefined) => code(table?.[0]?.p)

/** What delivery costs at least where the shop does it. */
function shopRiderFee(shop: GrouponShop, settings: Settings) {
  const excepted = [settings.except_shop_order_ship_ids ?? []].flat()
  const isCharged = isOne(settings.open_shop_order_rule) && !excepted.some(id => same(id, shop.id))
  const own = isOne(shop.open_self_send_ridefee)
    ? parseJson<{ plt_price?: FeeTable | null }>(shop.self_send_ridefee_rules, {})
    : {}
  return (firstFee(own.plt_price) || 0) + ((isCharged && firstFee(settings.plt_shop_price)) || 0)
}

function leastFee(shop: GrouponShop, settings: Settings) {
  const { delivery_fee, self_send, reduce_ridefee_max, sub_deliver_max } = shop
  if (!Number.isNaN(code(delivery_fee))) return delivery_fee
  if (settings.plt_price?.length && code(self_send) === 0) {
    const fee = firstFee(settings.plt_price) - code(reduce_ridefee_max) - code(sub_deliver_max)
    return fee.toFixed(2)
  }
  return isOne(self_send) ? shopRiderFee(shop, settings).toFixed(2) : 0
}

export function deliveryFrom(shop: GrouponShop, settings: Settings) {
  const fee = leastFee(shop, settings)
  return Number(fee) > 0 ? `${t('peiSong')}¥${fee}${t('qi')}` : t('mianPeiSongFei')
}

/** Whether a resting shop takes orders for later, and from when on it delivers them. */
export function restFacts({ status, is_contract, open_hours }: GrouponShop) {
  if (!isOne(status)) return []
  const opens = handleIsInTime(open_hours, status)
  return [
    isOne(is_contract) ? t('zhiChiYuYue') : t('buZhiChiYuYue'),
    opens ? opens.slice(0, 5) + t('peiSong') : '',
  ].filter(Boolean)
}

export function shopOffers(shop: GrouponShop) {
  const { first_discount, max_dump_rate, sub_deliver_min } = shop
  return [
    Number(first_discount) > 0 && t('shouDanLiJian') + first_discount,
    code(max_dump_rate) < 100 && `${(Number(max_dump_rate) / 10).toFixed(1)}折起`,
    Number(sub_deliver_min) > 0 && t('MJPSF'),
    ...(shop.break?.rules ?? []).map(({ min, money }) => `${min}减${money}`),
    t('zhengZaiPinTuan'),
  ].filter(offer => offer !== false)
}
