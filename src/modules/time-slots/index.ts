import { clockOf } from '@/common/mixin'
import type { Code } from '@/store/types'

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
  scrollIntoView: string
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

/** The current minute, rounded up to a multiple of ten if `roundsUp` is set. */
export function currentSlot(now: Date, roundsUp: boolean) {
  const minutes = now.getHours() * 60 + now.getMinutes()
  return slotAt(midnight(now, 0) + (roundsUp ? upToTen(minutes) : minutes) * MINUTE)
}

/** The times of each day from today on, `step` minutes apart; today's begin after `delay` minutes. */
export function localSlots(now: Date, delay: Code, step: Code, days: Code): Slot[][] {
  const apart = Number(step) > 0 ? Number(step) : 10
  const soonest = upToTen(now.getHours() * 60 + now.getMinutes() + (Number(delay) || 0))

  return Array.from({ length: dayCount(days) }, (_, day) => {
    const start = midnight(now, day)
    const first = day ? 0 : soonest
    if (first >= DAY) return [slotAt(start + DAY * MINUTE - 1)]
    return Array.from({ length: Math.ceil((DAY - first) / apart) }, (_, index) =>
      slotAt(start + (first + index * apart) * MINUTE),
    )
  })
}
