import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Choice } from '../cart'
import type { OrderLine, OrderShop } from './record'

/** The goods by pockets; an ordinary order is one pocket without a name. */
export const pocketsOf = ({ is_car_pocket, pocket, goods = [] }: OrderShop) =>
  isOne(is_car_pocket) ? (pocket?.pockets ?? []) : [{ name: '', goods }]

/** What was chosen of goods, as carts have it. */
export function choiceOf({ type, params, groups = [], ...line }: OrderLine): Choice {
  const { specs = [], tastes } = params ?? line
  const bought = groups.map(group => ({
    ...group,
    group_items: group.group_items.map(item => ({ ...item, checked_count: Number(item.quantity) })),
  }))
  const ofType = (wanted: string) => bought.filter(group => group.type === wanted)
  return {
    specs: specs.slice(0, 1),
    tastes: { ...tastes } as Choice['tastes'],
    good_groups: type === 'GROUP' ? { FIX: ofType('FIX'), FREEDOM: ofType('FREEDOM') } : {},
  }
}

const shopTags: Record<number, string> = {
  2: 'tingYeXiuXi',
  3: 'tingYeZhengDun',
  4: 'yiGuanDian',
}

/** Why the shop takes no orders now; empty for one that does. */
export function shopTag({ status, is_contract }: OrderShop['shop_info']) {
  if (isOne(status)) return isOne(is_contract) ? '休息中,可预约' : '休息中'
  const key = shopTags[code(status)]
  return key ? t(key) : ''
}
