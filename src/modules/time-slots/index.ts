import { clockOf } from '@/common/mixin'
import { code } from '@/common/values'
import { t } from '@/locales'
import { runMode } from '@/platform/run-mode'
import type { Code, Settings } from '@/store/types'

declare module '@/store/types' {
  interface Settings {
    /** Minutes until today's first time. */
    open_hours_arrived_delay_minute?: Code
    /** Minutes between two times. */
    arrived_minutes_step?: Code
  }
}

/** A time that can be chosen: in Unix seconds, 0 for as soon as possible. */
export interface Slot {
  name: string
  time: number
}

/** A time as the server offers it. */
export interface ServerSlot {
  hour: string
  timestamp: Code
}

/** One of the fixed delivery rounds. Times are Unix seconds. */
export interface ReserveShift {
  value: Code
  /** The deadline for ordering. */
  limit: Code
  time_range?: string
  text?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/customer2/shopBusinessTimeList': ServerSlot[] | null
  }
}

/** The chosen time. The pickers emit it, and are given it again to restore their selection. */
export interface DateInfo {
  leftName?: string
  rightName?: string
  time: Code
  /** 0 today, 1 tomorrow, 2 the day after. */
  leftCurIndex: number
  rightCurIndex: number
  /** The picker's label for "as soon as possible". */
  firstDateText?: string
  dateTitle?: string
}

const MINUTE = 60
const DAY = 24 * 60

export const dayNames = ['jinTian', 'mingTian', 'houTian'] as const

/** For how many days times are offered: any setting but 1 and 2 stands for all three. */
export const dayCount = (days: Code) => ([1, 2].includes(Number(days)) ? Number(days) : 3)

const upToTen = (minutes: number) => Math.ceil(minutes / 10) * 10

const midnight = (now: Date, day: number) =>
  new Date(now.getFullYear(), now.getMonth(), now.getDate() + day).getTime() / 1000

const slotAt = (time: number): Slot => ({ name: clockOf(time), time })

/** The current minute. */
const currentSlot = (now: Date) =>
  slotAt(midnight(now, 0) + (now.getHours() * 60 + now.getMinutes()) * MINUTE)

const usualDelay = () => (runMode.IS_BETA ? 5 : 40)

/**
 * The times of each day from today on, calculated on the phone. Today begins with "as soon as
 * possible", which has no name of its own, or else with the current minute.
 */
export function localSlots(
  now: Date,
  { open_hours_arrived_delay_minute, arrived_minutes_step }: Settings,
  { showDay = 3, isTodayFirstZero = true }: { showDay?: Code; isTodayFirstZero?: boolean } = {},
): Slot[][] {
  const delay = code(open_hours_arrived_delay_minute)
  const step = Number(arrived_minutes_step) > 0 ? Number(arrived_minutes_step) : 10
  const soonest = upToTen(
    now.getHours() * 60 + now.getMinutes() + (Number.isNaN(delay) ? usualDelay() : delay),
  )

  const [today, ...later] = Array.from({ length: dayCount(showDay) }, (_, day) => {
    const start = midnight(now, day)
    const first = day ? 0 : soonest
    if (first >= DAY) return [slotAt(start + DAY * MINUTE - 1)]
    const count = Math.min(Math.ceil((DAY - first) / step), Math.floor(DAY / step))
    return Array.from({ length: count }, (_, index) =>
      slotAt(start + (first + index * step) * MINUTE),
    )
  })
  return [[isTodayFirstZero ? { name: '', time: 0 } : currentSlot(now), ...today], ...later]
}

/** What a picker answers for a time in its list. */
export const dateInfoOf = (day: number, index: number, name: string, time: Code): DateInfo => ({
  leftName: t(dayNames[day]),
  rightName: name,
  time,
  rightCurIndex: index,
  leftCurIndex: day,
})

/**
 * The answer for a time that was chosen before these days were calculated; undefined if it is over. It
 * need not be in the list any more, which begins some time after the present.
 */
export function slotAgain(days: readonly Slot[][], time: number, now: Date) {
  if (time <= now.getTime() / 1000) return undefined
  const day = days.findLastIndex(([first]) => first?.time <= time)
  const index = days[day].findIndex(slot => slot.time === time)
  return dateInfoOf(day, index, clockOf(time), time)
}

/** The answer for the time at a place in `days`; undefined if there is none. */
export function chooseSlot(
  days: readonly Slot[][],
  {
    leftCurIndex: day,
    rightCurIndex: index,
    firstDateText = '',
  }: Pick<DateInfo, 'leftCurIndex' | 'rightCurIndex' | 'firstDateText'>,
) {
  const slot = days[day]?.[index]
  return slot && dateInfoOf(day, index, slot.name || firstDateText, slot.time)
}
