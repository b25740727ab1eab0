import { records, type Operator } from '../protocol/operator'

interface Change {
  id: number
  uid: number
  describe: string
  /** Cents, below 0 for money that went out. */
  amount: number
  time: number
}

/** What students have earned and drawn, the newest first. */
export const changes = records('campusChanges', (): Change[] => [])

export function book(operator: Operator, uid: number, describe: string, amount: number) {
  const all = changes(operator)
  all.unshift({ id: 810_001 + all.length, uid, describe, amount, time: operator.now() })
}
