import { spend } from '../coupons/records'
import { draw } from '../pictures'
import type { Call } from '../protocol/call'
import { Operator, records, recordsOf } from '../protocol/operator'
import { uploads } from '../uploads/records'
import { signIn, users } from '../users/records'
import { diary, type Entry } from './diary'
import { errandOf } from './placing'
import { priceErrand } from './pricing'
import { ended, errands, type Errand, type Refund } from './records'

/** Seconds between the steps of an errand in real life: paid, taken, on the way, done. */
const PAID_AFTER = 14
const steps = [160, 720, 1080]

/** How many steps an errand takes until it has this status or ends with it. */
const reached: Partial<Record<number, number>> = {
  10: 1,
  20: 2,
  25: 3,
  30: 4,
  40: 4,
  [ended.cancelled]: 1,
  [ended.refunded]: 2,
  [ended.refundedByOffice]: 3,
  [ended.untaken]: 1,
}

/** Seconds after which an errand that nobody paid for or took was called off. */
const GIVEN_UP = 600

/** The files that the customer sent along, which the runner and a repeated errand need. */
function upload(operator: Operator, { picture, file }: Entry) {
  if (picture) {
    const path = `/uploads/${picture}.svg`
    const drawn = draw(`/goods/${picture}.png`)
    uploads(operator).set(path, new File([drawn], `${picture}.svg`, { type: 'image/svg+xml' }))
    return { 'images[0]': path }
  }
  if (!file) return {}
  const path = `/uploads/${file.name}`
  uploads(operator).set(path, new File([file.text], file.name, { type: 'text/plain' }))
  return { 'print[url]': path, 'print[file_name]': file.name }
}

function timesOf(status: number, created_at: number) {
  const step = reached[status] ?? 0
  const paid_at = step ? created_at + PAID_AFTER : 0
  const [taken_at, left_at, completed_at] = steps.map((_, at) =>
    step > at + 1
      ? paid_at + steps.slice(0, at + 1).reduce((sum, seconds) => sum + seconds)
      : Infinity,
  )
  return { paid_at, taken_at, left_at, completed_at }
}

/** A refund that was asked for a minute after the errand's last step. */
function refundOf(errand: Errand, refund: NonNullable<Entry['refund']>): Refund {
  const { paid_at, taken_at, left_at, completed_at, priced } = errand
  const last = Math.max(...[paid_at, taken_at, left_at, completed_at].filter(Number.isFinite))
  const times = { created_at: last + 60, updated_at: last + 160 }
  return { plan: 0, amount: priced.actual, message: '', ...times, ...refund }
}

/** Prices the errand with another operator, set to its day. */
function lived(then: Operator, today: Operator, token: string, id: number, entry: Entry): Errand {
  const { at, type, status, form, fields = {}, refund, more } = entry
  then.ahead += at - then.now()
  const own = Object.entries(fields).map(([name, value]) => [`fields[${name}]`, String(value)])
  const sent = { type_id: String(type), ...form, ...Object.fromEntries(own) }
  Object.assign(sent, upload(then, entry), upload(today, entry))
  const call = { operator: then, token, fields: sent, mode: 'city' } as Call
  if (entry.coupon) sent.coupon_item_id = String(spend(then, users(then)[0].uid, id, entry.coupon))
  const errand: Errand = {
    ...errandOf(call, id, priceErrand(call)),
    ...timesOf(status, then.now()),
    more,
  }
  errands(then).push(errand)
  if (status === 40) errand.isReviewed = true
  if (refund) errand.refunds = [refundOf(errand, refund)]
  if (status >= ended.unpaid) {
    errand.outcome = status as Errand['outcome']
    errand.cancelled_at = errand.refunds[0]?.updated_at ?? errand.created_at + GIVEN_UP
  }
  return errand
}

/** What the seeded customer has had runners do before. */
export const pastErrands = records('pastErrands', today => {
  const then = new Operator()
  // A catalogue is slow to build, and nobody changes it here.
  then.records.set('shops', recordsOf(today, 'shops'))
  const { token } = signIn(then, users(then)[0])
  return Object.entries(diary(today.now()))
    .toSorted(([, a], [, b]) => a.at - b.at)
    .map(([id, entry]) => lived(then, today, token, Number(id), entry))
})

export const allErrands = (operator: Operator) => [...errands(operator), ...pastErrands(operator)]
