/*
 * Plays the wheel as a signed-in customer and checks what each draw costs, what it brings and how
 * it is recorded. Chance is taken out by changing the weights before each draw.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { walletOf } from '../coupons/records'
import { addPoints, pointsOf } from '../points/records'
import { freeDrawsUsed, prizes } from './records'

/**
 * Records are read directly under this uid, so it must be the user that signIn logs in.
 */
const uid = 20001

async function open() {
  const demo = callOperator()
  const me = await demo.signIn()
  /** Draws when luck can only give one prize. */
  async function draw(name: string) {
    // A name that matches no prize would leave all weights at 0 and nothing to pick, so it must be
    // exact.
    for (const prize of prizes(demo.operator)) prize.weight = prize.name === name ? 1 : 0
    return demo.ask('/turntable/draw', {}, me)
  }
  const free = async () => (await demo.ask('/turntable/qualifies', {}, me)).data.total
  const mine = async (page = 1) => demo.ask('/turntable/myPrizes', { page }, me)
  return { ...demo, draw, free, mine }
}

it('gives free draws first, then takes points, and refuses who has too few', async () => {
  const { operator, draw, free } = await open()
  const points = () => pointsOf(operator, uid).balance
  // Adding the difference makes the balance exactly 9,000, enough for one draw at 5,000 but not
  // for two.
  addPoints(operator, uid, 9_000 - points(), '兑换')
  expect(await free()).toBe(3)
  for (let count = 0; count < 3; count++) await draw('')
  expect([await free(), points()]).toEqual([0, 9_000])

  await draw('')
  const { status, msg } = await draw('')
  expect([status, msg, points()]).toEqual([0, '云豆不足，下单可再得一次抽奖机会', 4_000])
})

it.each([
  ['5元外卖券', 'COUPON', 2, [1, 0]],
  ['3元跑腿券', 'COUPON', 2, [1, 0]],
  ['88云豆', 'BALANCE', 2, [0, 88_000]],
  ['晴雨两用伞', 'GOODS', 1, [0, 0]],
  ['', 'THANKS', 0, [0, 0]],
])('hands over "%s"', async (name, prize_type, status, gains) => {
  const { operator, draw, mine } = await open()
  const held = () => [walletOf(operator, uid).length, pointsOf(operator, uid).balance]
  const before = held()
  const { data } = await draw(name)
  expect(data).toMatchObject({ name, is_win: status ? 1 : 0, result: { status: 1 } })
  // The gains are coupons and thousandths of points. The draw is a free one, so no stake is mixed
  // into them.
  expect(held().map((count, index) => count - before[index])).toEqual(gains)
  expect((await mine()).data[0]).toMatchObject({ prize_type, status })
  expect(freeDrawsUsed(operator).get(uid)).toBe(1)
})
