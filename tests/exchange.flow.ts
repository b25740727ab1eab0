/*
 * Drives the points mall in a browser, from the list of goods through the order form to the record
 * of an exchange, and compares what the customer sees with the requests the server got. Each test
 * opens its own app, and some bring about trouble with control, hold or loseReply. Counting the
 * asks of EXCHANGE shows that points are spent once; counting those of DETAIL shows how long a
 * pending exchange is followed.
 */
import { expect, it } from 'vitest'
import { onAnyServer } from './any-server'
import { openScreen, openStarted } from './app'

const mall = '/pagesExchange/exchange-shopping/exchange-shopping'
const records = '/pagesExchange/exchange-record/exchange-record'
const EXCHANGE = '/market_exchange_store/exchange'
const DETAIL = '/market_exchange_store/userExchangeLogDetail'

onAnyServer('goods are exchanged once, for as many points as the customer has', async () => {
  const app = await openStarted({ signedIn: true })
  await app.go(mall)
  await app.shown('.screen.top .points-head b').toBe('39.00')
  await app.press('桌面多肉小盆栽')
  const count = app.top('fieldset input')
  await app.press('增加')
  await app.press('增加')
  const button = app.top('.bottom-bar button')
  // At 18 points each, three cost 54, more than the 39 at hand. Two cost 36, so one step down
  // makes the button usable again.
  await expect.poll(() => button.innerText()).toBe('云豆不足')
  expect(await button.isDisabled()).toBe(true)
  await app.press('减少')
  await expect.poll(() => button.innerText()).toBe('立即兑换')
  // Zero is no quantity: once the field is left, the last valid number, 2, comes back.
  await count.fill('0')
  await count.blur()
  expect(await count.inputValue()).toBe('2')
  await button.click()

  await app.shown('.screen.top .bottom-bar b').toBe('36.00')
  await app.tap('立即支付')
  await app.sees('请输入联系方式')
  await app.field('联系方式').fill('13800002024')
  await app.tap('立即支付')
  await app.sees('请输入收货地址')
  await app.field('收货地址').fill('文庙街88号')
  const release = await app.hold(EXCHANGE)
  // Both clicks happen in one task of the page, before it can redraw the button as disabled, so
  // the form itself has to drop the second one.
  await button.evaluate((pay: HTMLElement) => [pay.click(), pay.click()])
  await expect.poll(() => app.asked(EXCHANGE)).toHaveLength(1)
  // Nobody leaves before they know what became of their points.
  await app.page.goBack()
  release()
  await app.sees('待领取')
  expect(await app.asked(EXCHANGE)).toEqual([
    {
      third_exchange_id: '3',
      quantity: '2',
      remark: '',
      phone: '13800002024',
      address: '文庙街88号',
    },
  ])

  // The reload takes away what the page held in memory; the button must still find the mall, where
  // 39 - 36 leaves 3.
  await app.page.reload()
  await app.tap('继续逛逛')
  await expect.poll(app.route).toBe(mall)
  await app.shown('.screen.top .points-head b').toBe('3.00')
})

it('takes no more points than the customer has seen, and keeps what was typed', async () => {
  const form = '/pagesExchange/exchange-order-detail/exchange-order-detail'
  const app = await openScreen(`${form}?quantity=2&third_exchange_id=3`, { signedIn: true })
  const total = () => app.shown('.screen.top .total b')
  await total().toBe('36.00')
  await app.field('联系方式').fill('13800002024')
  await app.field('收货地址').fill('文庙街88号')
  // The price goes from 18 to 19 behind the open form, so two now cost 38 instead of 36.
  await app.control({ set: { 'exchangeItems.3.price': 19 } })
  await app.tap('立即支付')
  // Not a toast: the second half of a double tap would agree to the new price.
  await app.confirm('价格有变动，请确认后重新提交')
  await total().toBe('38.00')
  await app.settled()
  // The first tap only brought the new price to light. The exchange is asked for when the customer
  // taps again.
  expect(await app.asked(EXCHANGE)).toEqual([])
  await app.tap('立即支付')
  await app.sees('待领取')
  expect(await app.asked(EXCHANGE)).toMatchObject([{ phone: '13800002024', address: '文庙街88号' }])
})

it('goods that others have taken meanwhile are not asked for', async () => {
  const app = await openScreen(
    '/pagesExchange/exchange-detail/exchange-detail?third_exchange_id=3',
    { signedIn: true },
  )
  await app.press('增加')
  const count = app.top('fieldset input')
  expect(await count.inputValue()).toBe('2')
  // The stock drops to 1 while 2 are chosen. Coming back from another screen has to load it anew
  // and lower the quantity.
  await app.control({ set: { 'exchangeItems.3.count': 1 } })
  await app.go('/pages/user/set')
  await app.sees('设置')
  await app.page.goBack()
  await expect.poll(() => count.inputValue()).toBe('1')
})

