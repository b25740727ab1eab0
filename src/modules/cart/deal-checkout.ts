import { getData, goto, saveData } from '@/common/fun'
import { whenQuiet } from '@/common/rate'
import { route } from '@/common/route'
import { isOne, same } from '@/common/values'
import type { Url } from '@/platform/stack/queries'
import type { Code } from '@/store/types'
import { dealKindOf, dealKinds, type GoodsRecord } from '../goods'
import type { CartProfile } from './profile'
import { cartsOf } from './store'

export const checkout = '/pages/orders/settlement/settlement'

/** The cart of goods that are bought in a deal. The shop's own cart stays as it is. */
export const dealCart = (kind: CartProfile): CartProfile => ({ ...kind, storage: 'dealCart' })

const ordered = () => getData('orderedDeals') || []

export const isDealOrdered = (good_id: Code) => ordered().some(id => same(id, good_id))

/** What was ordered in a deal is sold by no tab until it is bought anew. */
export function setDealOrdered(good_id: Code, isOrdered: boolean) {
  const others = ordered().filter(id => !same(id, good_id))
  saveData('orderedDeals', isOrdered ? [...others, good_id] : others)
}

/** Debounced, so that adding several pieces opens the checkout once. An emptied cart opens none. */
const openCheckout = whenQuiet(100, (shop_id: Code, { id }: GoodsRecord, url: Url) => {
  if (!cartsOf('dealCart').of(shop_id)) return
  setDealOrdered(id, false)
  goto(url)
})

/**
 * A customer can fill such a group alone by buying enough pieces, so they choose a quantity before
 * the checkout.
 */
export const collectsPieces = ({ is_open_groupon, groupon, groupon_open_id }: GoodsRecord) =>
  Boolean(is_open_groupon) && isOne(groupon?.is_multi_success) && !Number(groupon_open_id)

/**
 * The checkout's query for goods bought in a deal, or bought at the ordinary price despite a deal.
 */
function dealQuery(goods: GoodsRecord, isAdded: boolean) {
  const { localGroup, ...others } = dealKinds
  const common = goods.is_open_local_group ? localGroup.query(goods) : undefined
  const deal = Object.values(others).find(({ flag }) => goods[flag])
  if (deal) return { ...common, ...deal.query(goods) }
  const isAlone = isAdded && goods.is_alone_buy && dealKindOf(goods)?.isSoldAlone
  return common ?? (isAlone ? ({ is_alone_buy: true } as const) : undefined)
}

/** Goods of a deal go straight to the checkout. Returns whether these goods do. */
export function orderDeal(shop_id: Code, goods: GoodsRecord, isAdded: boolean) {
  const query = dealQuery(goods, isAdded)
  if (query) openCheckout(shop_id, goods, route(checkout, { shop_id, good_id: goods.id, ...query }))
  return Boolean(query)
}

export const openGroupCheckout = (shop_id: Code, goods: GoodsRecord, groupon_good_count: number) =>
  openCheckout(
    shop_id,
    goods,
    route(checkout, {
      shop_id,
      good_id: goods.id,
      ...dealKinds.groupon.query(goods),
      groupon_good_count,
    }),
  )
