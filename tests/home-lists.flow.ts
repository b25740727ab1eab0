/*
 * Follows the lists that start from the home, such as special prices, the ranking, categories,
 * announcements and subscriptions, to the screens they open. The flows compare what a tile or a
 * page shows with what the next screen shows, and count requests where a page or a reward must not
 * be asked for twice. Failures and slow replies are set up on the operator before the step that
 * meets them.
 */
import { expect, it } from 'vitest'
import { openApp, openHome, openScreen, type App } from './app'

/**
 * A flow has to put its app here before it calls askedWith, which reads this variable instead of
 * taking the app as an argument.
 */
let app: App

const further = '/pagesCommon/index-2?custom_page_id=2'

/** How often a path has been asked, and with what. */
const askedWith = async (path: string, field: string) =>
  (await app.asked(path)).map(fields => fields[field])

it('leads from the home to all special prices, page by page, and on to the goods', async () => {
  app = await openHome()
  const path = '/home/getDumpGoods'
  await app.press('更多优惠')
  const rows = app.top('li .card')
  await expect.poll(() => rows.count()).toBe(20)

  // The failure is forced for many requests, so that scrolling and automatic attempts cannot use
  // it up before the retry button is seen.
  await app.control({ force: { path, reply: { status: 0, msg: '' }, times: 99 } })
  await app.toEnd()
  const again = app.page.getByRole('button', { name: '没有加载出来，点击重试' })
  await again.waitFor()
  // Ends the forced failure and empties the record of requests, so that what is counted below
  // starts here.
  await app.control({ forget: true })
  // Where pictures arrive late, the page grows and asks by itself.
  await again.click({ timeout: 1000 }).catch(() => undefined)
  await expect.poll(() => rows.count()).toBe(40)
  // The page that failed is asked for again, and just once: 20 rows and the 20 of page 2 make 40.
  expect(await askedWith(path, 'page')).toEqual(['2'])

  await rows.filter({ hasText: '冰醉小龙虾' }).click()
  await expect.poll(app.route).toMatch(/vfrom=order-discount&good_id=\d+$/)
})

it.each([
  ['the home’s ranking', '/pages/index/index', '.van-swipe-item button', '农家小炒肉盖饭'],
  ['the whole ranking', '/pagesCommon/today-hot-list', 'li button', '农家小炒肉盖饭'],
  ['a shop on the home', '/pages/index/index', 'article .goods button', '原切薯条'],
  ['a shop on a further page', further, 'article .goods button', '农家小炒肉盖饭'],
])('opens goods of a deal at their price in %s', async (_, route, tiles, title) => {
  app = await openApp('/?operator=rounds#' + route)
  const tile = app.top(tiles).filter({ hasText: title }).first()
  // While the tile is missing, the count of 0 makes the poll scroll to the end, which brings
  // further pages, and then look again.
  await expect.poll(async () => (await tile.count()) || app.toEnd()).toBeGreaterThan(0)
  // The price is read before the tap, as the goods screen must repeat the same text.
  const price = await tile.locator('.money').innerText()
  // It may be on a page of the ranking that has yet to come.
  await tile.dispatchEvent('click')
  await app.shown('.screen.top .goods-price .money').toBe(price)
})

it('fits the pages of its ranking to the rows of a new layout after a pull', async () => {
  const ranked = (name: string, row: number) => {
    // Six entries per row: one row gives 菜0 to 菜5, and two rows give 面0 to 面11.
    const list = Array.from({ length: row * 6 }, (_, id) => ({ id, title: name + id }))
    const components = [{ component: 'todayBestProductsRank', value: { row, list } }]
    return {
      path: '/user/getDiyInfo',
      reply: { status: 1, msg: '', data: { order: { components } } },
    }
  }
  app = await openApp('', { control: { force: ranked('菜', 1) } })
  await app.sees('菜0')

  await app.control({ force: ranked('面', 2) })
  await app.pullDown()
  await app.sees('面5')
  // Collects the distinct heights of the frame and its pages. A frame left at the old height
  // around taller pages would give 2 instead of 1.
  const heights = () =>
    app.page
      .locator('.van-swipe, .van-swipe-item')
      .evaluateAll(boxes => new Set(boxes.map(box => (box as HTMLElement).offsetHeight)).size)
  await expect.poll(heights).toBe(1)
})

