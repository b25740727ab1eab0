import { mixinCalcDiscountRate } from '@/common/mixin'
import { cents, code } from '@/common/values'
import type { Code } from '@/store/types'
import type { Coupon } from '../coupons'

/** A way to earn growth value. */
export interface GrowthWay {
  name: string
  type: string
  /** The growth value earned. */
  amount: Code
  /** For spending: the yuan that earn it. */
  order_money?: Code
}

/** A customer's membership of one shop. */
export interface ShopVip {
  balance?: {
    /** The growth value. */
    amount?: Code
    /** Unix seconds; 0 for a membership without an end. */
    expire_time?: Code
  } | null
  config: {
    /** The growth value that makes a member. */
    val: Code
    diy_name?: string
    coupon_configs?: (Coupon & { count: Code })[] | null
    configs?: GrowthWay[] | null
  }
  /** The best member price, in percent; 100 for none. */
  shop?: { max_shop_vip_rate?: Code } | null
}

interface GrowthChange {
  remark: string
  /** 1 for a gain. */
  kind: Code
  amount: Code
  date: string
}

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getShopVipConfig': ShopVip
    '/customer2/getShopVipChange': { data?: GrowthChange[] | null } | null
    '/vip/changeList': { data?: GrowthChange[] | null } | null
  }
}

/** How far a customer is from becoming a member. */
export function progress({ balance, config }: ShopVip) {
  const [has, needs] = [cents(balance?.amount), cents(config.val)]
  const isMember = has >= needs
  return {
    isMember,
    percent: isMember ? 100 : Math.max(0, Math.floor((has * 100) / needs)),
    missing: (needs - has) / 100,
  }
}

/** The best member price, such as "8.5折起"; empty if members pay what everybody does. */
export function memberDiscount(rate?: Code) {
  const percent = Number(rate) || 100
  return percent < 100 ? `${mixinCalcDiscountRate(percent)}折起` : ''
}

const usual = { rule: '', button: '立即下单' }
const ways: Record<string, { rule: string; button: string }> = {
  complete: { ...usual, rule: '完成订单，成长值' },
  consume: { ...usual, rule: '每消费n元，成长值' },
  praise: { rule: '对店铺好评，成长值', button: '前往评价' },
  collect: { rule: '首次收藏店铺，成长值', button: '立即收藏' },
}

/** The rule and the button of a way to earn growth value. */
export function growthWords({ type, amount, order_money }: GrowthWay, isFavourite: boolean) {
  const { rule, button } = ways[type] ?? usual
  const isDone = type === 'collect' && isFavourite
  return {
    note: rule && `${rule.replace('n', String(order_money ?? ''))}+${amount}`,
    button: isDone ? '已收藏' : button,
    isDone,
  }
}

export const isGain = ({ kind }: GrowthChange) => code(kind) === 1
