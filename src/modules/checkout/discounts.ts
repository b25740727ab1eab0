/*
 * Turns a priced checkout into the texts of its discount rows and its coupon row. Both read the
 * latest price reply, so the rows vanish when there is no price. Amounts stay as the server sent
 * them and are only checked for being positive, never recalculated.
 */
import { code, isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Code } from '@/store/types'
import { reductionWords } from '../goods'
import { hasPrice, hasSpecialGoods, lacksCoupons, type MemberTier } from './price'
import { FETCH, isAddressLost, lacksAddress, type Checkout } from './state'

export interface Discount {
  tag: string
  label: string
  /**
   * Ready to show, with sign and currency. For the full reduction it can be a reason instead.
   */
  amount: string
  rules: string[]
}

/**
 * A tier of min 10, max 50 and discount 2 reads 满10-50减2.
 */
const tiers = (rules?: MemberTier[] | null) =>
  (rules ?? []).map(
    ({ min, max, discount }) => `${t('full')}${min}-${max}${t('reduce')}${discount}`,
  )

/** The amount of the shop's full reduction, or the reason why it does not apply. */
export function handleShopBreak(checkout: Checkout) {
  const { discounts } = checkout.priceErrAllData
  if (!hasPrice(checkout)) return '-¥0'
  // A granted reduction goes before the reason, so special goods in the cart are mentioned only
  // when nothing was taken off.
  if (Number(discounts?.shop_break) > 0) return `-¥${discounts?.shop_break}`
  return hasSpecialGoods(checkout) ? t('YZKSPHC') : '-¥0'
}

/** The discount rows of the bill. */
export function discountLines(checkout: Checkout): Discount[] {
  if (!hasPrice(checkout)) return []
  const { priceErrAllData: price, shopInfo: shop, TabCur } = checkout
  const discounts = price.discounts ?? {}
  const isBrought = TabCur !== FETCH
  // Keeps the server's spelling of a positive amount, so '1.50' gives -¥1.50. Zero, '0.00', null
  // and text that is no number all give -¥0.
  const off = (amount: Code = 0) => `-¥${Number(amount) > 0 ? amount : 0}`
  // A row that exists only if something was really taken off. A missing amount becomes NaN, which
  // is not above 0.
  const granted = (tag: TextKey, label: TextKey, amount?: Code, rules: string[] = []) => ({
    holds: Number(amount) > 0,
    line: { tag: t(tag), label: t(label), amount: off(amount), rules },
  })
  // A row that announces the shop's rules even while they take nothing off, so the customer sees
  // what could be reached. Without rules it is left out, whatever the amount.
  const ruled = (
    holds: boolean,
    tag: TextKey,
    label: TextKey,
    amount: string,
    rules: string[],
  ) => ({
    holds: holds && rules.length > 0,
    line: { tag: t(tag), label: t(label), amount, rules },
  })

  // The order here is the order on the bill. Every row is built first, and those that don't hold
  // are dropped at the end.
  return [
    granted('shou', 'shouDanLiJian', discounts.first_discount),
    granted('kan', 'kanJiaYouHui', discounts.bargain_discount),
    ruled(
      isOne(price.show_break_discount),
      'reduce',
      'manJianYouHui',
      handleShopBreak(checkout),
      reductionWords(shop?.break?.rules),
    ),
    granted(
      'huiYuan',
      'DKSPF',
      discounts.vip_level_good_fee_discount,
      tiers(price.vip_level_good_fee_rule),
    ),
    granted(
      'huiYuan',
      'DKPSF',
      price.vip_level_rider_fee_discount,
      tiers(price.vip_level_rider_fee_rule),
    ),
    ruled(
      isBrought,
      'reduce',
      'dianPuManJianPeiSongFei',
      off(price.shop_sub_deliver_money),
      reductionWords(shop?.sub_delivers),
    ),
    ruled(
      isBrought,
      'bu',
      'pingTaiBuTiePeiSongFei',
      off(price.agency_reduce_ridefee_money),
      reductionWords(shop?.reduce_ridefees),
    ),
  ].flatMap(({ holds, line }) => (holds ? line : []))
}

/** What the coupon row says, and whether there is a coupon to be had. */
export function couponRow(
  checkout: Checkout,
  isPricing = false,
): { text: string; state: 'used' | 'offered' | 'lost' | 'none' } {
  const { isAvailableCoupon, usedCouponInfo } = checkout
  const { can_use_coupon, disable_coupon_msg = '', discounts } = checkout.priceErrAllData
  // Comes first because a refusal also overrides a coupon that is already in use.
  if (code(can_use_coupon) === 0) return { text: disable_coupon_msg, state: 'none' }
  if (isAvailableCoupon) {
    return Number(usedCouponInfo.id) > 0
      ? { text: `-¥${discounts?.coupon_discount ?? 0}`, state: 'used' }
      : { text: t('shiYong') + t('youHuiQuan'), state: 'offered' }
  }
  // While a price is being fetched, missing coupons are not yet a failure, so the row falls
  // through to the texts below instead of offering a retry.
  if (lacksCoupons(checkout) && !isPricing) return { text: '没有加载出来，点击重试', state: 'lost' }
  // Must come before the lacksAddress text, or a lost address could be answered with a request to
  // choose one.
  if (isAddressLost(checkout)) return { text: '', state: 'none' }
  return {
    text: t(lacksAddress(checkout) ? 'qingXuanZeShouHuoDiZhi' : 'wuKeYongYouHuiQuan'),
    state: 'none',
  }
}
