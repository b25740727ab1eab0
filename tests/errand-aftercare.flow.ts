/*
 * Plays a customer who deals with an errand already ordered: gives it up, follows a refund, reads
 * payments and fees, and changes its pictures. `open` loads one screen and leaves the result in
 * the shared `app`, through which the helpers and tests then act and look. Server answers and
 * changes are planted with `control`, before the screen opens or between two steps, so the order
 * of the steps is what is being tested. What finally counts is often `app.asked`, the requests
 * that a path has received.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, type App, type Visit } from './app'

/**
 * Replaced by each `open`. The helpers read it when they are called, so none of them may run
 * before the test has opened its own screen.
 */
let app: App

const WAITING = 890003
const TAKEN = 890004
const REFUSED = 890017

const open = async (screen: string, visit: Visit = {}) =>
  (app = await openScreen(`/pages/rider/${screen}`, { signedIn: true, ...visit }))

const notice = () => app.shown('.notice')

describe('giving up an errand', () => {
  const reason = () => app.top('textarea')

  // Goes through the order's page instead of opening the reason form directly, so that going back
  // has a page to return to. Entries in `more` win over `set`, as they are spread last.
  async function form(id: number, button: string, more = {}) {
    // A server may send an empty list where a record has no values.
    const set = { [`pastErrands.${id}.more`]: { fields: [] }, ...more }
    await open(`order/view?id=${id}`, { control: { set } })
    await app.press(button)
    await reason().waitFor()
  }

  it('cancels it once while it waits for a runner, whatever is tapped or reloaded', async () => {
    await form(WAITING, '取消订单')
    await app.press('取消订单')
    await notice().toBe('请输入取消的「原因」')
    await reason().fill('同事帮我带了')
    await app.page.reload()
    expect(await reason().inputValue()).toBe('同事帮我带了')
    await app.press('取消订单')
    await app.confirm('确定要取消订单吗？')
    await expect.poll(app.dialog).toContain('提交成功！')
    // The success message is still unanswered, so the event goes straight to the form, like a
    // second tap that slipped through. The list at the end must still hold one request.
    await app.top('form').dispatchEvent('submit')
    await app.page.reload()
    await app.sees('请从订单详情重新进入')
    const sent = { _id: String(WAITING), remarks: '同事帮我带了' }
    expect(await app.asked('/run/cancel_paid')).toEqual([sent])
  })

  it('leads back to an errand that a runner takes at that moment', async () => {
    await form(WAITING, '取消订单')
    // The errand gets its runner when the cancellation has already left the page. So it is the
    // server's answer that turns it down, not a check made before sending.
    await app.intercept('/run/cancel_paid', async route => {
      await app.control({ set: { [`pastErrands.${WAITING}.taken_at`]: 1 } })
      await route.continue()
    })
    await reason().fill('不用了')
    await app.press('取消订单')
    await app.confirm('确定要取消订单吗？')
    await app.confirm('订单已被接，无法直接取消')
    await app.confirm('需申请退款！')
    await app.sees('骑手已接单')
    await app.press('申请退款')
  })

  it('asks the runner, and keeps the reason through a refusal', async () => {
    await form(TAKEN, '申请退款')
    await app.sees('整单退')
    // A single space passes as a reason here and is sent untrimmed, whereas the empty one was
    // stopped in the first test.
    await reason().fill(' ')
    const refusal = { status: 0, msg: '系统繁忙' }
    await app.control({ force: { path: '/run_refund/create', reply: refusal } })
    // The forced refusal is used up by the first round, and the second gets through without the
    // reason being typed again. Hence two equal requests below.
    for (const outcome of ['系统繁忙', '提交成功！']) {
      await app.press('提交申请')
      await app.confirm('提交后需要骑手同意')
      await app.confirm(outcome)
    }
    const sent = { run_id: String(TAKEN), plan: '0', actor: '0', remarks: ' ', backs: '{}' }
    expect(await app.asked('/run_refund/create')).toEqual([sent, sent])
  })

  // The runner has had it for 13 minutes.
  const free = { 'settings.rn_duty_timeout_mine': 14 }
  // 13 of the 14 free minutes are gone when the form opens. Another 60 seconds use up the last
  // one, and compensation falls due.
  const late = { clock: 60 }
  const taken = { set: { [`pastErrands.${WAITING}.taken_at`]: 1 } }
  const changed = '退款信息有变动，请确认后重新提交'
  const sums = () => app.shown('.screen.top form .row-group')

  // The last column says when the change comes: `false` puts it before the tap on the button,
  // `true` between the question and its answer. In both cases the old sums were on the screen, so
  // nothing may be sent yet.
  it.each([
    ['the free minutes are over', TAKEN, '申请退款', '提交申请', late, false],
    ['they end under the question', TAKEN, '申请退款', '提交申请', late, true],
    ['a runner has taken it', WAITING, '取消订单', '取消订单', taken, false],
  ])('agrees to what comes back by now: %s', async (_, id, opens, button, change, isAsked) => {
    await form(id, opens, free)
    await sums().not.toContain('补偿')
    await reason().fill('店关门了')
    if (!isAsked) await app.control(change)
    await app.press(button)
    if (isAsked) {
      await expect.poll(app.dialog).toContain('需要骑手同意')
      await app.control(change)
      await app.answer()
    }
    await notice().toBe(changed)
    await app.noDialog()
    await sums().toMatch(/整单退实际付款：.+补偿：.+退款金额/)
    await app.page.reload()
    await sums().toContain('补偿')
    expect(await reason().inputValue()).toBe('店关门了')
    // This button serves all three rows. The errand that was waiting has a runner by now, so its
    // cancel form has become a refund form, and `/run/cancel_paid` is never asked.
    await app.press('提交申请')
    await app.confirm('提交后需要骑手同意')
    await app.confirm('提交成功！')
    expect(await app.asked('/run/cancel_paid')).toEqual([])
    expect(await app.asked('/run_refund/create')).toMatchObject([{ remarks: '店关门了' }])
  })

  it('asks nothing before the errand could be read, and promises no more once it has ended', async () => {
    const path = '/customer2/getRunOrderDetail'
    await form(TAKEN, '申请退款')
    await reason().fill('店关门了')
    await app.control({ force: { path, http: 500, times: 2 } })
    await app.press('提交申请')
    await app.confirm('服务器开小差了', '取消')
    await app.noDialog()
    // The reply is kept back until `release()` is called, which happens after the customer has
    // left. Arriving late, it must neither open the question nor leave the loading notice
    // standing.
    const release = await app.hold(path)
    await app.press('提交申请')
    await notice().toBe('加载中...')
    await app.page.goBack()
    await app.sees('骑手已接单')
    release()
    await app.noDialog()
    await notice().toBe('')
    await app.press('申请退款')
    // The errand ends while the form is open. The refusal comes only after the question is
    // answered, and sums and reason stay on the form.
    await app.control({ set: { [`pastErrands.${TAKEN}.completed_at`]: 1 } })
    await app.press('提交申请')
    await app.confirm('提交后需要骑手同意')
    await app.confirm('只有进行中的订单可以申请退款')
    await sums().toContain('补偿')
    expect(await reason().inputValue()).toBe('店关门了')
  })
})

