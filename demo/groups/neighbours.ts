import { places } from '../maps/city'
import { records, type Operator } from '../protocol/operator'
import type { Good } from '../shops/catalogue'
import { isOpen, type Group, type Leader, type Member } from './records'

const names = [
  ['陈阿婆', 'granny-chen'],
  ['老街阿杰', 'ajie'],
  ['爱吃鱼的小满', 'xiaoman'],
  ['槐荫街7号', 'huaiyin'],
  ['早睡的猫', 'early-cat'],
  ['Momo', 'momo'],
  ['何家二妞', 'erniu'],
  ['一碗阳春面加两个蛋不要葱', 'yangchun'],
]

/** The uids of neighbours follow this one. */
const NEIGHBOURS = 40_000

export function neighbour(index: number, joined_at: number): Member {
  const at = index % names.length
  const [nick_name, picture] = names[at]
  const user = { nick_name, avatar_url: `/avatars/${picture}.png` }
  return { user_id: NEIGHBOURS + at, user, good_quantity: 1, joined_at }
}

/** Seconds between two neighbours who join a group. */
const APART = 40

/** Minutes that a group must last for the neighbours to notice it. */
const NOTICED = 5

const areNoticed = ({ groupon }: Good) => groupon!.minutes >= NOTICED

/** The neighbours who will join a group from now on, while there is room. */
export function joining({ members, good }: Group, now: number) {
  if (!areNoticed(good)) return []
  const isIn = ({ user_id }: Member) => members.some(member => member.user_id === user_id)
  return names
    .map((_, index) => neighbour(index, now))
    .filter(member => !isIn(member))
    .map((member, at) => ({ ...member, joined_at: now + APART * (at + 1) }))
}

const FIRST_ID = 50_001

export const groups = records('groups', (): Group[] => [])

/** Adds a group, which gets the next id unless it has one. */
export function addGroup(operator: Operator, group: Omit<Group, 'id'> & { id?: number }): Group {
  const all = groups(operator)
  const added = { ...group, id: group.id ?? FIRST_ID + all.length }
  all.push(added)
  return added
}

/** The groups that neighbours open in turn: places still free, seconds left. */
const turns = [
  { free: 1, left: 14 * 60 },
  { free: 2, left: 75 },
  { free: 9, left: 26 * 60 },
]

/** The groups of neighbours that are open at any time. */
const KEPT_OPEN = 3

const QUARTER = 900

function leaderOf(index: number, ended_at: number): Leader {
  const { name, address, lng, lat } = places[(index * 5) % places.length]
  return {
    name: names[index % names.length][0],
    phone: `1390000${7100 + (index % names.length)}`,
    address: `${address}，${name}`,
    position: `${lng},${lat}`,
    promise_time: Math.ceil((ended_at + 1800) / QUARTER) * QUARTER,
    preinstall_address_id: 0,
  }
}

/** Halfway through its time one more neighbour joins. */
function openNext(operator: Operator, good: Good) {
  const all = groups(operator)
  const before = all.filter(group => group.good.id === good.id).length
  const { free, left } = turns[before % turns.length]
  const meal = good.groupon!
  const now = operator.now()
  const { people_count, price } = meal.people_rules[before % 2] ?? meal
  const taken = Math.max(1, people_count - free)
  const ended_at = now + left
  const joined = (place: number) =>
    place < taken ? now - (taken - place) * APART : now + Math.round(left / 2)
  return addGroup(operator, {
    good,
    people_count,
    price,
    ended_at,
    members: Array.from({ length: taken + 1 }, (_, place) =>
      neighbour(all.length + place, joined(place)),
    ),
    ...(meal.is_common_address && { leader: leaderOf(all.length, ended_at) }),
  })
}

/** The groups of these goods that can be joined. Neighbours always keep some open. */
export function openGroups(operator: Operator, good: Good) {
  const open = groups(operator).filter(
    group => group.good.id === good.id && isOpen(group, operator.now()),
  )
  const led = open.filter(({ members }) => members[0].user_id >= NEIGHBOURS).length
  const missing = areNoticed(good) ? Math.max(0, KEPT_OPEN - led) : 0
  return [...open, ...Array.from({ length: missing }, () => openNext(operator, good))]
}
