import { serverTime } from '@/api/server-clock'
import { peek } from '@/common/hand-over'
import { code, isOne, same, twoDigits } from '@/common/values'
import type { Code, Settings } from '@/store/types'

/** A round of deliveries that customers order for. */
export interface Shift {
  /** 0 today, 1 tomorrow. */
  cur_day?: Code
  /** The arrival time, ready to display. */
  order: string
  /** The deadline for ordering, in Unix seconds. */
  limit_timestamp: Code
}

declare module '@/store/types' {
  interface Settings {
    reserve_order_time_list?: Shift[] | null
    zone_promise_is_show_near_shop?: Code
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The ordering deadline of the round that the customer has chosen on the home. */
    limitTimestamp: Code
    /** Its arrival time, as others may have the same deadline. */
    limitOrder: string
  }
}

/** The rounds that customers choose from on the home. */
export const shiftsOf = (settings: Settings) =>
  isOne(settings.zone_promise_is_show_near_shop) && isOne(settings.reserve_order_open)
    ? (settings.reserve_order_time_list ?? [])
    : []

/** The round that the home shows as chosen, which counts for every order. */
export function chosenShift(
  settings: Settings,
  chosen: Partial<Shift> = { limit_timestamp: peek('limitTimestamp'), order: peek('limitOrder') },
) {
  const shifts = shiftsOf(settings)
  const due = shifts.filter(shift => same(shift.limit_timestamp, chosen.limit_timestamp))
  return due.find(({ order }) => same(order, chosen.order)) ?? due.at(0) ?? shifts.at(0)
}

const days: Record<number, string> = { 0: '约', 1: '明天' }
export const dayOf = ({ cur_day }: Shift) => days[code(cur_day)] ?? ''

export function untilCutOff({ limit_timestamp }: Shift, now = serverTime()) {
  const seconds = Math.max(0, Number(limit_timestamp) - now)
  return `距离截单${twoDigits(seconds / 3600)}时${twoDigits((seconds % 3600) / 60)}分`
}

export const isPast = ({ limit_timestamp }: Shift) => Number(limit_timestamp) < serverTime()
