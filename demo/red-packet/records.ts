import { give, terms } from '../coupons/records'
import { neighbour } from '../groups/neighbours'
import type { Member } from '../groups/records'
import { refuse } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'
import type { User } from '../users/records'

/** What the campaign's owner decides. */
export const campaign = records('redPacketCampaign', () => ({
  is_end: false,
  /** 1 asks everybody to share the campaign first. */
  is_share_open: 0,
}))

interface Group {
  group_key: string
  packets: { money: string; min_money: string }[]
  /** Who has opened the packets, one after another. */
  openers: Omit<Member, 'good_quantity'>[]
}

const amounts = [
  ['1.88', '0.00'],
  ['3.60', '15.00'],
  ['0.66', '0.00'],
  ['2.50', '10.00'],
  ['8.88', '30.00'],
  ['1.20', '0.00'],
  ['5.20', '20.00'],
  ['0.88', '0.00'],
]

const groupWith = (group_key: string, size: number): Group => ({
  group_key,
  packets: amounts.slice(0, size).map(([money, min_money]) => ({ money, min_money })),
  openers: [],
})

/** One group came too late for the customer: neighbours have opened all of it. */
const EMPTY = 'RP-laojie'

const groups = records('redPacketGroups', operator => {
  const empty = groupWith(EMPTY, amounts.length)
  empty.openers = empty.packets.map((_, place) => neighbour(place, operator.now() - 3600 + place))
  return [empty]
})

/** When neighbours open a packet of a new group, in seconds. They leave some for friends. */
const joinAfter = [-150, -40, 45, 120]

function begin(operator: Operator, group_key: string) {
  const group = groupWith(group_key, 6)
  groups(operator).push(group)
  joinAfter.forEach((seconds, place) => {
    const opener = neighbour(place + 2, operator.now() + seconds)
    const join = () => leftIn(group) && group.openers.push(opener)
    if (seconds < 0) join()
    else operator.after(seconds, join)
  })
  return group
}

export const leftIn = ({ packets, openers }: Group) => packets.length - openers.length

/** The group with this key, or else the customer's own. */
export function groupOf(operator: Operator, uid: number, key?: string) {
  const find = (wanted?: string) => groups(operator).find(({ group_key }) => group_key === wanted)
  const own = `RP-${uid}`
  return find(key) ?? find(own) ?? begin(operator, own)
}

/** The packets opened so far, the newest first. */
export function opened({ packets, openers }: Group) {
  const most = Math.max(...packets.map(({ money }) => Number(money)))
  return openers
    .map(({ user, user_id }, place) => {
      const { money, min_money } = packets[place]
      const is_max = Number(money) === most ? 1 : 0
      return {
        user,
        user_id,
        is_max,
        get_money: money,
        redPacket: { min_money: Number(min_money) },
      }
    })
    .toReversed()
}

/** Returns false if there is no packet left. */
export function open(operator: Operator, group: Group, { uid, nick_name, avatar_url }: User) {
  if (campaign(operator).is_end) refuse('活动已结束')
  if (group.openers.some(({ user_id }) => user_id === uid)) refuse('您已经拆过这组红包了')
  if (!leftIn(group)) return false
  const packet = group.packets[group.openers.length]
  group.openers.push({ user_id: uid, user: { nick_name, avatar_url }, joined_at: operator.now() })
  give(operator, uid, { id: 73, shop_id: 0, ...terms('拼手气红包', packet) })
  return true
}
