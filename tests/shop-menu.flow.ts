/*
 * Tests how a shop's menu is reached, how it recovers from failed or empty replies, and how the
 * rail of categories and the list of goods keep in step. `open` fills the shared `app` and sets
 * forced replies along with the visit, so that they meet the first requests of the screen. `card`
 * finds goods by their title, which shows which category has been loaded.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, type App, type Visit } from './app'

let app: App

async function open(shop: number, visit?: Visit) {
  app = await openScreen(`/pages/shop/shop?shop_id=${shop}`, visit)
}

const card = (title: string) => app.page.locator('.goods-card', { hasText: title })

describe('the menu of a shop', () => {
  it('leads from its deals to its menu', async () => {
    app = await openScreen('/pages/shop/shop?shop_id=1503&scene=localGroup')
    await app.sees('周一、二、三、四、五可用')
    expect(await app.page.locator('.cart-bar').count()).toBe(0)
    await app.page.getByText('点外卖，配送到家').click()
    await card('炭烤牛肋条').waitFor()
  })

  it.each([
    ['/home/getShopInfo', '重试'],
    ['/home/getShopCateList', '重试'],
    ['/home/getCateWithGoods', '没有加载出来，点击重试'],
  ])('can be tried again where %s has failed', async (path, button) => {
    await open(1002, { control: { force: { path, http: 500, times: 9 } } })
    // The failure is told in a dialog, which has to be answered before the button on the page can
    // be used.
    await app.page.locator('dialog[open] button').first().click()
    // Nine failures were set, more than are needed. The rest are dropped here, or the retry would
    // fail too.
    await app.control({ forget: true })
    await app.tap(button)
    await card('番茄炒蛋盖饭').waitFor()
  })

  it('says under its title that a category is empty, and keeps the next one clear of that', async () => {
    const reply = { status: 1, data: [] }
    await open(1002, { control: { force: { path: '/home/getCateWithGoods', reply } } })
    await app.page.locator('.goods-card').first().waitFor()
    const note = (await app.page.getByText('分类暂无商品').boundingBox())!
    const nextTitle = (await app.page.locator('.shop-detail-food h2').nth(1).boundingBox())!
    // The lower edge of the note may touch the next title but not pass it. Rounding forgives parts
    // of a pixel: 300.4 above 300.0 still passes.
    expect(Math.round(note.y + note.height)).toBeLessThanOrEqual(Math.round(nextTitle.y))
  })

  it('opens any other category while the first goods are still on their way', async () => {
    await open(1208, { control: { force: { path: '/home/getCateWithGoods', never: true } } })
    const rail = app.page.locator('.category-rail')
    await rail.dispatchEvent('touchstart')
    expect(await rail.locator('li').count()).toBe(40)
    await rail.getByText('厨房小件').click()
    await card('保鲜膜（经典装）').waitFor()
  })

  it('begins with any of forty categories, and leads on and back from there', async () => {
    app = await openScreen('/pages/shop/shop?shop_id=1208&cate_id=120838')
    const { page } = app
    const now = page.locator('.category-rail .now')
    await app.sees('保鲜膜（经典装）')
    const { y, height } = (await now.boundingBox())!
    // The chosen category is far down the rail. It has to be scrolled into sight and end above the
    // cart bar, which would otherwise cover it.
    expect(y + height).toBeLessThan((await page.locator('.cart-bar').boundingBox())!.y)

    // Far from the end of the list, the next goods are already being fetched.
    // Not by the wheel: a single turn is lost where the goods are in the page but not yet painted.
    await page.locator('.goods-card').nth(9).waitFor()
    await app.top('.page').evaluate(scroller => scroller.scrollTo(0, 250))
    // `attached` will do, since the goods only have to be in the page, not in sight.
    await card('锅刷（经典装）').waitFor({ state: 'attached' })
    // The wheel turns whatever lies under the pointer, so it is put over the goods first.
    await page.mouse.move(250, 500)
    // Each try turns the wheel once more and then reads the rail, so a lost turn is made up for.
    // It stops as soon as the next category is marked.
    await expect.poll(() => page.mouse.wheel(0, 3000).then(() => now.innerText())).toBe('文具电池')

    await now.click()
    const list = page.locator('.shop-detail-food .list')
    // Only the height changes between two touches: from 300 to 380 is a pull of 80 pixels
    // downwards.
    const finger = (clientY: number) => ({ touches: [{ identifier: 0, clientX: 250, clientY }] })
    await list.dispatchEvent('touchstart', finger(300))
    await list.dispatchEvent('touchmove', finger(380))
    await app.sees('↓松开加载')
    // The hint comes during the pull, but the category before is loaded only when the finger lets
    // go.
    await list.dispatchEvent('touchend')
    await expect.poll(() => now.innerText()).toBe('厨房小件')
  })
})
