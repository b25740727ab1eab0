/** 0 nothing won, 1 to be picked up, 2 handed over, 3 cancelled. */
export type Status = 0 | 1 | 2 | 3

/** The seeded customer has drawn before. Their coupons of then have expired. */
export const drawsBefore: [prize: number, status: Status, daysAgo: number][] = [
  [5, 0, 2],
  [3, 1, 6],
  [4, 2, 9],
  [5, 0, 12],
  [8, 2, 16],
  [6, 2, 20],
  [5, 0, 23],
  [2, 2, 27],
  [5, 0, 33],
  [3, 3, 41],
  [2, 2, 44],
  [5, 0, 52],
]
