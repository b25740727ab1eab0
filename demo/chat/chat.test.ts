/*
 * Tests the chat over real sockets and HTTP against one demo that the socket and media tests
 * share, so what one test writes is still there for the next. The socket tests therefore work on
 * different groups. Entering a chat is tested through signed requests to an operator of its own.
 */
import { once } from 'node:events'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { WebSocket } from 'ws'
import { callOperator } from '../caller'
import { startDemo } from '../start'
import { signIn as signInAs, userOf } from '../users/records'
import { fill, groupsOf } from './groups'
import { credentialsOf, type Message } from './records'

const ME = 20_001

let demo: Awaited<ReturnType<typeof startDemo>>
beforeAll(async () => {
  demo = await startDemo()
})
afterAll(() => demo.close())

/** A phone of 云小澜, on the line to the chat. */
async function phone() {
  const line = new WebSocket(`${demo.url.replace('http', 'ws')}/chat`)
  await once(line, 'open')
  // Hears only what arrives after it is called, since `once` starts listening then; a frame that
  // came earlier is lost.
  const next = async () => JSON.parse(String((await once(line, 'message'))[0]))
  const tell = (frame: object) => line.send(JSON.stringify(frame))
  // The reply can't slip past between the two calls, because no event is handled until this code
  // yields.
  const ask = (frame: object) => {
    tell(frame)
    return next()
  }
  // The credentials go first, and their reply is awaited, so the phone is signed in before a test
  // uses it.
  await ask(credentialsOf(demo.operator, ME))
  return { next, tell, ask }
}

const about = (id: number) => groupsOf(demo.operator, ME).find(({ content }) => content.id === id)!

it('pages a history from its end, oldest first within a page, and counts what is unread', async () => {
  const { ask, tell } = await phone()
  const group = about(870_001)
  // With 25 messages more there are at least three pages of 10, whatever the group held before.
  fill(demo.operator, group, 25)
  const total = group.messages.length
  const listed = async () =>
    (await ask({ type: 'group_list' })).group_list.find(({ id }: { id: number }) => id === group.id)
  expect((await listed()).unreadMsgCount).toBeGreaterThan(0)

  const pages: number[][] = []
  // The latest page, the one before it, the oldest, and one far past the end.
  for (const page of [1, 2, Math.ceil(total / 10), 99]) {
    const { record } = (await ask({ type: 'group', group_id: String(group.id), page })).data
    expect(record.total).toBe(total)
    // Ids become positions in the group's history. With 33 messages, page 1 would be 23 to 32,
    // page 2 13 to 22, page 4 0 to 2, and page 99 empty.
    pages.push(record.list.map(({ id }: Message) => group.messages.findIndex(m => m.id === id)))
  }
  const last = Array.from({ length: 20 }, (_, at) => total - 20 + at)
  expect(pages).toEqual([
    last.slice(10),
    last.slice(0, 10),
    Array.from({ length: total % 10 || 10 }, (_, at) => at),
    [],
  ])

  tell({ type: 'group_read', group_id: group.id })
  expect((await listed()).unreadMsgCount).toBe(0)
})

it("writes a message once, however often it is sent, and brings it to everybody's phone", async () => {
  const [mine, other] = [await phone(), await phone()]
  const group = about(870_302)
  const say = { type: 'say', group_id: group.id, messageType: 'text', content: '到哪了？' }
  // Listening has to start before the message is sent, or the other phone's copy could arrive
  // unheard while this one waits for its reply.
  const heard = other.next()
  const echo = { uuid: 'u1', uid: ME, content: '到哪了？', user_content: { type: 'buyer' } }
  expect((await mine.ask({ ...say, uuid: 'u1' })).data).toMatchObject(echo)
  expect((await heard).data).toMatchObject(echo)
  // Sent again under the same uuid, as after a lost reply, it is answered with the message again;
  // the count at the end shows that it was written once.
  expect((await mine.ask({ ...say, uuid: 'u1' })).data).toMatchObject(echo)

  // The next frame is the staff's answer: 哪 in the message picks the answer about the place, and
  // its wording for an order on its way is spoken by the rider.
  const answer = (await other.next()).data
  expect(answer).toMatchObject({ username: '周小满', content: '刚过槐荫街，再拐两个弯就到。' })
  expect((await fetch(answer.avatar)).ok).toBe(true)
  expect(group.messages.filter(({ uuid }) => uuid === 'u1')).toHaveLength(1)
})

it('opens an order’s chat once, for its buyer only', async () => {
  const { ask, signIn, operator } = callOperator()
  const me = await signIn()
  const enter = (order_id: number, kind = 'order', by = me) =>
    ask('/contact/enterChat', { order_id, kind, use_h5: 0 }, by)
  const { data } = await enter(870_002)
  // Entering again gives the same data, so no second group is opened.
  expect(await enter(870_002)).toMatchObject({ status: 1, data })
  expect(await enter(890_001, 'run')).toMatchObject({ status: 1 })
  // 870_002 is the id of an order, so it is refused when asked for as an errand.
  expect(await enter(870_002, 'run')).toMatchObject({ status: 0 })
  const person = { openid: 'o-else', nick_name: '别人', avatar_url: '', gender: 0 }
  // Somebody else, properly signed in, is still refused the buyer's chat.
  const other = signInAs(operator, userOf(operator, person))
  expect(await enter(870_002, 'order', other)).toMatchObject({ status: 0 })
})

describe('media', () => {
  const send = async (file?: File) => {
    // Without a file the form goes out empty, which is one of the cases refused below.
    const body = new FormData()
    if (file) body.append('file', file)
    const reply = await fetch(`${demo.url}/chat/api/common/upload`, { method: 'POST', body })
    return reply.json()
  }

  it('gives back a sound in parts, as phones ask for it', async () => {
    const { code, data } = await send(new File(['0123456789'], 'a.mp3', { type: 'audio/mpeg' }))
    expect(code).toBe(1)
    const part = async (range: string) => {
      const reply = await fetch(data.fullurl, { headers: range ? { range } : {} })
      expect(reply.headers.get('content-type')).toBe('audio/mpeg')
      return [reply.status, reply.headers.get('content-range'), await reply.text()]
    }
    // Without a range the whole sound comes with 200 and no content-range. Both ends of a range
    // count, so 2-4 is three bytes of the ten, and -3 means the last three, 7 to 9.
    expect(await part('')).toEqual([200, null, '0123456789'])
    expect(await part('bytes=0-')).toEqual([206, 'bytes 0-9/10', '0123456789'])
    expect(await part('bytes=2-4')).toEqual([206, 'bytes 2-4/10', '234'])
    expect(await part('bytes=-3')).toEqual([206, 'bytes 7-9/10', '789'])
  })

  it('takes nothing but pictures and sound', async () => {
    expect(await send()).toMatchObject({ code: 0, msg: '没有收到文件' })
    // Its type is neither image nor audio, so it is turned down by what it claims to be.
    expect(await send(new File(['<b>'], 'a.html', { type: 'text/html' }))).toMatchObject({
      code: 0,
    })
  })
})
