import { systemService } from '@/settings'

const between = (low: number, high: number) => low + Math.floor(Math.random() * (high - low + 1))

/** The `uSign` header: the time, hidden between two random numbers that the server subtracts again. */
export function getCCHeader(timestamp: string) {
  const first = between(11, 99)
  const last = between(1111, 9999)
  const time = Number(timestamp.padEnd(10, '0').slice(1, 10))
  return `${first}${time + systemService.signAddend + first - last}${last}`
}
