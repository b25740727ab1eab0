import { code, isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Spec } from '../goods'
import {
  isPocketOrder,
  type Order,
  type OrderedGroup,
  type OrderLine,
  type OrderShop,
} from './record'

/** The goods by pockets; an ordinary order is one pocket without a name. */
export function pocketsOf(order: Order, { pocket, goods }: OrderShop) {
  if (!isPocketOrder(order)) return [{ name: '', lines: goods ?? [] }]
  return (pocket?.pockets ?? []).map(({ name, goods }) => ({
    name,
    lines: (goods ?? []).map(unpacked),
  }))
}

export const noGoodsPicture = '/fixed/buyer/no.jpg'

/** The server sends goods in a pocket with different fields from ordinary lines. */
const unpacked = (line: OrderLine): OrderLine => ({
  ...line,
  good_id: line.id,
  image: line.image || noGoodsPicture,
  specs: line.params?.specs,
  tastes: line.params?.tastes,
})

const priced = ({ name, price }: Spec) => `${name}(¥${price})`

const itemsOf = ({ group_items }: OrderedGroup) =>
  (group_items ?? []).map(item => ({ ...item, title: item.title || item.good?.title || '' }))

const fixedItems = (group: OrderedGroup) =>
  itemsOf(group).map(({ title, quantity }) => `${title} ×${quantity}`)

const pickedItems = (group: OrderedGroup) =>
  itemsOf(group)
    .filter(({ quantity }) => Number(quantity) > 0)
    .map(({ title, add_price, quantity }) => `${title}(¥${add_price}) ×${quantity}`)

/**
 * The options chosen for a line. Unlike the cart, the order shows every price and every group of a
 * set meal.
 */
export function choiceRows({ type, specs, tastes, groups }: OrderLine) {
  const ofType = (wanted: string) =>
    type === 'GROUP' ? (groups ?? []).filter(group => group.type === wanted) : []
  return [
    ...[
      { label: t('guiGe'), items: (specs ?? []).slice(0, 1).map(priced) },
      { label: t('kouWei'), items: Object.values(tastes ?? {}).map(priced) },
    ].filter(({ items }) => items.length),
    ...ofType('FIX').map(group => ({ label: group.name, items: fixedItems(group) })),
    ...ofType('FREEDOM').map(group => ({ label: group.name, items: pickedItems(group) })),
  ]
}

const shopTags: Record<number, TextKey> = {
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
