/*
 * Drives the list of nearby shops on the home screen through its tags, sort orders and paging, and
 * judges it both by the cards drawn and by the searches the app has sent. Before each test a fresh
 * `app` is opened and its first ten cards are awaited. The helpers `lastSearch` and `cards` read
 * that shared variable when they are called. Several tests hold, force or refuse the answer of
 * `/home/searchShops2`, so that cards and requests can be compared at a chosen moment.
 */
import { beforeEach, expect, it } from 'vitest'
import { openApp, type App } from './app'

let app: App
beforeEach(async () => {
  app = await openApp()
  await app.downTo('附近好店')
  // They are drawn one after the other.
  await expect.poll(() => cards().count()).toBe(10)
})

/**
 * Gives undefined while nothing has been asked, hence the `?.` wherever a single field is read.
 */
const lastSearch = async () => (await app.asked('/home/searchShops2')).at(-1)

const cards = () => app.page.locator('article h3')

it('orders and narrows the shops, and goes on at the bottom', async () => {
  await app.tap('药店')
  await expect.poll(() => cards().allInnerTexts()).toEqual(['康民大药房'])
  // So few shops don't fill the screen: the end is asked for without a scroll.
  await expect.poll(async () => (await lastSearch())?.page).toBe('2')
  await app.sees('没有更多了')

  await app.tap('减配送费')
  // The short list before had already got to page 2, so '1' shows that a new filter starts the
  // paging again.
  await expect.poll(lastSearch).toMatchObject({ page: '1', 'should_sub_max[gt]': '0' })

  await app.tap('销量优先')
  // The pharmacy tag left a single card. Back under 全部 there is a full page of ten, which the
  // scroll below needs.
  await app.tap('全部')
  await expect.poll(() => cards().count()).toBe(10)
  await cards().last().scrollIntoViewIfNeeded()
  // The browser stops a scroll at the end, so 5000 may be more than is left.
  await app.top('.page').evaluate(scroller => scroller.scrollBy(0, 5000))
  await expect.poll(() => cards().count()).toBeGreaterThan(10)
})

it('keeps the shops while a new order of them is under way, which holds nobody up', async () => {
  const before = await cards().allInnerTexts()
  const release = await app.hold('/home/searchShops2')
  await app.tap('打折优惠')
  // The request is noted while its answer is held, so all that follows up to `release` happens in
  // between.
  await expect.poll(async () => (await lastSearch())?._sort_by).toContain('max_dump_rate')
  await app.page.getByRole('status').getByText('加载中...').waitFor()
  expect(await cards().allInnerTexts()).toEqual(before)

  await cards().first().click()
  await expect.poll(app.route).toContain('/pages/shop/shop')
  await app.page.getByRole('status').getByText('加载中...').waitFor({ state: 'detached' })
  await app.page.goBack()
  // This newer search is answered while the older one is still held. Releasing that one afterwards
  // makes the outdated answer the last to arrive, and it must not replace the pharmacy.
  await app.tap('药店')
  await expect.poll(() => cards().allInnerTexts()).toEqual(['康民大药房'])
  release()
  await app.settled()
  expect(await cards().allInnerTexts()).toEqual(['康民大药房'])
})

it('drops a further page of an order that the customer has given up', async () => {
  const path = '/home/searchShops2'
  // The forced page holds one made-up shop, whose name in the list would give away that the late
  // answer was used.
  await app.control({ force: { path, reply: { status: 1, data: [{ id: 1, name: '旧的店' }] } } })
  const releaseOld = await app.hold(path)
  await app.toEnd()
  await expect.poll(async () => (await lastSearch())?.page).toBe('2')
  await app.tap('离我最近')
  await app.tap('继续')
  // The new order must have been asked for before the old page is let go, or that page would still
  // belong to the current list.
  await expect.poll(async () => (await lastSearch())?._sort_by).toBe('status asc,_geo_distance asc')
  releaseOld()
  await app.settled()
  expect(await cards().allInnerTexts()).not.toContain('旧的店')
})

it('asks for the customer’s place once, and not again at each tag', async () => {
  await app.tap('离我最近')
  await app.confirm('是否允许APP获取定位', '取消')
  await expect.poll(async () => (await lastSearch())?._sort_by).toBe('status asc,_geo_distance asc')
  await app.tap('药店')
  // Nobody answers a second question here: the result of the tag has to come without one.
  await expect.poll(() => cards().allInnerTexts()).toEqual(['康民大药房'])
})

it('begins the shops of another tag at the first, however far the customer had come', async () => {
  await cards().nth(6).scrollIntoViewIfNeeded()
  await app.page.locator('.filters').getByText('美食快餐').click()
  await expect.poll(() => cards().first().innerText()).toContain('牛肉面馆')
  const [bar, first] = await Promise.all([
    app.page.locator('.filters').boundingBox(),
    cards().first().boundingBox(),
  ])
  // Both boxes are measured from the top of the viewport. With a bar at 50 that is 40 high, the
  // first heading has to lie below 90.
  expect(first!.y).toBeGreaterThan(bar!.y + bar!.height)
})

it('shows no shops of the former tag when a search fails, and tries again on a tap', async () => {
  await app.control({
    force: { path: '/home/searchShops2', reply: { status: 0, msg: '稍后再试' }, times: 2 },
  })
  await app.tap('药店')
  expect(await app.dialog()).toContain('稍后再试')
  await app.answer()
  await expect.poll(() => cards().count()).toBe(0)
  await app.tap('重试')
  await expect.poll(() => cards().allInnerTexts()).toEqual(['康民大药房'])
})

it("lists the shops although the home's layout is refused", async () => {
  await app.control({
    force: { path: '/user/getDiyInfo', reply: { status: 0, msg: '系统维护' }, times: 9 },
  })
  // `beforeEach` has already loaded the layout, so only a new load meets the refusal.
  await app.page.reload()
  await app.confirm('系统维护')
  await cards().first().waitFor()
})

it('warns of a round of deliveries that takes no more orders', async () => {
  // Limits are in seconds. The first round closed 30 seconds ago and the second stays open for
  // 9000 more, two and a half hours, which makes 17:30 the round to offer.
  await app.control({
    set: {
      'settings.reserve_order_open': 1,
      'settings.zone_promise_is_show_near_shop': 1,
      'settings.reserve_order_time_list': [
        { cur_day: 0, order: '11:30', limit_timestamp: Date.now() / 1000 - 30 },
        { cur_day: 1, order: '17:30', limit_timestamp: Date.now() / 1000 + 9000 },
      ],
    },
  })
  await app.page.reload()
  await app.downTo('附近好店')
  await app.tap('销量优先')
  await app.tap('打折优惠')
  await expect.poll(async () => (await lastSearch())?._sort_by).toContain('max_dump_rate')
  await app.tap('打折优惠')
  await app.tap('销量优先')
  await expect.poll(async () => (await lastSearch())?._sort_by).toContain('monthly_sales')
  // Until then, another shop is the first.
  await app.settled()

  await cards().first().click()
  // The question stops the first tap. Declining it and choosing 17:30 by hand lets the second tap
  // through to the shop.
  expect(await app.dialog()).toContain('是否切换到商家最近可用班次')
  await app.tap('不需要')
  await app.tap('17:30')
  await cards().first().click()
  await expect.poll(() => app.page.url()).toContain('/pages/shop/shop?shop_id=1101')
})
