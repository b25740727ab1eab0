import { records } from '../protocol/operator'

/** How many of a customer's reviews of runners the operator has dealt with since they last looked. */
export const handledReviews = records('handledReviews', (): Record<number, number> => ({}))
