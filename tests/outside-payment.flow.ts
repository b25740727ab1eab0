/*
 * Tests payments that begin outside the app's own shops: a scanned code, another app or a
 * mini-program brings an order or the amounts of a card. Each test opens an app of its own, mostly
 * at an address built from the constants below, pays in the messenger's frame, and then checks
 * what was sent, stored or asked. Several leave or reload in the middle of a payment, because the
 * question whether it was completed has to survive that.
 */
import { expect, it } from 'vitest'
import { openApp, openScreen, openStarted } from './app'

/**
 * The money is in hundredths, so '6835' is shown as ¥68.35. The percent sign in the name tests
 * that the value is encoded and decoded exactly once on its way.
 */
const order = { out_trade_no: 'SW2024110001', pay_money: '6835', platform_name: '水费100%' }
const screen = (source: string) =>
  '/pagesRecharge/external-recharge/app-recharge?' + new URLSearchParams({ ...order, source })
/**
 * Ends in the middle of the `page` value. A test adds the name of the screen and then further
 * parameters, each with its own `&`.
 */
const code = '/rule/buyer/a1?page=/pagesRecharge/external-recharge/'
const waterBill = '&out_trade_no=SW2024110001&pay_money=6835&platform_name=水费'

it('pays the order of a scanned code in the name of whoever the messenger knows', async () => {
  const app = await openApp(code + 'app-recharge&zone_id=103' + waterBill, { signedIn: true })
  await app.shown('.top dl').toBe('商品(服务)水费支付单号SW2024110001')
  // A bill does not move the customer to the zone in its code. A card's code does, as the test of
  // top-ups below expects.
  expect(await app.stored('zone_id')).not.toBe('103')
  await app.tap('立即支付')
  await app.messenger.getByRole('radio', { name: '新用户' }).press('Space')
  await app.answerMessenger('允许')
  // Asking for permission opens a frame as well, and it may still be there for a moment. The last
  // frame is the one with the payment.
  await app.page.frameLocator('iframe >> nth=-1').getByText('¥68.35').waitFor()
  const user = await app.stored('userInfo')
  expect([Number(user.uid), user.openid]).toEqual([20001, expect.stringMatching(/^oDemo-\d+$/)])
})

it('hands an order on to the mini-program that must take it, and closes', async () => {
  const app = await openScreen(screen('AppId:wx7'))
  await app.tap('前往支付')
  const target = new URL((await app.page.locator('iframe').getAttribute('src'))!).searchParams
  // The account is what follows the colon in 'AppId:wx7'.
  expect(target.get('account')).toBe('wx7')
  expect(target.get('path')).toBe('pagesRecharge/external-recharge/app-recharge')
  // The order is handed on whole but with an empty source. An order without a source is paid on
  // the spot, so the receiver does not pass it on once more.
  expect(JSON.parse(target.get('extraData')!)).toEqual({ ...order, source: '' })

  await app.messenger.getByText('¥68.35').waitFor()
  await app.answerMessenger('立即支付')
  await app.confirm('跳转成功，点击关闭')
  await app.sees('云澜老城')
  expect(await app.stored('outsideOrder')).toBe('')

  // This source names no account after a colon, so there is nowhere to go and no frame may open.
  await app.go(screen('appid'))
  await app.tap('前往支付')
  await app.sees('没有找到要前往的小程序')
  expect(await app.page.locator('iframe').count()).toBe(0)
})

it('takes an order from another app, keeps it through a reload and forgets it on leaving', async () => {
  // The order comes in the query before the `#`, as a launch by another app would pass it, and not
  // in the address of the screen.
  const passed = new URLSearchParams({ scene: '1037', extraData: JSON.stringify(order) })
  const app = await openApp(`/?${passed}#/pagesRecharge/external-recharge/app-recharge`)
  await app.sees('68.35')
  // The launch values are cleared once they have been taken over, so a later visit cannot pick
  // them up again.
  expect([await app.stored('scene'), await app.stored('extraData')]).toEqual(['', ''])
  await app.page.reload()
  await app.sees('68.35')
  await app.tap('取消支付')
  await app.sees('确定取消支付吗？')
  await app.tap('确定')
  await app.sees('云澜老城')
  await app.go('/pagesRecharge/external-recharge/app-recharge')
  // The header has to be there first, since a page that has not loaded yet would be just as empty.
  await app.top('header').waitFor()
  await app.shown('.top main').toBe('')
})

it('tops up a card by the amounts of its code or by what its shop sells', async () => {
  const app = await openApp(
    code + 'third-recharge&recharge_code=XY-3302&moneys=1000,2000,5000&pay_money=2000&zone_id=103',
    { signedIn: true },
  )
  // Of the three amounts in the code, `pay_money` selects one: 2000 is ¥20.00.
  await app.shown('.top [aria-pressed=true]').toBe('¥20.00')
  await app.tap('立即充值')
  await app.messenger.getByText('¥20.00').waitFor()
  expect(await app.stored('zone_id')).toBe('103')

  await app.page.goto(app.url + code + 'third-recharge&recharge_code=SK-1304&shop_id=1304')
  await app.shown('.top [aria-pressed=true]').toBe('充¥100约5桶水送10元')
  await app.tap('充¥200')
  await app.tap('立即充值')
  await app.messenger.getByText('¥200.00').waitFor()
  // The two kinds of top-up send different units. The amount from the code goes out in hundredths,
  // '2000' for ¥20.00, and the shop's offer in whole yuan, '200' for ¥200.00.
  expect((await app.asked('/index/recharge/create')).map(({ money }) => money)).toEqual([
    '2000',
    '200',
  ])
})

