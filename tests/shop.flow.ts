/*
 * Opens shops whose records the tests change on the server, and checks the cart, the notice, the
 * dialogs and the coupons. Changes made with `control` come before the opening or the return that
 * has to show them. `leaveAndReturn` covers the shop with its search and uncovers it again, which
 * separates what is read anew from what is kept. Recorded requests confirm how often the server
 * was asked.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, openStarted, type App, type Visit } from './app'

let app: App

async function open(shop: number, visit?: Visit) {
  app = await openScreen(`/pages/shop/shop?shop_id=${shop}`, visit)
}

const card = (title: string) => app.page.locator('.goods-card', { hasText: title })
/**
 * Several layers may have a close button; the last visible one in the document is taken for the
 * topmost.
 */
const closeTop = () => app.page.getByLabel('关闭').locator('visible=true').last().click()
const total = () => app.page.locator('.cart-bar').innerText()

async function leaveAndReturn() {
  await app.page.locator('.shop-tabs .search').click()
  // The shop has to be covered before going back, or the step back could leave the shop itself.
  await app.page.locator('.covered .shop-tabs').waitFor({ state: 'attached' })
  // The search may only be opening still.
  await app.settled()
  await app.page.goBack()
}

describe('a shop', () => {
  it('sells noodles as they are chosen, and keeps the cart', async () => {
    await open(1001, { signedIn: true, control: { set: { 'offers.shop': [] } } })

    await card('番茄牛腩面').getByText('选规格').click()
    for (const choice of ['大份加面', '中辣', '加牛肉']) await app.page.getByText(choice).click()
    await app.page.locator('[role=dialog] button', { hasText: '购物车' }).click()
    await expect.poll(total).toContain('35')
    await closeTop()
    await card('重庆小面').getByLabel('增加').dblclick()
    // 25 + 4 + 8, twice 13.5, 1 for packing, 8 off from 45 on.
    await expect.poll(total).toContain('57')

    // A reload drops what the page held in memory, so the total and the count of 2 must come from
    // what outlives it.
    await app.page.reload()
    await expect.poll(total).toContain('57')
    await expect.poll(() => card('重庆小面').locator('output').innerText()).toBe('2')
  })

  it('shows its notice as it is formatted, and runs nothing of it', async () => {
    const notice = `<b>周末照常营业</b><img src="x:" onerror="document.title='bad'"><a href="javascript:1">详情</a>`
    await open(1002, { control: { set: { 'shops.1002.notice': notice } } })
    await app.page.locator('.shop-detail-header').click()
    const text = app.page.locator('.rich-text')
    // The bold text stays, the picture loses its source and its handler, and the link keeps its
    // words but not its address.
    expect(await text.innerHTML()).toBe('<b>周末照常营业</b><img loading="lazy"><a>详情</a>')
  })

  it('keeps the formatting of its notice within the notice, and opens its links in the app', async () => {
    // The app is started first because the link in the notice is built from `app.url`.
    app = await openStarted()
    const table =
      '<table width="90%"><tbody><tr><td colspan="2"><font color="red">满减</font></td></tr></tbody></table>'
    const cover = 'style="position:fixed;inset:0;z-index:99999"'
    const link = `<a href="${app.url}/icon.svg" ${cover}><b>详情</b></a>`
    // The class, id and data attribute are put in only here, so comparing with `link` shows that
    // they are stripped while the style survives.
    const notice = table + link.replace('<b>', '<b class="card" id="app" data-v-1="">')
    await app.control({ set: { 'shops.1002.notice': notice } })
    await app.go('/pages/shop/shop?shop_id=1002')
    await app.page.locator('.shop-detail-header').click()
    const text = app.page.locator('.rich-text')
    expect(await text.innerHTML()).toBe(table + link)
    // The style still asks for a fixed box over the whole screen; the height shows that it has no
    // such effect.
    expect(await text.locator('a').evaluate(link => link.clientHeight)).toBeLessThan(100)

    await app.tap('详情')
    expect(await app.top('iframe').getAttribute('src')).toBe(app.url + '/icon.svg')
  })

  it('tells its notice and its busy hour, and why nobody can become a member', async () => {
    await open(1502, {
      signedIn: true,
      control: { set: { 'shops.1502.peak_hours': [{ start_at: '0:00', end_at: '24:00' }] } },
    })
    expect(await app.dialog()).toContain('高峰时段堂食排队')
    await app.tap('确定')
    await app.sees('每周一换菜单')
    await closeTop()
    await app.tap('立即加入')
    await app.sees('本店会员名额已满')

    await leaveAndReturn()
    // The busy hour is told again on return, the notice is not.
    expect(await app.dialog()).toContain('高峰时段')
    expect(await app.page.getByText('每周一换菜单').count()).toBe(0)
  })

  it('opens its offers until they were closed, and reads only its record anew on return', async () => {
    await open(1501, { signedIn: true })
    await app.tap('优惠详情')
    await app.page.getByLabel('收藏').locator('visible=true').click()
    await app.sees('收藏店铺成功')

    // The name changes on the server only, so seeing it after the return proves that the record
    // was read again.
    await app.control({ set: { 'shops.1501.name': '江边炉火新店' } })
    await leaveAndReturn()
    await app.sees('江边炉火新店')
    await app.settled()
    expect(await app.page.getByText('优惠详情').count()).toBe(0)
    expect(await app.page.getByLabel('收藏').first().getAttribute('aria-pressed')).toBe('true')
    // The search, which it was left for, asks for the shop too.
    expect(await app.asked('/home/getShopInfo')).toHaveLength(3)
    // The categories were asked for once, at the opening, and are kept on return.
    expect(await app.asked('/home/getShopCateList')).toHaveLength(1)

    await app.page.locator('.shop-detail-header h1').click()
    await app.sees('配送费：满30减2')
  })

  it('gives each of its coupons once', async () => {
    await open(1001, { signedIn: true })
    const sheet = app.page.locator('.top').getByRole('dialog', { name: '优惠券' })
    await sheet.getByText('立即领取').click()
    await app.sees('领取成功！')
    await sheet.getByText('已领取').click()
    await app.sees('请不要重复领取！')
    // The expected array has one entry and must match in length, so the second tap was answered
    // without a request.
    expect(await app.asked('/coupon/batchV2')).toMatchObject([{ coupon_id: '22' }])
  })
})
