/*
 * Checks the two lists of favourites, shops and goods, which are panes of one screen under tabs,
 * and the menu that leads there. The helpers read the app variable of the module, so a test has to
 * open a screen before it uses them. Pane 0 holds the shops; pane 1, also the last, holds the
 * goods. Requests are told apart by path and by their _ field, which is all for loading and remove
 * for taking out.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, openStarted, type App, type Visit } from './app'

let app: App

const shopsPath = '/my/shopFavorites'
const goodsPath = '/my/goodFavorites'

const panes = () => app.top('.scroll-list')
const names = (pane: number) => panes().nth(pane).locator('article h3').allInnerTexts()
const goods = (title: string) => panes().last().locator('article', { hasText: title })
const tab = (name: string) => app.page.getByRole('tab', { name })
const chosen = () => app.page.getByRole('tab', { selected: true }).allInnerTexts()
/**
 * Leaves out requests that change a favourite, so the result is just the pages loaded, in order
 * and with repeats.
 */
const pages = async (path: string) =>
  (await app.asked(path)).filter(({ _ }) => _ === 'all').map(({ page }) => page)
/**
 * The browser cuts the distance down to the real end of the list, and arriving there is what loads
 * the next page.
 */
const toEnd = (pane: number) =>
  panes()
    .nth(pane)
    .evaluate(list => list.scrollTo({ top: 100_000 }))

async function open(visit?: Visit) {
  // What a test passes as visit is spread last and can replace signedIn.
  app = await openScreen('/pages/user/favorites/index', { signedIn: true, ...visit })
  // Attached is enough, since the pane of the shops may be out of sight when the screen begins
  // with the goods.
  await panes().first().waitFor({ state: 'attached' })
}

async function openGoods(visit?: Visit) {
  await open(visit)
  await tab('商品').click()
  await goods('红烧牛肉面').waitFor()
}

/** A finger that moves sideways at some height. */
async function swipe(from: number, to: number, y: number) {
  // Touches are sent through the DevTools protocol, so the browser itself scrolls or swipes as it
  // would for a finger. This works in Chromium only.
  const phone = await app.page.context().newCDPSession(app.page)
  const touch = (
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    ...touchPoints: { x: number; y: number }[]
  ) => phone.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', { x: from, y })
  // From 320 to 120 the finger passes 280 and 220 before it gets to 120, which gives the page a
  // movement to follow rather than one jump.
  for (const part of [0.2, 0.5, 1]) await touch('touchMove', { x: from + (to - from) * part, y })
  await touch('touchEnd')
}

describe('the kinds of favourites', () => {
  const kinds = () => app.top('.picture-rows button').allInnerTexts()

  it('lead to their lists, also after a reload', async () => {
    app = await openScreen('/pages/user/favorites/favorite-list', { signedIn: true })
    await expect.poll(kinds).toEqual(['我收藏的店铺&商品', '我收藏的便民信息'])
    await app.tap('我收藏的便民信息')
    await expect.poll(app.route).toBe('/pagesSocialInfo/collect-list/collect-list')
    await app.page.goBack()
    await app.tap('我收藏的店铺&商品')
    await expect.poll(app.route).toBe('/pages/user/favorites/index')
  })

  it('have no posts where the zone has none', async () => {
    // With just these two tabs the zone has no posts, so the menu is left with one entry.
    const control = { set: { 'zones.101.plan.tabs': ['wm', 'user'] } }
    app = await openStarted({ signedIn: true, control })
    await app.go('/pages/user/favorites/favorite-list')
    await expect.poll(kinds).toEqual(['我收藏的店铺&商品'])
  })
})

