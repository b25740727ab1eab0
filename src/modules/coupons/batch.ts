import { mixinGetWeek } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import type { Code, OpenHours } from '@/store/types'
import type { Coupon } from './coupon'
import { couponWords } from './words'

/** Coupons that the operator hands out at set times, while they last. */
export interface CouponBatch {
  id: Code
  /** 1 while the batch can be claimed from at all. */
  is_open?: Code
  /** 1 if this customer still may, and 1 if they already have. */
  can_receive?: Code
  has_receive?: Code
  /** How many coupons one claim gives. */
  num?: Code
  /** 0 every day, 1 on some days of the week, 2 on some days of the month. */
  type?: Code
  /** The numbers of those days, separated by commas. */
  day?: Code | null
  open_hours?: OpenHours[] | null
  /** `unused` is how many are left. */
  coupon: Coupon & { unused?: Code }
}

export interface ClaimedCoupons extends Coupon {
  num?: Code
}

interface ClaimRecord {
  coupon?: Coupon | null
  money?: Code
  created_at?: string | null
  status?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/home/gods': CouponBatch[] | null
    '/coupon/godBatch': ClaimedCoupons | null
    '/coupon/godItems': { data?: ClaimRecord[] | null } | null
  }
}

const left = ({ coupon }: CouponBatch) => Number(coupon.unused)
const isZero = (flag?: Code) => code(flag) === 0

/** Whether its next time to claim is still to come. */
export const isAwaited = ({ is_open }: CouponBatch) => isZero(is_open)

/** Whether the customer has a claim left, now or once the batch opens. */
export const hasClaim = (batch: CouponBatch) =>
  isOne(batch.can_receive) && isZero(batch.has_receive) && left(batch) > 0

export const canClaim = (batch: CouponBatch) => isOne(batch.is_open) && hasClaim(batch)

export function claimCaption(batch: CouponBatch) {
  if (isAwaited(batch)) return '待开放'
  if (isZero(batch.can_receive) || left(batch) === 0) return '已领完'
  return isZero(batch.has_receive) ? '立即领' : '今日已领'
}

/** The line under the button: when to come back, or that there are few left. */
export function claimHint(batch: CouponBatch) {
  if (isAwaited(batch)) return '查看领取时间'
  const isLow = isOne(batch.can_receive) ? left(batch) <= 100 : left(batch) === 0
  return isLow ? `剩余${left(batch)}张` : ''
}

/** When a batch can be claimed from, as rows of a label and a text. */
export function claimTimes({ type, day, open_hours }: CouponBatch) {
  const days = String(day ?? '')
  const rows: [label: string, text: string][] = []
  if (isOne(type)) rows.push(['按周领取：', mixinGetWeek(days) + '可领'])
  else if (!isZero(type)) rows.push(['按月领取：', `每月${days.replaceAll(',', '、')}号可领`])
  const hours = (open_hours ?? []).map(({ start_at, end_at }) => `${start_at} - ${end_at}`)
  if (hours.length) rows.push(['领取时段：', hours.join('\n')])
  return rows
}

export const isRandom = ({ kind }: Coupon) => code(kind) === 3

/** Several random coupons differ in value, so only their records tell it. */
export function claimedWords(claimed: ClaimedCoupons) {
  const words = couponWords(claimed, 'claimed')
  const isKnown = !isRandom(claimed) || (isOne(claimed.num) && Number(claimed.money) > 0)
  return isKnown ? words : { ...words, value: '随机券' }
}

const states: Record<number, string | undefined> = {
  0: '未使用',
  1: '已使用',
  2: '已失效',
  3: '已废弃',
}

/** A row of the customer's claims, from the name to the state. */
export const recordWords = ({ coupon, money, created_at, status }: ClaimRecord) => ({
  name: coupon?.name,
  value: couponWords({ ...coupon, money }, 'claimed').value,
  time: (created_at ?? '').replace(/^\d{4}-/, ''),
  state: states[code(status)],
  isUsed: isOne(status),
})
