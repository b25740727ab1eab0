/*
 * Runs posts through publishing, payment, review, the life of a task and refunds, by sending
 * requests as different people and reading both the answers and the stored records. Each test gets
 * a fresh operator, whose clock the test moves by waiting. Work that has fallen due shows its
 * effect by the next request, so the steps of a test depend on their order. A `status` of 1 in an
 * answer means success and 0 a refusal.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { changes } from '../campus-balance/records'
import { pay } from '../payment/records'
import { draw } from '../pictures'
import { command } from '../protocol/control'
import { signIn, users } from '../users/records'
import { longId } from './post'
import { posts } from './records'
import { types } from './types'

let demo: ReturnType<typeof callOperator>
beforeEach(() => {
  demo = callOperator()
})

/**
 * Positions in the list of users, so they depend on its order.
 */
const [ME, HELPER, BARRED, NEWCOMER] = [0, 1, 2, 3]
const people = (who: number) => signIn(demo.operator, users(demo.operator)[who])

const paths = { social: '/social_info', campus: '/campusInfo' }
const ask = (who: number, path: string, fields = {}) => demo.ask(path, fields, people(who))

/**
 * Items that need a value of a certain shape; the others get the `says` text.
 */
const said: Record<string, unknown> = {
  image: [],
  connect_input: { value: '13900007199', phone_is_wx_num: true },
}

/** Publishes a post with every item of its form filled in. */
function publish(who: number, id: number, { says = '自行车', ...fields } = {} as Sent) {
  const type = types.find(type => type.id === id)!
  // Ids follow the rule of `check`: the type's id times 100 plus the position, so the items of
  // type 12 start at 1200.
  const contents = type.items.map(([, form_name], at) => ({
    form_id: id * 100 + at,
    form_name,
    value: said[form_name] ?? says,
  }))
  const own = { type_id: id, contents: JSON.stringify(contents), ...fields }
  return ask(who, `${paths[type.board]}/add`, own)
}
type Sent = { says?: string } & Record<string, string | number>

const stored = (id: number) => posts(demo.operator).find(post => post.id === id)!
/**
 * Sends a total of 0.01 that differs from the real price, which the bill must take from the post.
 */
const paid = (kind: string, id: number) =>
  pay(demo.operator, { kind, orderInfo: { id, total: '0.01' } }, 'messenger')
/**
 * A number moves the clock on by so many seconds, a string sets it to a moment.
 */
const wait = (clock: number | string) => command(demo.operator, { clock })

it.each([
  ['nothing', 12, {}, '0.00'],
  ['a place on top', 12, { top_day: 3 }, '2.00'],
  ['a month, and a week on top', 11, { publish_day: 30, top_day: 7 }, '21.00'],
  ['the reward', 32, { reward_money: '6.5' }, '6.50'],
  ['the reward and a day on top', 35, { reward_money: '40', top_day: 1 }, '41.00'],
])('charges %s', async (_, type, fields, total_fee) => {
  // The small `total_fee` sent along must not influence the price that comes back.
  const sent = { total_fee: '0.01', ...fields }
  expect((await publish(ME, type, sent)).data).toMatchObject({ total_fee })
})

it.each([
  ['a form with an empty item', 12, { says: '' }],
  ['an unknown number of days', 11, { publish_day: 365 }],
  ['a reward of nothing', 31, { reward_money: '0' }],
  ['a reward below nothing', 31, { reward_money: '-5' }],
  ['a reward with half a cent', 31, { reward_money: '5.555' }],
])('refuses %s', async (_, type, fields) => {
  // A refusal must come before the post is stored, so the count stays the same.
  const before = posts(demo.operator).length
  expect((await publish(ME, type, fields)).status).toBe(0)
  expect(posts(demo.operator)).toHaveLength(before)
})

it('bars somebody from the campus board only', async () => {
  expect(await publish(BARRED, 33)).toMatchObject({
    status: 0,
    msg: expect.stringContaining('拉黑'),
  })
  expect((await publish(BARRED, 12)).status).toBe(1)
})

it.each([
  ['social', 12, 30],
  ['campus', 33, 15],
] as const)('reviews what is published on the %s board', async (board, type, refused) => {
  const good = (await publish(ME, type)).data.id
  // The reviewers refuse a text with 测试 in it, so this one ends at 30 or 15, depending on the
  // board.
  const bad = (await publish(ME, type, { says: '测试' })).data.id
  const newest = async () => (await ask(NEWCOMER, `${paths[board]}/all`, { type_id: type })).data
  const listed = async () => (await newest()).some(({ id }: { id: number }) => id === good)
  expect(await listed()).toBe(false)
  // Review takes 20 seconds, so 30 is enough for both posts.
  wait(30)
  expect(await listed()).toBe(true)
  expect([good, bad].map(id => stored(id).status)).toEqual([20, refused])
})