it('asks on the way back whether a card is topped up, and offers no second payment unasked', async () => {
  const screen = '/pagesRecharge/external-recharge/third-recharge?recharge_code=XY-3302&moneys=2000'
  const app = await openStarted({ signedIn: true, control: { set: { 'paymentPace.hearing': 3 } } })
  const orders = () => app.asked('/index/recharge/create')
  await app.go(screen)
  await app.tap('立即充值')
  await app.messenger.getByText('¥20.00').waitFor()
  await app.page.goBack()
  await app.confirm('支付完成了吗', '还没有支付')
  await app.tap('立即充值')
  await app.answerMessenger()
  await expect.poll(app.dialog).toContain('支付完成了吗')

  // The phone may end the app during a payment.
  await app.page.reload()
  await expect.poll(app.dialog).toContain('支付完成了吗')
  // Going back closes the question without answering it. The payment stays in doubt, which is why
  // the next attempt to pay brings a warning.
  await app.page.goBack()
  await app.tap('立即充值')
  await app.confirm('再次支付可能会重复', '取消')
  await app.page.goBack()
  await app.sees('退出登录')
  await app.go(screen)
  // Whoever has come for another top-up only ends the question about the earlier one.
  await app.confirm('支付完成了吗', '已完成支付')
  await app.noDialog()
  // Two orders were made, one before each payment. The attempt that was called off at the warning
  // must not have made a third.
  expect(await orders()).toHaveLength(2)
  await app.tap('立即充值')
  await app.answerMessenger()
  await app.confirm('支付完成了吗', '已完成支付')
  await app.sees('云澜老城')
})

it.each([
  [
    '立即充值',
    'page=/pagesRecharge/external-recharge/third-recharge&recharge_code=XY-3302&moneys=2000',
  ],
  ['转账', 'type=offlineCodePay&shop_id=1304&shop_name=清泉桶装水'],
])('closes after a payment also if it was reloaded meanwhile: %s', async (pay, code) => {
  const app = await openApp('/rule/buyer/a1?' + code, { signedIn: true })
  await app.sees(pay)
  // The code for a transfer carries no amount, so the customer has to enter one.
  if (pay === '转账') await app.tap('5')
  await app.tap(pay)
  await app.answerMessenger()
  await expect.poll(app.dialog).toContain('支付完成了吗')
  // The reload wipes whatever the page had in memory, so both the question and the way home
  // afterwards have to rest on what was stored.
  await app.page.reload()
  await app.confirm('支付完成了吗', '已完成支付')
  await app.sees('云澜老城')
})

it('asks visitors about what they have paid themselves, not about a former customer’s payment', async () => {
  // The stored payment names the very code that the screen is opened with, but no customer is
  // signed in to whom it could belong.
  const payment = { kind: 'app-recharge', of: 'XY-3302', at: Date.now() }
  const app = await openStarted({ stored: { awaitedPayments: [payment] } })
  await app.go('/pagesRecharge/external-recharge/third-recharge?recharge_code=XY-3302&moneys=1000')
  await app.sees('立即充值')
  await app.noDialog()

  await app.go(screen(''))
  await app.tap('立即支付')
  await app.answerMessenger('允许')
  await app.page.frameLocator('iframe >> nth=-1').getByText('¥68.35').waitFor()
  // The frame that asked for permission has to be gone first, or the answer below could reach the
  // wrong one.
  await expect.poll(() => app.page.locator('iframe').count()).toBe(1)
  await app.answerMessenger('立即支付')
  await app.confirm('支付完成了吗', '还没有支付')
})

it('asks nobody to pay who has left while the order was made', async () => {
  const app = await openStarted({ signedIn: true })
  await app.go('/pagesRecharge/external-recharge/third-recharge?recharge_code=XY-3302&moneys=1000')
  // Holding the reply keeps the order in the making until the customer has left. Only then is it
  // released, and no frame may open for it.
  const release = await app.hold('/index/recharge/create')
  await app.tap('立即充值')
  await app.sees('提交中...')
  await app.page.goBack()
  await app.page.waitForURL(/user\/set/)
  release()
  await app.settled()
  expect(await app.page.locator('iframe').count()).toBe(0)
})

// The first case has an amount that is no number, the second has only unusable amounts, and the
// third names a shop but no amounts at all.
it.each([
  ['app-recharge?pay_money=NaN&out_trade_no=1', '没有待支付的内容'],
  ['third-recharge?moneys=abc,-5', '没有可充值的金额'],
  ['third-recharge?shop_id=1', '没有可充值的金额'],
])('offers no payment for %s, and a way home', async (address, text) => {
  const app = await openScreen('/pagesRecharge/external-recharge/' + address)
  await app.sees(text)
  expect(await app.top('.main-button').count()).toBe(0)
  await app.press('首页')
  await app.sees('云澜老城')
})
