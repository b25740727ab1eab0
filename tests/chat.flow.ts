/*
 * Talks in a chat as a customer and compares the rows on the screen with what the demo operator
 * has in its records. Text, pictures and recordings are sent, while the line breaks, frames get
 * lost or the login runs out. `open` assigns the shared `app` that the helpers read; `tapLine`
 * then puts the test between page and server, so it can hold back, pass on or invent frames. What
 * counts in the end is mostly that each message arrives once and in order.
 */
import type { WebSocketRoute } from 'playwright-core'
import { expect, it } from 'vitest'
import { allGroups } from '../demo/chat/records'
import * as demo from '../demo/chat/socket'
import { onAnyServer } from './any-server'
import { openScreen, type App, type Visit } from './app'

let app: App

/** The chat about a past order, with a whole lunch of messages, and one with only a few. */
const long = 7002
const short = 7003

const screenOf = (group: number) => `/pagesChat/online-chat/online-chat?group_id=${group}`
const rows = () => app.top('.chat-row')
const row = (text: string | RegExp) => rows().filter({ hasText: text })
const picture = Buffer.from(
  '<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="500"><rect width="1000" height="500" fill="#f60"/></svg>',
)

/**
 * Waits for a first row, so it suits only chats that have messages. The test with group 99 opens
 * its screen directly.
 */
async function open(group: number, visit: Visit = {}) {
  app = await openScreen(screenOf(group), { signedIn: true, ...visit })
  await rows().first().waitFor()
}

const field = () => app.top('footer textarea')

async function say(text: string) {
  await field().fill(text)
  await app.press('发送')
}

/**
 * The group must be in the demo's records; the `!` hides an undefined result if it is not.
 */
const groupOf = (group: number) => allGroups(app.operator).find(({ id }) => id === group)!

/** The contents that the operator has from the customer. */
const received = (group: number) =>
  groupOf(group)
    .messages.filter(({ uuid }) => uuid)
    .map(({ content }) => content)

/** From the next reload on, the chat's line runs through the test. */
async function tapLine() {
  // The tests change this object while the line is in use. The handler below reads it for each
  // frame, so a change applies from the next frame on, and `last` is replaced with each new
  // connection.
  const line = {
    last: undefined as WebSocketRoute | undefined,
    /** The type of the frames that don't reach the customer. */
    swallowed: '',
    kept: [] as (string | Buffer)[],
    cut: () => line.last!.close(),
    // Sends straight to the page as if it came from the server, without passing the filter. A
    // frame may bring its own `code`.
    hear: (frame: object) => line.last!.send(JSON.stringify({ code: 1, ...frame })),
  }
  // Catches only sockets that are opened after this call, hence the reload below.
  await app.page.routeWebSocket(/\/chat$/, phone => {
    const server = phone.connectToServer()
    // With this handler the server's frames no longer reach the page by themselves and have to be
    // passed on. The page's own frames still go to the server.
    server.onMessage(frame => {
      // Looks into the raw text, so it depends on JSON written without spaces around the colon.
      const isSwallowed = line.swallowed && String(frame).includes(`"type":"${line.swallowed}"`)
      if (isSwallowed) line.kept.push(frame)
      else phone.send(frame)
    })
    line.last = phone
  })
  await app.page.reload()
  await rows().first().waitFor()
  return line
}

/**
 * Leaves the mouse button down; the test must release it. The text shows that recording has begun.
 */
const press = async () => {
  const area = await app.top('.press-to-talk').boundingBox()
  await app.page.mouse.move(area!.x + 50, area!.y + 10)
  await app.page.mouse.down()
  await app.sees('松开 结束')
}

