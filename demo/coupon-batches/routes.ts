/*
 * Shows the limited coupon batches, lets a signed-in customer claim from them, and lists past
 * claims. The list and the claim both go through `shownBatch`, so the flags a customer sees are
 * the conditions that the claim enforces. A claim lowers the batch's stock, puts coupons into the
 * wallet and records them at the front of `claims`, where the next daily check finds them.
 */
import { give } from '../coupons/records'
import { isSpent } from '../orders/effects'
import { pageWithin, refuse, type Call, type Endpoints } from '../protocol/call'
import { isSameDay, written } from '../protocol/operator'
import { clockAt, localDate } from '../time-zone'
import { signedIn, visitor } from '../users/records'
import { batches, claims } from './records'

type Batch = ReturnType<typeof batches>[number]
type Claim = ReturnType<typeof claims>[number]

function isOpen(call: Call, { type, day, open_hours }: Batch) {
  const date = localDate(call.operator.now())
  const clock = clockAt(call.operator.now())
  const days = day.split(',').map(Number)
  // Type 1 reads `day` as weekdays and type 2 as dates: `5,6,0` means Friday to Sunday, `8,18,28`
  // three days of the month.
  const onDay = type === 0 || days.includes(type === 1 ? date.getUTCDay() : date.getUTCDate())
  // Times are compared as text, which needs zero-padded hours. The end is exclusive: 10:00 to
  // 12:00 is over at 12:00.
  const inHours = open_hours.some(({ start_at, end_at }) => start_at <= clock && clock < end_at)
  return onDay && (!open_hours.length || inHours)
}

function shownBatch(call: Call, batch: Batch) {
  const uid = visitor(call)?.uid
  // Seeded claims have no `held`, so they never count as today's claim.
  const claimed = claims(call.operator).some(
    ({ uid: owner, held, time }) =>
      owner === uid && held?.coupon_id === batch.id && isSameDay(time, call.operator.now()),
  )
  return {
    ...batch,
    coupon: { ...batch.coupon, unused: batch.unused },
    is_open: isOpen(call, batch) ? 1 : 0,
    can_receive: batch.unused ? 1 : 0,
    has_receive: claimed ? 1 : 0,
  }
}

/** 0 unused, 1 used, 2 expired, 3 withdrawn. */
function statusOf({ operator }: Call, { held, status = 0 }: Claim) {
  if (!held) return status
  if (isSpent(operator, held)) return 1
  return held.expired_at > operator.now() ? 0 : 2
}

export default {
  '/home/gods': call => batches(call.operator).map(batch => shownBatch(call, batch)),

  '/coupon/godBatch': call => {
    const { operator } = call
    const { uid } = signedIn(call)
    const batch = batches(operator).find(({ id }) => String(id) === call.fields._id)
    if (!batch) return refuse('活动已结束')
    const { is_open, can_receive, has_receive } = shownBatch(call, batch)
    if (!is_open) refuse('还没到领取时间')
    if (!can_receive) refuse('来晚了，已经领完')
    if (has_receive) refuse('今天已经领过了')

    // One claim takes one from the stock, even where `num` gives more coupons: batch 32 goes from
    // 240 to 239 and hands out two.
    batch.unused--
    // The batch's id becomes the `coupon_id` of the issued coupons, which the daily check
    // compares.
    const coupon = { ...batch.coupon, id: batch.id, shop_id: 0 }
    const given = Array.from({ length: batch.num }, () => give(operator, uid, coupon))
    claims(operator).unshift(
      ...given.map(held => ({ uid, time: operator.now(), coupon: held, held })),
    )
    // Random amounts are drawn on issue, so the reply takes its amount from the first coupon
    // given.
    return { ...batch.coupon, num: batch.num, money: given[0].money }
  },

  '/coupon/godItems': call => {
    const { uid } = signedIn(call)
    const own = claims(call.operator).filter(claim => claim.uid === uid)
    const { data, per } = pageWithin(own, call)
    return {
      per,
      data: data.map(claim => ({
        coupon: claim.coupon,
        money: claim.coupon.money,
        created_at: written(claim.time),
        status: statusOf(call, claim),
      })),
    }
  },
} satisfies Endpoints
