import { records } from '../protocol/operator'

/** Who has proved that they belong to the campus, by uid: 0 under review, 1 approved, 2 refused. */
export const identities = records('identities', (): Record<number, { status: number }> => ({
  20001: { status: 1 },
}))

/** How many of a customer's reviews of runners the operator has dealt with since they last looked. */
export const handledReviews = records('handledReviews', (): Record<number, number> => ({}))
