import { distance } from '../maps/city'
import { writePosition } from '../maps/position'
import { sum } from '../orders/basket'
import { refuse, type Call } from '../protocol/call'
import { endsOf, journeyOf } from './journey'
import { allErrands } from './past'
import { isDropped, statusOf } from './progress'
import { runnerOf } from './runners'

/** Where an errand's runner is. Whoever has got the link may see it, signed in or not. */
export function routeOf({ operator, fields }: Call) {
  const errand =
    allErrands(operator).find(({ id }) => String(id) === fields.run_id) ?? refuse('订单不存在')
  if (isDropped(errand)) refuse('订单已取消')
  const journey = journeyOf(operator, errand) ?? refuse('还没有骑手的行程')
  const { line, way, at, seconds } = journey
  const { from, to = at } = endsOf(errand)
  const length = sum(line.slice(1).map((point, before) => distance(line[before], point)))
  const { realname, mobile } = runnerOf(errand)
  return {
    // A reviewed errand is as complete as any other.
    status: Math.min(30, statusOf(errand, operator.now())),
    route_points: line.map(({ lng, lat }) => [lng, lat]),
    shop_position: from ? writePosition(from) : '',
    buyer_position: writePosition(to),
    rider_position: writePosition(at),
    distance: Math.round(length * (1 - way)),
    time_remain: seconds,
    rider_name: realname,
    rider_phone: mobile,
  }
}
