import type { Errand } from './records'
import { isDriving } from './way'

const person = (uid: number, realname: string, picture: string) => ({
  uid,
  realname,
  nick_name: realname,
  avatar_url: `/avatars/${picture}.png`,
  mobile: `1390000${7000 + (uid % 1000)}`,
})

const runners = [
  person(30_007, '周小满', 'rider'),
  person(30_012, '何立夏', 'lixia'),
  person(30_015, '方大暑', 'dashu'),
]
const drivers = [person(30_101, '罗师傅', 'driver-luo'), person(30_102, '秦师傅', 'driver-qin')]

/** Who takes an errand: the runner that the customer has chosen, if any. */
export function runnerOf({ id, sent, priced: { type } }: Errand) {
  const chosen = [...runners, ...drivers].find(({ uid }) => String(uid) === sent.appoint_rider_id)
  const pool = isDriving(type) ? drivers : runners
  return chosen ?? pool[id % pool.length]
}
