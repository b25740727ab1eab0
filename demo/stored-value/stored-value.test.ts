/*
 * Checks the stored value from the top-up to the refund of an errand, through the same endpoints
 * that the app calls. Only the payment is cut short: `pay` calls the `payables` entry directly.
 * Each test gets a fresh operator and login, so no balance is carried over.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { walletOf } from '../coupons/records'
import { growthChanges } from '../levels/records'
import { payables } from '../payment/records'
import { command } from '../protocol/control'

let demo: ReturnType<typeof callOperator>
let me: Awaited<ReturnType<typeof demo.signIn>>
beforeEach(async () => {
  demo = callOperator()
  me = await demo.signIn()
})

const ask = async (name: string, fields = {}) =>
  (await demo.ask(`/market_member_store_value/${name}`, fields, me)).data

const pay = (kind: string, id: number) =>
  payables[kind]!.paid(demo.operator, String(id), 'messenger')

async function topUp(recharge_config_id: number) {
  const { id } = await ask('recharge', { recharge_config_id })
  pay('market-member_recharge', id)
  return id
}

/**
 * The limit keeps the few changes of a test on one page, as a missing row would spoil the
 * comparison.
 */
const rows = async () =>
  (await ask('changeList', { limit: 50 })).map(
    ({ describe, amount }: { describe: string; amount: string }) => `${describe} ${amount}`,
  )

/** The balance, which the changes must always add up to. */
async function balance() {
  const { amount } = await ask('balance')
  const changes: { amount: string }[] = await ask('changeList', { limit: 50 })
  // Each amount is rounded to whole cents before adding, so fractions such as 52.8 leave no error
  // in the sum.
  const cents = changes.reduce((sum, row) => sum + Math.round(Number(row.amount) * 100), 0)
  expect((cents / 100).toFixed(2)).toBe(amount)
  return amount
}

const errand = {
  type_id: 11,
  content: '桂花糕两盒',
  price: 20,
  tips: 0,
  'fields[position]': '118.639,29.0614',
  'fields[address]': '书院大道501号「3幢2单元501」',
  'fields[ride_type]': 0,
  use_member_store_value: 1,
}

it('credits a top-up, its coupons and its growth value once, when it is paid', async () => {
  // The customer may already own coupons, so only the increase is checked.
  const before = walletOf(demo.operator, 20001).length
  const { id, amount } = await ask('recharge', { recharge_config_id: 4 })
  expect([amount, await balance(), await ask('rechargeList')]).toEqual(['200.00', '0.00', []])

  // Paid twice on purpose: the second call must change nothing. The credit stays at 200 + 18.80,
  // the coupons at 3 + 1, and the growth value at the 200 that were paid.
  pay('market-member_recharge', id)
  pay('market-member_recharge', id)
  expect(await balance()).toBe('218.80')
  expect(await ask('rechargeList')).toMatchObject([{ actual_amount: '218.80' }])
  expect(walletOf(demo.operator, 20001)).toHaveLength(before + 4)
  expect(growthChanges(demo.operator, 20001).at(-1)).toMatchObject({ amount: 200 })
  // A top-up that is already paid has no bill any more, so no new payment can be opened for it.
  const again = { kind: 'market-member_recharge', member_recharge_id: id, total: 200, alipay: 1 }
  expect((await demo.ask('/wxpay/create', again, me)).msg).toBe('没有待支付的内容')
})

it('pays for an errand, and gets it back when nobody comes', async () => {
  await topUp(2)
  // The stored 52.80 covers the whole price, so nothing is left to pay by other means.
  const { actual } = (await demo.ask('/run/calculate_price', errand, me)).data
  expect(actual).toBe('0.00')
  // Keeps runners from taking the errand for an hour, so it is still waiting when the clock moves
  // on by eleven minutes.
  command(demo.operator, { set: { 'errandPace.taking': 3600 } })
  await demo.ask('/run/create', { ...errand, client_actual: actual }, me)
  const left = await balance()
  expect(Number(left)).toBeLessThan(52.8)

  command(demo.operator, { clock: 11 * 60 })
  expect(await balance()).toBe('52.80')
  const spent = (52.8 - Number(left)).toFixed(2)
  // Newest first. Payment and top-up can fall into the same second; the top-up still comes last,
  // because it is listed first before the stable sort and the reversal.
  expect(await rows()).toEqual([
    `跑腿订单退回 ${spent}`,
    `跑腿订单支付 -${spent}`,
    '账户充值 52.80',
  ])
})