it('a coupon needs no address, and is followed until it has come', async () => {
  // The page's time is moved by runFor in this test, so the repeated asks can be counted exactly.
  const app = await openScreen('/pages/user/set', { signedIn: true, ownClock: true })
  await app.go(mall)
  await app.press('5元外卖券')
  expect(await app.top('fieldset button').first().isDisabled()).toBe(true)
  await app.top('.buy').click()
  const pay = app.top('.pay')
  await pay.hover()
  expect(await app.top('input').count()).toBe(0)
  // The second half of a slow double click on 立即兑换, which was at the same place, pays nothing.
  await app.page.mouse.down({ clickCount: 2 })
  await app.page.mouse.up({ clickCount: 2 })
  await pay.click()
  await app.sees('兑换中，请稍等')
  expect(await app.asked(EXCHANGE)).toHaveLength(1)

  // The ask on opening is the first, the pull makes the second, and five seconds later comes the
  // third.
  const asked = async () => (await app.asked(DETAIL)).length
  await app.pullDown()
  await expect.poll(asked).toBe(2)
  await app.page.clock.runFor(5000)
  await expect.poll(asked).toBe(3)
  await app.control({ clock: 10 })
  await app.page.clock.runFor(5000)
  await app.shown('.screen.top h2').toBe('兑换成功')
  // The fourth ask brought the success, which ends the following: twenty more seconds add none.
  await app.page.clock.runFor(20_000)
  await app.settled()
  expect(await asked()).toBe(4)

  // Nothing looks unpaid on the way back, and whoever wants another one sees what is left.
  await app.page.goBack()
  await app.shown('.screen.top .bottom-bar p').toBe('剩余29.00云豆')
})

it('a customer who leaves an exchange in progress is no longer asking for it', async () => {
  const app = await openScreen(records, { signedIn: true, ownClock: true })
  await app.press('10元话费')
  await app.sees('兑换中，请稍等')
  await app.page.goBack()
  await expect.poll(app.route).toBe(records)
  // Time enough for several more asks, at five seconds each; leaving the screen has to stop them.
  await app.page.clock.runFor(20_000)
  await app.settled()
  expect(await app.asked(DETAIL)).toHaveLength(1)
})

const form =
  '/pagesExchange/exchange-order-detail/exchange-order-detail?quantity=1&third_exchange_id=4'

// Each row pairs an answer with the screen that lies below the list afterwards. Looking at the
// records keeps the form in the history, while taking the exchange for done removes it.
it.each([
  ['查看兑换记录', form],
  ['已经成功', '/pages/user/set'],
])('warns before points are spent again after a lost reply: %s', async (answer, below) => {
  const app = await openStarted({ signedIn: true })
  await app.go(form)
  await app.loseReply(EXCHANGE)
  await app.sees('3元跑腿券')
  await app.tap('立即支付')
  await app.confirm('请求错误啦', '取消')
  // The request reached the server and only its reply was lost. The second tap therefore puts a
  // question to the customer instead of sending another request, and the list already shows the 6
  // points as spent.
  await app.tap('立即支付')
  await app.confirm('可能已经成功', answer)
  await app.shown('.screen.top li >> nth=0').toContain('3元跑腿券-6.00')
  expect(await app.asked(EXCHANGE)).toHaveLength(1)
  await app.page.goBack()
  await expect.poll(app.route).toBe(below)
})

it('lists the exchanges with what became of them, and goes back past the list', async () => {
  const app = await openStarted({ signedIn: true })
  await app.go(mall)
  await app.tap('兑换记录')
  const row = (name: string) => app.shown(`.screen.top li:has-text("${name}") >> nth=0 >> .column`)
  await row('10元话费').toBe('10元话费-30.00兑换中X1')
  await row('纪念章').toBe('城市马拉松限量纪念章-20.00待领取X1')
  await row('棉').toBe('纯棉中筒袜（两双装）-30.00已领取X2')
  await row('5元外卖券').toBe('5元外卖券-10.00兑换成功X1')
  await row('周卡').toMatch(/^视频会员周卡兑换失败失败原因：绑定的/)
  // Scrolling to the end loads the rest of the list, twelve rows in all.
  await app.top('.page').evaluate(page => page.scrollTo({ top: 100_000 }))
  await expect.poll(() => app.top('li').count()).toBe(12)

  await app.press('视频会员周卡')
  await app.sees('兑换编号')
  // The list lies between this record and the mall, and is skipped on the way.
  await app.tap('继续逛逛')
  await expect.poll(app.route).toBe(mall)
})

it('a visitor who turns back from the login can look around, and is asked again later', async () => {
  const app = await openStarted()
  await app.go(mall)
  await app.confirm('当前未登录')
  await app.sees('立即登录')
  await app.page.goBack()
  await app.press('桌面多肉小盆栽')
  await app.confirm('当前未登录', '取消')
  // Without a login there are no points to show, so a retry stands where the number belongs.
  await app.shown('.screen.top .bottom-bar').toBe('剩余点击重试立即兑换')
  await app.press('立即兑换')
  await app.confirm('当前未登录')
  await app.logIn()
  await app.shown('.screen.top .bottom-bar').toBe('剩余39.00云豆立即兑换')
  await app.page.goBack()
  // The mall below was opened by a visitor and has to get the points once it is seen again.
  await app.shown('.screen.top .points-head b').toBe('39.00')
})
