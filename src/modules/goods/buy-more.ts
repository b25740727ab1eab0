import { showModal } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import type { BuyMoreRule, Goods } from './goods'

/** Prices that fall with the number of pieces; empty for most goods. */
export const buyMoreRules = ({ buyMoreDiscount }: Pick<Goods, 'buyMoreDiscount'>): BuyMoreRule[] =>
  buyMoreDiscount?.discount_rules ?? []

/** A part of the full price as it is said: 0.85 is 8.5. */
export const inTenths = (part: Code) => (Number(part) * 10).toFixed(1)

export const buyMoreText = (goods: Goods) =>
  buyMoreRules(goods)
    .map(({ count, discount }) => `购买${count}件，享${inTenths(discount)}折`)
    .join('；')

export const clickDuoMaiRule = (goods: Goods) =>
  showModal({ title: '多买打折规则', content: buyMoreText(goods), showCancel: false })
