import type { Mode } from '../modes'
import { localDate } from '../time-zone'
import type { Call } from './call'
import type { ForcedReply, Received } from './control'
import { chosenWriting } from './writing'

const REMEMBERED = 1000

/** One running operator: its clock, its records, and what tests told it to do. Each one starts afresh. */
export class Operator {
  readonly records = new Map<string, object>()
  readonly received: Received[] = []
  readonly unbuilt = new Set<string>()
  readonly forced: ForcedReply[] = []
  mode: Mode = 'city'
  readonly writing = chosenWriting()
  /** Seconds by which the operator's clock runs ahead of the machine's. */
  ahead = 0
  private agenda: { time: number; run: () => void }[] = []

  /** Unix seconds. */
  now() {
    return Math.floor(Date.now() / 1000) + this.ahead
  }

  /** Plans a change of the records. It is made before the first request from that time on. */
  after(seconds: number, run: () => void) {
    this.agenda.push({ time: this.now() + seconds, run })
  }

  catchUp() {
    const due = this.agenda.filter(({ time }) => time <= this.now())
    this.agenda = this.agenda.filter(entry => !due.includes(entry))
    for (const { run } of due) run()
  }

  note({ path, zoneId, form, fields }: Call) {
    this.received.push({ path, zone: zoneId, mark: form.mark, fields })
    if (this.received.length > REMEMBERED) this.received.shift()
  }
}

const makers = new Map<string, (operator: Operator) => object>()

/** Returns the records with this name, creating them on first use. */
export function recordsOf(operator: Operator, name: string) {
  const make = makers.get(name)
  if (!make) throw new Error(`There are no records called ${name}`)
  const kept = operator.records.get(name) ?? make(operator)
  operator.records.set(name, kept)
  return kept
}

/**
 * Declares records that each operator keeps: `const coupons = records('coupons', () => seed())`,
 * then `coupons(operator)`. Tests reach the records by this name.
 */
export function records<T extends object>(name: string, make: (operator: Operator) => T) {
  makers.set(name, make)
  return (operator: Operator) => recordsOf(operator, name) as T
}

/** A time as the server writes it out, such as "2030-05-01 12:00:00". */
export const written = (time: number) =>
  localDate(time).toISOString().slice(0, 19).replace('T', ' ')
export const writtenDay = (time: number) => written(time).slice(0, 10)
export const isSameDay = (one: number, other: number) => writtenDay(one) === writtenDay(other)

/** The number by which customers know an order or an errand. */
export const longNumber = (createdAt: number, id: number) => `${createdAt}${id}`
