/*
 * Covers the way of a payment from another system: typing an amount, turning cents into yuan,
 * reading the order from an address or another app, and unescaping a top-up code.
 */
import { beforeEach, expect, it } from 'vitest'
import { give } from '@/common/hand-over'
import { clearData } from '@/platform/storage'
import { namedTopUps, press, priceOf, readOrder, readTopUp } from '.'

beforeEach(clearData)

const tooLong = '超过限制位数，不可输入'
const tooFine = '最多两位小数'

// Rows without a fourth entry expect no refusal. A second point is ignored before the length is
// checked, so "1234567.8" takes it silently, while "123456789" has no point yet and is refused as
// too long.
it.each([
  ['', '.', '0.'],
  ['0', '5', '05'],
  ['12.', '3', '12.3'],
  ['12.3', '.', '12.3'],
  ['12.34', '5', '12.34', tooFine],
  ['0.00', '1', '0.00', tooFine],
  ['12345678', '9', '123456789'],
  ['123456789', '0', '123456789', tooLong],
  ['123456789', '.', '123456789', tooLong],
  ['1234567.8', '9', '1234567.8', tooLong],
  ['1234567.8', '.', '1234567.8'],
  ['1', 'delete', ''],
  ['', 'delete', ''],
])('"%s" and the key %s give "%s"', (typed, key, amount, refusal?: string) =>
  expect(press(typed, key)).toEqual({ amount, refusal }),
)

it('takes nothing for an amount that is none', () => {
  const given = ['1234', ' 5', 290, '0', '-5', '12.5', '1e3', 'NaN', '', null, undefined, {}]
  expect(given.map(priceOf).filter(Boolean)).toEqual(['12.34', '0.05', '2.90'])
  expect(namedTopUps('1000,abc,,-1,2000').map(({ money }) => money)).toEqual(['1000', '2000'])
})

const bill = { pay_money: '1234', out_trade_no: 'T1' }

// Without the colon, "appidwx7" still counts as paid elsewhere, but the payer is empty.
it.each([
  ['alipay', { payment: { ...bill, source: 'alipay' } }],
  ['appid:wx7', { payment: { ...bill, source: '' }, payer: 'wx7' }],
  ['AppId:wx7', { payment: { ...bill, source: '' }, payer: 'wx7' }],
  ['appidwx7', { payment: { ...bill, source: '' }, payer: '' }],
])('reads an order from %s', (source, order) =>
  expect(readOrder({ ...bill, source })).toEqual(order),
)

it('takes an order from another app once, and only where the address names none', () => {
  const hand = (extraData: unknown, scene = 1037) => {
    give('scene', scene)
    give('extraData', extraData)
  }
  const payment = { ...bill, source: 'appid:wx7' }
  hand(payment)
  // Reading an address with fields also takes the scene, so the empty address after it finds no
  // 1037 and gives no order, although the extra data was never asked for.
  expect(readOrder({ pay_money: '5' })).toEqual({ payment: { pay_money: '5' } })
  expect(readOrder({})).toBeUndefined()

  hand(payment)
  expect([readOrder({}), readOrder({})]).toEqual([{ payment }, undefined])
  hand(payment, 1001)
  expect(readOrder({})).toBeUndefined()
  hand('[1]')
  expect(readOrder({})).toBeUndefined()
})

// The lone percent sign makes decoding fail, so that text stays whole. The recharge code keeps
// "%41" because only the listed text fields are decoded.
it('keeps a text that can’t be decoded any further', () =>
  expect(readTopUp({ platform_name: '满100%送', moneys: '10%2C20', recharge_code: '%41' })).toEqual(
    {
      platform_name: '满100%送',
      moneys: '10,20',
      recharge_code: '%41',
    },
  ))
