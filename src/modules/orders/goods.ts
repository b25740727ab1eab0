import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Choice } from '../cart'
import { isPocketOrder, type Order, type OrderLine, type OrderShop } from './record'

/** The goods by pockets; an ordinary order is one pocket without a name. */
export function pocketsOf(order: Order, { pocket, goods }: OrderShop) {
  if (!isPocketOrder(order)) return [{ name: '', lines: goods ?? [] }]
  return (pocket?.pockets ?? []).map(({ name, goods }) => ({ name, lines: goods.map(unpacked) }))
}

/** Goods in a pocket come in a form of their own. */
const unpacked = (line: OrderLine): OrderLine => ({
  ...line,
  good_id: line.id,
  image: line.image || '/fixed/buyer/no.jpg',
  specs: line.params?.specs,
  tastes: line.params?.tastes,
})

/** What was chosen of goods, as carts have it. */
export function choiceOf({ type, specs, tastes, groups }: OrderLine): Choice {
  const bought = (groups ?? []).map(group => ({
    ...group,
    group_items: group.group_items.map(item => ({ ...item, checked_count: Number(item.quantity) })),
  }))
  const ofType = (wanted: string) => bought.filter(group => group.type === wanted)
  return {
    specs: specs?.slice(0, 1) ?? [],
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
