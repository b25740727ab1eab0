/*
 * Follows the page of a single article through the ways it can be sold: group meal, flash sale,
 * bargain, local deal and plain purchase, and ends with its poster. The flows buy as a `customer`
 * and check the order that reaches the server, not just the price on the screen. Several of them
 * change the server's clock, hold a reply or make requests fail while the page is open, since it
 * has to keep up without being opened anew.
 */
import { describe, expect, it } from 'vitest'
import { openGroups } from '../demo/groups/neighbours'
import { shops } from '../demo/shops/catalogue'
import { openApp } from './app'
import { customer } from './ordering'

/**
 * Builds the address from the last digits of an article, so `goods(3)` opens 17010003; `more` is
 * appended as it is and has to begin with `&`.
 */
const goods = (at: number, more = '') => `/pages/shop/goods?good_id=${17010000 + at}${more}`

describe('a group meal', () => {
  it('is filled alone by buying enough pieces', async () => {
    const me = await customer()
    await me.go(goods(3))
    await me.press('我要开团')
    await me.press('正常辣')
    await me.press('发起拼单')
    await me.sees('再加购2件，直接拼成')
    // One piece is chosen at the start and three fill the group. The first press leaves one
    // missing, the second reaches three, and the press after the loop must be refused at the
    // limit.
    for (const missing of ['再加购1件', '满3件已免拼']) {
      await me.top('[role=dialog]').getByLabel('增加').click()
      await me.sees(missing)
    }
    await me.top('[role=dialog]').getByLabel('增加').click()
    await me.sees('最多只能加购3件')
    await me.press('免拼单购买')
    await me.page.waitForURL(/groupon_good_count=3/)
    await me.priced()
    await me.submit()
    await expect.poll(() => me.orders()[0]?.priced.lines[0].quantity).toBe(3)
  })

  it('leaves no cart behind once it is given up', async () => {
    const me = await customer()
    await me.go(goods(3))
    await me.press('我要开团')
    await me.press('正常辣')
    await me.press('发起拼单')
    await me.sees('再加购2件，直接拼成')
    await me.page.goBack()
    // The dialog has to be gone before moving on, so that the cart is looked at after the meal was
    // given up.
    await expect.poll(() => me.top('[role=dialog]').count()).toBe(0)
    await me.go('/pages/shop/shopping-cart-list')
    await me.sees('购物车空空如也')
  })

  it('is offered to who was invited, until they close it', async () => {
    const me = await customer()
    const meal = shops(me.operator)
      .flatMap(shop => shop.goods)
      .find(({ id }) => id === 17010001)!
    // Takes the first open group of this meal from the demo data, for the same operator as the
    // customer's, so that the id in the link is one the server knows. Without such a group the
    // flow fails on the next line.
    const [group] = openGroups(me.operator, meal)
    await me.go(goods(1, `&groupon_open_id=${group.id}`))
    const invitation = me.top('[role=dialog]').filter({ hasText: '快去邀请好友拼团' })
    await invitation.waitFor()
    await me.page.getByLabel('关闭').last().click()
    await invitation.waitFor({ state: 'detached' })
    await me.go('/pages/user/set')
    await me.page.goBack()
    // The second request shows that the page has looked at the group again. Only after that does a
    // missing invitation mean that closing it was remembered.
    await expect.poll(async () => (await me.asked('/groupon/openDetail')).length).toBe(2)
    await me.tap('去参团')
    await me.page.waitForURL(/from=groupon/)
    expect(await invitation.count()).toBe(0)
  })
})

it('sells goods once their shop has opened, though the next look at it may fail', async () => {
  const me = await customer({ 'shops.1701.halted': 2 })
  await me.go(goods(14))
  await me.shown('.screen.top .goods-price .money').toBe('¥9')
  // Counts the buttons once it is certain that no dialog is open, so a failed look at the shop
  // must also pass without a message.
  const waysToBuy = async () => {
    await me.noDialog()
    return me.top('.goods-price .buy').count()
  }
  expect(await waysToBuy()).toBe(0)
  // The shop opens while requests for it fail twice. The first return still finds no button, and
  // the second gets a proper reply and brings it.
  const force = { path: '/home/getShopInfo', http: 500, times: 2 }
  await me.control({ set: { 'shops.1701.halted': 0 }, force })
  await me.lookAway()
  expect(await waysToBuy()).toBe(0)
  await me.lookAway()
  expect(await waysToBuy()).toBe(1)
})