it('follows a refund until it is settled, through a failure', async () => {
  // Two refunds in each reply, of which only the first moves from 0 to 1. That is why the first
  // card is the one read below.
  const record = (status: number) => ({ status: 1, data: [{ status }, { status: 2 }] })
  const path = '/run_refund/getManyByRun'
  const replies = [{ reply: record(0) }, { http: 500 }, { reply: record(1) }]
  const force = replies.map(reply => ({ path, ...reply }))
  await open(`order/refund_detail?run_id=${REFUSED}`, { ownClock: true, control: { force } })
  await app.sees('退款中')
  // The turn that fails says nothing, and is not the last.
  await expect
    .poll(async () => {
      await app.page.clock.runFor(10_000)
      await app.settled()
      return app.top('.refund-card').first().innerText()
    })
    .toContain('退款成功')
  await app.noDialog()
  // Three more intervals of ten seconds bring no fourth request: a settled refund ends the asking.
  await app.page.clock.runFor(30_000)
  await app.settled()
  expect(await app.asked(path)).toHaveLength(3)
})

it('reads the refunds of an archived errand from the archive', async () => {
  await open(`order/refund_detail?run_id=${REFUSED}&from=history`)
  await app.sees('蛋糕已经取到，正在送，没法退了')
  expect(await app.asked('/customer2/getHistoryRunRefund')).toEqual([{ run_id: String(REFUSED) }])
})

