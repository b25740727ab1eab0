import { isOne } from '@/common/values'
import type { Code } from '@/store/types'

interface TipRule {
  money: Code
  image?: string
  name?: string
}

/** What an order says about tipping its runner. Amounts are in yuan. */
export interface TipOffer {
  show_rider_give_reward?: Code
  /** The sum of the tips paid so far. */
  pay_amount?: Code
  config?: {
    reward_rules?: TipRule[] | null
    open_custom_money?: Code
    /** The limit of an amount that the customer types; 0 or empty for none. */
    max_custom_money?: Code
  } | null
  /** The order is older than `order_day_limit` days and can no longer be tipped. */
  is_over_day_limit?: Code | boolean
  order_day_limit?: Code
}

export interface TipChoice extends TipRule {
  /** The customer types the amount. */
  isOwn?: boolean
}

const own: TipChoice = { money: '自定义', image: '/fixed/buyer/order/icon-diy.png', isOwn: true }

export function tipChoices({ config }: TipOffer): TipChoice[] {
  const rules = Array.isArray(config?.reward_rules) ? config.reward_rules : []
  return isOne(config?.open_custom_money) ? [...rules, own] : rules
}

const leastTip = 0.1

/** Why an amount can't be tipped; undefined if it can. A `limit` of 0 is no limit. */
export function tipFault(money: Code, limit = 0) {
  const text = String(money).trim()
  // Number() alone would also read "1e9" and "0x10".
  const amount = /^\d*\.?\d*$/.test(text) ? Number(text) : NaN
  if (!(amount > 0)) return '请添加打赏金额'
  if (amount < leastTip) return `最低打赏金额不得低于${leastTip}元`
  if (limit > 0 && amount > limit) return `最大打赏金额不得超过${limit}元`
  if (/\.\d\d+[1-9]/.test(text)) return '打赏金额最多保留两位小数'
}
