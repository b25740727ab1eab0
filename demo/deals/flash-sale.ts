import type { FlashSale } from './offers'

/** The round that runs at this time, or else the next one. */
export function roundAt({ runs: [from, until, round] }: FlashSale, time: number) {
  const midnight = new Date(time * 1000).setHours(0, 0, 0, 0) / 1000
  const minutes = (time - midnight) / 60
  const begun = Math.floor(minutes / round) * round
  const start = midnight + (minutes < begun + until ? begun : begun + round) * 60
  return { start_at: start + from * 60, end_at: start + until * 60 }
}

export const isOn = ({ start_at, end_at }: ReturnType<typeof roundAt>, now: number) =>
  start_at <= now && now < end_at

/** A flash sale as the goods' own screen gets it, in the round asked about or the present one. */
export function flashSaleShown(sale: FlashSale, now: number, { date = '', hour = '' }) {
  const asked = Date.parse(`${date}T${hour.padStart(5, '0')}`) / 1000
  const round = roundAt(sale, asked || now)
  const { runs: _, ...shown } = sale
  return { ...shown, ...round, status: round.end_at > now ? 1 : 2, in_hour: isOn(round, now) }
}
