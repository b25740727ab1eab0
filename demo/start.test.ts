/*
 * Starts the demo as a real server on a free port and checks it from outside: the chat over a
 * WebSocket, and which requests may steer the demo through its control path. One server is shared
 * by the tests, so what the chat test writes stays there until the end. The last test starts a
 * second server, because it needs one that listens beyond this machine.
 */
import { once } from 'node:events'
import { request } from 'node:http'
import { networkInterfaces } from 'node:os'
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest'
import { WebSocket } from 'ws'
import { credentialsOf } from './chat/records'
import { startDemo } from './start'

let demo: Awaited<ReturnType<typeof startDemo>>
beforeAll(async () => {
  demo = await startDemo()
})
afterAll(() => demo.close())

async function chatLine() {
  const line = new WebSocket(`${demo.url.replace('http', 'ws')}/chat`)
  await once(line, 'open')
  // Takes the next message for the answer, whatever it is, so calls must be awaited one by one.
  const ask = async (frame: object) => {
    line.send(JSON.stringify(frame))
    const [text] = await once(line, 'message')
    return JSON.parse(String(text))
  }
  return { line, ask }
}

it('carries a chat: history, the own message back, unread counts', async () => {
  const { line, ask } = await chatLine()
  const me = credentialsOf(demo.operator, 20001)
  expect(await ask({ ...me, sign: 'wrong' })).toMatchObject({ code: -1100 })
  // The connection has not logged in yet, so a frame without credentials is refused.
  expect(await ask({ type: 'group_list' })).toMatchObject({ code: -1100 })
  expect(await ask(me)).toMatchObject({ code: 1, type: 'login' })

  const [group] = (await ask({ ...me, type: 'group_list' })).group_list
  expect(group).toMatchObject({ unreadMsgCount: 1, lastLMsg: { uid: 1 } })
  const say = { type: 'say', group_id: group.id, messageType: 'text', content: '在吗', uuid: 'u1' }
  expect((await ask(say)).data).toMatchObject({ uuid: 'u1', uid: 20001, content: '在吗' })

  const page = await ask({ ...me, type: 'group', group_id: String(group.id), page: 1, limit: 10 })
  expect(page.data.record).toMatchObject({ total: 2, list: [{ uid: 1 }, { uuid: 'u1' }] })
  // Sent without `ask`, which would wait for a message. The next message read must be the group
  // list, whose count shows that the reading was noted.
  line.send(JSON.stringify({ type: 'group_read', group_id: group.id }))
  expect((await ask({ ...me, type: 'group_list' })).group_list[0].unreadMsgCount).toBe(0)
  line.close()
})

const addresses = Object.values(networkInterfaces()).flatMap(found => found ?? [])
/**
 * Undefined on a machine without an outward IPv4 address, and then the last test is skipped.
 */
const outward = addresses.find(({ internal, family }) => !internal && family === 'IPv4')?.address

/** Sends an empty control command and returns the HTTP status. */
async function steer(headers = {}, host = '127.0.0.1', url = demo.url) {
  // The default `url` is read at each call, when `demo` has been set.
  const { port } = new URL(url)
  const asking = request({ host, port, path: '/demo/control', method: 'POST', headers }).end('{}')
  const [response] = await once(asking, 'response')
  return response.resume().statusCode
}

it("takes commands from this machine's programs, whatever localhost stands for", async () => {
  for (const { address } of addresses.filter(({ internal }) => internal))
    expect(await steer({}, address), address).toBe(200)
  // The URL names localhost, which may lead to an IPv4 or an IPv6 address.
  expect((await fetch(demo.url + '/demo/control', { method: 'POST', body: '{}' })).ok).toBe(true)
})

// Each row adds a single header to a command that the test above sees accepted, so that header
// alone must cause the refusal.
it.each([
  { origin: 'https://example.com' },
  { origin: 'null' },
  { 'sec-fetch-site': 'same-origin' },
  { host: 'localhost.example.com' },
  { 'x-forwarded-for': '192.0.2.1' },
])('takes no command that comes with %o', async headers => {
  expect(await steer(headers)).toBe(403)
})

it.runIf(outward)('is open to the network only when told so, and never for commands', async () => {
  // The shared server listens on the loopback address only, so the connection itself fails. The
  // second one accepts it and answers 403, even though the host header says localhost.
  await expect(steer({}, outward)).rejects.toThrow('ECONNREFUSED')
  const open = await startDemo({ host: '0.0.0.0' })
  onTestFinished(open.close)
  expect(await steer({ host: 'localhost' }, outward, open.url)).toBe(403)
})
