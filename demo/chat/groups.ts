/*
 * Gives a customer's chat groups, creating them on the first request. groupsOf then opens the
 * service chat, replays the scripted talks of the customer's past orders through hold, and adds an
 * errand's chat for the first user. Later calls find those groups and just list them.
 */
import { pastErrands } from '../errands/past'
import { allOrders } from '../orders/past'
import type { Operator } from '../protocol/operator'
import { users } from '../users/records'
import { openErrandChat } from './errand-chat'
import { openOrderChat } from './order-chat'
import { allGroups, openGroup, write, type Group, type Person } from './records'
import { errand, lunch, talks, type Line } from './talks'

const service: Person = {
  uid: 1,
  nick_name: '客服小澜',
  avatar_url: '/avatars/service.png',
  role: 'service',
}

/**
 * The usual gap between two replayed messages, in seconds.
 */
const APART = 45

/**
 * Of the contents that aren't text, a voice is told from a picture by its `length`.
 */
const typeOf = (content: string | object) =>
  typeof content === 'string' ? 'text' : 'length' in content ? 'voice' : 'img'

/** Writes a conversation into a group, after what is there and never later than now. */
function hold(operator: Operator, group: Group, lines: Line[]) {
  const from = group.messages.at(-1)?.date ?? group.createtime
  // The gap shrinks if time is short: 10 lines that began 300 seconds ago stand 30 apart, and the
  // last falls on now; from 1000 seconds ago they keep 45.
  const apart = Math.min(APART, (operator.now() - from) / lines.length)
  // The customer must be the group's first member, and a known user.
  const me = users(operator).find(({ uid }) => uid === group.members[0])!
  const staff = group.staff()
  lines.forEach(([who, content], at) =>
    write(
      operator,
      group,
      { content, messageType: typeOf(content), date: Math.floor(from + apart * (at + 1)) },
      who === 'me' ? me : (staff.find(({ role }) => role === who) ?? staff[0]),
    ),
  )
}

/** Fills a group with messages, to try out a long history. */
export const fill = (operator: Operator, group: Group, count = 1000) =>
  hold(
    operator,
    group,
    Array.from({ length: count }, (_, at) => lunch[at % lunch.length]),
  )

function welcome(operator: Operator, uid: number) {
  const name = users(operator).find(user => user.uid === uid)?.nick_name ?? ''
  const content = `${name}，您好！我是客服小澜，点餐、配送、退款的问题都可以问我。`
  const members = [uid]
  const group = openGroup(operator, { name: '云澜生活客服', members, staff: () => [service] })
  write(operator, group, { content }, service)
}

function recall(operator: Operator, uid: number) {
  for (const order of allOrders(operator)) {
    const talk = talks[order.id]
    if (!talk || order.uid !== uid) continue
    const group = openOrderChat(operator, order)
    // Set before hold, which counts from the creation time as long as the group has no messages.
    group.createtime = order.created_at
    hold(operator, group, talk.lines)
    // `read` holds how many messages the customer has seen: of 5 with 2 unseen, it is 3.
    group.read[uid] = group.messages.length - (talk.unseen ?? 0)
  }
}

function recallErrand(operator: Operator, uid: number) {
  // The `!` needs errand 890_001 to stay among the past ones.
  const shopping = pastErrands(operator).find(({ id }) => id === 890_001)!
  const group = openErrandChat(operator, shopping)
  group.createtime = shopping.created_at
  hold(operator, group, errand)
  group.read[uid] = group.messages.length
}

/** A customer's groups. Everybody has one with the operator's staff, and 云小澜 those of past orders. */
export function groupsOf(operator: Operator, uid: number) {
  // A function, because the groups have to be looked up anew after some were opened.
  const own = () => allGroups(operator).filter(({ members }) => members.includes(uid))
  // The welcome gives everyone at least one group, so the talks aren't replayed on the next call.
  if (!own().length) {
    welcome(operator, uid)
    recall(operator, uid)
    if (uid === users(operator)[0].uid) recallErrand(operator, uid)
  }
  return own()
}
