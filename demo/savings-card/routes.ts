/*
 * Sells the savings card and its coupon packs. `createOrder` checks the customer, fixes the price
 * and stores an unpaid order. The payment side then reaches that order through the `payables`
 * entry, first for its bill and then to mark it paid and hand over the coupons. Both steps look
 * the order up again through `open`, so an order that was fine when made can be gone by the time
 * it is paid.
 */
import { payables } from '../payment/records'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import { signedIn, visitor } from '../users/records'
import {
  cardOrders,
  coupons,
  DAYS,
  handOver,
  hasCard,
  holderOf,
  packs,
  priceOf,
  prices,
  refusal,
} from './records'

const FIRST_ID = 970_001

/**
 * Without a uid the offer shows no card and a count of 0, so visitors can see the prices too.
 */
function offer({ operator }: Call, uid?: number) {
  return {
    is_vip: uid && hasCard(operator, uid) ? 1 : 0,
    buy_count: uid ? holderOf(operator, uid).count : 0,
    ...prices(operator),
    coupon_config: coupons,
  }
}

/** An order lapses when its price has changed, or when the customer has got the same by another. */
function open(operator: Operator, id: string) {
  // Leaving out paid orders matters for a card bought at full price: once it has run out, the
  // price would match again and the old order could be paid a second time.
  const order = cardOrders(operator).find(order => String(order.id) === id && !order.isPaid)
  if (!order || refusal(operator, order.uid, order.pack)) return undefined
  // An unpaid first order of 2_900 lapses for good once another card has been bought, because the
  // price is then 9_900.
  return order.amount === priceOf(operator, order.uid, order.pack) ? order : undefined
}

payables['market-month_card'] = {
  bill(operator, id) {
    const order = open(operator, id)
    // Stored amounts are thousandths of a yuan and bills are in yuan: 2_900 becomes 2.9.
    return order && { title: order.pack?.name ?? '超级省钱卡', amount: order.amount / 1000 }
  },
  paid(operator, id) {
    const order = open(operator, id)
    // A lapsed or repeated payment ends here quietly, without coupons.
    if (!order) return
    order.isPaid = true
    handOver(operator, order.uid, order.pack)
  },
}

export default {
  '/market_month_card/getConfig': call => {
    const { uid } = signedIn(call)
    const holder = holderOf(call.operator, uid)
    // The holder's packs are cleared only when the next card is bought, so after expiry they still
    // list the old ones. This check keeps those from counting as bought.
    const isHolder = hasCard(call.operator, uid)
    return {
      ...offer(call, uid),
      effect_day: DAYS,
      save_money: 30_000,
      custom_save_money: 0,
      expire_time: holder.expires,
      card_config: packs.map(pack => ({
        ...pack,
        can_buy: isHolder && holder.packs.has(pack) ? 0 : 1,
      })),
    }
  },

  '/market_month_card/getConfigOrigin': call => offer(call, visitor(call)?.uid),

  '/market_month_card/createOrder': call => {
    const { operator, fields } = call
    const { uid } = signedIn(call)
    // Any type but MONTH_CARD is taken as a pack. The very object from `packs` has to be stored,
    // because the holder's set compares packs by identity.
    const pack =
      fields.type === 'MONTH_CARD'
        ? undefined
        : (packs.find(({ id }) => String(id) === fields.card_id) ?? refuse('该加量包已下架'))
    const reason = refusal(operator, uid, pack)
    if (reason) refuse(reason)
    const amount = priceOf(operator, uid, pack)
    const all = cardOrders(operator)
    // Counts on from the number of orders, 970_001 and then 970_002, so ids stay unique only as
    // long as no order is removed from the list.
    const id = FIRST_ID + all.length
    all.push({ id, uid, pack, amount, isPaid: false })
    return { id, order_amount: (amount / 1000).toFixed(2) }
  },
} satisfies Endpoints
