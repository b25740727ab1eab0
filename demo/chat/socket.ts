import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import { records, type Operator } from '../protocol/operator'
import { byClockOf } from '../time-zone'
import { users } from '../users/records'
import { answerTo } from './answers'
import { groupsOf } from './groups'
import { credentialsOf, unread, write, type Group, type Message } from './records'

interface Frame {
  type: string
  uid?: number
  sign?: string
  group_id?: number | string
  page?: number
  limit?: number
  uuid?: string
  messageType?: string
  content?: unknown
}

interface Line {
  /** 0 until the login. */
  uid: number
  /** The address under which this phone reaches the operator. */
  origin: string
}

const lines = records('chatLines', () => new Map<WebSocket, Line>())

const ANSWER_AFTER = 1200

/** Sends a frame. The demo's own pictures and sounds are paths, which a phone needs in full. */
function send(line: WebSocket, { origin }: Line, frame: object) {
  const complete = (key: string, value: unknown) =>
    /^(url|avatar)$/.test(key) && String(value).startsWith('/') ? origin + value : value
  line.send(JSON.stringify(frame, complete))
}

function spread(operator: Operator, { members }: Group, data: Message) {
  for (const [line, known] of lines(operator))
    if (members.includes(known.uid)) send(line, known, { code: 1, type: 'say', data })
}

/** Lets somebody write in a group, for all its members to read at once. */
export const say = (...told: Parameters<typeof write>) => spread(told[0], told[1], write(...told))

/** Cuts every phone's line. */
export const hangUp = (operator: Operator) => lines(operator).forEach((_, line) => line.terminate())

type Answer = (
  operator: Operator,
  frame: Frame,
  uid: number,
  group?: Group,
) => object | undefined | void

/** The reply to each type of frame. A handler that returns nothing sends no reply. */
const replies: Partial<Record<string, Answer>> = {
  ping: () => ({}),
  read: () => ({}),

  group_list: (operator, _, uid) => ({
    group_list: groupsOf(operator, uid).map(group => ({
      id: group.id,
      name: group.name,
      createtime: group.createtime,
      content: group.content,
      unreadMsgCount: unread(group, uid),
      lastLMsg: group.messages.at(-1) ?? {},
    })),
  }),

  group: (_, { page = 1, limit = 10 }, __, group) => {
    if (!group) return
    const { messages, content, name, members, staff } = group
    const end = messages.length - (page - 1) * limit
    const list = messages.slice(Math.max(0, end - limit), Math.max(0, end))
    const record = { list, total: messages.length }
    return { data: { record, content, name, user_nums: members.length + staff().length } }
  },

  group_read: (_, __, uid, group) => {
    if (group) group.read[uid] = group.messages.length
  },

  say: (operator, { messageType, content = '', uuid }, uid, group) => {
    const sender = users(operator).find(user => user.uid === uid)
    if (!group || !sender) return
    // A phone that has missed the echo of its message sends it again.
    const known = uuid && group.messages.find(message => message.uuid === uuid)
    if (known) return { data: known }
    const message = write(operator, group, { messageType, content, uuid }, sender)
    spread(operator, group, message)
    const { by, content: answer } = answerTo(group, message)
    setTimeout(() => say(operator, group, { content: answer }, by), ANSWER_AFTER).unref()
  },
}

function receive(operator: Operator, line: WebSocket, frame: Frame) {
  const { type } = frame
  const known = lines(operator).get(line)!
  if (type === 'login') {
    const uid = Number(frame.uid)
    if (frame.sign !== credentialsOf(operator, uid).sign)
      return send(line, known, { code: -1100, type, msg: '聊天登录已失效，请重新进入' })
    known.uid = uid
    return send(line, known, { code: 1, type })
  }
  const { uid } = known
  if (!uid) return send(line, known, { code: -1100, type, msg: '请先登录聊天' })
  const group = groupsOf(operator, uid).find(({ id }) => id === Number(frame.group_id))
  const reply = replies[type]?.(operator, frame, uid, group)
  if (reply) send(line, known, { code: 1, type, ...reply })
}

/** The chat's WebSocket server, which takes the connections to /chat. */
export function chatSocket(operator: Operator) {
  const server = new WebSocketServer({ noServer: true })

  server.on('connection', (line, { headers }) => {
    const protocol = headers['x-forwarded-proto'] ?? 'http'
    const known = { uid: 0, origin: `${protocol}://${headers.host}` }
    lines(operator).set(line, known)
    line.on('message', text => {
      try {
        byClockOf(headers.cookie, () => receive(operator, line, JSON.parse(String(text))))
      } catch {
        send(line, known, { code: 0, msg: 'unreadable frame' })
      }
    })
    line.on('close', () => lines(operator).delete(line))
  })

  return {
    /** Accepts an upgrade request for /chat. Returns false for any other path. */
    upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
      if (new URL(request.url ?? '/', 'ws://demo').pathname !== '/chat') return false
      server.handleUpgrade(request, socket, head, line => server.emit('connection', line, request))
      return true
    },
    hangUp: () => hangUp(operator),
  }
}
