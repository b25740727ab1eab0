/*
 * Exercises shop reviews through the routes, with a new operator each time. `ask` speaks for the
 * signed-in customer, while `demo.ask` without a third argument speaks for a visitor who has not
 * signed in; the privacy test rests on that difference.
 */
import { beforeEach, expect, it } from 'vitest'
import { callOperator } from '../caller'

let demo: ReturnType<typeof callOperator>
let ask: (path: string, fields: object) => ReturnType<typeof demo.ask>

beforeEach(async () => {
  demo = callOperator()
  const me = await demo.signIn()
  ask = (path, fields) => demo.ask(path, fields, me)
})

const scores = { match_score: 4, service_score: 5 }
const noodles = { ...scores, order_id: 870001, shop_id: 1001 }

// The fields spoil an otherwise valid review one rule at a time. The last two name the right shop
// for their order, since a wrong one would be refused before the rule in question.
it.each([
  [{ match_score: 6 }, '请打 1 到 5 分'],
  [{ images: '/uploads/made-up.png' }, '图片不存在'],
  [{ shop_id: 1002 }, '订单里没有这家店铺'],
  [{ order_id: 870009, shop_id: 1002 }, '订单完成后才能评价'],
  [{ order_id: 870010, shop_id: 1010 }, '已经评价过了'],
])('refuses a review with %j', async (fields, msg) => {
  expect(await ask('/evaluate_shop/create', { ...noodles, ...fields })).toMatchObject({ msg })
})

// After two days the first change succeeds and uses up the right to another; after four the three
// days are over, so both fail.
it.each([
  [2, [1, 0]],
  [4, [0, 0]],
])('takes one change within three days: after %i days', async (days, statuses) => {
  await ask('/evaluate_shop/create', noodles)
  // The reply maps the shop's id to the review's id, which a change needs.
  const { data } = await ask('/evaluate_shop/getOrderShops', { order_id: 870001 })
  demo.operator.ahead += days * 86_400
  const change = async () =>
    (await ask('/evaluate_shop/save', { ...scores, _id: data[1001] })).status
  expect([await change(), await change()]).toEqual(statuses)
})

it('lists what its customers wrote, the private ones for themselves alone', async () => {
  const comments = async (shop_id: number, as: typeof ask) => {
    // The limit keeps all reviews on one page; otherwise the count after publishing could not grow
    // by one.
    const { data } = await as('/evaluate_shop/all', { type: 'all', shop_id, limit: 200 })
    return data.map(({ comment }: { comment: string }) => comment)
  }
  const before = (await comments(1001, ask)).length
  await ask('/evaluate_shop/create', { ...noodles, comment: '面很筋道', anonymous: 1 })
  const after = await comments(1001, demo.ask)
  expect([after[0], after.length]).toEqual(['面很筋道', before + 1])

  const isPrivate = expect.stringContaining('牛油果比图片上少了些')
  // The customer wrote this seeded review, and it is marked for its author only.
  expect(await comments(1011, ask)).toContainEqual(isPrivate)
  expect(await comments(1011, demo.ask)).not.toContainEqual(isPrivate)
})

it.each(['all', 'image', 'score_5', 'score_1'])(
  'counts as many reviews as %s lists',
  async type => {
    const { data } = await ask('/evaluate_shop/getShopEvaluateInfo', { shop_id: 1001 })
    const found = await ask('/evaluate_shop/all', { type, shop_id: 1001, limit: 200 })
    // Without this, two empty results would pass as equal.
    expect(found.data.length).toBeGreaterThan(0)
    expect(data.count[type]).toBe(found.data.length)
  },
)
