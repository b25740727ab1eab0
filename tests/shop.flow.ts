import { afterEach, describe, expect, it } from 'vitest'
import { openApp, useBrowser, type App } from './app'

useBrowser()

let app: App
afterEach(() => app.close())

const open = (shop: number) =>
  app.page.evaluate(id => (location.hash = `/pages/shop/shop?shop_id=${id}`), shop)
const card = (title: string) => app.page.locator('.goods-card', { hasText: title })
const closeTop = () => app.page.getByLabel('关闭').locator('visible=true').last().click()
const total = () => app.page.locator('.cart-bar').innerText()

const asked = async (path: string) =>
  (await app.control()).received.filter(call => call.path === path).map(({ fields }) => fields)

async function leaveAndReturn() {
  await app.page.locator('.shop-tabs .search').click()
  await app.page.locator('.covered .shop-tabs').waitFor({ state: 'attached' })
  await app.page.goBack()
}

describe('a shop', () => {
  it('sells noodles as they are chosen, and keeps the cart', async () => {
    app = await openApp('', { signedIn: true })
    await app.sees('云澜老城')
    await app.control({ set: { 'offers.shop': [] } })
    await open(1001)

    await card('番茄牛腩面').getByText('选规格').click()
    for (const choice of ['大份加面', '中辣', '加牛肉']) await app.page.getByText(choice).click()
    await app.page.locator('[role=dialog] button', { hasText: '购物车' }).click()
    await expect.poll(total).toContain('35')
    await closeTop()
    await card('重庆小面').getByLabel('增加').dblclick()
    // 25 + 4 + 8, twice 13.5, 1 for packing, 8 off from 45 on.
    await expect.poll(total).toContain('57')

    await app.page.reload()
    await expect.poll(total).toContain('57')
    await expect.poll(() => card('重庆小面').locator('output').innerText()).toBe('2')
  })

  it('shows its notice as it is formatted, and runs nothing of it', async () => {
    app = await openApp()
    await app.sees('云澜老城')
    const notice = `<b>周末照常营业</b><img src="x:" onerror="document.title='bad'"><a href="javascript:1">详情</a>`
    await app.control({ set: { 'shops.1002.notice': notice } })
    await open(1002)
    await app.page.locator('.shop-detail-header').click()
    const text = app.page.locator('.rich-text')
    expect(await text.innerHTML()).toBe('<b>周末照常营业</b><img><a>详情</a>')
  })

  it('tells its notice and its busy hour, and why nobody can become a member', async () => {
    app = await openApp('', { signedIn: true })
    await app.sees('云澜老城')
    await app.control({ set: { 'shops.1502.peak_hours': [{ start_at: '0:00', end_at: '24:00' }] } })
    await open(1502)
    expect(await app.dialog()).toContain('高峰时段堂食排队')
    await app.tap('确定')
    await app.sees('每周一换菜单')
    await closeTop()
    await app.tap('立即加入')
    await app.sees('本店会员名额已满')

    await leaveAndReturn()
    expect(await app.dialog()).toContain('高峰时段')
    expect(await app.page.getByText('每周一换菜单').count()).toBe(0)
  })

  it('opens its offers until they were closed, and reads only its record anew on return', async () => {
    app = await openApp('', { signedIn: true })
    await app.sees('云澜老城')
    await open(1501)
    await app.tap('优惠详情')
    await app.page.getByLabel('收藏').locator('visible=true').click()
    await app.sees('收藏店铺成功')

    await app.control({ set: { 'shops.1501.name': '江边炉火新店' } })
    await leaveAndReturn()
    await app.sees('江边炉火新店')
    expect(await app.page.getByText('优惠详情').count()).toBe(0)
    expect(await app.page.getByLabel('收藏').first().getAttribute('aria-pressed')).toBe('true')
    expect(await asked('/home/getShopInfo')).toHaveLength(2)
    expect(await asked('/home/getShopCateList')).toHaveLength(1)

    await app.page.locator('.shop-detail-header h1').click()
    await app.sees('配送费：满30减2')
  })

  it('gives each of its coupons once', async () => {
    app = await openApp('', { signedIn: true })
    await app.sees('云澜老城')
    await open(1001)
    const sheet = app.page.locator('.top').getByRole('dialog', { name: '优惠券' })
    await sheet.getByText('立即领取').click()
    await app.sees('领取成功！')
    await sheet.getByText('已领取').click()
    await app.sees('请不要重复领取！')
    expect(await asked('/coupon/batchV2')).toMatchObject([{ coupon_id: '22' }])
  })

  it('leads from its deals to its menu', async () => {
    app = await openApp('#/pages/shop/shop?shop_id=1503&scene=localGroup')
    await app.sees('周一、二、三、四、五可用')
    expect(await app.page.locator('.cart-bar').count()).toBe(0)
    await app.page.getByText('点外卖，配送到家').click()
    await card('炭烤牛肋条').waitFor()
  })

  it.each([
    ['/home/getShopInfo', '重试'],
    ['/home/getShopCateList', '重试'],
    ['/home/getCateWithGoods', '点击加载更多'],
  ])('can be tried again where %s has failed', async (path, button) => {
    app = await openApp()
    await app.sees('云澜老城')
    await app.control({ force: { path, http: 500, times: 9 } })
    await open(1002)
    await app.page.locator('dialog[open] button').first().click()
    await app.control({ forget: true })
    await app.tap(button)
    await card('番茄炒蛋盖饭').waitFor()
  })

  it('lets the customer reach every category while the first goods are still on their way', async () => {
    app = await openApp()
    await app.sees('云澜老城')
    await app.control({ force: { path: '/home/getCateWithGoods', never: true } })
    await open(1208)
    const rail = app.page.locator('.category-rail')
    await rail.dispatchEvent('touchstart')
    expect(await rail.locator('li').count()).toBe(40)
  })

  it('begins with any of forty categories, and leads on and back from there', async () => {
    app = await openApp('#/pages/shop/shop?shop_id=1208&cate_id=120838')
    const { page } = app
    const now = page.locator('.category-rail .now')
    await app.sees('保鲜膜（经典装）')
    const { y, height } = (await now.boundingBox())!
    expect(y + height).toBeLessThan((await page.locator('.cart-bar').boundingBox())!.y)

    // Far from the end of the list, the next goods are already being fetched.
    await page.mouse.move(250, 500)
    await page.mouse.wheel(0, 250)
    await card('锅刷（经典装）').waitFor({ state: 'attached' })
    await expect
      .poll(() => page.mouse.wheel(0, 3000).then(() => now.innerText()), { timeout: 20_000 })
      .toBe('文具电池')

    await now.click()
    const list = page.locator('.shop-detail-food .list')
    const finger = (clientY: number) => ({ touches: [{ identifier: 0, clientX: 250, clientY }] })
    await list.dispatchEvent('touchstart', finger(300))
    await list.dispatchEvent('touchmove', finger(380))
    await app.sees('↓松开加载')
    await list.dispatchEvent('touchend')
    await expect.poll(() => now.innerText()).toBe('厨房小件')
  })
})
