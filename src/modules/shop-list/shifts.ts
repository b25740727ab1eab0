import { serverTime } from '@/api/server-clock'
import { code, isOne, twoDigits } from '@/common/values'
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
    /** The ordering deadline of the chosen round; 0 if none is chosen. */
    limitTimestamp: Code
  }
}

/** The rounds that customers choose from on the home. */
export const shiftsOf = (settings: Settings) =>
  isOne(settings.zone_promise_is_show_near_shop) && isOne(settings.reserve_order_open)
    ? (settings.reserve_order_time_list ?? [])
    : []

const days: Record<number, string> = { 0: '约', 1: '明天' }
export const dayOf = ({ cur_day }: Shift) => days[code(cur_day)] ?? ''

export function untilCutOff({ limit_timestamp }: Shift, now = serverTime()) {
  const seconds = Math.max(0, Number(limit_timestamp) - now)
  return `距离截单${twoDigits(seconds / 3600)}时${twoDigits((seconds % 3600) / 60)}分`
}

export const isPast = ({ limit_timestamp }: Shift) => Number(limit_timestamp) < serverTime()
