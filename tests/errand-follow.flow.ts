/*
 * Plays the life of one errand through the phone's screens: payment, tips, cancelling, a new
 * address, deletion and a look at the history. Each test first opens a screen, which fills the
 * shared `app`; the helpers read that variable when they are called, so none of them works before.
 * The tests act on the screen through `app` and on the other side through `app.operator`, whose
 * records they read and change directly. Answers are forced, held back and released to fix the
 * order in which the phone hears things.
 */
import { expect, it } from 'vitest'
import { allErrands } from '../demo/errands/past'
import { openScreen, type App, type Visit } from './app'

/** The seeded errands of the phone's owner, by where they stand. */
const errands = { unpaid: 890002, waiting: 890003, taken: 890004, onItsWay: 890005 }

const DETAIL = '/customer2/getRunOrderDetail'

let app: App

/**
 * Waits for the document, so that a test may read its text at once. A `visit` is spread last and
 * can override `signedIn`. The test whose first load fails calls `openScreen` itself, as the
 * document would not come before the retry.
 */
async function open(name: keyof typeof errands, visit?: Visit) {
  const route = `/pages/rider/order/view?id=${errands[name]}`
  app = await openScreen(route, { signedIn: true, ...visit })
  await app.top('.errand-document').waitFor()
}

/**
 * Looks the record up anew on each call, since `app` changes from test to test. Tests also write
 * to the result, which works because the operator answers from the same record.
 */
const errand = (name: keyof typeof errands) =>
  allErrands(app.operator).find(({ id }) => id === errands[name])!

const reads = (text: string, timeout?: number) => app.top('h2').getByText(text).waitFor({ timeout })

