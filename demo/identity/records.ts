import { records } from '../protocol/operator'

/** Who has proved that they belong to the campus, by uid: 0 under review, 1 approved, 2 refused. */
export const identities = records('identities', (): Record<number, { status: number }> => ({
  20001: { status: 1 },
  20002: { status: 1 },
}))
