/** Whole points for a day, by the days signed in without a break. */
export const rewardOn = (streak: number) => Math.min(Math.max(streak, 1), 7)

/** When the seeded customer signed in before the demo began. One day was missed. */
export const signedBefore: [daysAgo: number, streak: number][] = [
  [8, 1],
  [6, 1],
  [5, 2],
  [4, 3],
  [3, 4],
  [2, 5],
  [1, 6],
]
