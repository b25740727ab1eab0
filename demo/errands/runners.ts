import { courier, couriers } from '../runners/people'
import type { Errand } from './records'
import { isDriving } from './way'

/** Those who take what nobody was chosen for. */
const usual = couriers.slice(0, 3)
const drivers = [
  courier(30_101, '罗师傅', '/avatars/driver-luo.png'),
  courier(30_102, '秦师傅', '/avatars/driver-qin.png'),
]

/** Who takes an errand: the runner that the customer has chosen, if any. */
export function runnerOf({ id, sent, priced: { type } }: Errand) {
  const chosen = [...couriers, ...drivers].find(({ uid }) => String(uid) === sent.appoint_rider_id)
  const pool = isDriving(type) ? drivers : usual
  return chosen ?? pool[id % pool.length]
}
