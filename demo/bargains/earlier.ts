import { neighbour } from '../groups/neighbours'
import type { Operator } from '../protocol/operator'
import { allGoods } from '../shops/catalogue'
import { users } from '../users/records'
import { helping, type Cut } from './helpers'

export const FIRST_ID = 60_001

const DAY = 86_400
/** The neighbour whose price can be helped with, and how many have done so already. */
const ASKS = 5
const HELPED = 3

/** A neighbour asks for help with these goods, and begins anew whenever her time is up. */
function neighboursCut(operator: Operator): Cut {
  const good = allGoods(operator).find(({ title }) => title === '郁金香花束')!
  const { user_id, user } = neighbour(ASKS, 0)
  const begin = (): Pick<Cut, 'started_at' | 'helpers'> => {
    const started_at = operator.now()
    operator.after(good.bargain!.minutes * 60, () => Object.assign(cut, begin()))
    return { started_at, helpers: helping(started_at - 60, { count: HELPED, from: ASKS + 1 }) }
  }
  const cut: Cut = { id: FIRST_ID, uid: user_id, nick_name: user.nick_name, good, ...begin() }
  return cut
}

/** What the first customer has bargained for in the last weeks, with more or less help. */
function endedCuts(operator: Operator): Cut[] {
  const [{ uid, nick_name }] = users(operator)
  return allGoods(operator)
    .filter(({ bargain }) => bargain)
    .map((good, index) => {
      const started_at = operator.now() - (index + 1) * 2 * DAY - index * 1234
      const helpers = helping(started_at, { count: (index + 4) % 6 })
      return { id: FIRST_ID + 1 + index, uid, nick_name, good, started_at, helpers }
    })
}

export const earlierCuts = (operator: Operator) => [neighboursCut(operator), ...endedCuts(operator)]
