import { dealsNow } from '../deals/left'
import { stockLeft } from '../orders/records'
import type { Call } from '../protocol/call'
import type { Good, ShopRecord } from './catalogue'
import { isInSaleTime } from './sale-times'

/** To whom, when and at which special price a shop sells. */

/** Goods as a list shows them at this moment. */
export const listed = (goods: Good[], { operator }: Call) =>
  goods.map(good => ({
    ...good,
    ...dealsNow(operator, good),
    good_stocks: stockLeft(operator, good),
    in_sale_time: isInSaleTime(good, operator.now()) ? 1 : 0,
  }))

/** The categories from which every order must include something, with their goods. */
export const neededCates = ({ cates, goods, needed_cate }: ShopRecord) =>
  Object.fromEntries(
    cates
      .filter(({ name }) => name === needed_cate)
      .map(({ id }) => [id, goods.filter(({ cate_id }) => cate_id === id)]),
  )

export const specialPrice = (good: Good, isMember: boolean) =>
  isMember && Number(good.shop_vip_money) ? good.shop_vip_money : good.dump_money

/** Why this customer can't have the goods at present; empty when they can. */
export function whyNot(
  good: Good,
  { is_first, isMember }: { is_first: number; isMember: boolean },
  now: number,
) {
  if (good.is_new_buy && is_first) return '仅限新用户购买'
  if (good.shop_vip_property[1] && !isMember) return '仅限会员购买'
  return isInSaleTime(good, now) ? '' : '不在售卖时间内'
}
