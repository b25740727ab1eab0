import type { Operator } from '../protocol/operator'
import { users } from '../users/records'

const FIRST = 41_001

const names: [name: string, picture: string, gender: number][] = [
  ['槐荫街老周', 'zhou', 1],
  ['豆豆妈', 'erniu', 2],
  ['木木三', 'momo', 2],
  ['江边慢跑', 'ajie', 1],
  ['图书馆占座王', 'xiaoman', 1],
  ['奶茶续命', 'early-cat', 2],
]

/** Neighbours and fellow students who write on the boards. */
export const neighbours = names.map(([nick_name, picture, gender], index) => ({
  uid: FIRST + index,
  nick_name,
  avatar_url: `/avatars/${picture}.png`,
  gender,
}))

export function memberOf(operator: Operator, id: number) {
  const person = [...users(operator), ...neighbours].find(({ uid }) => uid === id)
  if (!person) return []
  const { uid, nick_name, avatar_url, gender } = person
  return { uid, nick_name, avatar_url, profile: { gender } }
}

/** Whether somebody is played by the operator, and so acts by themselves. */
export const isNeighbour = (uid?: number) => neighbours.some(one => one.uid === uid)
