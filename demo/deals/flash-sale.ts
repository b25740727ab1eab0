import { isSameDay, writtenDay } from '../protocol/operator'
import { clockAt, timeOfDay } from '../time-zone'
import type { FlashSale } from './offers'

/** The round that runs at this time, or else the next one. */
export function roundAt({ runs: [from, until, round] }: FlashSale, time: number) {
  const midnight = timeOfDay(time)
  const minutes = (time - midnight) / 60
  const begun = Math.floor(minutes / round) * round
  const start = midnight + (minutes < begun + until ? begun : begun + round) * 60
  return { start_at: start + from * 60, end_at: start + until * 60 }
}

export function isOn(sale: FlashSale, now: number) {
  const { start_at, end_at } = roundAt(sale, now)
  return start_at <= now && now < end_at
}

export const isAlwaysOn = ({ runs: [from, until, round] }: FlashSale) => until - from === round

const SLOT = 7200
const DAY = 86_400

function slotAt(start_at: number, now: number) {
  const isOver = start_at + SLOT <= now
  return {
    date: writtenDay(start_at),
    hour: clockAt(start_at),
    status: isOver ? 'end' : start_at <= now ? 'processing' : 'wait',
    is_today: isSameDay(start_at, now),
  }
}

/** The slots of a day that customers choose from: the one on sale first, the one that is over last. */
export function slotsAt(now: number) {
  const midnight = timeOfDay(now)
  const present = now - ((now - midnight) % SLOT)
  const tomorrow = midnight + DAY + 5 * SLOT
  return [...[0, 1, 2, 3].map(later => present + later * SLOT), tomorrow, present - SLOT].map(
    start_at => slotAt(start_at, now),
  )
}

/** Whether a flash sale runs for the whole slot that begins at this time. */
export function fillsSlot(sale: FlashSale, time: number) {
  const { start_at, end_at } = roundAt(sale, time)
  return start_at === time && end_at === time + SLOT
}
