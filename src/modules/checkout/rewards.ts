import { displayPrice } from '@/common/mixin'
import { returnedWhen } from '../coupons'
import { nextFee, savingOf, type SavingsCard } from '../savings-card'
import { giftNames, type GiftGroup } from '../storefront'
import type { Checkout } from './state'

/** The shop's gift rules, one line for each threshold. */
export const giftRulesText = (groups?: readonly GiftGroup[] | null) =>
  (groups ?? [])
    .map(group => `满${group.min_money}元，赠送${giftNames(group).join('，')}；\n`)
    .join('')

const givers = [
  { kind: 'agency', label: '平台下单返券', config: 'agency_shop_pay_return_config' },
  { kind: 'shop', label: '店铺下单返券', config: 'shop_pay_return_config' },
] as const

/** The coupons that the operator and the shop give back for this order, or would for a larger one. */
export const returnOffers = ({ priceErrAllData: price, shopInfo }: Checkout) =>
  givers
    .map(({ kind, label, config }) => ({
      label,
      coupons: price[`${kind}_order_pay_return_coupons`] ?? [],
      when: returnedWhen(price[`${kind}_order_pay_return_type`]),
      missing: price[`${kind}_order_pay_return_diff_money`],
      rules: shopInfo?.[config]?.rules ?? [],
    }))
    .filter(({ coupons, missing }) => coupons.length || Number(missing) > 0)

/** What a savings card saves and costs, in yuan. */
export const monthCardOffer = ({ buy_count = 0, ...card }: SavingsCard) => ({
  saves: savingOf(card),
  costs: displayPrice(nextFee({ ...card, buy_count })),
  costBefore: displayPrice(card.origin_fee),
})
