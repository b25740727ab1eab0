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

  it('tells its notice once, and leads from its deals to its menu', async () => {
    app = await openApp('', { signedIn: true })
    await app.sees('云澜老城')
    const shop = 'shops.1002'
    const notice = { [`${shop}.open_popup_anounce`]: 1, [`${shop}.popup_text`]: '今天送得慢一些' }
    const rows = [{ id: 1, title: '双人套餐', price: 58, localGroup: { status: 1, price: 29 } }]
    await app.control({
      set: { ...notice, [`${shop}.local_group_count`]: 1, 'offers.shop': [] },
      force: { path: '/localGroup/goods', reply: { status: 1, data: { data: rows, per: 10 } } },
    })
    await app.page.evaluate(
      () => (location.hash = '/pages/shop/shop?shop_id=1002&scene=localGroup'),
    )
    await app.sees('今天送得慢一些')
    await closeTop()
    await app.sees('5.0折')
    expect(await app.page.locator('.cart-bar').count()).toBe(0)

    await app.page.getByText('点外卖，配送到家').click()
    await app.page.locator('.goods-card').first().waitFor()
  })

  it('shows any of forty categories at once, and the list leads through all of them', async () => {
    app = await openApp('', { signedIn: true })
    await app.sees('云澜老城')
    await open(1208)
    await app.page.locator('.category-rail button', { hasText: '厨房小件' }).click()
    await app.sees('保鲜膜（经典装）')
    await app.page.mouse.move(250, 500)
    for (let at = 0; at < 8; at++) {
      await app.page.mouse.wheel(0, 3000)
      await app.page.waitForTimeout(250)
    }
    await app.sees('便利贴（超值装）')
    await expect
      .poll(() => app.page.locator('.category-rail .now').innerText())
      .toContain('文具电池')
  })
})
