import type { Call } from '../protocol/call'
import { records, written } from '../protocol/operator'

/** The levels that customers rise to by their orders, above the plain membership. */
const levels = [
  ['青铜会员', '200'],
  ['白银会员', '800'],
  ['黄金会员', '2000'],
  ['铂金会员', '5000'],
  ['钻石会员', '12000'],
]

/** The level of the regulars, which is the one that the discounts at the checkout are for. */
const REGULARS = 3

const DAY = 86_400

export const levelsOf = ({ operator, mode }: Call) =>
  levels.map(([name, val], index) => {
    const id = index + 1
    const isOwn = mode === 'regulars' && id === REGULARS
    const end = written(operator.now() + 200 * DAY).slice(0, 10)
    return {
      id,
      level: String(id),
      name,
      val,
      current: isOwn,
      expire_date: isOwn ? end + '到期' : '',
    }
  })

/** Who has proved that they belong to the campus, by uid: 0 under review, 1 approved, 2 refused. */
export const identities = records('identities', (): Record<number, { status: number }> => ({
  20001: { status: 1 },
}))

/** How many of a customer's reviews of runners the operator has dealt with since they last looked. */
export const handledReviews = records('handledReviews', (): Record<number, number> => ({}))
