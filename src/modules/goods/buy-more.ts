import { showModal } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import type { BuyMoreRule, Goods } from './goods'

/** The quantity discounts of the goods; empty for most. */
export const buyMoreRules = ({ buyMoreDiscount }: Pick<Goods, 'buyMoreDiscount'>): BuyMoreRule[] =>
  buyMoreDiscount?.discount_rules ?? []

/** Turns a fraction of the full price into 折: 0.85 becomes 8.5. */
export const inTenths = (part: Code) => (Number(part) * 10).toFixed(1)

const buyMoreText = (goods: Goods) =>
  buyMoreRules(goods)
    .map(({ count, discount }) => `购买${count}件，享${inTenths(discount)}折`)
    .join('；')

export const clickDuoMaiRule = (goods: Goods) =>
  showModal({ title: '多买打折规则', content: buyMoreText(goods), showCancel: false })
