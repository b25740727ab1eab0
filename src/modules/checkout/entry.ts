import type { DealName } from '@/common/fun/marketing-goods'
import type { QueryOf } from '@/common/route'
import { code } from '@/common/values'
import type { Fields } from '@/api/signJiami'
import type { Code } from '@/store/types'
import { linesOf, type CartLine } from '../cart'
import { dealKinds } from '../goods'
import type { Checkout } from './state'

export type CheckoutQuery = QueryOf<'/pages/orders/settlement/settlement'>

/** How the customer came to the checkout: with an ordinary cart, or with goods of a deal. */
export interface Entry {
  deals: DealName[]
  /** The goods are bought at the ordinary price, although they have a deal. */
  isAlone: boolean
  /** The goods, unless the shop's cart is ordered. */
  goodId?: Code
  /** The group that the customer joins, 0 for none. */
  groupId: number
  /** The pieces bought in a group meal. */
  grouponGoodCount: Code
}

const dealNames = Object.keys(dealKinds) as DealName[]

export const readEntry = ({
  from = '',
  common_from,
  good_id,
  groupon_open_id,
  groupon_good_count,
  is_alone_buy,
}: CheckoutQuery): Entry => ({
  deals: dealNames.filter(name => name === from || name === common_from),
  isAlone: is_alone_buy !== undefined,
  goodId: good_id,
  groupId: Number(groupon_open_id) || 0,
  grouponGoodCount: groupon_good_count || 1,
})

/** Such a purchase has a cart of its own. */
export const isForDeal = ({ deals, isAlone }: Entry) => deals.length > 0 || isAlone

export const dealLine = ({ cart }: Checkout, deal: DealName) =>
  linesOf(cart).find(line => line[dealKinds[deal].flag])

/** Whether the line joins a group whose orders all go to the leader's address. */
export const joinsLeader = ({ groupon, groupon_open_id }: CartLine) =>
  code(groupon?.is_common_address) === 1 && Number(groupon_open_id) > 0

const dealFields: Record<DealName, (line: CartLine, checkout: Checkout) => Fields> = {
  groupon: (line, { entry, pdbAmount }) => ({
    groupon_good_id: line.groupon?.id,
    groupon_open_id: line.groupon_open_id ?? 0,
    groupon_good_quantity: entry.grouponGoodCount,
    before_pdb_amount: pdbAmount,
    ...(code(line.groupon?.group_mode) === 2 && { people_count: line.people_count }),
    ...(joinsLeader(line) && {
      preinstall_address_id: Number(line.leader_address_info?.preinstall_address_id) || 0,
    }),
  }),
  gather: ({ gather_discount }) => ({ gather_discount_good_id: gather_discount?.id }),
  seckill: ({ seckill }) => ({ seckill_good_id: seckill?.id }),
  bargain: ({ bargain }) => ({
    bargain_open_id: bargain?.bargain_open?.id,
    bargain_good_id: bargain?.id,
  }),
  localGroup: ({ local_group_good: deal }) =>
    deal?.id && code(deal.status) === 1 ? { local_group_good_id: deal.id } : {},
}

/** The deal's fields in the price and order requests. */
export function getMarketingParams(checkout: Checkout): Fields {
  const { deals } = checkout.entry
  // A deal may have ended since the checkout was opened for it.
  const isAlone = checkout.entry.isAlone || linesOf(checkout.cart).some(line => line.is_alone_buy)
  const fields = deals.map(deal => {
    const line = dealLine(checkout, deal)
    return line ? dealFields[deal](line, checkout) : {}
  })
  return Object.assign(
    {},
    ...fields,
    deals.includes('localGroup') && { from_local_group: 1 },
    isAlone && { is_market_only_buy: 1 },
  )
}
