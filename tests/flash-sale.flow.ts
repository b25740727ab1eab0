/*
 * Walks through the flash sale list and two purchases from it in a real browser, comparing what
 * the screen shows with the requests that `asked` reports. Each flow opens an app or a customer of
 * its own, so none depends on what another has done. `control` shapes the server's side by forcing
 * replies and moving its clock, mostly before the step that is to notice it. Because the screen
 * reacts in its own time, checks are polled or come after a text that proves the new state has
 * arrived.
 */
import { expect, it } from 'vitest'
import { openScreen, openStarted } from './app'
import { customer } from './ordering'

const screen = '/pagesSeckill/seckill-list/seckill-list'
const paths = { period: '/seckill/processing', goods: '/seckill/goodList' }

it('keeps the slot when the category changes, and the category when the slot does', async () => {
  const app = await openScreen(screen)
  const slots = app.top('.slots button')
  const titles = () => app.top('.deal-card b').allInnerTexts()
  // Boils each request down to one string, so that `16:00 4 1` reads as slot 16:00, category 4,
  // page 1, and a missing or repeated request shows in the comparison.
  const asked = async () =>
    (await app.asked(paths.goods)).map(({ hour, cate_id, page }) => `${hour} ${cate_id} ${page}`)
  await app.sees('芝士热狗')
  expect(await slots.allInnerTexts()).toEqual([
    '14:00\n正在疯抢',
    '16:00\n即将开始',
    '18:00\n即将开始',
    '20:00\n即将开始',
    '10:00\n明日场次',
    '12:00\n已过期',
  ])

  await app.press('16:00')
  await app.sees('虾饺皇')
  expect(await titles()).not.toContain('芝士热狗')
  await app.press('全部分类')
  await app.top('.all').getByText('早餐').click()
  await app.top('.all').waitFor({ state: 'detached' })
  await expect.poll(titles).toEqual(['虾饺皇'])
  const before = await asked()
  // Opening, choosing a slot and choosing a category cost one request each. The category stays 0
  // until one is chosen, and the slot is still 16:00 when category 4 comes in.
  expect(before).toEqual(['14:00 0 1', '16:00 0 1', '16:00 4 1'])

  // This slot and the category after it are chosen already. Pressing them again must ask for
  // nothing, so only `12:00 4 1` may follow the three earlier requests.
  await app.press('16:00')
  await app.top('.category-bar').getByText('早餐').click()
  await app.press('12:00')
  await expect.poll(titles).toEqual(['虾饺皇'])
  expect(await asked()).toEqual([...before, '12:00 4 1'])
})

it('loads on at the bottom, also after the server has refused a page', async () => {
  const app = await openScreen(screen)
  const cards = app.top('.deal-card')
  await expect.poll(() => cards.count()).toBe(10)
  // Two requests for goods are refused and later ones get their ordinary reply, so the tap on the
  // retry line can reach the end of the list.
  await app.control({
    force: { path: paths.goods, reply: { status: 0, msg: '稍后再来' }, times: 2 },
  })
  await app.toEnd()
  await app.confirm('稍后再来')
  await app.tap('没有加载出来，点击重试')
  await app.sees('没有更多了')

  await app.press('16:00')
  await app.sees('虾饺皇')
  await app.toEnd()
  await expect.poll(() => cards.count()).toBe(11)
})

it('shows the chosen slot in the second place, and its first goods', async () => {
  const app = await openScreen(screen)
  await app.sees('芝士热狗')
  // Scrolled down first, so that the last check means something: the first card of the new slot
  // has to lie below the rails again, not somewhere above them.
  await app.top('.page').evaluate(page => page.scrollTo(0, 700))
  await app.press('18:00')
  const box = async (part: string) => (await app.top(part).first().boundingBox())!
  const slot = async () => Math.round((await box('.slots [aria-current=true]')).x)
  await expect.poll(slot).toBe(75)
  await app.sees('肥牛双拼套餐')
  const rails = await box('.rails')
  expect((await box('.deal-card')).y).toBeGreaterThan(rails.y + rails.height)
})

// The second column is both the text expected at the start and the switch that decides whether
// 16:00 is pressed.
it.each([
  ['who waits for a slot', '16:00即将开始'],
  ['who has chosen none', '14:00正在疯抢'],
])('tells %s that its sale has begun', async (_, before) => {
  const app = await openStarted({ ownClock: true })
  await app.go(screen)
  if (before.startsWith('16:00')) await app.press('16:00')
  await app.shown('.slots [aria-current=true]').toBe(before)
  await app.settled()
  // The server counts in seconds and the page in milliseconds, so both clocks jump by the same
  // 3010 seconds. `forget` drops the requests made so far, which leaves just those that the change
  // of slot causes.
  await app.control({ clock: 3010, forget: true })
  await app.page.clock.fastForward(3_010_000)
  await app.shown('.slots [aria-current=true]').toBe('16:00正在疯抢')
  await expect.poll(async () => (await app.asked(paths.goods)).length).toBe(1)
  expect(await app.asked(paths.goods)).toMatchObject([{ hour: '16:00' }])
})