it('follows an errand from its payment to the door', async () => {
  await open('unpaid', { ownClock: true })
  await app.shown('.errand-document h3').toMatch(/^帮我.#./)
  const { operator, page } = app
  const start = operator.now()
  // From here the operator's time is `start` plus `ahead`, so the real seconds that the test takes
  // don't move the errand on.
  operator.now = () => start + operator.ahead
  // Moves two clocks: the operator's by `seconds`, then the page's by the 30 seconds between two
  // of the screen's turns. The operator goes first, so that the question asked in that turn meets
  // the new state. `later(0)` is thus a turn in which the errand stands still.
  const later = async (seconds: number) => {
    await app.control({ clock: seconds })
    await page.clock.fastForward(30_000)
    // The phone listens to its latest question only.
    await app.settled()
  }

  await reads('订单未支付')
  await app.tap('现在支付')
  await app.answerMessenger()
  await reads('待骑手接单')
  await later(31)
  await reads('骑手已接单')
  await app.sees('取货所在位置')
  // A turn that fails says nothing, and is not the last.
  await app.control({ force: { path: DETAIL, http: 500, times: 2 } })
  // Runs into the forced failure while the errand has not moved, so the screen has nothing new to
  // tell.
  await later(0)
  await later(46)
  // Each poll is a further turn with the operator's time unchanged. What is left of the two
  // failures gets used up that way, until an answer comes through and the heading changes.
  const turn = () => later(0).then(() => app.top('h2').innerText())
  await expect.poll(turn).toContain('骑手派送中')
  await expect.poll(() => app.top('.runner-map').innerText()).toMatch(/距收货所在位置.*需/)
  await later(121)
  await reads('期待再次光临')
  expect(await app.top('.runner-map').count()).toBe(0)

  // Its customer may have another phone.
  errand('unpaid').isReviewed = true
  // A finished errand is still asked about: without this turn the screen could not learn of the
  // review.
  await later(0)
  await app.sees('查看评价')
})

it('has no card for addresses where an errand has none', async () => {
  const data = { id: 7, long_id: '7', status: 10, kind: 'help', actual: '9.00', fields: [] }
  await open('unpaid', { control: { force: { path: DETAIL, reply: { status: 1, data } } } })
  const text = await app.top('.errand-document').innerText()
  // The first text shows that the cards were drawn at all; without it, a document left blank would
  // pass as one without addresses.
  expect([text.includes('费用相关'), text.includes('地址信息')]).toEqual([true, false])
})

it('is ordered again by a link, also where it loads only the second time', async () => {
  const route = `/pages/rider/order/view?id=${errands.unpaid}&againOrders=1`
  app = await openScreen(route, {
    signedIn: true,
    control: { force: { path: DETAIL, http: 500, times: 2 } },
  })
  await app.answer('取消')
  // The wish to order again must outlive the failed load, as the retry is what leads on to the
  // form.
  await app.tap('重试')
  await expect.poll(app.route).toMatch('/pages/rider/form')
  await app.sees('甜小姐蛋糕房')
})

it('takes a tip of a sensible amount, once', async () => {
  await open('waiting')
  const tip = async (amount: string) => {
    await app.tap('增加小费')
    await app.field('增加服务小费').fill(amount)
    // Two clicks in quick succession must send one request, which the count at the end of the test
    // checks.
    await app.top('form').getByText('确定').dblclick()
  }
  // Nothing, less than nothing, and more than two decimals are each turned down on the phone,
  // before any request is made.
  for (const amount of ['0', '-5', '1.234']) {
    await tip(amount)
    await app.sees('请输入正确金额')
    // The message has to go before the next round, or `sees` would be content with the one from
    // the amount before.
    await app.page.getByText('请输入正确金额').waitFor({ state: 'hidden' })
  }
  expect(await app.asked('/run/increase')).toEqual([])

  await tip('2.5')
  await app.answerMessenger()
  await expect.poll(() => app.top('.errand-document').innerText()).toMatch(/小费\s*¥2.50/)
  expect(await app.asked('/run/increase')).toHaveLength(1)
})

/** An errand that is paid by Alipay, of which the operator hears so many seconds late. */
const openForAlipay = (hearing: number) =>
  open('waiting', {
    control: {
      set: { [`pastErrands.${errands.waiting}.pay_type`]: 5, 'paymentPace.hearing': hearing },
    },
  })

async function tip() {
  await app.tap('增加小费')
  await app.field('增加服务小费').fill('2.5')
  await app.top('form').getByText('确定').click()
}

it('does not take a tip by Alipay for paid before it is, nor asks for it again unasked', async () => {
  await openForAlipay(3)
  await tip()
  await app.messenger.getByText('确认付款').waitFor()
  // Leaves the payment page without paying, so the claim made next is untrue and the screen must
  // keep to what the operator has heard.
  await app.page.goBack()
  await app.tap('已完成支付')
  await app.sees('支付确认中')
  await app.top('[role=dialog]').getByLabel('关闭').click()
  await app.sees('我还没付款')

  await tip()
  // The first tip is still unsettled, so a second could charge twice and needs the customer's
  // word.
  await app.confirm('再次支付可能会重复', '仍要支付')
  await app.answerMessenger()
  await app.messenger.getByText('支付成功').waitFor()
  await app.page.goBack()
  await app.sees('支付成功')
  await expect.poll(() => app.top('.errand-document').innerText()).toMatch(/小费\s*¥2.50/)
})

it('asks before a second tip by Alipay also after a reload in the middle of the first', async () => {
  await openForAlipay(3600)
  await tip()
  await app.answerMessenger()
  await app.messenger.getByText('支付成功').waitFor()
  // A reload throws away what the page held in memory, and with an hour's delay the operator
  // hasn't heard of the payment either. The question at the end therefore rests on something the
  // phone has kept.
  await app.page.reload()
  await app.page.goBack()
  await tip()
  await app.confirm('再次支付可能会重复', '取消')
})

it('asks for no tip after the customer has left', async () => {
  // Opened first so that the later step back lands on another errand's screen within the app.
  await open('unpaid')
  await app.go(`/pages/rider/order/view?id=${errands.waiting}`)
  await app.tap('增加小费')
  await app.field('增加服务小费').fill('2')
  const release = await app.hold('/run/increase')
  await app.top('form').getByText('确定').click()
  await expect.poll(() => app.asked('/run/increase')).toHaveLength(1)
  await app.page.goBack()
  await reads('订单未支付')
  // The answer arrives when its screen has been left. Counting doesn't wait, so the test lets
  // things settle before it looks for an `iframe`.
  release()
  await app.settled()
  expect(await app.page.locator('iframe').count()).toBe(0)
})

it('cancels an errand that nobody has paid, which can then neither be paid nor cancelled again', async () => {
  await open('unpaid')
  // Holds the question that follows the cancelling; the first of the two counted was asked on
  // opening. Until the release the screen still has its old buttons, and tapping them must open
  // neither a dialog nor a payment.
  const release = await app.hold('/customer2/getRunOrderDetail')
  await app.tap('取消订单')
  await app.confirm('确定要取消订单吗')
  await expect.poll(() => app.asked('/customer2/getRunOrderDetail')).toHaveLength(2)
  await app.tap('取消订单')
  expect(await app.page.locator('dialog[open]').count()).toBe(0)
  await app.tap('现在支付')
  release()
  await reads('未付款取消')
  await expect.poll(() => app.top('').getByText('取消订单', { exact: true }).count()).toBe(0)
  await app.settled()
  expect(await app.page.locator('iframe').count()).toBe(0)
})

it('brings an errand to another address, also after a look at the map', async () => {
  await open('waiting')
  await app.tap('修改配送信息')
  // Filled in before the map is opened, to show that the draft survives a way back without a
  // choice.
  await app.field('详细地址').fill('C座3楼')
  await app.top('button.place').click()
  await app.page.getByPlaceholder('搜索小区').waitFor()
  await app.page.goBack()
  await app.sees('未选择地址')
  expect(await app.field('详细地址').inputValue()).toBe('C座3楼')
  await app.tap('保存')
  await expect.poll(() => app.top('.errand-document').innerText()).toContain('C座3楼')
  expect(errand('waiting').fields.address).toContain('「C座3楼」')
})

it('opens no map for an address that the customer no longer wants to change', async () => {
  await open('waiting')
  await app.tap('修改配送信息')
  // Holds the script of the map itself, so that the customer can leave while it loads. Once
  // released, it must not open over a screen that has no use for it.
  const release = await app.hold('/place-picker-*.js')
  await app.top('button.place').click()
  await app.leaveAt('加载中')
  release()
  await app.top('button.place').waitFor({ state: 'detached' })
  await app.settled()
  expect(await app.page.locator('.picker').count()).toBe(0)
})

it('drops the door where an errand goes to another place, and asks for the new one', async () => {
  await open('waiting')
  await app.tap('修改配送信息')
  await app.field('详细地址').fill('C座3楼')
  await app.top('button.place').click()
  await app.choosePlace('云澜大剧院')
  const door = app.field('详细地址')
  // The door belonged to the old address: a new place empties the field and puts the cursor there.
  // The `$` below makes sure that nothing of the old door trails behind the new one.
  await expect.poll(() => door.inputValue()).toBe('')
  await expect.poll(() => door.evaluate(entry => entry === document.activeElement)).toBe(true)
  await door.fill('南门')
  await app.tap('保存')
  await expect.poll(() => errand('waiting').fields.address).toMatch(/云澜大剧院「南门」$/)
})

// In each row `button` opens the change, `moves` is written to the operator's record, and `send`
// then comes too late. `refusal` is what the operator answers, `then` the new heading, and `sight`
// something that appears with it.
it.each([
  {
    name: 'waiting',
    button: '修改配送信息',
    send: '保存',
    moves: { taken_at: 0, left_at: 0 },
    refusal: '骑手已在配送途中',
    then: '骑手派送中',
    sight: '已经来不及修改了，请直接联系骑手',
  },
  {
    name: 'unpaid',
    button: '取消订单',
    send: '确定',
    moves: { paid_at: 1 },
    refusal: '订单已支付',
    then: '待骑手接单',
    sight: '增加小费',
  },
] as const)(
  'shows at once where an errand stands that has moved on before $button',
  async ({ name, button, send, moves, refusal, then, sight }) => {
    await open(name)
    await app.tap(button)
    // Must happen between the two taps: earlier, the screen might know already; later, the
    // operator would accept the change.
    Object.assign(errand(name), moves)
    await app.tap(send)
    await app.confirm(refusal)
    // The screen's next turn is 30 seconds away.
    await reads(then, 10_000)
    await app.page.getByText(send, { exact: true }).waitFor({ state: 'detached' })
    await app.sees(sight)
  },
)

it('deletes an errand that is over, and goes back', async () => {
  await open('waiting')
  await app.go('/pages/rider/order/view?id=890008')
  await app.tap('删除订单')
  await app.confirm('删除后将无法恢复', '确认删除')
  await expect.poll(app.route).toContain(String(errands.waiting))
})

it('shows what it can of an errand that came damaged', async () => {
  // Broken in several ways at once: `params` is JSON cut short, `rider` and `extra` are empty
  // arrays, `express_info` is the text of a null, and `position` holds no coordinates.
  const data = {
    id: errands.taken,
    long_id: '1',
    status: 20,
    pay_status: 1,
    kind: 'buy',
    type_name: '帮我买',
    actual: '9.00',
    params: '{"address_name',
    rider: [],
    fields: { express_info: 'null', position: 'nowhere' },
    extra: [],
    images: null,
  }
  const force = { path: DETAIL, reply: { status: 1, data }, times: 9 }
  await open('taken', { control: { force } })
  await reads('骑手已接单')
  await app.sees('帮我买')
  await app.control({
    forget: true,
    force: { ...force, reply: { status: 1, data: { ...data, status: 77 } } },
  })
  await app.pullDown()
  // Status 77 has no heading, so the `h2` goes away altogether while the price stays.
  await app.top('h2').waitFor({ state: 'detached' })
  await app.sees('¥9.00')
})

it('looks an old errand up, where nothing of it can be changed', async () => {
  app = await openScreen(`/pages/user/history-detail-run?id=${errands.onItsWay}`, {
    signedIn: true,
  })
  await app.sees('帮我取#多件代取')
  await app.shown('.errand-document .pill').toBe('骑手取货图片(1)')

  await app.go('/pages/user/history-detail-run?id=890001')
  await app.sees('骑手已补送小票')
  const path = '/customer2/getHistoryRunDetails'
  const before = (await app.asked(path)).length
  await app.tap('订单投诉')
  await expect.poll(app.route).toMatch(/complaint-status.*id=890001&kind=RUN&from=history/)
  await app.page.goBack()
  // One more question than before the complaint: coming back reads the errand afresh.
  await expect.poll(async () => (await app.asked(path)).length).toBe(before + 1)
})
