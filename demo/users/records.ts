import { randomBytes } from 'node:crypto'
import type { Person } from '../messenger'
import { noPicture } from '../messenger/messages'
import { refuse, type Call } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'

export interface User {
  uid: number
  openid: string
  nick_name: string
  avatar_url: string
  /** 1 male, 2 female, 0 unknown. */
  gender: number
  mobile: string
  mobile_verify: number
  zone_id: number
  /** 0 while the user counts as new. */
  is_first: number
  /** 1 asks the app to renew its token. */
  isr_token: number
}

const user = (seed: Partial<User>): User => ({
  uid: 0,
  openid: '',
  nick_name: '微信用户',
  avatar_url: noPicture,
  gender: 0,
  mobile: '',
  mobile_verify: 0,
  zone_id: 101,
  is_first: 0,
  isr_token: 0,
  ...seed,
})

export const users = records('users', () => [
  user({
    uid: 20001,
    openid: 'oDemo-xiaolan',
    nick_name: '云小澜',
    avatar_url: '/avatars/xiaolan.png',
    gender: 2,
    mobile: '13800002024',
    mobile_verify: 1,
    is_first: 1,
  }),
  // Others to try the boards with: one whose identity is approved, one without any, and one barred.
  user({
    uid: 20002,
    openid: 'oDemo-xiaoman',
    nick_name: '学长小满',
    avatar_url: '/avatars/xiaoman.png',
    gender: 1,
    is_first: 1,
  }),
  user({
    uid: 20003,
    openid: 'oDemo-xiaowang',
    nick_name: '黑名单小王',
    avatar_url: '/avatars/xiaowang.png',
    gender: 1,
    is_first: 1,
  }),
  user({
    uid: 20004,
    openid: 'oDemo-xiaochen',
    nick_name: '新生小陈',
    avatar_url: '/avatars/xiaochen.png',
    gender: 2,
    is_first: 1,
  }),
])

/** Who may log in by name and password. */
export const accounts = records('accounts', () => [
  { username: 'demo', password: '123456', uid: 20001 },
])

const sessions = records('sessions', () => new Map<string, number>())

export function userOf(operator: Operator, { openid, ...person }: Person): User {
  const known = users(operator).find(user => user.openid === openid)
  if (known) return known
  // Some may have closed their account, so there can be fewer people than numbers.
  const uid = 1 + Math.max(20000, ...users(operator).map(user => user.uid))
  const joined = user({ uid, openid, ...person })
  users(operator).push(joined)
  return joined
}

/** Signs a user in and returns their record with a new token. */
export function signIn(operator: Operator, user: User) {
  const token = randomBytes(16).toString('hex')
  sessions(operator).set(token, user.uid)
  return { ...user, token }
}

export function signOut({ operator, token }: Call) {
  sessions(operator).delete(token)
}

/** The signed-in user, or undefined for a visitor. */
export const visitor = ({ operator, token }: Pick<Call, 'operator' | 'token'>) =>
  users(operator).find(({ uid }) => uid === sessions(operator).get(token))

/** The signed-in user; without one the call ends and the app asks for a login. */
export const signedIn = (call: Call) => visitor(call) ?? refuse('', -1)
