import { createHash, randomBytes } from 'node:crypto'
import { records, type Operator } from '../protocol/operator'
import { users, type User } from '../users/records'

export interface Message {
  id: number
  /** Made by the phone that sent it, which finds its own message by it. */
  uuid: string
  group_id: number
  uid: number
  username: string
  avatar: string
  user_content: { type: string; name: string }
  date: number
  messageType: string
  content: unknown
}

export interface Group {
  id: number
  name: string
  createtime: number
  /** The uids of the customers in it; the operator's staff reads along everywhere. */
  members: number[]
  messages: Message[]
  /** How many messages each member has read. */
  read: Partial<Record<number, number>>
  /** What the group talks about: the summary of an order. */
  content: object
}

const chat = records('chat', () => ({
  secret: randomBytes(16).toString('hex'),
  groups: [] as Group[],
}))

const STAFF = { uid: 1, nick_name: '客服小澜', avatar_url: '/avatars/service.png' }

/** What the app shows at the chat's door. */
export function credentialsOf(operator: Operator, uid: number) {
  const sign = createHash('md5')
    .update(`${uid}${chat(operator).secret}`)
    .digest('hex')
  return { type: 'login', uid, app_key: 'yunlan-chat', sign, client_key: 'buyer' }
}

export function openGroup(operator: Operator, name: string, members: number[], content = {}) {
  const { groups } = chat(operator)
  const group: Group = {
    id: 7001 + groups.length,
    name,
    createtime: operator.now(),
    members,
    messages: [],
    read: {},
    content,
  }
  groups.push(group)
  return group
}

export function write(
  operator: Operator,
  group: Group,
  {
    messageType = 'text',
    content,
    uuid = '',
  }: { messageType?: string; content: unknown; uuid?: string },
  sender: Pick<User, 'uid' | 'nick_name' | 'avatar_url'> = STAFF,
) {
  const message: Message = {
    id: group.id * 1000 + group.messages.length + 1,
    uuid,
    group_id: group.id,
    uid: sender.uid,
    username: sender.nick_name,
    avatar: sender.avatar_url,
    user_content: { type: sender === STAFF ? 'service' : 'buyer', name: sender.nick_name },
    date: operator.now(),
    messageType,
    content,
  }
  group.messages.push(message)
  return message
}

/** The groups of a user; everybody has one with the operator's staff. */
export function groupsOf(operator: Operator, uid: number) {
  const own = () => chat(operator).groups.filter(({ members }) => members.includes(uid))
  if (!own().length) {
    const name = users(operator).find(user => user.uid === uid)?.nick_name ?? ''
    const content = `${name}，您好！我是客服小澜，点餐、配送、退款的问题都可以问我。`
    write(operator, openGroup(operator, '云澜生活客服', [uid]), { content })
  }
  return own()
}