it('begins a flash sale while its goods are looked at', async () => {
  const me = await customer()
  await me.control({ clock: '2026-06-09T15:14:46+08:00' })
  await me.go(goods(9))
  await me.sees('距离秒杀开始')
  await me.shown('.goods-price .money').toBe('¥12')
  // The server's clock turns out to be behind, so the countdown ends too early.
  await me.control({ clock: -3 })
  // The countdown began before the clock went back, so it ends with 3 seconds left on the server.
  // The button has to appear without anyone touching the page.
  await me.sees('立即秒杀')
  await me.shown('.goods-price .money').toBe('¥3.9')
  await me.press('立即秒杀')
  await me.page.waitForURL(/from=seckill/)
})

it('sells at the price that friends have bargained down', async () => {
  const me = await customer()
  await me.go(goods(13))
  await me.press('发起砍价')
  await me.confirm('确认后任务正式开始，请在5分钟内购买')
  await me.page.waitForURL(/bargain-task/)
  // 250 seconds are enough for the price to come down to ¥9.90 and still within the 5 minutes
  // allowed for buying.
  await me.control({ clock: 250 })
  await me.page.goBack()
  await me.sees('砍价进度')
  await me.shown('.deal-bar .deal .money').toBe('¥9.90')
  await me.press('当前活动价')
  await me.page.waitForURL(/from=bargain/)
  await me.priced()
  await me.submit()
  await expect.poll(() => me.orders()[0]?.priced.bargain).toBe(3000)
})

it('shows and sells the local deal that was tapped last, whichever reply comes last', async () => {
  const me = await customer()
  await me.go(goods(25))
  await me.sees('四人火锅套餐')
  // Just the first reply is held. The deal tapped second overtakes it, and the late reply must not
  // replace what is shown.
  const release = await me.hold('/home/getGoodInfo')
  await me.tap('四人火锅套餐')
  await me.top('.buy').click()
  await me.sees('商品还在加载，请稍候')
  await me.tap('工作日午市套餐')
  const title = me.top('h1.grow')
  await expect.poll(() => title.innerText()).toContain('工作日午市套餐')
  release()
  await me.settled()
  expect(await title.innerText()).toContain('工作日午市套餐')
})

it('goes on showing a local deal if another one can’t be loaded', async () => {
  const me = await customer()
  await me.go(goods(25))
  const chosen = me.top('.local-strip [aria-selected=true]')
  await me.sees('四人火锅套餐')
  // The delay of a second leaves time to see the tapped deal marked as chosen before the failure
  // moves the mark back.
  await me.control({ force: { path: '/home/getGoodInfo', http: 500, times: 2, delay: 1000 } })
  await me.tap('四人火锅套餐')
  await expect.poll(() => chosen.innerText()).toBe('四人火锅套餐')
  await me.confirm('服务器开小差了', '取消')
  await expect.poll(() => chosen.innerText()).toBe('双人烤鱼套餐')
  await me.go('/pages/user/set')
  await me.page.goBack()
  // Coming back must ask for the deal that is shown, 17010025, and not for the one that failed.
  await expect.poll(async () => (await me.asked('/home/getGoodInfo')).at(-1)?._id).toBe('17010025')
})

describe('a poster', () => {
  it('says when a picture has failed, and is made at the next try', async () => {
    const me = await customer()
    await me.go(goods(8))
    await me.sees('立即秒杀')
    // Blocked once the page is loaded, so the pictures fail while the poster is made. The same
    // pattern is needed to lift the block again.
    await me.page.route('**/goods/*.png*', route => route.abort())
    await me.press('生成海报')
    await me.sees('海报生成失败，请稍后重试')
    await me.page.unroute('**/goods/*.png*')
    await me.press('生成海报')
    await me.top('img.poster').waitFor()
  })

  it('has a code that opens its goods on another phone', async () => {
    // Starts from the address in the code, with `type` and `id`, and expects the app to turn it
    // into the route of the article.
    const app = await openApp('/rule/buyer/a1?type=good&id=17010008&is_share=true')
    await app.page.waitForURL(/shop\/goods\?good_id=17010008/)
    await app.sees('立即秒杀')
  })
})