it.each([
  ['no record', []],
  ['no slots', { id: 1, hours: [], cates: [{ id: 1, name: '水果' }] }],
  ['no categories', { id: 1, hours: [{ hour: '8:00' }], cates: null }],
])('shows that nothing is on sale for a period with %s', async (_, data) => {
  const reply = { status: 1, msg: '', data }
  const app = await openScreen(screen, { control: { force: { path: paths.period, reply } } })
  await app.sees('暂无数据')
  expect(await app.asked(paths.goods)).toEqual([])
})

it('begins once the period has come after all', async () => {
  // Refused twice, so that the dialog appears and the period arrives once 重试 is pressed.
  const force = { path: paths.period, reply: { status: 0, msg: '人太多了' }, times: 2 }
  const app = await openScreen(screen, { control: { force } })
  await app.confirm('人太多了')
  await app.press('重试')
  await app.sees('芝士热狗')
})

it('sells the goods of the present slot at the flash price, and those to come at their own', async () => {
  const me = await customer()
  await me.go(screen)
  await me.press('芝士热狗')
  await expect.poll(me.route).toMatch(/&seckill_id=1&date=20\d\d-\d\d-\d\d&hour=14%3A00$/)
  await me.press('立即秒杀')
  await me.page.waitForURL(/settlement/)
  await me.priced()
  await me.submit()
  await me.confirmPayment()
  await expect.poll(() => me.orders()[0]?.paid_at).toBeTruthy()
  // Prices of an order are in hundredths of a yuan: 390 is the ¥3.90 of the flash sale, and 900 in
  // the next flow is the ordinary ¥9.00.
  expect(me.orders()[0].priced.lines.map(({ price }) => price)).toEqual([390])

  await me.go(screen)
  await me.press('16:00')
  await me.press('虾饺皇')
  await me.sees('距离秒杀开始')
})

it('leads on at the ordinary price where the sale ends before the order is sent', async () => {
  const me = await customer()
  // After 49 minutes the 14:00 sale is still on; the 2 minutes added further down, 51 in all, take
  // it past its end. The flow above finds it over after 3010 seconds, a little more than 50
  // minutes.
  await me.control({ clock: 49 * 60 })
  await me.go(screen)
  await me.press('芝士热狗')
  await me.press('立即秒杀')
  await me.page.waitForURL(/settlement/)
  await me.priced()
  // The order has to be priced at the flash price before the clock moves on, or there would be no
  // change of price to announce.
  await me.settled()
  await me.control({ clock: 2 * 60 })
  await me.submit()
  await me.confirm('现在不是秒杀时间')
  await me.confirm('「芝士热狗」×1：¥3.90 → ¥9.00')
  await me.shown('.ordered-goods').toContain('¥9.00×1')
  await me.priced()
  await me.submit()
  await me.confirmPayment()
  await expect.poll(() => me.orders()[0]?.paid_at).toBeTruthy()
  expect(me.orders()[0].priced.lines.map(({ price }) => price)).toEqual([900])
})

it('asks for the goods once when the phone wakes after the end of their sale', async () => {
  const app = await openStarted({ signedIn: true, ownClock: true })
  await app.go('/pages/shop/goods?good_id=17010008')
  await app.sees('立即秒杀')
  // Both clocks pass the end of the sale while the screen is out of sight. Forgetting the requests
  // in here leaves out the first load, so the single one counted below belongs to the waking.
  await app.lookAway(async () => {
    await app.control({ clock: 330, forget: true })
    await app.page.clock.fastForward(330_000)
  })
  await app.sees('距离秒杀开始')
  expect(await app.asked('/home/getGoodInfo')).toHaveLength(1)
})

it('is shared as a card and as a poster', async () => {
  const app = await openScreen(screen, { signedIn: true })
  await app.top('header button[aria-label=分享]').last().click()
  await app.press('生成海报')
  await app.page.getByRole('img', { name: '海报', exact: true }).waitFor()
  await app.page.goBack()
  await app.press('好友/群')
  const card = await app.page.locator('iframe').getAttribute('src')
  expect(decodeURIComponent(card!)).toMatch(/seckill-list\?.*is_share=true/)
})
