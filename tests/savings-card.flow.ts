/*
 * Buys the savings card and its packs of coupons in a browser, from the checkout and from the
 * card's own screen, and answers the payment in the messenger. The tests count the orders that
 * were sent, since a double tap, a slow reply or an unconfirmed payment must not make the customer
 * pay twice. Other tests hand the card over on the server, to see how the pages of a holder
 * change. The tests share `app`, so each sets it before it uses a helper.
 */
import { describe, expect, it } from 'vitest'
import { walletOf } from '../demo/coupons/records'
import { handOver } from '../demo/savings-card/records'
import { onAnyServer } from './any-server'
import { openScreen, openStarted, type App } from './app'
import { openCheckout } from './checkout/steps'

let app: App

const screen = '/pagesMember/open-member/open-member'
const CONFIG = '/market_month_card/getConfig'
const ORDER = '/market_month_card/createOrder'
/**
 * The same button sells the card and, once the customer has it, leads to the coupons.
 */
const open = () => app.top('.card-button button')
const ordered = () => app.asked(ORDER)

/**
 * Waiting for the amount first proves what the customer is asked to pay. The frame must be gone
 * before the page beneath can be used again.
 */
async function pay(amount: string) {
  await app.messenger.getByText(amount).waitFor()
  await app.answerMessenger()
  await app.page.locator('iframe').waitFor({ state: 'detached' })
}

onAnyServer('is bought on the way through the checkout, which takes its best coupon', async () => {
  const checkout = await openCheckout({ goods: [['重庆小面', 3]] })
  app = checkout
  await app.control({ set: { 'paymentPace.hearing': 3 } })
  await app.page.reload()
  await checkout.total().toMatch(/¥\d/)
  // Strips the currency sign, so that "¥36.00" would become 36 and can be reckoned with below.
  const before = Number((await app.top('.pay-bar .money').innerText()).replace(/[^\d.]/g, ''))
  await app.tap('去开通')
  await expect.poll(() => open().innerText()).toBe('2.90元开通(原价15.00元)')

  const release = await app.hold(ORDER)
  await open().click()
  await app.confirm('确定开通省钱卡吗？')
  // Forced, so the click goes out even if the button is disabled or covered while the first order
  // waits for its reply.
  await open().click({ force: true })
  release()
  // Holds back the card's state, so the screen can't yet learn from the server that the card is
  // bought.
  await app.hold(CONFIG)
  await pay('¥2.90')
  // The card doesn't show its payment yet.
  await open().click()
  await app.sees('到期，到期后需手动开通')
  expect(await ordered()).toEqual([{ type: 'MONTH_CARD' }])
  expect(await app.page.locator('dialog[open]').count()).toBe(0)

  await app.page.goBack()
  // The card brings a coupon that takes 6 off, and the checkout has to apply it without being
  // asked.
  await checkout.total().toBe(`¥${(before - 6).toFixed(2)}`)
  // The offer goes with a reply of its own.
  await app.page.getByText('去开通').waitFor({ state: 'detached' })
})

it('is not paid twice from a checkout, whatever is said of another payment', async () => {
  const checkout = await openCheckout({ goods: [['重庆小面', 3]] })
  app = checkout
  // Far above the 3 of the other tests, so the payment stays unconfirmed until the end.
  await app.control({ set: { 'paymentPace.hearing': 3600 } })
  await app.tap('去开通')
  await open().click()
  await app.confirm('确定开通省钱卡吗？')
  await pay('¥2.90')
  await app.sees('的支付：省钱卡 ¥2.90')

  await app.page.goBack()
  await checkout.total().toMatch(/¥\d/)
  await app.settled()
  // The question about the pending payment must not appear at the checkout.
  expect(await app.page.getByText('我还没付款').isVisible()).toBe(false)
  await app.tap('去开通')
  await open().click()
  // The card still looks unsold, so a second purchase has to warn before it goes on. Declining
  // ends it.
  await app.confirm('再次支付可能会重复', '取消')
})

it('sells its holders each pack once, and shows them their coupons', async () => {
  app = await openScreen(screen, {
    signedIn: true,
    control: { set: { 'paymentPace.hearing': 3 } },
  })
  const buy = app.top('.card-packs .buy').first()
  await buy.click()
  await app.sees('您未开通省钱卡，请先开通省钱卡')

  // Changes the record on the server alone, so the page needs the reload to see it.
  handOver(app.operator, 20001)
  await app.page.reload()
  await app.sees('已开通')
  const before = walletOf(app.operator, 20001).length
  await buy.click()
  await app.confirm('确定购买该加量包吗？')
  await pay('¥3.90')
  await expect.poll(() => buy.innerText()).toBe('已购买')
  // One pack is worth three coupons.
  expect(walletOf(app.operator, 20001)).toHaveLength(before + 3)
  await buy.click()
  await app.sees('您已购买过该加量包')
  // Of three taps on the pack just one led to an order: the first lacked the card, and the last
  // came after the purchase.
  expect(await ordered()).toEqual([{ type: 'COUPON_CARD', card_id: '1' }])

  await open().click()
  await expect.poll(app.route).toBe('/pagesCoupon/coupon-list')
})

it('shows as bought on the page that has sold it', async () => {
  app = await openScreen('/pagesCommon/index-2?custom_page_id=1', { signedIn: true })
  await open().click()
  await expect.poll(app.route).toBe(screen)
  await app.sees('元开通')
  // Handed over while the page that sells it lies below, so that page has to look again when the
  // customer returns.
  handOver(app.operator, 20001)
  await app.page.goBack()
  await expect.poll(() => open().innerText()).toBe('已开通，查看优惠券')
})

it('asks for no payment once the customer has left', async () => {
  app = await openStarted({ signedIn: true })
  await app.go(screen)
  const release = await app.hold(ORDER)
  await open().click()
  await app.confirm('确定开通省钱卡吗？')
  // Leaves only after the order has been sent, so that the reply really comes too late.
  await expect.poll(ordered).toHaveLength(1)
  await app.page.goBack()
  release()
  await app.settled()
  // The messenger opens in a frame, so no frame means that no payment was asked for.
  expect(await app.page.locator('iframe').count()).toBe(0)
})

describe('without a card to show', () => {
  it.each([
    ['a visitor who doesn’t log in', {}, '当前未登录，请点击登录', '取消'],
    ['a customer whose operator sells none', { signedIn: true }, '省钱卡配置未开启', '确定'],
  ])('takes %s back', async (_, visit, question, answer) => {
    const reply = { status: 0, msg: '操作失败：省钱卡配置未开启' }
    // Both cases get the refusal, but the visitor is stopped earlier by the question to log in.
    app = await openStarted({ ...visit, control: { force: { path: CONFIG, reply, times: 2 } } })
    await app.go(screen)
    await app.confirm(question, answer)
    // Whichever answer is given, the customer ends on the screen from before and not on an empty
    // one.
    await expect.poll(app.route).toBe('/pages/user/set')
  })

  // Other refusals than the one for a card that isn't sold keep the screen open, with the server's
  // reason and a way to retry.
  it('says why, and can try again', async () => {
    app = await openScreen(screen, {
      signedIn: true,
      control: { force: { path: CONFIG, reply: { status: 0, msg: '系统维护中' }, times: 2 } },
    })
    await app.sees('系统维护中')
    await app.tap('重试')
    await app.sees('元开通')
  })
})
