/*
 * Builds the fee and discount rows shown below an order's goods. Each helper returns a list that
 * is empty when its row does not apply, so feeRows can spread them all in display order without
 * conditions. Packing and discounts come from the given shop's part, delivery and stored value
 * from the order.
 */
import { cents, yuan } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Code, SpecialSetting } from '@/store/types'
import type { Discount, Order, OrderShop } from './record'

export interface FeeRow {
  label: string
  amount: string
  /** Taken off the price. */
  isOff?: boolean
  /** What the fee is made up of. */
  parts?: { title: string; fee: Code }[]
}

/**
 * A missing amount becomes NaN, which is not above 0, so it gives no row. The amount is printed as
 * the server sent it.
 */
const fee = (label: string, amount: Code | undefined): FeeRow[] =>
  Number(amount) > 0 ? [{ label, amount: `¥${amount}` }] : []

/**
 * The order here is that of the rows; the texts of several keys are joined into one label.
 */
const discounts: [name: Discount, keys: TextKey[]][] = [
  ['coupon_discount', ['youHuiQuan']],
  ['first_discount', ['shouDanLiJian']],
  ['bargain_discount', ['kanJiaYouHui']],
  ['break_discount', ['manJianYouHui']],
  ['vip_level_good_fee_discount', ['huiYuan', 'DKSPF']],
  ['vip_level_rider_fee_discount', ['huiYuan', 'DKPSF']],
]

function discountRows({ discounts: off, coupon_item }: OrderShop): FeeRow[] {
  // The coupon's rate, appended in brackets to the label of the coupon row alone.
  const rate =
    Number(coupon_item?.discount) > 0 ? `（${coupon_item!.discount}${t('discount')}）` : ''
  return discounts
    .filter(([name]) => Number(off?.[name]) > 0)
    .map(([name, keys]) => ({
      label: keys.map(key => t(key)).join('') + (name === 'coupon_discount' ? rate : ''),
      amount: `-¥${off![name]}`,
      isOff: true,
    }))
}

/** Platform deliveries always show their fee; a shop's own deliveries only when it is above 0. */
function deliveryRow(order: Order, label: string): FeeRow[] {
  const { order_type, rider_fee, rider_discount, roads, preinstall_address_price: extra } = order
  // Read from the first shop, whichever shop the rows are for.
  const shopFee = cents(order.shops[0].total_shop_ridefee)
  // Type 1 gets a row even at 0; types other than 1 and 2 get none.
  if (order_type !== 1 && !(order_type === 2 && shopFee > 0)) return []
  // Subtracted in cents to avoid errors of decimals: a fee of 5.00 less 1.50 is 500 - 150 = 350,
  // or 3.5 yuan.
  const total = order_type === 1 ? cents(rider_fee) - cents(rider_discount) : shopFee
  // Built even if there is no extra price, but the next line uses it only for one above 0.
  const point = { title: order.preinstall_address_name || t('PSEWFY'), fee: extra! }
  const parts = [...(roads?.tips ?? []), ...(Number(extra) > 0 ? [point] : [])]
  return [{ label, amount: `¥${yuan(total)}`, parts }]
}

function storedValueRow(
  { member_store_value_discount: off }: Order,
  { custom_recharge_name = '', custom_recharge_unit = '' }: SpecialSetting,
): FeeRow[] {
  // Negated instead of written as <= 0, so that a missing discount, NaN, also ends here.
  if (!(Number(off) > 0)) return []
  const label = t('zhangHu') + custom_recharge_name + t('diKou')
  return [{ label, amount: `-${off}${custom_recharge_unit}`, isOff: true }]
}

/**
 * The fee and discount rows of one shop's part of an order. Delivery fees are those of the whole
 * order.
 */
export const feeRows = (
  order: Order,
  shop: OrderShop,
  special: SpecialSetting,
  deliveryName = t('ZPSF'),
): FeeRow[] => [
  ...fee(t('daBaoFei'), shop.packfee),
  ...fee('拼单宝', shop.discounts?.groupon_pdb_amount),
  ...deliveryRow(order, deliveryName),
  ...fee(t('WLPSFY'), order.ship_fee),
  ...storedValueRow(order, special),
  ...discountRows(shop),
  ...(order.shops[0].customize_fee_tags ?? []).map(({ g, i, p }) => ({
    label: `${g}(${i})`,
    amount: `¥${p}`,
  })),
]
