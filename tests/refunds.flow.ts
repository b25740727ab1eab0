/*
 * Follows a customer who wants money back, from the order's detail through the form to the refund
 * records. Depending on the order, the form sends a request to the shop or cancels the order
 * outright, and the tests check both the calls and the screen that follows. Most start with
 * `detail`, fill the form with `fillIn` and send it with `submit`; a few are handed stored data
 * and open a later screen directly. Much of it concerns interruptions: failures, reloads, double
 * taps and steps back while a request is under way.
 */
import type { Route } from 'playwright-core'
import { expect, it } from 'vitest'
import type { Command } from '../demo/protocol/control'
import { onAnyServer } from './any-server'
import { openScreen, type App } from './app'

let app: App

/**
 * The two orders take different ways: the form of this one sends `/refund/create`, that of the
 * other `/order/cancel_paid`.
 */
const STALLED = 870306
const GATHERING = 870009

async function detail(id: number, control?: Command) {
  app = await openScreen(`/pages/orders/viewOrder?id=${id}`, { signedIn: true, control })
  await app.top('.status-box').waitFor()
}

const explanation = () => app.field('退款说明')

async function fillIn(reason = '其他原因', text = '等太久了') {
  await app.tap('申请退款')
  await app.top('form').getByText('请选择退款原因').click()
  await app.tap(reason)
  await explanation().fill(text)
}

/**
 * The default question belongs to a request to the shop. A cancellation, or a repeat after an
 * unknown outcome, asks something else and has to pass its own text.
 */
async function submit(question = '提交后需要商家同意', button?: string) {
  await app.tap('提交申请')
  await app.confirm(question, button)
}

const backOnDetail = () => app.top('.status-box').waitFor()
const records = () => app.shown('.screen.top .refund-card')

onAnyServer('asks the shop for a refund, and follows the request to its refusal', async () => {
  await detail(STALLED)
  await app.tap('申请退款')
  await app.sees('（已退款')
  await app.tap('提交申请')
  // The form names one gap at a time, first the reason and then the explanation.
  await app.shown('.notice').toBe('请选择退款原因')
  await app.top('form').getByText('请选择退款原因').click()
  await app.tap('多拍/拍错/不想要')
  await app.tap('提交申请')
  await app.shown('.notice').toBe('请输入退款说明')
  // A single space is enough as an explanation, and it is sent as it is.
  await explanation().fill(' ')
  // The shop must not decide while a slow machine is still on the form.
  const now = app.operator.now()
  // From here the operator's time stands still except for what `ahead` adds.
  app.operator.now = () => now + app.operator.ahead
  await submit()
  await backOnDetail()
  expect(await app.asked('/refund/create')).toEqual([
    { plan: '0', actor: '0', order_id: '870306', shop_id: '1001', reason: '2', remarks: ' ' },
  ])
  await app.sees('退款中 ¥')

  await fillIn()
  await app.tap('提交申请')
  // A second request is refused while the first is undecided, and the form stays open, so the test
  // has to go back itself.
  await app.confirm('当前商铺已申请退款了')
  await app.page.goBack()

  await app.control({ clock: 15 })
  await app.top('.refund-bar').click()
  // The dot doesn't match a line break, so these parts must come in this order within one line of
  // text.
  await records().toMatch(/1\(商家主动退款\).*\(整单退\).*退款被拒绝拒绝理由商品已经备好.*（已退/)
})

it('cancels once, and keeps the form through a failure', async () => {
  await detail(GATHERING, { force: { path: '/order/cancel_paid', http: 500 } })
  await fillIn('订单没人接')
  await submit('确定要取消订单吗？')
  await app.confirm('服务器开小差了', '取消')
  expect(await explanation().inputValue()).toBe('等太久了')

  // After the failure nobody knows whether the order was cancelled, so the form asks this in place
  // of its usual question.
  await submit('上一次申请可能已提交', '仍要提交')
  // Runs inside the page to hit submit while the success message is showing. That tap must not
  // send a third request.
  await app.page.waitForFunction(() => {
    if (!document.body.innerText.includes('提交成功！')) return false
    document.querySelector<HTMLElement>('.screen.top [type=submit]')?.click()
    return true
  })
  await backOnDetail()
  await app.noDialog()
  const sent = { _id: '870009', reason: '8', remarks: '等太久了' }
  // One request for the failed try and one for the repeat.
  expect(await app.asked('/order/cancel_paid')).toEqual([sent, sent])

  await app.top('.refund-bar').click()
  await records().toMatch(/退款成功退款原因订单没人接退款说明等太久了/)
  expect(await app.top('.refund-band').innerText()).not.toContain('商铺名')
})

it('has the form as it was left after a wrong step back', async () => {
  await detail(STALLED)
  await fillIn('多拍/拍错/不想要', '点错了')
  await app.page.goBack()
  await backOnDetail()
  await app.tap('申请退款')
  await expect.poll(() => explanation().inputValue()).toBe('点错了')
  await submit()
  await expect
    .poll(() => app.asked('/refund/create'))
    .toMatchObject([{ reason: '2', remarks: '点错了' }])
})

it('returns to an order that the shop has taken meanwhile', async () => {
  await detail(GATHERING)
  await fillIn()
  // Changes the order at the operator only. The open form still takes it for one that can be
  // cancelled, and learns otherwise from the reply.
  await app.control({ set: { 'pastOrders.870009.group': null, 'pastOrders.870009.heldAt': 30 } })
  await submit('确定要取消订单吗？')
  await app.sees('订单已被接，无法直接取消，需申请退款！')
  await app.confirm('商家已接单')
  await backOnDetail()
  await app.sees('骑手正赶往商家')
})

