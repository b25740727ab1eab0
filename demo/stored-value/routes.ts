/*
 * Sells top-ups and shows the stored value that comes from them. `recharge` only notes an unpaid
 * top-up; its id then goes through the payment, which asks the entry in `payables` for the bill
 * and reports back once it is paid. Balance and lists are worked out anew from the records for
 * each request. Loading this module is what adds the entry to `payables`.
 */
import { storedValueAgreement, storedValueRules } from '../agreements/texts'
import { give } from '../coupons/records'
import { growBy } from '../levels/tasks'
import { yuan } from '../orders/basket'
import { payables } from '../payment/records'
import { ledgerPage, refuse, Reply, type Call, type Endpoints } from '../protocol/call'
import { written, type Operator } from '../protocol/operator'
import { signedIn } from '../users/records'
import { balanceOf, storedChanges } from './account'
import { begin, creditOf, packages, paidTopUps, topUps } from './records'

/**
 * Ids are compared as text, because they come from requests that way. A paid top-up is no longer
 * found, which keeps it from being billed or credited again.
 */
const unpaid = (operator: Operator, id: string) =>
  topUps(operator).find(topUp => String(topUp.id) === id && !topUp.paid_at)

payables['market-member_recharge'] = {
  bill(operator, id) {
    const topUp = unpaid(operator, id)
    // In yuan, and without the gift: package 4 costs 200 though it credits 218.80.
    return topUp && { title: '储值卡充值', amount: topUp.pack.recharge_amount }
  },
  paid(operator, id) {
    const topUp = unpaid(operator, id)
    if (!topUp) return
    const { uid, pack } = topUp
    // Setting the time is what credits the money, since the balance counts paid top-ups. It also
    // makes a repeated call return early, before more coupons are given.
    topUp.paid_at = operator.now()
    // `count` is taken off, so each piece becomes a coupon of its own. Package 4 gives 3 + 1 = 4
    // of them.
    for (const { count, ...coupon } of pack.give_coupons)
      for (let piece = 0; piece < count; piece++)
        give(operator, uid, { id: 45, shop_id: 0, ...coupon })
    growBy(operator, uid, 'recharge_member', pack.recharge_amount)
  },
}

/** These lists name their page size beside the rows. */
const ledger = <T>(rows: T[], call: Call) =>
  new Reply({ status: 1, msg: '', ...ledgerPage(rows, call) })

export default {
  '/market_member_store_value/getConfig': () => ({
    recharge_config: packages,
    share_title: '充值有礼，充得多送得多',
    share_image: '/posters/top-up-card.png',
    share_poster: '',
    protocol_recharge: storedValueAgreement,
    protocol_active: storedValueRules,
  }),

  '/market_member_store_value/balance': call => ({ amount: yuan(balanceOf(call)) }),

  '/market_member_store_value/recharge': call => {
    const { uid } = signedIn(call)
    // The field is text while the packages have numeric ids, hence `String`. An unknown id is
    // refused before anything is kept.
    const pack =
      packages.find(({ id }) => String(id) === call.fields.recharge_config_id) ??
      refuse('充值活动已调整，请重新选择')
    return { id: begin(call, uid, pack).id, amount: pack.recharge_amount.toFixed(2) }
  },

  '/market_member_store_value/rechargeList': call =>
    ledger(
      paidTopUps(call)
        .toReversed()
        .map(topUp => ({
          id: topUp.id,
          actual_amount: yuan(creditOf(topUp)),
          created_at: written(topUp.paid_at),
        })),
      call,
    ),

  '/market_member_store_value/changeList': call =>
    ledger(
      storedChanges(call).map(({ amount, time, ...change }) => ({
        ...change,
        amount: yuan(amount),
        created_at: written(time),
      })),
      call,
    ),
} satisfies Endpoints
