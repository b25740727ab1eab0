// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { systemService } from '@/settings'
import type { Board } from './board'
import { campus } from './campus'
import { convenience } from './convenience'
import { answerKey, missingItem, startDraft, written } from './form'
import { readPost } from './read-post'
import type { PostType } from './records'

/**
 * The options mix both kinds of line break, since optionsOf has to split on either. A fee item
 * must be named reward_money, because only under that name does it repeat its sum beside the
 * contents.
 */
const item = (type: string, more = {}) => ({
  id: 7,
  label_name: '项目',
  field: '电梯\r\n空调\n可养宠物',
  assembly: { type, form_name: type === 'fee_input' ? 'reward_money' : type },
  ...more,
})

const typeWith = (...forms: PostType['forms'] & object): PostType => ({ id: 5, name: '', forms })

/**
 * The form_id is text while the item's id is the number 7, so these tests also need startDraft to
 * match the two loosely.
 */
const earlierPost = (key: string, value: unknown, more = {}) =>
  readPost({ contents: [{ form_id: '7', key, value }], ...more })

/**
 * Goes the whole way of a form that is opened and sent without a change: startDraft makes the
 * answers, written turns them into fields. The contents are parsed again so that tests compare
 * values and not JSON text.
 */
async function sent(board: Board, type: PostType, earlier?: ReturnType<typeof readPost>) {
  const fields = await written(board, type, '5', startDraft(board, type, { earlier }))
  return { ...fields, contents: JSON.parse(fields.contents) }
}

const blank = { value: '', phone_is_wx_num: false }
const phone = { value: '13900007100', phone_is_wx_num: true }

// The columns are the kind, the earlier value, what is sent again and what is sent without an
// earlier post. In the checkbox row 泳池 is dropped because the type doesn't offer it, and the rest
// follow the type's order, not the earlier one. A date range starts empty whatever the post said,
// and the unknown hologram sends nothing.
it.each([
  ['input', '租/"房"', '租房', ''],
  ['textarea', 'a\\b', 'ab', ''],
  ['connect_input', JSON.stringify(phone), phone, blank],
  ['connect_input', '{"value"', blank, blank],
  ['checkbox', '可养宠物,电梯,泳池', '电梯,可养宠物', ''],
  ['radio', '空调', '空调', ''],
  ['radio', '泳池', '', ''],
  ['image', '["/a.jpg","/b.png@!png"]', ['/a.jpg@!large', '/b.png@!png'], ''],
  ['image', `["${systemService.fileHost}/c.jpg"]`, ['/c.jpg@!large'], ''],
  ['image', 'broken', '', ''],
  ['date_range', '2026-12-01 - 2026-12-02', '', ''],
  ['fee_input', '5.5', '5.5', ''],
  ['separate', 'x', '', ''],
  ['hologram', 'x', '', ''],
])('sends again what an earlier post says in a %s: %s', async (kind, value, again, fresh) => {
  const type = typeWith(item(kind))
  const entry = { form_id: 7, form_name: type.forms![0].assembly.form_name }
  const post = earlierPost(entry.form_name, value)
  expect((await sent(convenience, type, post)).contents).toEqual([{ ...entry, value: again }])
  expect((await sent(convenience, type)).contents).toEqual([{ ...entry, value: fresh }])
})

// True means that the item still counts as missing. A contact needs its value and not just the
// flag, one end of a date range is enough, and a fee is judged by what was typed, so a sum of 3
// doesn't fill it. Kinds that take no answer can never hold up the form.
it.each([
  ['input', '', true],
  ['connect_input', { value: '', phone_is_wx_num: true }, true],
  ['checkbox', [], true],
  ['image', [], true],
  ['image', [{ shown: 'blob:1' }], false],
  ['date_range', { start: '', end: '2026-12-02' }, false],
  ['fee_input', { typed: '', sum: 3 }, true],
  ['separate', '', false],
  ['hologram', '', false],
])('a required %s with %j is missing: %s', (kind, answer, isMissing) => {
  const type = typeWith(item(kind, { is_required: '1' }))
  const draft = startDraft(convenience, type, {})
  // Replaces the starting answer under the key '7:' plus the kind, the same one that missingItem
  // looks up.
  draft.answers[answerKey(type.forms![0])] = answer
  expect(Boolean(missingItem(type, draft))).toBe(isMissing)
})

it('gives each board the fields that it knows, from an earlier post or not', async () => {
  const type = {
    ...typeWith(item('fee_input')),
    is_anonymous: 1,
    tags_text: ['自提'],
    tags_array: ['自提', '加急'],
    publish_fee: [{ day: 7, fee: '2.00' }],
    top_fee: [{ day: 1, fee: '3.00' }],
  }
  // 加急 stands in tags_array alone. The campus board offers it and keeps it; the convenience board
  // offers 自提 and starts with no tag marked.
  const more = { tags: ['加急'], user_name: '树洞', reward_money: '5.00' }
  const post = earlierPost('reward_money', '5', more)
  // With no draft kept, publish_day is the first one offered, 7, while top_day stays 0 although a
  // day is on offer.
  const common = { top_day: 0, publish_day: 7, type_id: '5', is_anonymous: 1, longId: '' }
  const times = { start_time: '', end_time: '' }
  const { contents: _, ...toTown } = await sent(convenience, type, post)
  const { contents: _1, ...toCampus } = await sent(campus, type, post)
  expect(toTown).toEqual({ ...common, tags: [], user_name: '树洞' })
  // The reward is '5.00' from the post itself, not the '5' of its entry.
  expect(toCampus).toEqual({ ...common, ...times, ...more })
  expect(await sent(campus, type)).toMatchObject({ tags: [], user_name: '', reward_money: '' })
  // An earlier post without an amount gives 0, whereas no earlier post gives an empty text.
  expect(await sent(campus, type, readPost({}))).toMatchObject({ reward_money: 0 })
})

it('takes from a kept draft only what the type still offers', () => {
  const type = {
    ...typeWith(item('input')),
    tags_text: ['自提'],
    tags_array: [],
    publish_fee: [{ day: 30, fee: '6.00' }],
  }
  // There is no item 8, 加急 isn't among the tags, 7 days are no longer sold and the type has no
  // top_fee. So that answer and tag go, publish_day falls back to the first offer, 30, and top_day
  // to 0.
  const kept = {
    ...{ answers: { '7:input': '书架', '8:input': '旧' }, tags: ['自提', '加急'] },
    ...{ user_name: '我', publish_day: 7, top_day: 1 },
  }
  expect(startDraft(convenience, type, { kept })).toMatchObject({
    ...{ answers: { '7:input': '书架' }, tags: ['自提'], user_name: '我' },
    ...{ publish_day: 30, top_day: 0 },
  })
})
