import { reactive } from 'vue'
import { contactInfo } from '@/api/api-list'
import { SignedOut, StepEnded, unasked } from '@/api/service'
import { showModal } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { parseJson, same } from '../values'

/** A frame as it arrived, its JSON text in `data`. */
interface ChatEvent {
  data: string
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A page of a group's history. */
    chat: ChatEvent
    /** A new message. */
    say: ChatEvent
    read: ChatEvent
    /** The customer's groups. */
    group_list: ChatEvent
  }
}

interface Credentials {
  type: string
  uid: Code
  app_key: string
  sign: string
  client_key: string
}

declare module '@/api/replies' {
  interface Replies {
    '/contact/info': { url?: string; info?: Credentials | null } | null
  }
}

interface Frame {
  code?: Code
  type?: string
  msg?: string
  data?: { uid?: Code }
  group_list?: ({ unreadMsgCount?: Code } | null)[]
}

/** Milliseconds. */
const wait = { open: 60_000, ping: 30_000, afterError: 5_000, afterClose: 30_000 }
const pageSize = 10

const idle = () => ({
  wsUrl: '',
  contactInfo: {} as Partial<Credentials>,
  socketOpen: false,
  isActiveClose: false,
  /** The server has refused the credentials. The next `init` gets new ones. */
  isRefused: false,
})

let line: WebSocket | undefined
let starting: Promise<void> | undefined
/** Aborted when the customer changes, so that late replies and frames for the old one are dropped. */
let customer = new AbortController()

/** The app's one chat connection. It reconnects by itself while the customer is signed in. */
export const socket = reactive({
  ...idle(),
  hearbeatTimer: 0,
  reconnectTimer: 0,

  /** Resolves once connecting has begun. Concurrent calls share one attempt. */
  async init() {
    if (!useStore().userInfo.login) return
    if (socket.isRefused) socket.forget()
    socket.isActiveClose = false
    if (line) return
    const { signal } = customer
    starting ??= start(signal).finally(() => {
      if (!signal.aborted) starting = undefined
    })
    await starting
  },

  loginSend() {
    this.send({ type: this.contactInfo.type, ...identity() })
  },
  saySend(group_id: Code, messageType: 'text' | 'voice' | 'img', content: unknown, uuid: string) {
    const { uid } = this.contactInfo
    this.send({ type: 'say', content, messageType, group_id, uid, uuid })
  },
  groupSend(group_id: Code, page: number) {
    this.send({ type: 'group', group_id, page, limit: pageSize, ...identity() })
  },
  groupRead(group_id: Code) {
    this.send({ type: 'group_read', group_id })
  },
  groupListSend() {
    this.send({ type: 'group_list', ...identity() })
  },
  readSend() {
    this.send({ type: 'read' })
  },

  /** Frames are dropped, not queued, while the socket is closed. */
  send(frame: object) {
    if (!this.socketOpen) return
    if (line?.readyState === WebSocket.OPEN) line.send(JSON.stringify(frame))
    else this.abnormalClose()
  },

  heartbeat() {
    clearInterval(this.hearbeatTimer)
    this.hearbeatTimer = window.setInterval(() => this.send({ type: 'ping' }), wait.ping)
  },

  /** Closes the socket and lets it reconnect later. */
  abnormalClose() {
    this.socketOpen = false
    line?.close(4000, '异常关闭websocket连接')
  },

  /** Closes the socket until `init` is called again. */
  activeClose() {
    this.isActiveClose = true
    clearTimeout(this.reconnectTimer)
    line?.close(1000, '正常关闭websocket连接')
  },

  /** Drops the connection and all chat state when the customer signs out or changes. */
  forget() {
    this.activeClose()
    clearInterval(this.hearbeatTimer)
    customer.abort()
    customer = new AbortController()
    line = starting = undefined
    Object.assign(this, idle())
    useStore().setChatMsgCount(0)
  },
})

function identity() {
  const { uid, app_key, sign, client_key } = socket.contactInfo
  return { uid, app_key, sign, client_key }
}

async function start(signal: AbortSignal) {
  try {
    if (!socket.wsUrl && !socket.contactInfo.uid) {
      const { status, data } = await contactInfo()
      if (signal.aborted || status !== 1 || !data?.url || !data.info) return
      socket.contactInfo = data.info
      socket.wsUrl = data.url
    }
    if (!socket.isActiveClose) connect(signal)
  } catch (error) {
    // The request failed or the URL is invalid: the next `init` asks the server anew.
    console.error('chat: not connected', error)
    if (signal.aborted) return
    const { isActiveClose } = socket
    Object.assign(socket, idle(), { isActiveClose })
    if (error instanceof StepEnded && !(error instanceof SignedOut)) reconnect(wait.afterClose)
  }
}

function reconnect(after: number) {
  if (socket.isActiveClose) return
  clearTimeout(socket.reconnectTimer)
  socket.reconnectTimer = window.setTimeout(() => unasked(socket.init), after)
}

function connect(signal: AbortSignal) {
  clearTimeout(socket.reconnectTimer)
  const opening = new WebSocket(socket.wsUrl)
  const tooLate = setTimeout(() => opening.close(), wait.open)
  let retryAfter = wait.afterClose

  const on = <K extends keyof WebSocketEventMap>(
    name: K,
    run: (event: WebSocketEventMap[K]) => unknown,
  ) => opening.addEventListener(name, event => signal.aborted || run(event))
  on('open', () => {
    clearTimeout(tooLate)
    socket.socketOpen = true
    socket.loginSend()
    socket.heartbeat()
  })
  // Every error is followed by a close event, which schedules the reconnect.
  on('error', () => (retryAfter = wait.afterError))
  on('close', () => {
    clearTimeout(tooLate)
    clearInterval(socket.hearbeatTimer)
    socket.socketOpen = false
    line = undefined
    reconnect(retryAfter)
  })
  on('message', receive)
  line = opening
}

/** The app event that is emitted for each type of frame. */
const eventOf = { group: 'chat', say: 'say', read: 'read', group_list: 'group_list' } as const

function receive({ data }: MessageEvent<string>) {
  const frame = parseJson<Frame>(data, {})
  // Whatever else went over the line is refused, too.
  if (Number(frame.code) === -1100 && !socket.isRefused) {
    socket.isRefused = true
    showModal({ title: '提示', content: frame.msg, showCancel: false })
  }
  if (Number(frame.code) !== 1) return
  countUnread(frame)
  const event = eventOf[frame.type as keyof typeof eventOf]
  if (event) events.emit(event, { data })
}

function countUnread({ type, data, group_list }: Frame) {
  const store = useStore()
  if (type === 'say' && data && !same(data.uid, store.userInfo.uid))
    store.setChatMsgCount(store.chatMsgCount + 1)
  if (type === 'group_list' && Array.isArray(group_list)) {
    const counts = group_list.map(group => Math.trunc(Number(group?.unreadMsgCount)) || 0)
    store.setChatMsgCount(counts.reduce((sum, count) => sum + count, 0))
  }
}