onAnyServer('talks by text, picture and voice, and gets live answers', async () => {
  await open(long)
  await say('谢谢')
  await row('不客气').waitFor()
  await say('<img src=x onerror="fault()"><b>两份</b>')
  // Markup in a message is rendered, so the words must be inside a real `b` element. The
  // unfinished tag sent next has to appear as plain text.
  await row('两份').last().locator('b').waitFor()
  await say('1<b')
  await row('1<b').waitFor()

  // Starts waiting before the click, since the event could otherwise be missed.
  const chosen = app.page.waitForEvent('filechooser')
  await app.press('更多')
  await app.tap('相册')
  await app.answer('继续')
  await (await chosen).setFiles({ name: 'a.svg', mimeType: 'image/svg+xml', buffer: picture })
  const sent = app.top('.isMine .picture img').last()
  await sent.waitFor()
  expect(await sent.evaluate((image: HTMLImageElement) => image.width)).toBe(175)

  const asked: string[] = []
  // Collects requests from here on: switching to voice must cause none.
  app.page.on('request', request => asked.push(request.url()))
  await app.top('footer').getByLabel('语音').click()
  expect(asked).toEqual([])
  await press()
  // Holds the button for just over a second, so the clip's length reads `00:0` and one more digit.
  await app.linger(1100)
  await app.page.mouse.up()
  const clip = row(/00:0\d/).getByLabel('播放语音')
  await clip.click()
  await app.top('.isPlaying').waitFor()
  await app.top('.isPlaying').waitFor({ state: 'detached' })
  // The slash matters: a clip's own address ends in `.mp3` and is not counted. What is counted
  // came after the switch to voice, and once.
  expect(asked.filter(url => url.includes('/mp3'))).toHaveLength(1)

  expect(received(long).slice(-2)).toEqual([
    expect.objectContaining({ url: expect.stringContaining('/chat/media/') }),
    {
      url: expect.stringMatching(/\/chat\/media\/.*\.mp3$/),
      length: expect.stringMatching(/^00:0\d$/),
    },
  ])
})

it('drops a recording that is given up, and one that is left', async () => {
  await open(short)
  await app.top('footer').getByLabel('语音').click()
  await press()
  await app.page.mouse.move(100, 400)
  await app.sees('松开手指 取消发送')
  await app.page.mouse.up()

  // The second recording is interrupted by leaving the screen with the button still down; it is
  // released on another page.
  await press()
  await app.go('/pages/user/set')
  await app.top('.settings').waitFor()
  await app.page.mouse.up()
  await app.page.goBack()
  await app.sees('按住 说话')
  await app.settled()
  await app.top('footer').getByLabel('键盘').click()
  // A message sent afterwards makes the check conclusive: a recording that had been sent would
  // stand before it in the operator's list.
  await say('在吗')
  await expect.poll(() => received(short)).toEqual(['在吗'])
})

it('asks again for a microphone that was refused, and goes on without', async () => {
  await open(short)
  await app.page.addInitScript(() => {
    // The browser may have allowed the microphone at the first visit.
    navigator.permissions.query = async () => ({ state: 'denied' }) as PermissionStatus
    navigator.mediaDevices.getUserMedia = async () => {
      throw new DOMException('', 'NotAllowedError')
    }
  })
  // The script above runs only in documents loaded after it was added.
  await app.page.reload()
  await app.confirm('是否重新授权录音功能', '取消')
  await app.top('footer').getByLabel('语音').click()
  await press()
  await app.page.mouse.up()
  await app.sees('没有录到声音')
})

it('tells why a picture could not be sent', async () => {
  const path = '/chat/api/common/upload'
  // The upload is refused with a reason, which the customer has to see, and no message may go out.
  await open(short, { control: { force: { path, reply: { code: 0, msg: '图片太大' } } } })
  const chosen = app.page.waitForEvent('filechooser')
  await app.press('更多')
  await app.tap('相册')
  await app.answer('继续')
  await (await chosen).setFiles({ name: 'a.svg', mimeType: 'image/svg+xml', buffer: picture })
  await app.confirm('图片太大')
  expect(received(short)).toEqual([])
})

