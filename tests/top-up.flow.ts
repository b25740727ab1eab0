/*
 * Tops up a stored-value card and checks the balance, the ledger and the number of orders when
 * payments are heard of late, replies fail or the customer leaves. A large paymentPace.hearing
 * keeps a payment unknown until the test moves the clock, which opens the gap in which a second
 * top-up could happen. The payment runs in an iframe, whose disappearance or absence tells the
 * tests how it stands.
 */
import { expect, it } from 'vitest'
import { topUps } from '../demo/stored-value/records'
import { openStarted, type App } from './app'
import { customer } from './ordering'

const screen = '/pagesRecharge/recharge/recharge'
const RECHARGE = '/market_member_store_value/recharge'

/**
 * For packages that open a dialog about their coupon, such as 100 and 200. It has to be closed
 * before the main button can be used. Others, such as 50, open none and are pressed directly.
 */
const choose = async (app: App, amount: number) => {
  await app.press(`充${amount}元`)
  await app.sees('「个人中心-优惠券」')
  await app.top('[role=dialog]').getByLabel('关闭').click()
}

it('tops up once for a double tap, and pays an order from it', async () => {
  const me = await customer({ 'paymentPace.hearing': 3600 })
  await me.go('/pages/tabbar/user-index')
  await me.tap('账户充值')
  await me.tap('立即充值')
  await me.sees('请选择充值金额')
  await choose(me, 200)

  const release = await me.hold(RECHARGE)
  const button = me.top('.main-button')
  await button.click()
  // The second tap comes while the first request is held. It is dispatched, so that nothing lying
  // over the button can stop it.
  await button.dispatchEvent('click')
  release()
  await me.confirmPayment()
  // What may be paid already is not offered again.
  await button.click()
  await me.sees('请选择充值金额')
  await choose(me, 200)
  await button.click()
  await me.confirm('再次支付可能会重复', '取消')
  // Moves past the 3600 set at the start, so the top-up is heard of, and shortens the wait for the
  // order paid later on.
  await me.control({ clock: 3600, set: { 'paymentPace.hearing': 3 } })
  // The package for 200 yuan adds 18.80, which makes 218.80. The single record proves that the
  // double tap and the declined warning cost nothing.
  await me.shown('.top header p').toBe('我的储值卡：218.80元')
  expect(topUps(me.operator)).toHaveLength(1)
  await me.page.reload()
  await me.top('[aria-pressed=true]').waitFor()
  await me.page.goBack()
  await me.sees('我的储值卡：218.80元')

  await me.fillCart()
  await me.toCheckout()
  await me.shown('.stored-value').toContain('-25.00元')
  await me.submit()
  await me.confirmPayment()
  await expect.poll(me.status).toBe('待骑手接单')

  await me.go('/pagesRecharge/record-list/record-list')
  await me.shown('.top .ledger-row').toMatch(/^充值记录\+218.80[\d:-]+$/)
  await me.tap('变动明细')
  // The newest entry comes first: 25.00 spent on the order, then the 218.80 that came in.
  await me.shown('.top .ledger-row').toMatch(/^外卖订单支付-25.00老城牛肉面馆.*账户充值\+218.80/)
})

it('shows on the customer’s own tab what was paid before they went back there', async () => {
  const me = await customer({ 'paymentPace.hearing': 3 })
  await me.go('/pages/tabbar/user-index')
  await me.tap('账户充值')
  await me.press('充20元')
  await me.tap('立即充值')
  await me.confirmPayment()
  await me.page.locator('iframe').waitFor({ state: 'detached' })
  await me.page.goBack()
  // This screen was loaded before the payment, so it has to ask for the balance again when the
  // customer returns.
  await me.shown('.top main').toContain('我的储值卡：20.00元')
})

