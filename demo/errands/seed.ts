import type { Field } from './fields'
import type { Tariff } from './tariffs'

interface Choice {
  i: number
  n: string
  p: number
  icon: string
}

export const choices = (...rows: [name: string, price: number, picture?: string][]): Choice[] =>
  rows.map(([n, p, picture], index) => ({
    i: index + 1,
    n,
    p,
    icon: picture ? `/icons/${picture}.png` : '',
  }))

/** What the operator offers as one type of errand. Its id begins with the number of its kind. */
export interface Seed {
  id: number
  name: string
  /** English words that name its picture. */
  picture: string
  en_name?: string
  forms: Field[]
  /** Values of the order that the customer can't change. */
  fixed?: Record<string, string | number>
  remarks?: string[]
  tariff?: Tariff
  /** Priced by weight too. */
  isWeighed?: boolean
  /** Its prices are told in tables only, not in words. */
  hasOnlyTables?: boolean
  /** Vehicles with their surcharge `p` in yuan; those without `c` are not offered. */
  tools?: { n: string; p: number; c: 0 | 1 }[]
  charges?: { id: number; name: string; open: 0 | 1; default_first: 0 | 1; subs: Choice[] }[]
  /** Offers a code that the runner must give to get the goods to the customer's door. */
  hasCode?: boolean
  /** Yuan for a runner who carries nothing else. */
  alone?: number
}
