/*
 * Answers the points shop's requests: its settings, the items on offer, an exchange, and the
 * signed-in customer's past exchanges. Requests that name an item share one lookup that refuses an
 * unknown id, so the steps after it can count on having an item. An exchange goes through its
 * checks on quantity, stock, contact details and balance before begin is called. The checks rely
 * on refuse not returning.
 */
import { pointsOf } from '../points/records'
import { ledgerPage, refuse, type Call, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { begin, exchangeConfig, exchanges, items, toLog } from './records'
import type { Item } from './items'

const html = ({ about, pictures, type }: Item, origin: string) =>
  `<p>${about}</p>` +
  (type === 'GOOD'
    ? `<p><img src="${origin}/oss${pictures[1]}@!large" alt="" style="width:100%"></p>`
    : '')

const terms = {
  GOOD: '<p>1. 实物兑换后不退换。</p><p>2. 三个工作日内送到您填写的地址。</p>',
  COUPON: '<p>1. 每次兑换一张。</p><p>2. 未能发放时，云豆原路退回。</p>',
}

/**
 * The stored price counts thousands of points, so a price of 3 is shown as 3000. The balance check
 * in the exchange multiplies in the same way, and the two must change together.
 */
const shown = (item: Item, { origin }: Call) => ({
  third_exchange_id: item.id,
  name: item.name,
  type: item.type,
  price: item.price * 1000,
  count: item.count,
  images: item.pictures[0],
  images_array: item.pictures,
  remark: terms[item.type],
  description: html(item, origin),
})

/**
 * A missing id becomes NaN, which equals no item's id, so it ends in the same refusal as an
 * unknown one.
 */
const itemOf = ({ operator, fields }: Call) =>
  items(operator).find(({ id }) => id === Number(fields.third_exchange_id)) ?? refuse('商品已下架')

/**
 * The detail request searches this list too, so another customer's log id is refused as not found.
 */
const mine = (call: Call) => {
  const { uid } = signedIn(call)
  return (exchanges(call.operator).get(uid) ?? []).map(exchange => toLog(uid, exchange))
}

export default {
  '/market_exchange_store/getConfig': call => exchangeConfig(call.operator),

  '/market_exchange_store/exchangeInfoList': call =>
    ledgerPage(
      items(call.operator).map(item => shown(item, call)),
      call,
    ),

  '/market_exchange_store/exchangeInfoDetail': call => shown(itemOf(call), call),

  '/market_exchange_store/exchange': call => {
    const { operator, fields } = call
    const { uid } = signedIn(call)
    const item = itemOf(call)
    const quantity = Number(fields.quantity)
    const isGoods = item.type === 'GOOD'
    // Refuses NaN from a missing field, fractions, zero and negatives, which would otherwise make
    // the cost below zero or negative.
    if (!(Number.isInteger(quantity) && quantity > 0)) refuse('请选择兑换数量')
    if (!isGoods && quantity > 1) refuse('优惠券每次兑换一张')
    if (quantity > item.count) refuse('库存不足，看看别的吧')
    if (
      isGoods &&
      exchangeConfig(operator).open_submit_address &&
      !(fields.phone && fields.address)
    )
      refuse('请填写联系方式和收货地址')
    // Two pieces at a price of 3 need 6000 points; a balance of exactly 6000 is enough.
    if (item.price * 1000 * quantity > pointsOf(operator, uid).balance) refuse('云豆不足')
    return { log: { id: begin(operator, uid, item, quantity, fields.remark).id } }
  },

  '/market_exchange_store/userExchangeLogs': call => ledgerPage(mine(call), call),

  '/market_exchange_store/userExchangeLogDetail': call =>
    mine(call).find(({ id }) => id === Number(call.fields.exchange_log_id)) ??
    refuse('兑换记录不存在'),
} satisfies Endpoints
