/*
 * Checks the words for an errand's state in the lists, on its own screen and in the archive, along
 * with refund tags and the headline. It also covers how readRunOrder copes with damaged address
 * names.
 */
import { expect, test } from 'vitest'
import { readRunOrder, type RunOrder } from './record'
import {
  archivedCardState,
  cardRefundTag,
  errandBanner,
  errandCardState,
  errandState,
  refundTag,
} from './state'

const order = (fields: object): RunOrder =>
  readRunOrder({ id: 1, long_id: '1', kind: 'buy', actual: 1, status: 0, ...fields })

// The list and the errand's own screen word the same state differently, so each row gives both. An
// unknown state such as 7 gives empty texts.
test.each([
  [{ status: '10', remain_takeout: 0 }, '超时失效(退款中)', '等待骑手接单'],
  [{ status: 10, remain_takeout: 60 }, '待骑手接单', '等待骑手接单'],
  [{ status: 20, kind: 'drive' }, '司机已接单', '司机已接单'],
  [{ status: 101 }, '未被接取消', '自行取消订单'],
  [{ status: 104, remain_takeout: -1 }, '超时失效(已退款)', '超时失效(退款中)'],
  [{ status: 7 }, '', ''],
])('an errand %o has its words in the list and on its own screen', (fields, card, own) => {
  expect([errandCardState(order(fields)), errandState(order(fields))]).toEqual([card, own])
})

test('only the archive names a refunded errand, whose tag says so everywhere', () => {
  // refund_status 11 is a granted full refund.
  const refunded = order({ status: 103, refund_status: 11 })
  expect([errandCardState(refunded), archivedCardState(refunded)]).toEqual(['', '已退款'])
  expect(cardRefundTag(refunded)?.text).toBe('退款成功')
  expect(refundTag(refunded)?.text).toBe('整单退款成功')
})

test('an errand that can no longer be paid has no headline', () => {
  const settings = { cancel_round_run_accept: 15 }
  // Time to pay has run out at 0, and the setting supplies the minutes for 104.
  expect(errandBanner(order({ remain_time: 0 }), settings)).toEqual({ text: '' })
  expect(errandBanner(order({ status: 104 }), settings)).toMatchObject({ minutes: 15 })
})

test.each([
  [{ status: 10 }, { text: '待骑手接单' }],
  [
    { status: 10, remain_takeout: 60 },
    { text: '待骑手接单', note: expect.any(String), left: 60 },
  ],
  [{ status: 104 }, { text: '订单已取消' }],
])('an errand %j speaks of no minutes that the operator hasn’t set', (fields, banner) => {
  // toEqual passes over keys that are undefined, so a banner may carry `minutes` without a value.
  expect(errandBanner(order(fields), {})).toEqual(banner)
})

test('a damaged record of address names is an empty one', () => {
  // Text that breaks off can't be parsed, and the fallback is an empty object.
  expect(order({ params: '{"address_name"' }).params).toEqual({})
  // A bare 5 is valid JSON, but Object wraps it, so reading a name gives undefined.
  expect(order({ params: '5' }).params.address_name).toBeUndefined()
})
