/*
 * Creates dues for transfers and top-ups, which are then paid through the payables in `records`.
 * Amounts are checked before `owe` stores them in cents, so a refused call leaves no due behind.
 */
import { cents, typedCents } from '../orders/basket'
import { refuse, type Endpoints } from '../protocol/call'
import { shopById } from '../shops/storefront'
import { takeLogin } from '../users/messenger'
import { signedIn } from '../users/records'
import { inCents, owe, packages, rechargeCodes, unpaid } from './records'

const DEAREST = 50_000

export default {
  '/offline_code/scan': call => {
    signedIn(call)
    const shop = shopById(call, call.fields.shop_id)
    // An amount of 0 is refused too, hence `||`.
    const amount = typedCents(call.fields.money) || refuse('请输入正确的金额')
    if (amount > cents(DEAREST)) refuse(`单笔最多转账${DEAREST}元`)
    // The empty prefix leaves only digits, so the id converts to a number.
    return Number(owe(call.operator, '', { title: `转账给${shop.name}`, amount }))
  },

  '/recharge/getOpenId': ({ operator, fields }) => {
    if (!unpaid(operator, fields.out_trade_no)) refuse('订单不存在或已支付')
    return { openid: takeLogin(operator, fields.js_code)?.openid ?? refuse('授权已过期，请重试') }
  },

  '/open/getPayMoney': ({ fields }) => packages[fields.shop_id ?? ''] ?? [],

  '/index/recharge/create': call => {
    signedIn(call)
    const code = rechargeCodes[call.fields.recharge_code ?? ''] ?? refuse('充值码已失效')
    const chosen = Number(call.fields.money)
    // Compared in the code's own unit, so the conversion to cents has to come afterwards.
    if (!code.amounts.includes(chosen)) refuse('请选择充值金额')
    const money = inCents(code, chosen)
    const out_trade_no = owe(call.operator, 'CZ', { title: code.title, amount: money })
    return { out_trade_no, money }
  },
} satisfies Endpoints
