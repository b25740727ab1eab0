/*
 * Checks the words and states shown for coupon batches, for what a claim gave and for the records
 * of earlier claims. Each table feeds plain values to the functions of `batch` and compares the
 * texts that come out.
 */
import { expect, it } from 'vitest'
import {
  canClaim,
  claimCaption,
  claimedWords,
  claimHint,
  claimTimes,
  hasClaim,
  recordWords,
  type CouponBatch,
} from './batch'

const batch = (open: number, may: number, has: number, unused: number | string): CouponBatch => ({
  id: 1,
  is_open: open,
  can_receive: may,
  has_receive: has,
  coupon: { unused },
})

// The hint about few left starts at 100, so 101 shows none. Without a right to claim, it appears
// only at 0 left, which is why the last row, with 20, stays empty.
it.each<[CouponBatch, string, string, string]>([
  [batch(0, 1, 0, 500), '待开放', '查看领取时间', 'looks active'],
  [batch(0, 0, 0, 0), '待开放', '查看领取时间', ''],
  [batch(1, 1, 0, '101'), '立即领', '', 'looks active, can be claimed'],
  [batch(1, 1, 0, '100'), '立即领', '剩余100张', 'looks active, can be claimed'],
  [batch(1, 1, 1, 80), '今日已领', '剩余80张', ''],
  [batch(1, 1, 0, '0'), '已领完', '剩余0张', ''],
  [batch(1, 0, 0, 0), '已领完', '剩余0张', ''],
  [batch(1, 0, 0, 20), '已领完', '', ''],
])('%o reads %s with "%s" below, and %s', (offer, caption, hint, state) => {
  expect([claimCaption(offer), claimHint(offer)]).toEqual([caption, hint])
  // `canClaim` builds on `hasClaim`, so the second state can't appear without the first: a batch
  // not yet open may look active, but can't be claimed.
  const states = [hasClaim(offer) && 'looks active', canClaim(offer) && 'can be claimed']
  expect(states.filter(Boolean).join(', ')).toBe(state)
})

it.each<[Partial<CouponBatch>, string]>([
  [{ type: 0, day: '', open_hours: null }, ''],
  [{ type: '1', day: '1,3,5' }, '按周领取：周一、三、五可领'],
  [{ type: 1, day: 7 }, '按周领取：周日可领'],
  [{ type: 2, day: '8,18' }, '按月领取：每月8、18号可领'],
  [
    {
      type: 0,
      open_hours: [
        { start_at: '10:00', end_at: '12:00' },
        { start_at: '17:00', end_at: '19:00' },
      ],
    },
    '领取时段：10:00 - 12:00\n17:00 - 19:00',
  ],
])('%o can be claimed %s', (times, text) => {
  // Labels and texts are joined with nothing between them, so the line break in the last row comes
  // from `claimTimes` itself.
  expect(
    claimTimes({ ...batch(0, 1, 0, 9), ...times })
      .flat()
      .join(''),
  ).toBe(text)
})

it('tells the worth of random coupons only where all of a claim are worth the same', () => {
  // Kind 3 is a random coupon. Its worth is told for a single one with money above 0, so three
  // coupons, or one without money, read as random.
  const worth = (num: number, money?: string) => claimedWords({ kind: 3, num, money }).value
  expect([worth(1, '3.20'), worth(3, '3.20'), worth(1)]).toEqual(['3.20元', '随机券', '随机券'])
})

// The year goes only where four digits and a hyphen lead the text, so a time without one is
// unchanged, and null gives an empty text.
it.each([
  ['2030-05-01 12:00:00', '05-01 12:00:00'],
  ['05-01 12:00', '05-01 12:00'],
  [null, ''],
])('writes the time %s of a claim as %s', (created_at, time) => {
  const coupon = { name: '神券', kind: 2, discount: '8.5' }
  expect(recordWords({ coupon, money: '0.00', created_at, status: '2' })).toEqual({
    name: '神券',
    value: '8.5折',
    time,
    state: '已失效',
    isUsed: false,
  })
})
