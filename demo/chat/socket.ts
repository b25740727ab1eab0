import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Operator } from '../protocol/operator'
import { users } from '../users/records'
import { credentialsOf, groupsOf, write, type Group, type Message } from './records'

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

const REPLY_AFTER = 1200

const replies = [
  '收到，我马上帮您看一下～',
  '已经联系骑手了，他说五分钟内到。',
  '好的，还有什么可以帮您？',
]

const unread = ({ messages, read }: Group, uid: number) =>
  messages.slice(read[uid] ?? 0).filter(message => message.uid !== uid).length

/** The chat's WebSocket server, which takes the connections to /chat. */
export function chatSocket(operator: Operator) {
  const server = new WebSocketServer({ noServer: true })
  const lines = new Map<WebSocket, number>()

  const send = (line: WebSocket, frame: object) => line.send(JSON.stringify(frame))

  function spread({ members }: Group, data: Message) {
    for (const [line, uid] of lines)
      if (members.includes(uid)) send(line, { code: 1, type: 'say', data })
  }

  /** The reply to each type of frame. A handler that returns nothing sends no reply. */
  const answers: Record<string, (frame: Frame, uid: number, group?: Group) => object | void> = {
    ping: () => ({}),
    read: () => ({}),

    group_list: (_, uid) => ({
      group_list: groupsOf(operator, uid).map(group => ({
        id: group.id,
        name: group.name,
        createtime: group.createtime,
        content: group.content,
        unreadMsgCount: unread(group, uid),
        lastLMsg: group.messages.at(-1) ?? {},
      })),
    }),

    group: ({ page = 1, limit = 10 }, _, group) => {
      if (!group) return
      const { messages, content, name, members } = group
      const end = messages.length - (page - 1) * limit
      const list = messages.slice(Math.max(0, end - limit), Math.max(0, end))
      const record = { list, total: messages.length }
      return { data: { record, content, name, user_nums: members.length + 1 } }
    },

    group_read: (_, uid, group) => {
      if (group) group.read[uid] = group.messages.length
    },

    say: (frame, uid, group) => {
      const sender = users(operator).find(user => user.uid === uid)
      if (!group || !sender) return
      spread(group, write(operator, group, { content: '', ...frame }, sender))
      const reply = replies[group.messages.length % replies.length]
      setTimeout(
        () => spread(group, write(operator, group, { content: reply })),
        REPLY_AFTER,
      ).unref()
    },
  }

  function receive(line: WebSocket, frame: Frame) {
    const { type } = frame
    if (type === 'login') {
      const uid = Number(frame.uid)
      if (frame.sign !== credentialsOf(operator, uid).sign)
        return send(line, { code: -1100, type, msg: '聊天登录已失效，请重新进入' })
      lines.set(line, uid)
      return send(line, { code: 1, type })
    }
    const uid = lines.get(line)
    if (!uid) return send(line, { code: -1100, type, msg: '请先登录聊天' })
    const group = groupsOf(operator, uid).find(({ id }) => id === Number(frame.group_id))
    const answer = answers[type]?.(frame, uid, group)
    if (answer) send(line, { code: 1, type, ...answer })
  }

  server.on('connection', line => {
    line.on('message', text => {
      try {
        receive(line, JSON.parse(String(text)))
      } catch {
        send(line, { code: 0, msg: 'unreadable frame' })
      }
    })
    line.on('close', () => lines.delete(line))
  })

  return {
    /** Accepts an upgrade request for /chat. Returns false for any other path. */
    upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
      if (new URL(request.url ?? '/', 'ws://demo').pathname !== '/chat') return false
      server.handleUpgrade(request, socket, head, line => server.emit('connection', line, request))
      return true
    },
    hangUp: () => server.clients.forEach(line => line.terminate()),
  }
}
