/*
 * Goes through the tabs of a shop and its page of papers: what they load, what they remember and
 * how they recover. `open` fills the shared `app`, and its third argument adds to the query, as
 * for the group deals. `choose`, `scroll` and `scrolled` act on the screen on top, while `filters`
 * turns the requests for reviews into a short record. That record shows when a list was loaded
 * again and when it was merely kept.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, type App, type Visit } from './app'

const ALL = '/evaluate_shop/all'

let app: App

async function open(shop: number, visit?: Visit, scene = '') {
  app = await openScreen(`/pages/shop/shop?shop_id=${shop}${scene}`, visit)
}

const choose = (tab: string) => app.top('.shop-tabs button').filter({ hasText: tab }).click()
const reviews = () => app.top('.review-card')
const scrolled = () => app.top('.page').evaluate(page => page.scrollTop)
const scroll = (top: number) =>
  app.top('.page').evaluate((page, top) => page.scrollTo({ top }), top)
/**
 * The second page of all reviews becomes `all 2`.
 */
const filters = async () => (await app.asked(ALL)).map(({ type, page }) => `${type} ${page}`)

describe('the reviews of a shop', () => {
  it('are filtered, and load as the customer reads on', async () => {
    await open(1001)
    await choose('评价')
    await app.sees('列表仅显示最近30天的评价数据')
    await expect.poll(() => reviews().count()).toBe(10)
    // Far more than the height of the list; the browser stops at its end.
    await scroll(9999)
    await expect.poll(() => reviews().count()).toBe(20)

    await app.press('差评')
    await app.sees('非常抱歉给您带来不好的体验')
    await app.sees('没有更多了')
    await app.press('差评')
    // Pressing the filter that is already chosen has asked for nothing.
    expect(await filters()).toEqual(['all 1', 'all 2', 'score_1 1'])

    await choose('商家')
    await choose('评价')
    await app.sees('非常抱歉给您带来不好的体验')
    // Coming back to the tab keeps the filter but loads its first page again, hence the second
    // `score_1 1`.
    expect(await filters()).toEqual(['all 1', 'all 2', 'score_1 1', 'score_1 1'])
  })

  it('and their filters come back after a failure, which is told once', async () => {
    await open(1001)
    const paths = [ALL, '/evaluate_shop/getShopEvaluateInfo']
    // Both requests fail, and both failures are set before the tab sends them.
    for (const path of paths) await app.control({ force: { path, http: 500, times: 2 } })
    await choose('评价')
    // What fails once the dialog has been answered opens another one.
    await app.settled()
    // One answer has to do for both failures. Another dialog would be in the way of the two
    // buttons, each of which brings back its own part.
    await app.answer('取消')
    await app.press('点击重试')
    await app.tap('重试')
    await app.press('差评')
    await app.sees('非常抱歉给您带来不好的体验')
  })

  it('open their pictures', async () => {
    await open(1010)
    await choose('评价')
    const own = reviews().filter({ hasText: '三文鱼很新鲜' })
    // `[^]*` also runs across line breaks, so this checks the order of name, number of goods and
    // reply, whatever stands between them.
    expect(await own.innerText()).toMatch(/云小澜[^]*3件商品[^]*商家回复：谢谢支持/)
    await own.getByLabel('图片2').click()
    await app.sees('2 / 2')
  })
})

describe('the tabs of a shop', () => {
  it('keep their place, and lead back to the menu for what an order lacks', async () => {
    await open(1005, { signedIn: true })
    const pot = app.page.locator('.goods-card', { hasText: '番茄锅底套餐' })
    await pot.getByLabel('增加').click()
    await scroll(300)
    await choose('商家')
    await app.sees('营业时间')
    // Read after the text of the new tab has come, as it is not polled. The tab begins at the top,
    // not at the 300 of the menu.
    expect(await scrolled()).toBe(0)
    await choose('点餐')
    expect(await scrolled()).toBe(300)

    await choose('评价')
    await app.press('未加必选品')
    await app.sees('骨汤不辣锅底')
    // The way from the cart leads to what is lacking, at the top, and not to the 300 that was kept
    // for the menu.
    expect(await scrolled()).toBe(0)
  })

  it('are those of its group deals there, without a cart', async () => {
    await open(1503, {}, '&scene=localGroup')
    await choose('商家')
    await app.sees('联系电话')
    await choose('团购')
    await app.sees('工作日单人午餐')
    expect(await app.page.locator('.cart-bar').count()).toBe(0)
  })
})

describe('the papers of a shop', () => {
  const pictures = () => app.top('.picture-grid img')

  it('open from its facts without another request, and come back after a reload', async () => {
    await open(1001)
    await choose('商家')
    await app.press('查看')
    await app.sees('商家资质信息公示')
    expect(await pictures().count()).toBe(2)
    // The papers use what the shop's page has already fetched; a second request would make this
    // two.
    expect(await app.asked('/home/getShopInfo')).toHaveLength(1)
    await app.page.reload()
    // After the reload nothing is left in memory, so the pictures must come from storage or a new
    // request.
    await expect.poll(() => pictures().count()).toBe(2)
    await pictures().first().click()
    await app.sees('1 / 2')
  })

  it.each([
    ['facade', 1002, '店铺环境图', 3, ''],
    ['license', 1301, '食品安全档案', 0, '未上传任何证件'],
    ['facade', 1305, '店铺环境图', 0, '未上传任何环境图'],
  ])('open from a shared link: %s of %i', async (type, shop, title, count, none) => {
    const link = `/pages/shop/license?type=${type}&shop_id=${shop}&is_share=true&zone_id=101`
    // A picture that was handed over for another visit is no part of the link.
    app = await openScreen(link, { stored: { shopImageData: 'old.png' } })
    await app.sees(title)
    // A count of 0 would also be true of a page that is still loading. The note, where one is
    // expected, shows that the answer has come.
    if (none) await app.sees(none)
    await expect.poll(() => pictures().count()).toBe(count)
  })

  it('can be tried again when they don’t load', async () => {
    const control = { force: { path: '/home/getShopInfo', http: 500, times: 2 } }
    app = await openScreen('/pages/shop/license?type=license&shop_id=1001', { control })
    // Turning down the dialog leaves the page without pictures, so that its own button can be
    // tried.
    await app.answer('取消')
    await app.tap('重试')
    await expect.poll(() => pictures().count()).toBe(2)
  })
})