it.each([
  [20, '刚刚'],
  [130, '2分钟前'],
  [7_300, '2小时前'],
  [3 * 86_400 + 1, '3天前'],
  [8 * 86_400, '2030-05-01'],
])('says after %i seconds that a post is from %s', async (seconds, created_at) => {
  // A fixed start makes the date in the last case predictable: eight days later the answer is the
  // day itself.
  wait('2030-05-01T12:00:00')
  const { id } = (await publish(ME, 12)).data
  wait(seconds)
  const { data } = await ask(ME, '/social_info/detail', { long_id: longId({ id }) })
  expect(data).toMatchObject({ created_at })
})

/** A task that has been paid and approved. */
async function openTask() {
  // The reward of 8.88 yuan makes the price 888 cents, so the post stays at status 0 until `paid`
  // is called.
  const { id } = (await publish(ME, 31, { reward_money: '8.88' })).data
  expect(paid('campus-info', id)).toMatchObject({ ok: true, amount: 8.88 })
  // The first payment has moved the post from status 0 to 10, so nothing is left to bill.
  expect(paid('campus-info', id).ok).toBe(false)
  wait(30)
  return id as number
}

const act = async (who: number, action: string, _id: number, more = {}) =>
  (await ask(who, `/campusInfo/task${action}`, { _id, ...more })).status

it('gives a task to the first who may take it, and pays them once', async () => {
  const id = await openTask()
  expect(await act(ME, 'Take', id)).toBe(0)
  expect((await ask(NEWCOMER, '/campusInfo/taskTake', { _id: id })).msg).toContain('用户未认证')
  expect(await act(HELPER, 'Take', id)).toBe(1)
  expect(await act(HELPER, 'Take', id)).toBe(0)

  // The publisher can confirm only after the taker has reported the task done, which sets 25.
  expect(await act(ME, 'Complete', id)).toBe(0)
  expect(await act(HELPER, 'Complete', id)).toBe(1)
  // Cents booked for the helper, whose uid is 20002.
  const rewards = () =>
    changes(demo.operator).flatMap(({ uid, amount }) => (uid === 20_002 ? amount : []))
  expect(rewards()).toEqual([])
  expect(await act(ME, 'Complete', id)).toBe(1)
  expect(await act(ME, 'Complete', id)).toBe(0)
  expect(rewards()).toEqual([888])
})

// A granted refund ends the task at 102 after another 15 seconds; a denied one leaves it taken, at
// 20.
it.each([
  ['Accept', 102],
  ['Denied', 20],
])('lets only the taker answer a refund: %s', async (answer, end) => {
  const id = await openTask()
  await act(HELPER, 'Take', id)
  // A running task needs a reason before its refund can be asked for.
  expect(await act(ME, 'Cancel', id)).toBe(0)
  expect(await act(ME, 'Cancel', id, { cancel_remark: '不用了' })).toBe(1)
  const taken = async () => (await ask(HELPER, '/campusInfo/myTakeList')).data[0]
  const { refund_id } = await taken()
  expect(await act(ME, `Refund${answer}`, refund_id)).toBe(0)
  expect(await act(HELPER, `Refund${answer}`, refund_id)).toBe(1)
  wait(60)
  expect(await taken()).toMatchObject({ id, task_status: end })
})

it('a fellow student does what they have taken, though asked for the money meanwhile', async () => {
  const id = await openTask()
  /** What is due happens before the next request. */
  const pass = async (...times: number[]) => {
    for (const seconds of times) {
      wait(seconds)
      await ask(ME, '/campusInfo/index')
    }
  }
  // The review runs at second 30 and the task is taken at 210, to be done at 270. That leaves it
  // unfinished when the refund is asked for at 260.
  await pass(0, 180, 50)
  expect(await act(ME, 'Cancel', id, { cancel_remark: '不想要了' })).toBe(1)
  // At 272 the work falls due, but the open refund blocks it. At 287 the refund is refused,
  // because the reason contains 不想, and the work starts again for 60 seconds, ending at 347.
  await pass(12, 15, 60)
  expect(stored(id)).toMatchObject({ refund_status: 12, task_status: 25 })
})

it('draws every photo of the seeded posts', () => {
  const photos = posts(demo.operator).flatMap(({ contents }) =>
    contents.flatMap(({ form_name, value }) => (form_name === 'image' && value ? value : [])),
  )
  // Keeps the test from passing on an empty list.
  expect(photos.length).toBeGreaterThan(100)
  for (const photo of new Set(photos))
    expect(() => draw(String(photo)), String(photo)).not.toThrow()
})