it('loses and doubles nothing, however often the line breaks', async () => {
  await open(short)
  const line = await tapLine()

  // The operator has this message, but its word is lost.
  line.swallowed = 'say'
  await say('第一句')
  await expect.poll(() => received(short)).toEqual(['第一句'])
  line.cut()
  // The server's word on the message was swallowed, so after the cut its row still counts as
  // unconfirmed, although the operator has it.
  await expect.poll(() => row('第一句').getByRole('status').count()).toBe(1)

  // Until the history has come, nobody knows whether the first one has arrived.
  Object.assign(line, { swallowed: 'group', kept: [] })
  await say('第二句')
  // The history is now held in `kept`, so the second and third messages are written while the fate
  // of the first is unknown.
  await expect.poll(() => line.kept.length).toBe(1)
  await say('第三句')
  line.swallowed = ''
  // Passes the held history on by hand. From it the page can see that the first message has
  // arrived, and it may send only the other two, in their order.
  line.last!.send(line.kept[0])
  await expect.poll(() => received(short)).toEqual(['第一句', '第二句', '第三句'])

  for (const text of ['第四句', '第五句']) {
    line.cut()
    await say(text)
    await expect.poll(() => received(short).at(-1)).toBe(text)
  }
  await expect.poll(() => app.top('.chat-row [role=status]').count()).toBe(0)
  const texts = await rows().filter({ hasText: /第.句/ }).allInnerTexts()
  // The screen and the operator's list must agree exactly, which rules out lost, doubled and
  // swapped messages alike.
  expect(texts).toEqual(['第一句', '第二句', '第三句', '第四句', '第五句'])
  expect(received(short)).toEqual(texts)
})

it('tells once that the login to the chat has run out, and gets a new one for the next message', async () => {
  await open(short)
  const line = await tapLine()
  // The new secret makes the present login invalid, which shows only when the cut forces a new
  // connection.
  await app.control({ set: { 'chat.secret': 'new' } })
  line.cut()
  await say('在吗')
  await app.confirm('聊天登录已失效')
  await app.noDialog()
  // This message brings a new login, and the one that failed before must go out ahead of it.
  await say('还在吗')
  await expect.poll(() => received(short)).toEqual(['在吗', '还在吗'])
})

it('sends after a reload what could not be sent before', async () => {
  await open(short)
  await app.page.routeWebSocket(/\/chat$/, line => line.close())
  await app.page.reload()
  await say('还在吗')
  await row('还在吗').getByRole('status').waitFor()
  // The route added last takes the socket, so this one replaces the closing one. After the reload
  // the message must go out without another press.
  await app.page.routeWebSocket(/\/chat$/, line => void line.connectToServer())
  await app.page.reload()
  await expect.poll(() => received(short)).toEqual(['还在吗'])
  await expect.poll(() => row('还在吗').getByRole('status').count()).toBe(0)
  expect(await row('还在吗').count()).toBe(1)
})

it('sends what was written without a line as soon as there is one, wherever the customer is', async () => {
  await open(short)
  await app.page.routeWebSocket(/\/chat$/, line => line.close())
  await app.page.reload()
  for (const text of ['放在门口', '不用按门铃']) await say(text)
  // There is no reload this time: the page has to connect again by itself and send both messages
  // while another screen is open.
  await app.page.routeWebSocket(/\/chat$/, line => void line.connectToServer())
  await app.go('/pages/user/chat-list/chat-list')
  await expect.poll(() => received(short)).toEqual(['放在门口', '不用按门铃'])
  await app.page.goBack()
  await expect.poll(() => app.top('.chat-row [role=status]').count()).toBe(0)
  expect(await row(/放在门口|不用按门铃/).count()).toBe(2)
})

it('says of a message that nobody takes that it has not arrived', async () => {
  // With its own clock the test can let 16 seconds pass at once, and see that the row says 发送中
  // until then.
  app = await openScreen(screenOf(99), { signedIn: true, ownClock: true })
  await say('在吗')
  await row('在吗').getByRole('status', { name: '发送中' }).waitFor()
  await app.page.clock.runFor(16_000)
  await row('未送达').waitFor()
})