describe('favourite shops and goods', () => {
  it('come page by page, the goods only once they are looked at', async () => {
    await open()
    // The thirteen shops come as 10 and 3, the fourteen goods further down as 10 and 4.
    await expect.poll(() => names(0)).toHaveLength(10)
    await toEnd(0)
    await expect.poll(() => names(0)).toHaveLength(13)
    await app.sees('没有更多了')
    // Reaching the end once more must not ask for a page 3, as the comparison of requests below
    // shows.
    await toEnd(0)
    expect(await app.asked(goodsPath)).toEqual([])

    await tab('商品').click()
    await expect.poll(() => names(1)).toHaveLength(10)
    await toEnd(1)
    await expect.poll(() => names(1)).toHaveLength(14)
    expect(await app.asked(shopsPath)).toEqual([
      { _: 'all', shop_id: '0', page: '1' },
      { _: 'all', shop_id: '0', page: '2' },
    ])
    expect(await app.asked(goodsPath)).toEqual([
      { _: 'all', good_id: '0', page: '1' },
      { _: 'all', good_id: '0', page: '2' },
    ])
  })

  it('turn with a swipe, but not with one over a shop’s row of goods', async () => {
    await open()
    const row = panes().first().locator('.goods').first()
    const { y, height } = (await row.boundingBox())!
    // Within the row the movement scrolls the goods sideways and leaves the tab as it is. The same
    // movement 40 pixels above the row turns the pane.
    await swipe(320, 120, y + height / 2)
    await expect.poll(() => row.evaluate(({ scrollLeft }) => scrollLeft)).toBeGreaterThan(50)
    expect(await chosen()).toEqual(['店铺'])
    await swipe(320, 120, y - 40)
    await expect.poll(chosen).toEqual(['商品'])
    await goods('红烧牛肉面').waitFor()
    await swipe(120, 320, 400)
    await expect.poll(chosen).toEqual(['店铺'])
  })

  it('begin with the goods where shops can’t be favourites', async () => {
    // The setting is changed in the operator's data and in the stored copy, so both agree that
    // shops are switched off.
    await open({
      control: { set: { 'settings.open_collect_shop': 0 } },
      stored: { settings: { open_collect_shop: 0 } },
    })
    await expect.poll(() => names(1)).toHaveLength(10)
    expect(await app.page.getByRole('tab').allInnerTexts()).toEqual(['商品'])
    // The shops are loaded all the same and can be reached with a swipe. Their pane has no tab, so
    // no tab is selected while it shows.
    await expect.poll(() => pages(shopsPath)).toEqual(['1'])
    await swipe(120, 320, 400)
    await expect.poll(chosen).toEqual([])
    await tab('商品').click()
    await expect.poll(chosen).toEqual(['商品'])
  })

  it('lead to the shop, to the buy-for-me shop and to the goods', async () => {
    await openGoods()
    // A locator is resolved when it is clicked, so the shop can be listed here before its pane is
    // in view.
    const ways = [
      [goods('双人涮肉套餐').getByText('两盘肉'), '/pages/shop/goods?good_id=14030003'],
      [goods('双人涮肉套餐').getByText('北门铜锅'), '/pages/shop/shop?shop_id=1403'],
      [panes().first().getByText('长桥夜市'), '/pages/shop/shop-proxy?shop_id=1207'],
    ] as const
    for (const [part, route] of ways) {
      if (route.includes('proxy')) await tab('店铺').click()
      await part.click()
      await expect.poll(app.route).toContain(route)
      await app.page.goBack()
      await expect.poll(app.route).toBe('/pages/user/favorites/index')
    }
  })

  it('ask again for a page that failed, and say so when there are none', async () => {
    const no = { status: 0, msg: '系统繁忙' }
    await open({ control: { force: { path: shopsPath, reply: no, times: 2 } } })
    await app.confirm('系统繁忙')
    await app.press('重试')
    await expect.poll(() => names(0)).toHaveLength(10)

    const none = { status: 1, data: [], per: 10 }
    await app.control({ force: { path: goodsPath, reply: none } })
    await tab('商品').click()
    await app.sees('还没有收藏商品')

    await app.control({ force: { path: shopsPath, http: 500, times: 2 } })
    // This time the failure hits page 2, while the ten shops of page 1 are already there.
    await tab('店铺').click()
    await toEnd(0)
    await app.confirm('服务器开小差了', '取消')
    await app.tap('没有加载出来，点击重试')
    await expect.poll(() => names(0)).toHaveLength(13)
    // Each page took three asks, two that failed and one that brought it, although the retry was
    // pressed once for each. The other ask is the app's own repeat.
    expect(await pages(shopsPath)).toEqual(['1', '1', '1', '2', '2', '2'])
  })
})

it('the lists follow what is done on the screens of shops and goods', async () => {
  // No coupons come up over the shop.
  await openGoods({ control: { set: { 'offers.normal': [], 'offers.shop': [] } } })
  for (const [pane, title, path] of [
    [1, '双人涮肉套餐', goodsPath],
    [0, '老城牛肉面馆（鼓楼店）', shopsPath],
  ] as const) {
    await tab(['店铺', '商品'][pane]).click()
    await panes().nth(pane).getByText(title).click()
    // Passes over a star that is in the page but not shown.
    const star = app.top('[aria-label=收藏]').locator('visible=true').first()
    // The reply is held until the customer is back on the lists. The entry must go even though the
    // screen that sent the request has been left.
    const release = await app.hold(path)
    await star.click()
    await app.sees('请稍等')
    await app.page.goBack()
    release()
    await panes().nth(pane).getByText(title).waitFor({ state: 'detached' })
  }
})

describe('removing goods', () => {
  const remove = (title: string) => goods(title).getByText('移除收藏').click()

  it('takes out just these, and skips none of those to come', async () => {
    await openGoods()
    const before = await names(1)
    await remove('双人涮肉套餐')
    await app.confirm('确定要将此商品从收藏中移除吗？', '取消')

    // A refused removal must leave the names and their order as they were.
    await app.control({ force: { path: goodsPath, reply: { status: 0, msg: '稍后再试' } } })
    await remove('双人涮肉套餐')
    await app.confirm('友情提醒')
    await app.confirm('稍后再试')
    expect(await names(1)).toEqual(before)

    await remove('双人涮肉套餐')
    await app.confirm('友情提醒')
    await app.sees('移除收藏成功！')
    // The removed entry was the third, so the first nine names now are the old ten without index
    // 2.
    await expect.poll(async () => (await names(1)).slice(0, 9)).toEqual(before.toSpliced(2, 1))
    expect(await app.asked(goodsPath)).toContainEqual({
      _: 'remove',
      good_id: '14030003',
      page: '0',
    })

    // On the server the later goods move up by one: the eleventh becomes the tenth, and page 2
    // alone would skip it, giving 9 + 3 = 12. All 13 have to come. Each try scrolls again, as the
    // list may have grown since.
    await expect.poll(() => toEnd(1).then(() => names(1))).toHaveLength(13)
    // Closing that gap must not show any of the goods twice either.
    expect(new Set(await names(1)).size).toBe(13)

    // The goods' own screen knows of it.
    await app.go('/pages/shop/goods?good_id=14030003')
    const star = app.top('.goods-pictures').getByLabel('收藏')
    expect(await star.getAttribute('aria-pressed')).toBe('false')
  })
})
