/*
 * Exchanges points for items in the mall and checks what is taken, handed over or given back. open
 * makes a new demo for each case, and its helpers read balance and stock afresh at each call, so
 * values can be compared before and after.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { walletOf } from '../coupons/records'
import { pointsOf } from '../points/records'
import { command } from '../protocol/control'
import { items } from './records'

const uid = 20001
const contact = { phone: '13800002024', address: '文庙街88号' }

async function open() {
  const demo = callOperator()
  const me = await demo.signIn()
  const { operator } = demo
  const points = () => pointsOf(operator, uid).balance
  const item = (name: string) => items(operator).find(item => item.name === name)!
  const buy = (name: string, fields = {}) =>
    demo.ask(
      '/market_exchange_store/exchange',
      { third_exchange_id: item(name).id, quantity: 1, ...fields },
      me,
    )
  const log = async (exchange_log_id: number) =>
    (await demo.ask('/market_exchange_store/userExchangeLogDetail', { exchange_log_id }, me)).data
  return { operator, points, item, buy, log }
}

// The customer has 39,000 points, so one fan at 22,000 would do but two would not. The medal is
// affordable, but its stock is 0.
it.each([
  ['抱抱小熊', contact, '云豆不足'],
  ['手工竹骨折扇', { ...contact, quantity: 2 }, '云豆不足'],
  ['城市马拉松限量纪念章', contact, '库存不足，看看别的吧'],
  ['手工竹骨折扇', { phone: '13800002024' }, '请填写联系方式和收货地址'],
  ['手工竹骨折扇', { ...contact, quantity: -1 }, '请选择兑换数量'],
  ['5元外卖券', { quantity: 2 }, '优惠券每次兑换一张'],
])('refuses %s with %o, and takes nothing', async (name, fields, message) => {
  const { points, item, buy } = await open()
  const before = [points(), item(name).count]
  expect((await buy(name, fields)).msg).toBe(message)
  expect([points(), item(name).count]).toEqual(before)
})

it('hands over a voucher after a while, or gives the points back', async () => {
  const { operator, points, item, buy, log } = await open()
  const held = walletOf(operator, uid).length
  const { count } = item('视频会员周卡')
  const coupon = (await buy('5元外卖券')).data.log.id
  const failure = (await buy('视频会员周卡')).data.log.id
  // 10,000 and 20,000 points are gone at once, while neither voucher has come yet.
  expect([(await log(coupon)).third_result, points(), walletOf(operator, uid).length]).toEqual([
    0,
    9_000,
    held,
  ])

  // Both vouchers take 8 seconds.
  command(operator, { clock: 10 })
  expect((await log(coupon)).third_result).toBe(1)
  expect(await log(failure)).toMatchObject({
    third_result: 2,
    third_message: expect.stringContaining('云豆已退回'),
  })
  // Only the failed voucher's 20,000 points and its stock come back.
  expect([points(), walletOf(operator, uid).length, item('视频会员周卡').count]).toEqual([
    29_000,
    held + 1,
    count,
  ])
})
