import { serverDate } from '@/api/server-clock'
import type { Code, OpenHours } from '@/store/types'
import { isOne } from '../values'

const DAY = 24 * 60 * 60_000

export function duration(seconds: number | string) {
  const length = parseFloat(String(seconds))
  return Math.trunc(length) > 60 ? (length / 60).toFixed(2) + '分' : seconds + '秒'
}

/** The timestamp, in milliseconds, of a time of day today. A text that is no time gives NaN. */
export function todayAt(time: string, now = serverDate()) {
  const [hours, minutes, seconds = 0] = time.split(':').map(Number)
  return new Date(now).setHours(hours, minutes, seconds, 0)
}

/** Adds minutes to a time of day and returns "HH:MM:SS". */
export const addMinutes = (time: string, minutes: number) =>
  new Date(todayAt(time) + minutes * 60_000).toTimeString().slice(0, 8)

/** Hours to the last minute of the day are meant to its end, as are those of a shop that never closes. */
const isDaysEnd = (time: string) => time === '23:59'

/**
 * When the hours between two times of day begin and end, in milliseconds: those that it is now, or else
 * today's. Hours that end before they start run past midnight.
 */
export function hoursAround(start: string, end: string, now = serverDate()) {
  const [from, until] = [start, isDaysEnd(end) ? '24:00' : end].map(time => todayAt(time, now))
  const runPastMidnight = until < from
  if (!runPastMidnight) return [from, until]
  return now.getTime() <= until ? [from - DAY, until] : [from, until + DAY]
}

/** Whether it is now between two times of day. */
export function checkAuditTime(start: string, end: string, now = serverDate()) {
  const nowDate = now.getTime()
  const [beginDateTime, endDateTime] = hoursAround(start, end, now)
  const isBusiness = beginDateTime <= nowDate && nowDate <= endDateTime
  return { startTime: start, isBusiness, ...(!isBusiness && { nowDate, beginDateTime }) }
}

export const isDuring = ({ start_at, end_at }: OpenHours, now = serverDate()) =>
  checkAuditTime(start_at, end_at, now).isBusiness

/**
 * The opening time to show for a shop: the start of the current range of hours, or else of the
 * next. A shop that is resting (status 1) during a range opens with the following range.
 */
export function handleIsInTime(ranges: OpenHours[] | null | undefined, status?: Code) {
  if (!ranges?.length) return ''
  const now = serverDate()
  const current = ranges.findIndex(range => isDuring(range, now))
  if (current >= 0) return ranges[(current + (isOne(status) ? 1 : 0)) % ranges.length].start_at

  const starts = ranges
    .map(range => range.start_at)
    .sort((a, b) => todayAt(a, now) - todayAt(b, now))
  return starts.find(start => todayAt(start, now) > now.getTime()) ?? starts[0]
}
