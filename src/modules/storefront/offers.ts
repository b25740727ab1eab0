import { mixinDump } from '@/common/mixin'
import { isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import { myMixinHandleOrderType, reductionWords, type FullReductionRule } from '../goods'
import type { GiftGroup, ReturnRule, Storefront } from './storefront'

const isBelowFull = (rate: unknown) => Number(rate) > 0 && Number(rate) < 100

/** A shop, or only the part of it whose offers are to be told. */
type Offering = Partial<Storefront>

const rulesOf = ({ break: reduction }: Offering) => reduction?.rules ?? []

/** The offers of a shop in a few words each, for its card. */
export function offerTags(shop: Offering) {
  const { extra, sub_delivers } = shop
  const tags: [boolean, string][] = [
    [isOne(shop.shop_discount_status), `全店${shop.shop_discount}折起`],
    [isOne(shop.shop_gift_status), '满赠商品'],
    [isOne(extra?.open_agency_pay_return_coupon), '平台返券'],
    [isOne(extra?.open_shop_pay_return_coupon), '店铺返券'],
    [Number(shop.first_discount) > 0, `首单立减${Number(shop.first_discount)}`],
    [isBelowFull(shop.max_dump_rate), `${mixinDump(shop.max_dump_rate!)}起`],
    ...rulesOf(shop).map(({ min, money }): [boolean, string] => [true, `${min}减${money}`]),
    [!!sub_delivers?.length || Number(shop.reduce_ridefee_max) > 0, '配送费减免'],
  ]
  return tags.flatMap(([holds, tag]) => (holds ? tag : []))
}

const reductions = (rules?: FullReductionRule[] | null) => reductionWords(rules).join('，')

/** The gifts of a group that the shop still has. */
export const giftsIn = (group?: GiftGroup | null) =>
  (group?.goods ?? []).flatMap(({ good, quantity }) => (good ? { ...good, quantity } : []))

/** Each gift of a group with its quantity, such as "可乐1杯". */
export const giftNames = (group: GiftGroup) =>
  giftsIn(group).map(({ title, quantity, unit }) => `${title}${quantity}${unit ?? ''}`)

const gifts = (groups?: GiftGroup[] | null) =>
  (groups ?? []).flatMap(group => {
    const names = giftNames(group)
    return names.length ? `满${group.min_money}元，赠送${names.join('；')}` : []
  })

/** The coupons that an order brings, such as "满减券2张". */
export const couponNames = ({ coupons }: ReturnRule) =>
  (coupons ?? []).flatMap(({ coupon, num }) => (coupon ? `${coupon.name}${num}张` : []))

const returned = (rules?: ReturnRule[] | null) =>
  (rules ?? []).flatMap(({ money, coupons }) => {
    const names = couponNames({ money, coupons })
    return names.length ? `下单满${money}元，返${names.join('，')}` : []
  })

export interface Offer {
  /** Empty for a line that continues the one above. */
  tag: string
  text: string
  /** Leads to the savings card. */
  isCard?: boolean
}

/** The offers of a shop spelled out, for its popup. */
export function offerLines(shop: Offering): Offer[] {
  const { extra } = shop
  const saving = extra?.month_card_max_discount
  const limits = myMixinHandleOrderType(shop.break)
  const lines: [tag: string, texts: string | string[], holds?: boolean][] = [
    ['折', `全店${shop.shop_discount}折起`, isOne(shop.shop_discount_status)],
    ['赠', gifts(shop.shop_gift_groups), isOne(shop.shop_gift_status)],
    [
      t('shou'),
      `${t('shouDanLiJian')}${Number(shop.first_discount)}${t('yuan')}`,
      Number(shop.first_discount) > 0,
    ],
    [
      t('zhe'),
      `${t('zheKouShangPin')}${mixinDump(shop.max_dump_rate ?? 0)}${t('qi')}`,
      isBelowFull(shop.max_dump_rate),
    ],
    ['减', reductions(rulesOf(shop))],
    ['', limits && `生效类型：${limits}`],
    ['减', withTitle('peiSongFei', reductions(shop.sub_delivers))],
    ['减', withTitle('zhanDianBuTiePeiSongFei', reductions(shop.reduce_ridefees))],
    ['省', `开通省钱卡，下单立减${saving}元`, Number(saving) > 0],
    [
      '返',
      returned(shop.agency_shop_pay_return_config?.rules),
      isOne(extra?.open_agency_pay_return_coupon),
    ],
    ['返', returned(shop.shop_pay_return_config?.rules), isOne(extra?.open_shop_pay_return_coupon)],
  ]
  return lines.flatMap(([tag, texts, holds = true]) =>
    holds
      ? [texts]
          .flat()
          .filter(Boolean)
          .map(text => ({ tag, text, isCard: tag === '省' }))
      : [],
  )
}

const withTitle = (key: TextKey, text: string) => text && `${t(key)}：${text}`

export const offersOf = (shop: Offering) => ({ tags: offerTags(shop), lines: offerLines(shop) })

/** The offers that hold for whoever walks into the shop. */
export const plainOffers = ({
  max_dump_rate,
  shop_discount_status,
  shop_discount,
}: Storefront) => ({
  tags: offerTags({ max_dump_rate }),
  lines: offerLines({ max_dump_rate, shop_discount_status, shop_discount }),
})
