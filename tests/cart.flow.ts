/*
 * Checks what a shop's takeaway cart charges, asks for and refuses: thresholds, special prices
 * with a limit, options, set meals and required goods. Each test starts with `visit`, which
 * assigns the `app` that the helpers read. Most results are read from the cart bar, whose sum
 * includes packing. Replies about special prices are forced, held or withheld to test waiting and
 * limits.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, type App } from './app'

let app: App

async function visit(shop: number, viewport = { width: 375, height: 812 }) {
  // Empties `offers.shop` for all tests here, so the expected sums hold without offers from there.
  const control = { set: { 'offers.shop': [] } }
  app = await openScreen(`/pages/shop/shop?shop_id=${shop}`, { signedIn: true, control, viewport })
}

/**
 * A card has one button or the other, depending on the goods. Playwright refuses to click when
 * several elements match, so the title must single out one card.
 */
const plus = (title: string) =>
  app.page.locator('.goods-card', { hasText: title }).locator('.buy, .plus').click()
const bar = () => app.page.locator('.cart-bar')
/**
 * Reads the text again until it fits, so it can follow a click directly, before the page has
 * caught up.
 */
const shows = (selector: string, text: string) =>
  expect.poll(() => app.page.locator(selector).textContent()).toContain(text)
const line = (text: string) => app.page.locator('.cart-line', { hasText: text })

async function closePicker() {
  await app.page.getByLabel('关闭').locator('visible=true').last().click()
  await app.page.locator('.picker').waitFor({ state: 'detached' })
}

describe('a cart', () => {
  it('tells what is to be reached, grants special prices up to the cap, and is emptied', async () => {
    await visit(1401)
    await shows('.foot > .strip', '平台配送、打包带走 满88减16,满55减9,满30减4')
    await plus('盐水花生')
    // The peanuts cost 6 and 0.5 for packing. 6.5 + 13.5 = 20 and, for the strip, 6.5 + 23.5 = 30,
    // so packing counts towards both.
    await shows('.cart-bar', '差13.5起送')
    await shows('.foot > .strip', '再买¥23.50可享30.00减4.00')

    // These three clicks and the one on the cart's line make five portions, as the sum below
    // shows, so a click doesn't always add just one.
    for (let time = 0; time < 3; time++) await plus('香辣鸭掌')
    await bar().locator('.sum').click()
    await line('特价限4只').getByLabel('增加').click()
    await app.sees('特价商品限购4份，超出部分按原价购买')
    // 6, four times 2.9 and once 4, and 0.5 for packing each.
    await shows('.cart-bar', '¥24.60')
    // Four portions at 2.9 instead of 4 save 4 × 1.1 = 4.40; the fifth is beyond the limit and
    // saves nothing.
    await shows('.list .strip', '已享折扣¥4.40')

    await app.tap('清空')
    await app.tap('确定')
    await shows('.cart-bar', '未选购商品')
    await app.page.locator('.cart-line').first().waitFor({ state: 'detached' })
  })

  it('grants special prices up to the limit that the server names, whatever else is taken out', async () => {
    await visit(1201)
    const reply = { status: 1, data: { dump_buys: 0, dump_limit: 4 } }
    // Forced for nine requests, so that the limit of 4 holds for all the goods added below.
    await app.control({ force: { path: '/home/getGoodDump', reply, times: 9 } })
    for (let time = 0; time < 4; time++) await plus('奶油草莓')
    await plus('阳光玫瑰葡萄')
    const grapes = app.page.locator('.goods-card', { hasText: '阳光玫瑰葡萄' })
    // Adding and removing other goods must leave all four strawberries at the special price, in
    // the bar as well as on the order page.
    await grapes.getByLabel('减少').click()
    // Four times 23.8, and 1 for packing.
    await shows('.cart-bar', '¥96.20')
    await bar().locator('.go').click()
    await app.shown('.ordered-goods').toMatch(/^奶油草莓¥23.80.*×4$/)
    await app.noDialog()
  })

  it('says so when no answer comes for goods with options', async () => {
    await visit(1001)
    // Has to come before the click, so that the request that gets no answer is given up soon.
    await app.shortenWaits()
    await app.control({ force: { path: '/home/getGoodDump', never: true } })
    await plus('红烧牛肉面')
    await app.sees('没有加载出来，请重试')
  })

  it('asks once for the price of goods with options, and shows that it does', async () => {
    await visit(1001)
    const release = await app.hold('/home/getGoodDump')
    // The reply is held, so the second click meets a request that is still running and must not
    // start another.
    await app.page.locator('.goods-card', { hasText: '红烧牛肉面' }).locator('.buy').dblclick()
    await app.sees('加载中')
    release()
    await app.page.locator('.picker').waitFor()
    expect(await app.asked('/home/getGoodDump')).toHaveLength(1)
  })

  it('counts beside the name of a category, not over it', async () => {
    await visit(1001)
    await plus('葱油拌面')
    const rail = app.page.locator('.menu-rail')
    const { x } = (await rail.locator('.count-mark').boundingBox())!
    const end = await rail.getByText('招牌牛肉面').evaluate(name => {
      // A range measures the name's text itself; the element around it may be wider than its text.
      const text = document.createRange()
      text.selectNodeContents(name)
      return text.getBoundingClientRect().right
    })
    expect(end).toBeLessThanOrEqual(x)
  })

  it('leads to what every order needs, and takes a set meal on a small phone', async () => {
    await visit(1403, { width: 320, height: 568 })
    await plus('双人涮肉套餐')
    const picker = app.page.locator('.picker')
    const confirm = picker.getByText('加入购物车')
    await confirm.waitFor()
    // Content higher than its box would be cut off, or need scrolling, on this small screen.
    const isCut = (body: Element) => body.scrollHeight > body.clientHeight
    expect(await picker.locator('..').evaluate(isCut)).toBe(false)
    // Tried too early on purpose: the set has a group that still needs choices, and the picker
    // must stay open for them.
    await confirm.click()
    await app.sees('涮菜还没选完')
    for (const item of ['大白菜', '手打鲜虾滑']) await picker.getByText(item).click()
    expect(await picker.locator('li').getByLabel('增加').count()).toBe(2)
    await confirm.click()
    await closePicker()

    await bar().getByText('未加必选品').click()
    await app.sees('【 自热锅具 】是必选商品')
    await app.tap('确定')
    await app.sees('请先手动选择')
    await app.tap('确定')
    // `confirm` is a locator and is looked up anew, so it now finds the button for the required
    // goods, no longer that of the set meal.
    await confirm.click()
    await closePicker()
    // 118 + 12, 8, 5 and 1 for packing.
    await shows('.cart-bar', '¥144.00')
    await shows('.cart-bar', '去结算')

    await bar().locator('.sum').click()
    const meal = await line('双人涮肉套餐').textContent()
    expect(meal).toContain('手打鲜虾滑(¥12)×1')
    // A group from which nothing was taken must not be named in the cart.
    expect(meal).not.toContain('主食随意加')
  })

  it('shows the category of which something is missing', async () => {
    await visit(1005)
    await plus('番茄锅底套餐')
    // Opens the cart's list first, so the jump to the missing category has to work with the list
    // open.
    await bar().locator('.sum').click()
    await bar().getByText('未加必选品').click()
    await plus('骨汤不辣锅底')
    await shows('.cart-bar', '去结算')
  })
})