it('asks again for a failed page of payments, and keeps what each tab has loaded', async () => {
  const path = '/run/increases'
  const payment = { kind: 0, amount: '10.50', first: 1, status: 1 }
  const first = { path, reply: { status: 1, data: [payment] } }
  const control = { force: [first, { path, http: 500, times: 2 }] }
  await open(`order/run_money_record?id=${REFUSED}`, { control })
  await app.confirm('服务器开小差了', '取消')
  await app.shown('.ledger-row').toContain('小费+10.5下单支付成功')
  await app.tap('没有加载出来，点击重试')
  await app.sees('这已经是我的底线的')
  await app.tap('退款记录')
  await app.sees('没有加款记录')
  await app.tap('加款记录')
  await app.sees('这已经是我的底线的')
  const pages = (await app.asked(path)).map(({ type, page }) => `${type}/${page}`)
  // Page 2 of the first tab is asked for three times: two failures, which show as one dialog, and
  // the tap that succeeds. Coming back from the other tab adds nothing.
  expect(pages).toEqual(['0/1', '0/2', '0/2', '0/2', '1/1'])
})

it('shows the delivery fee again after a reload', async () => {
  const rider_fees = { literal: [{ n: '起步价', p: '5.00' }], prefees: { sum_fee: '5.00' } }
  await open('order/run_detailed?from=order-detail', { handed: { rider_fees } })
  await app.sees('起步价')
  await app.page.reload()
  await app.shown('.screen.top .info-card').toBe('配送费明细起步价5.00元费用合计¥5.00')
})

describe('the pictures of an errand', () => {
  const SAVE = '/run/images'

  async function editor() {
    await open(`order/view?id=${TAKEN}`, { stored: { appChooseImage: true } })
    await app.press('增加参照图片')
    await app.top('.picture-picker').waitFor()
  }
  // One entry per save, in order. Each is the complete list of paths, joined by commas, and not
  // just what has changed.
  const saved = async () => (await app.asked(SAVE)).map(({ images }) => images)

  it('are saved at each change, the old ones by their own paths', async () => {
    await editor()
    const photo = await app.page.screenshot()
    await app.addPictures(photo)
    await notice().toBe('图片修改成功')
    const [first] = await saved()
    await app.page.reload()
    await app.addPictures(photo)
    await expect.poll(saved).toEqual([first, expect.stringMatching(`^${first},/uploads/.+png$`)])
    await app.press('删除图片')
    await expect.poll(saved).toHaveLength(3)
    expect((await saved())[2]).toBe(first)
  })

  it.each([
    ['a failure', { status: 0, msg: '系统繁忙' }],
    ['a login that had run out', { status: -1, msg: '' }],
  ])('can be saved again after %s, without a second upload', async (_, reply) => {
    await editor()
    await app.page.reload()
    await app.control({ force: { path: SAVE, reply } })
    await app.addPictures(await app.page.screenshot())
    // An empty message falls through to 登录失效. Likewise the status picks the next step: -1 is
    // truthy and logs in again, 0 skips that.
    await app.confirm(reply.msg || '登录失效')
    if (reply.status) await app.logIn()
    await app.tap('图片还没有保存，点击重试')
    await notice().toBe('图片修改成功')
    const [first, second] = await saved()
    // The same path twice means that the retry sent the picture already uploaded.
    expect(second).toBe(first)
  })

  it('are all saved if the customer leaves during an upload, and comes back to add another', async () => {
    await editor()
    const photo = await app.page.screenshot()
    // Holds up the first upload, so the second picture is added on a new visit while the first is
    // still under way. One save with exactly two paths must follow.
    const release = await app.hold('/upload_img/start')
    await app.addPictures(photo)
    await app.sees('上传中...')
    await app.page.goBack()
    await app.press('增加参照图片')
    await app.addPictures(photo)
    release()
    await notice().toBe('图片修改成功')
    expect(await saved()).toEqual([expect.stringMatching(/^[^,]+,[^,]+$/)])
    await app.page.goBack()
    await app.press('查看/修改图片(2)')
    expect(await app.top('.picture-picker img').count()).toBe(2)
  })
})
