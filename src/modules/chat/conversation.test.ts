import { expect, it } from 'vitest'
import {
  entries,
  opened,
  reachesBack,
  withMessage,
  withNewest,
  withOlder,
  withOwn,
  type Conversation,
  type Entry,
} from './conversation'

const me = 7
const said = (id: number | string, more: Partial<Entry> = {}) =>
  ({ id, uid: 1, date: id, messageType: 'text', content: '', ...more }) as Entry
const own = (uuid: string, date = 50) => said(uuid, { uuid, uid: me, date, isLoad: true })
/** The server's word that it has a message of one's own. */
const echo = (id: number, uuid: string) => said(id, { uuid, uid: String(me) })

const page = (ids: (number | Entry)[], total: number) => ({
  record: { list: ids.map(id => (typeof id === 'number' ? said(id) : id)), total },
  content: { type: 'takeout' },
  name: '周记卤味',
  user_nums: 3,
})
const shown = (chat: Conversation) =>
  entries(chat).map(({ id, isLoad }) => (isLoad ? `(${id})` : String(id)))

const start = withNewest(opened(), page([18, 19, 20], 5), me)

it('puts older pages in front, without what new messages have shifted onto them', () => {
  expect([start.title, start.older]).toEqual(['周记卤味(3)', 2])
  const later = withOlder(withMessage(start, said(21), me), page([17, 18], 6), me)
  expect([shown(later), later.older]).toEqual([['17', '18', '19', '20', '21'], 1])
  expect(withOlder(later, page([], 6), me).older).toBe(0)
})

it('replaces the waiting copy by its echo, and takes every message once', () => {
  let chat = withOwn(withOwn(start, own('a')), own('b'))
  chat = withMessage(chat, said(21), me)
  expect(shown(chat).slice(3)).toEqual(['21', '(a)', '(b)'])
  for (const message of [echo(22, 'a'), echo(22, 'a'), said(21), said(20)])
    chat = withMessage(chat, message, me)
  expect(shown(chat).slice(3)).toEqual(['21', '22', '(b)'])
  expect(shown(withMessage(chat, said(23, { uuid: 'b' }), me)).at(-2)).toBe('23')
})

it.each([
  ['the missed messages', [19, 20, 21, echo(22, 'a')], ['18', '19', '20', '21', '22', '(b)'], 2],
  ['a new start after a long gap', [31, echo(32, 'a')], ['31', '32', '(b)'], 13],
])('comes back from a broken connection with %s', (_, list, result, older) => {
  const chat = withOwn(withOwn(start, own('a')), own('b'))
  const total = older === 2 ? 7 : 15
  const back = withNewest(chat, page(list, total), me)
  expect([shown(back), back.older, back.page]).toEqual([result, older, 1])
})

it('keeps what came before the first page, behind it', () => {
  const chat = withMessage(withOwn(opened(), own('a')), said(21), me)
  expect(shown(withNewest(chat, page([19, 20, 21], 9), me))).toEqual(['19', '20', '21', '(a)'])
  expect(shown(withNewest(chat, page([19, 20], 9), me))).toEqual(['19', '20', '21', '(a)'])
})

it('knows that a message never arrived only from messages before it', () => {
  const chat = withNewest(opened([own('a', 19), own('b', 17)]), page([18, 20], 9), me)
  expect(chat.fresh.map(copy => reachesBack(chat, copy))).toEqual([true, false])
  expect(reachesBack({ ...chat, older: 0 }, chat.fresh[1])).toBe(true)
})

it.each([[{}], [{ record: null, content: null }], [{ record: { list: {}, total: 'x' } }]])(
  'shows an empty chat for the page %j',
  odd => expect(shown(withNewest(opened(), odd, me))).toEqual([]),
)
