/*
 * Checks how a chat merges history pages, live messages and the customer's own waiting copies. The
 * helpers build entries and pages, the functions under test return new conversations, and `shown`
 * turns the result into a short list to compare.
 */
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
/**
 * The id doubles as the date, so a higher number also means a later message.
 */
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
/**
 * Parentheses mark a copy that still waits for the server.
 */
const shown = (chat: Conversation) =>
  entries(chat).map(({ id, isLoad }) => (isLoad ? `(${id})` : String(id)))

const start = withNewest(opened(), page([18, 19, 20], 5), me)

it('puts older pages in front, without what new messages have shifted onto them', () => {
  expect([start.title, start.older]).toEqual(['周记卤味(3)', 2])
  // Message 21 has shifted 18 onto the older page, where it is dropped as known. Five of six are
  // then held, which leaves 1.
  const later = withOlder(withMessage(start, said(21), me), page([17, 18], 6), me)
  expect([shown(later), later.older]).toEqual([['17', '18', '19', '20', '21'], 1])
  expect(withOlder(later, page([], 6), me).older).toBe(0)
})

it('replaces the waiting copy by its echo, and takes every message once', () => {
  let chat = withOwn(withOwn(start, own('a')), own('b'))
  chat = withMessage(chat, said(21), me)
  expect(shown(chat).slice(3)).toEqual(['21', '(a)', '(b)'])
  // The first echo takes the place of copy a; the other three are known already and change
  // nothing.
  for (const message of [echo(22, 'a'), echo(22, 'a'), said(21), said(20)])
    chat = withMessage(chat, message, me)
  expect(shown(chat).slice(3)).toEqual(['21', '22', '(b)'])
  // It carries b's uuid but comes from member 1, so it is inserted before the waiting copy instead
  // of replacing it.
  expect(shown(withMessage(chat, said(23, { uuid: 'b' }), me)).at(-2)).toBe('23')
})

// A page that shares 20 with the chat is merged: 18 to 22 are five of 7, so 2 are older. Pages
// from 31 on share nothing, so they replace the history. The live 32 came early and doesn't count
// as a link.
it.each([
  ['the missed messages', [], page([19, 20, 21, echo(22, 'a')], 7), '18,19,20,21,22,(b)', 2],
  [
    'those missed before the first live one',
    [22, 23],
    page([20, 21, 22], 8),
    '18,19,20,21,22,23,(a),(b)',
    2,
  ],
  ['a new start after a long gap', [], page([31, echo(32, 'a')], 15), '31,32,(b)', 13],
  ['a new start also after a live message', [32], page([31, 32], 15), '31,32,(a),(b)', 13],
])('comes back from a broken connection with %s', (_, live, newest, result, older) => {
  const early = live.map(id => said(id))
  const waiting = withOwn(withOwn(start, own('a')), own('b'))
  const chat = early.reduce((all, message) => withMessage(all, message, me), waiting)
  const back = withNewest(chat, newest, me, early)
  expect([shown(back).join(), back.older, back.page]).toEqual([result, older, 1])
})

// Message 21 ends up last whether or not the page already contains it.
it('keeps what came before the first page, behind it', () => {
  const early = [said(21)]
  const chat = withMessage(withOwn(opened(), own('a')), early[0], me)
  const after = (list: number[]) => shown(withNewest(chat, page(list, 9), me, early))
  expect(after([19, 20, 21])).toEqual(['19', '20', '21', '(a)'])
  expect(after([19, 20])).toEqual(['19', '20', '21', '(a)'])
})

// Message 18 is older than a, dated 19, but nothing shown is older than b, dated 17. With no older
// messages left on the server, absence is proof for b too.
it('knows that a message never arrived only from messages before it', () => {
  const chat = withNewest(opened([own('a', 19), own('b', 17)]), page([18, 20], 9), me)
  expect(chat.fresh.map(copy => reachesBack(chat, copy))).toEqual([true, false])
  expect(reachesBack({ ...chat, older: 0 }, chat.fresh[1])).toBe(true)
})

it.each([[{}], [{ record: null, content: null }], [{ record: { list: {}, total: 'x' } }]])(
  'shows an empty chat for the page %j',
  odd => expect(shown(withNewest(opened(), odd, me))).toEqual([]),
)
