/*
 * Searches the archive of orders and errands by a range of days and follows its cards to other
 * screens and back. `open` fills the shared `app`, `pick` moves one end of the range, and `asked`
 * turns each search into a short line such as `1: 2026-03-20 2026-04-20`. The expected dates rest
 * on a current day of 2026-06-09.
 */
import { expect, it } from 'vitest'
import { openScreen, type App } from './app'
import { reviewShop } from './ordering'

let app: App

const path = '/pages/user/history-list'
const orders = '/customer2/getHistoryOrderList'
const errands = '/customer2/getHistoryRunList'
const cards = () => app.top('.order-card')

const open = async () => (app = await openScreen(path, { signedIn: true }))

/** Picks a month and a day of this year for the first or the last day. */
async function pick(button: 'first' | 'last', ...day: string[]) {
  // The argument doubles as the name of the locator's method, `first()` or `last()`.
  await app.top('.day-range button')[button]().click()
  const columns = app.top('[role=dialog] .van-picker-column').locator('visible=true')
  for (const [index, part] of day.entries()) {
    // `index + 1` skips the column of the year, so '03' goes to the second column and '20' to the
    // third.
    await columns
      .nth(index + 1)
      .getByText(part, { exact: true })
      .click()
  }
  await app.press('确定')
}

const asked = async (list: string) =>
  (await app.asked(list)).map(
    ({ page, created_at_start, created_at_end }) =>
      `${page}: ${created_at_start} ${created_at_end}`,
  )

it('searches at most 31 days, none of them to come', async () => {
  await open()
  await app.sees('没有更多了')
  // The range was today alone. Thirty-one days from March 20 end on April 20, so the last day is
  // pulled back to that.
  await pick('first', '03', '20')
  await app.shown('.day-range button').toBe('2026-03-20,2026-04-20')
  await pick('last', '04', '18')
  await app.shown('.day-range button').toBe('2026-03-20,2026-04-18')
  // Here 31 days would end on June 30, which is still to come, so the last day stops at June 9.
  await pick('first', '05', '30')
  await app.shown('.day-range button').toBe('2026-05-30,2026-06-09')
  await cards().first().waitFor()
  await app.pullDown()
  // One search on opening, one for each of three picks, and a repeat of the last for the pull.
  await expect
    .poll(() => asked(orders))
    .toEqual([
      '1: 2026-06-09 2026-06-09',
      '1: 2026-03-20 2026-04-20',
      '1: 2026-03-20 2026-04-18',
      '1: 2026-05-30 2026-06-09',
      '1: 2026-05-30 2026-06-09',
    ])
  expect((await app.asked(orders))[0]).toMatchObject({ type: 'all', limit: '10' })
})

it('leads from archived orders and errands to their own archived screens', async () => {
  await open()
  await pick('first', '05', '30')
  const follow = async (card: string, part: string, route: string) => {
    await cards().filter({ hasText: card }).getByText(part).click()
    await expect.poll(app.route).toBe(route)
    await app.page.goBack()
    await expect.poll(app.route).toBe(path)
  }
  const review = '/pages/orders/evaluate/'
  await follow('860001', '羊肉串', '/pages/user/history-detail-wm?id=860001')
  await follow('860001', '灯市夜烤', '/pages/shop/shop?shop_id=1006')
  await follow('860001', '评价晒单', `${review}shopList?from=history&id=860001&status=30`)
  // Repeats fall together in the set. Two different searches, the opening one and the picked one,
  // mean that the range outlived all three ways back.
  expect(new Set(await asked(orders)).size).toBe(2)

  await app.tap('跑腿历史订单')
  await follow('890007', '林国平', '/pages/user/history-detail-run?id=890007')
  await follow('890007', '查看评价', `${review}evaluate_rider?from=history&kind=1&id=890007`)
  // The errands take over the days picked for the orders.
  expect(new Set(await asked(errands))).toEqual(new Set(['1: 2026-05-30 2026-06-09']))
  await cards().getByText('已退款').first().waitFor()
})

it('keeps up with an order that is reviewed', async () => {
  await open()
  await pick('first', '05', '30')
  const barbecue = cards().filter({ hasText: '860001' })
  await reviewShop(app, barbecue)
  await barbecue.getByText('查看评价').waitFor()
})
