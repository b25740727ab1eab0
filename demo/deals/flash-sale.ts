import type { FlashSale } from './offers'

/** The round that runs at this time, or else the next one. */
export function roundAt({ runs: [from, until, round] }: FlashSale, time: number) {
  const midnight = new Date(time * 1000).setHours(0, 0, 0, 0) / 1000
  const minutes = (time - midnight) / 60
  const begun = Math.floor(minutes / round) * round
  const start = midnight + (minutes < begun + until ? begun : begun + round) * 60
  return { start_at: start + from * 60, end_at: start + until * 60 }
}

export function isOn(sale: FlashSale, now: number) {
  const { start_at, end_at } = roundAt(sale, now)
  return start_at <= now && now < end_at
}
