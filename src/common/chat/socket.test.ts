/*
 * Runs the chat connection against a mocked credentials request and a fake `WebSocket` whose
 * events the tests fire by hand. A fake that is constructed without an error adds itself to
 * `lines`, so that list counts the sockets and ends with the newest. The connection is one object
 * for the whole module, so `forget` has to drop what a test leaves behind. Time is faked, which
 * lets the waits be checked without sitting through them.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { contactInfo } from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { modals } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import { socket } from './socket'

vi.mock('@/api/api-list', () => ({ contactInfo: vi.fn() }))

const lines: FakeSocket[] = []

class FakeSocket extends EventTarget {
  static OPEN = 1
  readyState = 0
  sent: { type: string; uid?: number }[] = []

  constructor(readonly url: string) {
    super()
    if (!url.startsWith('ws:')) throw new SyntaxError(url)
    lines.push(this)
  }
  send(text: string) {
    this.sent.push(JSON.parse(text))
  }
  close() {
    this.readyState = 2
  }
  tell(event: 'open' | 'error' | 'close') {
    // The state has to change before the event goes out: the open handler logs in at once, and
    // `send` closes the line instead unless it reads 1.
    this.readyState = event === 'open' ? 1 : 3
    this.dispatchEvent(new Event(event))
  }
  hear(frame: unknown) {
    this.dispatchEvent(new MessageEvent('message', { data: JSON.stringify(frame) }))
  }
}

const signIn = (uid: number) => keep({ userInfo: { uid, login: true, token: 't' } })

const credentials = (uid: number, url = `ws://chat/${uid}`) => ({
  status: 1,
  msg: '',
  data: { url, info: { type: 'login', uid, app_key: 'a', sign: 's' } } as never,
})

async function connect() {
  await socket.init()
  lines.at(-1)!.tell('open')
  return lines.at(-1)!
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  vi.mocked(contactInfo).mockReset().mockResolvedValue(credentials(7))
  lines.length = 0
  signIn(7)
})
afterEach(() => {
  // Comes before the real timers return, so that pending fake ones are cleared by the functions
  // that know them.
  socket.forget()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

describe('connecting', () => {
  it('needs a customer', async () => {
    keep({ userInfo: { login: false, token: '' } })
    await socket.init()
    expect(contactInfo).not.toHaveBeenCalled()
    expect(lines).toHaveLength(0)
  })

  it('opens one line for everybody who asks, at whatever moment', async () => {
    // These two calls share `starting`. The next one finds `line` set but still connecting, and
    // the last finds it open.
    await Promise.all([socket.init(), socket.init()])
    await socket.init()
    lines[0].tell('open')
    await socket.init()
    expect(contactInfo).toHaveBeenCalledTimes(1)
    expect(lines).toHaveLength(1)
  })

  it.each([
    ['a refusal', async () => ({ status: 0, msg: '', data: null })],
    ['no answer', () => Promise.reject(new Error('offline'))],
    ['an address that is none', async () => credentials(7, 'chat')],
  ])('asks for credentials again after %s', async (_, reply) => {
    // Only the first reply is bad. Credentials with a bad address are stored before the
    // constructor throws, so the second `init` succeeds only because the failure has cleared them
    // again.
    vi.mocked(contactInfo).mockImplementationOnce(reply as never)
    await socket.init()
    expect(lines).toHaveLength(0)
    await socket.init()
    expect(lines).toHaveLength(1)
  })

  it('logs in, then pings every 30 seconds until the line is closed', async () => {
    const line = await connect()
    // Pings fall due at 30 and 60 seconds. The limit for opening also ends at 60 seconds, and
    // would close the line if `open` had not cleared it.
    vi.advanceTimersByTime(60_000)
    expect(line.sent.map(frame => frame.type)).toEqual(['login', 'ping', 'ping'])
    line.tell('close')
    socket.groupRead(5)
    vi.advanceTimersByTime(29_000)
    expect(line.sent).toHaveLength(3)
  })
})

describe('reconnecting', () => {
  it.each([
    ['5 seconds after an error', ['error', 'close'], 5_000],
    ['30 seconds after a close', ['close'], 30_000],
  ] as const)('%s, every time and with the same credentials', async (_, happened, wait) => {
    await connect()
    for (const count of [1, 2, 3]) {
      for (const event of happened) lines.at(-1)!.tell(event)
      // Stopping a millisecond short pins the wait: after an error, 4,999 must bring no new line
      // and 5,000 must bring one.
      await vi.advanceTimersByTimeAsync(wait - 1)
      expect(lines).toHaveLength(count)
      await vi.advanceTimersByTimeAsync(1)
      expect(lines).toHaveLength(count + 1)
    }
    expect(contactInfo).toHaveBeenCalledTimes(1)
  })

  it('30 seconds after a first request that failed', async () => {
    // The class matters: after a plain `Error` the state is cleared as well, but no new attempt is
    // scheduled.
    vi.mocked(contactInfo).mockRejectedValueOnce(new StepEnded('offline'))
    await socket.init()
    await vi.advanceTimersByTimeAsync(30_000)
    expect(lines).toHaveLength(1)
  })

  it('does not follow a close that the app asked for', async () => {
    const line = await connect()
    socket.activeClose()
    line.tell('close')
    await vi.advanceTimersByTimeAsync(60_000)
    expect(lines).toHaveLength(1)
  })

  it('gets new credentials in place of refused ones once the chat is entered again', async () => {
    const refused = await connect()
    refused.hear({ code: -1100, type: 'login', msg: '聊天登录已失效，请重新进入' })
    refused.hear({ code: -1100, type: 'group', msg: '请先登录聊天' })
    expect(modals.value.map(({ content }) => content)).toEqual(['聊天登录已失效，请重新进入'])
    await vi.advanceTimersByTimeAsync(60_000)
    expect(lines).toHaveLength(1)
    vi.mocked(contactInfo).mockResolvedValue(credentials(7, 'ws://chat/new'))
    // `init` sees the refusal and calls `forget`, which closes the old line and empties the stored
    // address, so the server is asked anew.
    expect((await connect()).url).toBe('ws://chat/new')
    expect(refused.readyState).toBe(2)
  })

  it('gives up a line that does not open within a minute', async () => {
    await socket.init()
    vi.advanceTimersByTime(60_000)
    expect(lines[0].readyState).toBe(2)
  })
})

describe('another customer', () => {
  it('gets a line of their own and hears nothing of the former one', async () => {
    const heard = vi.fn()
    events.on('say', heard)
    const former = await connect()
    former.hear({ code: 1, type: 'say', data: { uid: 1 } })

    socket.forget()
    signIn(8)
    vi.mocked(contactInfo).mockResolvedValue(credentials(8))
    const line = await connect()
    former.hear({ code: 1, type: 'say', data: { uid: 1 } })
    former.tell('close')
    await vi.advanceTimersByTimeAsync(29_000)

    expect(former.readyState).toBe(3)
    expect(lines).toHaveLength(2)
    expect(line.sent[0].uid).toBe(8)
    expect(heard).toHaveBeenCalledTimes(1)
    expect(useStore().chatMsgCount).toBe(0)
    events.off('say', heard)
  })

  it('does not get credentials that were still on their way', async () => {
    let answer = (_: ReturnType<typeof credentials>) => {}
    vi.mocked(contactInfo).mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
    // Not awaited, since it can't finish before `answer` is called. `forget` clears `starting`, so
    // the next `init` begins an attempt of its own and doesn't wait for this one.
    socket.init()
    socket.forget()
    signIn(8)
    vi.mocked(contactInfo).mockResolvedValue(credentials(8))
    await socket.init()
    answer(credentials(7))
    await vi.advanceTimersByTimeAsync(0)
    expect(lines.map(line => line.url)).toEqual(['ws://chat/8'])
  })
})

it('counts unread messages', async () => {
  const line = await connect()
  const say = (uid: number | string) => line.hear({ code: 1, type: 'say', data: { uid } })
  const list = [{ unreadMsgCount: '2' }, { unreadMsgCount: 3 }, {}, null]
  // The list sets the count to 2 + 3 + 0 + 0 = 5, and the message from 1 makes it 6. The one from
  // '7' is the customer's own, though its uid is text, and the frames after it add nothing.
  line.hear({ code: 1, type: 'group_list', group_list: list })
  say(1)
  say('7')
  line.hear({ code: 1, type: 'notice', data: { uid: 1 } })
  line.hear({ code: 1, type: 'say', data: null })
  line.hear({ code: 1, type: 'group_list', group_list: {} })
  line.hear(null)
  expect(useStore().chatMsgCount).toBe(6)
})