it('scrolls back without a jump, also after the line has broken meanwhile', async () => {
  await open(long)
  const line = await tapLine()
  const older = app.top('.older button')
  await older.scrollIntoViewIfNeeded()
  // The reply with the older messages gets lost and then the line is cut, so the button has to
  // come back from 加载中.
  line.swallowed = 'group'
  await older.click()
  await app.sees('加载中...')
  line.cut()
  await older.waitFor()
  // Drops the frame of the old connection, so that `kept[0]` is the history of the new one.
  line.kept = []
  await say('在吗')
  await expect.poll(() => line.kept.length).toBe(1)
  // Until that history is there, older messages can't be loaded, and the page has to say so.
  await older.click()
  await app.sees('正在连接')
  line.swallowed = ''
  line.last!.send(line.kept[0])
  await row('在的').waitFor()
  expect(received(long)).toEqual(['在吗'])

  await older.scrollIntoViewIfNeeded()
  // A handle stays with this very row. A locator would be looked up again and find the older row
  // that is put above it.
  const first = await rows().first().elementHandle()
  const at = async () => (await first!.boundingBox())!.y
  const [before, count] = [await at(), await rows().count()]
  await older.click()
  await expect.poll(() => rows().count()).toBeGreaterThan(count)
  expect(Math.abs((await at()) - before)).toBeLessThan(2)
})

it('has a field that grows with its text, up to four lines, and whose own key sends', async () => {
  await open(short)
  const height = async () => (await field().boundingBox())!.height
  // The empty field gives the height of one line, the unit for the ratios below.
  const line = await height()
  // The longest text would need more than four lines, and the field must stop there.
  for (const [text, lines] of [
    ['放在门口的鞋柜上', 1],
    ['放在门口的鞋柜上，不要按门铃', 2],
    ['放在门口的鞋柜上，'.repeat(9), 4],
  ] as const) {
    await field().fill(text)
    await expect.poll(async () => (await height()) / line).toBeCloseTo(lines)
  }
  await field().fill('谢谢')
  await field().press('Enter')
  await expect.poll(() => received(short)).toEqual(['谢谢'])
  expect([await field().inputValue(), await height()]).toEqual(['', line])
})

it('keeps what is half typed in each chat, until it is sent', async () => {
  await open(short)
  const typed = () => field().inputValue()
  await field().fill('放在门')
  await app.go(screenOf(long))
  await row('周日见').first().waitFor()
  expect(await typed()).toBe('')
  // Reloads in the other chat, so the draft has to be kept outside the page's memory and under its
  // own chat.
  await app.page.reload()
  await app.go(screenOf(short))
  await rows().first().waitFor()
  expect(await typed()).toBe('放在门')
  await app.press('发送')
  // A draft that has been sent must not return after a reload either.
  await app.page.reload()
  await row('放在门').waitFor()
  expect(await typed()).toBe('')
})

it('keeps two chats apart, and takes a repeated frame once', async () => {
  await open(short)
  const line = await tapLine()
  const count = await rows().count()
  line.cut()
  const group = groupOf(short)
  // Written into the operator's records right after the cut and just before the customer leaves,
  // so this chat has to get it from the history later.
  demo.say(app.operator, group, { content: '没听到的' }, group.staff()[0])
  await app.go(screenOf(long))
  await row('周日见').first().waitFor()

  // The group's id is a string here and a number in the frame for the other chat below; both must
  // be recognised.
  const data = { id: 1, uid: 9, messageType: 'text', content: '只说一次', group_id: String(short) }
  line.hear({ type: 'say', data })
  line.hear({ type: 'say', data })
  // The same message once more, now as part of a history, where it may not be added again either.
  line.hear({ type: 'group', data: { record: { list: [data], total: 1 } } })
  // A frame without data must not stop the ones after it.
  line.hear({ type: 'say', data: null })
  line.hear({ type: 'say', data: { ...data, id: 2, content: '到楼下了', group_id: long } })
  // This frame was sent last, so once it is shown the earlier ones have arrived too, and the count
  // of 0 below is meaningful.
  await row('到楼下了').waitFor()
  expect(await row('只说一次').count()).toBe(0)

  await app.page.goBack()
  await row('没听到的').waitFor()
  // Two more than at the start: the message that was missed, and the repeated one once.
  await expect.poll(() => rows().count()).toBe(count + 2)
  expect(await rows().last().innerText()).toContain('只说一次')
})