it('keeps the customer until the outcome is known, which an order shows that is not polled', async () => {
  // An order in this state is not polled, so the refund bar has to appear because the request has
  // ended.
  await detail(STALLED, { set: { 'pastOrders.870306.more': { status: '30' } } })
  await fillIn()
  // The promise resolves with the caught request, which stays unanswered until `continue` is
  // called on it.
  const held = new Promise<Route>(hold => app.page.route('**/refund/create', hold))
  await submit()
  const request = await held
  await app.page.goBack()
  // Leaves time for a step back that must not happen, since there is nothing to wait for when it
  // doesn't.
  await app.linger(300)
  expect(await explanation().inputValue()).toBe('等太久了')
  await request.continue()
  // Either wording will do, because the shop may have decided by the time the bar is read.
  await app
    .top('.refund-bar')
    .getByText(/^退款(中|成功) ¥/)
    .waitFor()
})

it('asks which of several shops is to refund, and keeps the form through a reload', async () => {
  // Gives shops named 1号店 and 1001号店. Choosing the second must put 1001 into the request.
  const shops = [1, 1001].map(id => ({ status: 10, shop_info: { id, name: `${id}号店` } }))
  const orderInfo = { id: STALLED, order_type: 1, status: 20, total_price: '9.00', shops }
  app = await openScreen('/pages/orders/reimburse', { signedIn: true, handed: { orderInfo } })
  await app.tap('提交申请')
  await app.shown('.notice').toBe('请选择要退款的商铺')
  await app.top('form').getByText('请选择要退款的商铺').click()
  await app.tap('1001号店')
  await app.tap('请选择退款原因')
  await app.tap('商家缺货')
  await explanation().fill('没货了')
  await app.page.reload()
  // Nothing is filled in again after the reload, so shop, reason and explanation must all come
  // from what was kept.
  await submit()
  await expect
    .poll(() => app.asked('/refund/create'))
    .toMatchObject([{ shop_id: '1001', reason: '1', remarks: '没货了' }])
})

it.each(['查看订单', '已经成功'])(
  'warns before it repeats a request whose answer a reload has cut off: %s',
  async answer => {
    await detail(STALLED)
    await fillIn()
    await app.hold('/refund/create')
    await submit()
    // The request has to have arrived before the reload; otherwise there would be no open outcome
    // to warn about.
    await expect.poll(() => app.asked('/refund/create')).toHaveLength(1)
    await app.page.reload()
    await submit('上一次申请可能已提交', answer)
    await backOnDetail()
    // Both answers lead back to the order without a second request.
    expect(await app.asked('/refund/create')).toHaveLength(1)
  },
)

it('offers no form after a reload once the request has been accepted', async () => {
  await detail(STALLED)
  await fillIn()
  // The page reloads itself, because the form stays for only two seconds.
  await app.page.evaluate(() =>
    new MutationObserver(() => {
      if (document.body.innerText.includes('提交成功！')) location.reload()
    }).observe(document.body, { childList: true, characterData: true, subtree: true }),
  )
  await submit()
  await app.sees('请从订单详情重新进入')
})

it('shows the records again after a reload, but not once their screen was closed', async () => {
  await detail(870004)
  await app.press('退款被拒绝')
  await records().toContain('餐品已送达并签收')
  await app.page.reload()
  await records().toContain('餐品已送达并签收')
  await app.page.goBack()
  await backOnDetail()
  // Closing the records empties what was stored for them, so opening the address again finds no
  // order to show.
  await expect.poll(() => app.stored('refundListParams')).toBe('')
  await app.go('/pages/orders/refundList')
  await app.sees('请从订单详情重新进入')
  await app.tap('返回')
  await backOnDetail()
})

it('reads the records of an archived order from the archive', async () => {
  // Stands in for what the order's detail would have stored; `from=history` in the address then
  // selects the archive.
  const refundListParams = { id: 870004, shopId: 1008, orderNumber: '1', orderStatus: 30 }
  const visit = { signedIn: true, handed: { refundListParams } }
  app = await openScreen('/pages/orders/refundList?from=history', visit)
  await records().toContain('餐品已送达并签收')
  expect(await app.asked('/customer2/getHistoryOrderRefund')).toHaveLength(1)
})

it('shows partial refunds by pocket, and never under the name of another order', async () => {
  await detail(870005)
  await app.tap('部分退款成功')
  // The end of the pattern allows no further 口 after the reason, so no other pocket may be listed
  // behind this one.
  await records().toMatch(/\(部分退\)1号口袋现磨豆浆.*退回储值卡：0.00元.*豆浆卖完了[^口]*$/)
  await app.page.reload()
  await app.sees('商铺名：')
  // The address names another order than the one stored before, so the stored shop name must not
  // be shown with it.
  await app.go(`/pages/orders/rebates?order_id=${STALLED}`)
  await records().toContain('卤蛋商品总数：*3已退款数量：*2')
  expect(await app.top('.refund-band').count()).toBe(0)
})

it.each([
  ['service', '客服电话2：', '13900008602'],
  ['runner', '接单骑手（周小满）：', '13900007007'],
] as const)('has the customer call where refunds go through the %s', async (mode, line, phone) => {
  await detail(STALLED, { mode })
  // What the tap on 申请退款 does depends on this setting, so it must have arrived first.
  await expect.poll(() => app.stored('settings')).toHaveProperty('order_refund_type')
  await app.tap('申请退款')
  await app.tap('我知道了')
  await app.top('[role=dialog]').waitFor({ state: 'detached' })
  await app.tap('申请退款')
  // The call shows up as a request for a `tel:` address, and the wait has to begin before the tap
  // that causes it.
  const call = app.page.waitForRequest(/^tel:/)
  await app.press(line)
  expect((await call).url()).toBe('tel:' + phone)
})