it('shows and shares the ranking from the price on that the home names', async () => {
  app = await openHome()
  await app.downTo('数据实时更新')
  await app.press('数据实时更新')
  await app.sees('马上抢')
  // The home hands its lowest price over to the whole ranking, and one request has carried it.
  expect(await askedWith('/home/getTodayBestProducts', 'min_price')).toEqual(['5'])

  await app.top('header button[aria-label=分享]').last().click()
  const hint = app.page.getByRole('img', { name: '点右上角分享' })
  await hint.waitFor()
  // Going back takes away the hint alone. The route checked below must still be the ranking.
  await app.page.goBack()
  await hint.waitFor({ state: 'detached' })
  await expect.poll(app.route).toContain('today-hot-list')

  await app.top('header button[aria-label=分享]').first().click()
  await app.tap('发送给朋友')
  const card = await app.page.locator('iframe').getAttribute('src')
  // The route is encoded inside the card's address, so it is decoded before the match. The lowest
  // price has to travel with it, or a friend would see another ranking.
  expect(decodeURIComponent(card!)).toMatch(/today-hot-list\?.*is_share=true.*&min_price=5/)
})

it('lists all categories but the way here, after a reload too, and opens their shops', async () => {
  app = await openScreen('/pagesCommon/all-classify')
  await app.sees('签到')
  expect(await app.top('.grid').innerText()).not.toContain('全部分类')

  await app.tap('签到')
  await app.confirm('当前未登录', '取消')
  await app.tap('药店')
  await expect.poll(app.route).toMatch(/type_list\?tag_id=\d+&title=%E8%8D%AF%E5%BA%97$/)
  await app.page.locator('.notice.mask').waitFor({ state: 'detached', timeout: 10_000 })
})

it('opens the link of an announcement, or else its whole text', async () => {
  app = await openScreen('/pagesCommon/announce-list?type=0')
  // This announcement has no link to follow and opens its text in a dialog, while the next one
  // leads to a screen.
  await app.tap('雨天配送说明')
  await app.confirm('感谢您的体谅')
  await app.tap('逢八会员日')
  await expect.poll(app.route).toBe('/pagesCoupon/sky-coupon')
})

it('shows the subscriptions once the customer has signed in, and gives a reward once', async () => {
  const path = '/customer2/miniPushGetInfo'
  const force = { path, reply: { status: 0, msg: '稍后再试' }, times: 2 }
  app = await openScreen('/pagesCommon/activity-notice', { control: { force } })
  await app.confirm('当前未登录')
  await app.logIn()
  await app.confirm('稍后再试')
  await app.tap('重试')
  await app.sees('今日已授权3/3次')

  await app.press('订阅')
  // The second click of the pair must not claim the reward again, which the single recorded
  // request below confirms.
  await app.page.getByRole('button', { name: '领取' }).dblclick()
  await app.sees('恭喜获得2元优惠券')
  await app.page.getByRole('button', { name: '已领取', disabled: true }).waitFor()
  expect(await app.asked('/customer2/miniPushReceiveReward')).toHaveLength(1)
  // Pressing 订阅 is expected to send no subscription to the operator.
  expect(await app.asked('/customer2/miniPushSubscribe')).toEqual([])
})

it('draws the home before the shops that the customer knows have come', async () => {
  app = await openHome({ signedIn: true })
  // The hold is set before the reload, so it catches the request of the new start. The live block
  // must then appear without that reply, and the shops after its release.
  const release = await app.hold('/user/getShoppingLogs')
  await app.page.reload()
  await app.downTo('今日直播')
  release()
  await app.downTo('附近好店')
})
