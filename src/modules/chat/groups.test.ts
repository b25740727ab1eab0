/*
 * Feeds frames as JSON text to the functions behind the list of groups and compares the rows or
 * preview text that come back. Nothing here needs a socket or a store, since each function works
 * only on its arguments.
 */
import { describe, expect, it } from 'vitest'
import { previewOf, readGroups, takeMessage } from './groups'
import type { ChatGroup } from './records'

const frame = (content: object) => JSON.stringify({ code: 1, ...content })
const group = (id: number, date?: unknown) => ({ id, lastLMsg: date ? { date } : {} })
const ids = (groups: ChatGroup[]) => groups.map(({ id }) => id)

describe('the list of groups', () => {
  // Dates compare as numbers, so '300' goes before 200. A group without a date counts as 0 and
  // stays at the end in the order sent.
  it.each<[string, unknown, number[]]>([
    ['newest first', [group(1, 100), group(2), group(3, '300'), group(4, 200)], [3, 4, 1, 2]],
    ['equal dates as sent', [group(1), group(2, 5), group(3), group(4, 5)], [2, 4, 1, 3]],
    ['what is no group', [null, 7, {}, { id: null }, group(1), { id: 2, lastLMsg: null }], [1, 2]],
    ['no list', { 1: group(1) }, []],
  ])('%s', (_, group_list, shown) => {
    expect(ids(readGroups(frame({ group_list })))).toEqual(shown)
  })

  // Both groups end up with date 300. Group 2 still leads, because takeMessage puts it in front
  // before a sort that keeps ties in order. Its text count '9' becomes the number 10.
  it('takes a new message: one more unread, and its group comes first', () => {
    const groups = readGroups(
      frame({ group_list: [group(1, 300), { ...group(2, 200), unreadMsgCount: '9' }] }),
    )
    const data = { group_id: '2', date: 300, content: '到了' }
    expect(takeMessage(groups, frame({ data }))).toEqual([
      { id: 2, unreadMsgCount: 10, lastLMsg: data },
      groups[0],
    ])
  })

  // The last frame is a valid message, but no group has id 8.
  it.each(['', 'null', '7', frame({}), frame({ data: null }), frame({ data: { group_id: 8 } })])(
    'stays as it is after %s',
    text => {
      const groups = readGroups(frame({ group_list: [group(1, 300), { id: 2, content: null }] }))
      expect(takeMessage(groups, text)).toEqual(groups)
    },
  )
})

const shop = { user_content: { type: 'shop', name: '面馆' } }
const text = { messageType: 'text', content: '<b>好</b> &amp;' }

// The buyer is shown as 我 whatever the name. Otherwise the name in user_content goes before
// username. Markup stays as plain characters.
it.each<[string, object | null]>([
  ['面馆:<b>好</b> &amp;', { ...shop, ...text }],
  ['我:语音消息', { user_content: { type: 'buyer', name: '小澜' }, messageType: 'voice' }],
  ['面馆:图片消息', { ...shop, messageType: 'img', content: { url: '' } }],
  ['小满:<b>好</b> &amp;', { username: '小满', ...text }],
  ['面馆:', { ...shop, messageType: 'text', content: null }],
  ['', {}],
  ['', null],
])('previews a last message as "%s"', (preview, lastLMsg) => {
  expect(previewOf({ id: 1, lastLMsg } as ChatGroup)).toBe(preview)
})
