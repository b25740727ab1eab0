/*
 * These tests compare the text and note of the time row for deliveries, parcels, fetched orders,
 * vouchers and group orders. Each case changes a checkout whose shop was loaded at noon, so the
 * estimated arrivals count from 12:00.
 */
import { expect, it } from 'vitest'
import { cartOf, checkoutWith, line, type Changes } from './fixture'
import { FETCH, SHIPPING, soonest } from './state'
import { timeRowText } from './time-text'

/**
 * The month counts from 0, so this is 1 January; the division turns milliseconds into Unix
 * seconds.
 */
const noon = new Date(2026, 0, 1, 12).getTime() / 1000
const slot = { ...soonest(), time: noon, leftName: '明天', rightName: '12:00' }
const resting = { status: 1, is_contract: 1 }
/**
 * Called without days, it gives an empty `limit_date`, which stands for a voucher without a
 * weekday limit.
 */
const voucher = (...limit_date: number[]): Changes => ({
  query: { common_from: 'localGroup' },
  TabCur: FETCH,
  cart: cartOf(line(7, { local_group_good: { limit_date } })),
})

it.each<[Changes, string, string?]>([
  [{ shop: { min_send_limit: '20', send_limit: '40' } }, '立即送出', '预计 12:20-12:40 之前送达'],
  [{ shop: { min_send_limit: 0, send_limit: 30 } }, '立即送出', '预计 12:30 之前送达'],
  [{ shop: { send_limit: 0 } }, '立即送出'],
  [{ shop: { send_limit: 30 }, TabCur: SHIPPING }, '立即送出'],
  [{ shop: resting }, '请选择时间'],
  [{ shop: resting, TabCur: FETCH }, '立即就餐'],
  [{ dateInfo: slot }, '明天12:00'],
  [{ dateInfo: { ...slot, text: '午间' }, reserveTimeList: [{ value: 1, limit: 1 }] }, '午间'],
  [{ isCanChangeAddress: false, shop: resting }, '尽快送达'],
  [{ isCanChangeAddress: false, dateInfo: slot }, '2026-01-01 12:00:00'],
  [voucher(1, 3), '周一、三可用'],
  [voucher(), '周一至周日可用'],
])('the time row, case %#', (changes, text, note) => {
  // `toEqual` ignores undefined properties, so a case without a note also matches a result that
  // lacks the field.
  expect(timeRowText(checkoutWith({ shopLoadedAt: noon, ...changes }))).toEqual({ text, note })
})
