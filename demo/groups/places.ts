/*
 * Turns the group fields of an order into places, and moves customers into and out of groups.
 * placesOf only checks and describes; no group changes until takePlaces, which joins the group
 * found earlier or opens a new one. leaveGroup undoes a membership while the group still runs. The
 * checks rely on refuse not returning.
 */
import { refusal } from '../orders/basket'
import { refuse, type Call } from '../protocol/call'
import type { Operator } from '../protocol/operator'
import type { Good } from '../shops/catalogue'
import type { User } from '../users/records'
import { addGroup, groups, joining } from './neighbours'
import { admits, isOpen, membersAt, type Group, type Leader, type Member } from './records'

/** Places in a group that an order takes once it is paid. */
export interface Places {
  count: number
  people_count: number
  price: number
  /** The group joined; otherwise the order opens one. */
  joined?: Group
  /**
   * How long a newly opened group runs. It is 0 when joining, since that group already has its
   * end.
   */
  minutes: number
  leader?: Leader
}

function joinedPlaces({ operator, fields }: Call, good: Good, count: number, uid: number): Places {
  const now = operator.now()
  const group = groups(operator).find(({ id }) => String(id) === fields.groupon_open_id)
  if (!group || group.good.id !== good.id) return refuse('该团与商品不符', refusal.goodsGone)
  // Checked before the free places, because admits also fails for a closed group and would report
  // it as full.
  if (!isOpen(group, now)) refuse('该团已结束，看看其他团吧', refusal.goodsGone)
  if (membersAt(group, now).some(({ user_id }) => user_id === uid))
    refuse('您已在该团中', refusal.goodsGone)
  if (!admits(group, count, now)) refuse('该团名额不足，看看其他团吧', refusal.goodsGone)
  const { leader, people_count, price } = group
  // A group with a leader has one delivery point, so the order must be of kind '0' and repeat the
  // leader's position character for character.
  if (leader && (fields.kind !== '0' || fields.position !== leader.position))
    refuse('该团统一送到团长的地址')
  // Size and price come from the group, so a joiner gets the terms it was opened with.
  return { count, people_count, price, joined: group, minutes: 0 }
}

function newPlaces({ fields }: Call, { groupon }: Good, count: number): Places {
  const meal = groupon!
  const sizes = meal.people_rules
  const size = sizes.find(({ people_count }) => String(people_count) === fields.people_count)
  // A meal with size rules needs one of them chosen; without rules, the meal's own size and price
  // apply.
  if (sizes.length && !size) refuse('请选择成团人数')
  const { people_count, price } = size ?? meal
  if (count > people_count) refuse(`最多只能购买${people_count}件`)
  const places = { count, people_count, price, minutes: size?.minute ?? meal.minutes }
  if (!meal.is_common_address) return places
  if (fields.kind !== '0') refuse('共用地址的拼团只支持配送')
  const { name = '', phone = '', address = '', position = '' } = fields
  const promise_time = Number(fields.promise_time) || 0
  const preinstall_address_id = Number(fields.preinstall_address_id) || 0
  return {
    ...places,
    leader: { name, phone, address, position, promise_time, preinstall_address_id },
  }
}

/** The places that an order asks for: one for each piece where pieces fill a group, else one. */
export function placesOf(call: Call, good: Good, pieces: number, uid: number) {
  // Three pieces take three places if is_multi_success is set, otherwise one.
  const count = good.groupon!.is_multi_success ? pieces : 1
  if (Number(call.fields.groupon_good_quantity) !== count) refuse('拼团件数与商品不符')
  // A missing id or '0' opens a new group.
  return Number(call.fields.groupon_open_id)
    ? joinedPlaces(call, good, count, uid)
    : newPlaces(call, good, count)
}

export const memberOf = (
  { uid, nick_name, avatar_url }: User,
  good_quantity: number,
  joined_at: number,
): Member => ({ user_id: uid, user: { nick_name, avatar_url }, good_quantity, joined_at })

/** Puts whoever has paid for places into their group. Neighbours then take the free ones. */
export function takePlaces(operator: Operator, good: Good, places: Places, user: User) {
  const now = operator.now()
  const { people_count, price, leader, minutes } = places
  const group =
    places.joined ??
    addGroup(operator, {
      good,
      people_count,
      price,
      leader,
      ended_at: now + minutes * 60,
      members: [],
    })
  // Neighbours are added at once but with later times, 40 seconds apart, and membersAt counts them
  // only when their time comes. Those already in the group aren't added twice, and any who no
  // longer fit are skipped there.
  group.members.push(memberOf(user, places.count, now), ...joining(group, now))
  return group
}

/** Frees the places of somebody who cancels while the group is open. */
export function leaveGroup(group: Group, uid: number, now: number) {
  // A group that is complete or over keeps its members.
  if (!isOpen(group, now)) return
  group.members = group.members.filter(({ user_id }) => user_id !== uid)
  // Planned neighbours may remain in the list. Ending the group now keeps them from filling it
  // after its last real member has left.
  if (!membersAt(group, now).length) group.ended_at = now
}