it.each([
  ['is refused', { reply: { status: 0, msg: '暂无记录' } }],
  ['doesn’t come', { never: true }],
])('shows the balance and tops up although the history %s', async (_, answer) => {
  const path = '/market_member_store_value/rechargeList'
  const me = await customer({ 'paymentPace.hearing': 3600 })
  // The many repetitions make the history fail for the whole test. The warning at the end must
  // therefore come from something other than that list.
  await me.control({ force: { path, times: 99, ...answer } })
  await me.go(screen)
  await me.shown('.top header p').toBe('我的储值卡：0.00元')
  await me.press('充20元')
  await me.tap('立即充值')
  await me.confirmPayment()
  await me.page.locator('iframe').waitFor({ state: 'detached' })
  await me.press('充20元')
  await me.tap('立即充值')
  await me.confirm('再次支付可能会重复', '取消')
})

it('goes on asking for a top-up while something else is paid', async () => {
  const me = await customer({ 'paymentPace.hearing': 3600 })
  const pay = async () => {
    await me.confirmPayment()
    await me.page.locator('iframe').waitFor({ state: 'detached' })
  }
  await me.go(screen)
  await me.press('充20元')
  await me.tap('立即充值')
  await pay()
  // The tip is a second payment, made while the first is still unheard of. It must neither end the
  // waiting for the top-up nor count as its success, so the card stays at 0.00 until the clock
  // moves.
  await me.go('/pages/orders/viewOrder?id=870001')
  await me.top('.status-box').getByText('打赏骑手').click()
  await me.tap('自定义')
  await me.field('打赏金额').fill('6.6')
  await me.top('[role=dialog]').getByRole('button', { name: '打赏骑手' }).click()
  await pay()
  await me.page.goBack()
  await me.shown('.top header p').toBe('我的储值卡：0.00元')
  await me.control({ clock: 3600 })
  await me.shown('.top header p').toBe('我的储值卡：20.00元')
})

it('pays nothing for an order that was refused, or that comes after the customer has left', async () => {
  const app = await openStarted({ signedIn: true })
  await app.go(screen)
  await choose(app, 100)
  await app.control({ force: { path: RECHARGE, reply: { status: 0, msg: '活动已结束' } } })
  await app.tap('立即充值')
  await app.confirm('活动已结束')

  const release = await app.hold(RECHARGE)
  await app.tap('立即充值')
  await app.sees('提交中')
  await app.page.goBack()
  await app.sees('退出登录')
  release()
  // A late payment would have opened by the time that all has settled and the mask is gone.
  // Counting frames earlier would prove nothing.
  await app.settled()
  await app.page.locator('.notice.mask').waitFor({ state: 'detached' })
  expect(await app.page.locator('iframe').count()).toBe(0)
})

it('asks for the balance again on the way back, also where the first reply is still to come', async () => {
  const app = await openStarted({ signedIn: true })
  // The release is thrown away, so the first reply never comes. The balance seen at the end can
  // only be from a second request.
  await app.hold('/market_member_store_value/balance')
  await app.go(screen)
  await app.sees('得566.60元')
  await app.tap('明细')
  await app.page.waitForURL(/record-list/)
  await app.page.goBack()
  await app.shown('.top header p').toBe('我的储值卡：0.00元')
})

it('asks a visitor to sign in, and shows the packages then', async () => {
  const app = await openStarted()
  await app.go(screen)
  await app.confirm('当前未登录，请点击登录')
  await app.sees('立即登录')
  await app.page.goBack()
  await app.shown('.top header p').toBe('我的储值卡：点击重试')
  await app.tap('重试')
  await app.confirm('当前未登录，请点击登录')
  await app.logIn()
  await app.sees('得566.60元')
  await app.sees('0.00')

  // What a package gives is a button of its own. Without a coupon it is disabled; with one it
  // explains the coupon and leaves the choice at 50.
  expect(await app.page.getByRole('button', { name: '送2.8元' }).isDisabled()).toBe(true)
  await app.press('充50元')
  expect(await app.top('[role=dialog]').count()).toBe(0)
  await app.press('送18.8元，送优惠券')
  await app.sees('赠送优惠券')
  expect(await app.top('[aria-pressed=true]').innerText()).toContain('50')
})
