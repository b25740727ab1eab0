import { distance } from '../maps/city'
import { readPosition } from '../maps/position'
import { refuse, type Call } from '../protocol/call'
import { records } from '../protocol/operator'
import { shopById } from '../shops/storefront'
import { people, type Runner } from './people'

/** How far from a shop its runners wait, in metres. */
const REACH = 2500

const runners = records('runners', () => structuredClone(people))

/** Who likes whom: the uids of a runner and of a customer. */
export const likes = records('runner-likes', () => new Set<string>())

export function runnerOf({ operator, fields }: Call) {
  const found = runners(operator).find(({ uid }) => String(uid) === fields.rider_id)
  return found ?? refuse('骑手不存在')
}

function metres(from = '', to = '') {
  const [start, end] = [from, to].map(text => readPosition(text, 'lng,lat'))
  return start && end ? Math.round(distance(start, end)) : undefined
}

/** The runners whom the app asks for, nearest first. Those who don't tell where they are come last. */
export function runnersNear(call: Call) {
  const { operator, fields } = call
  const shop = Number(fields.shop_id) ? shopById(call, fields.shop_id) : undefined
  const isWanted = ({ is_work, is_online, position }: Runner) =>
    String(is_work) === fields.is_work &&
    (is_online || fields.is_online !== '1') &&
    (!shop || Number(metres(shop.coordinate, position)) <= REACH)
  return runners(operator)
    .filter(isWanted)
    .map(runner => ({ runner, away: metres(fields.position, runner.position) }))
    .toSorted((one, other) => (one.away ?? Infinity) - (other.away ?? Infinity))
}
