/*
 * Drives complaints about orders and errands through a browser, from the form to the status screen
 * that follows them. The helpers share one module-level `app`, which each test assigns by opening
 * a screen, so no helper may run before that. Tests steer the replies with app.control or
 * app.hold, act on the screen, and then compare the requests listed by app.asked.
 */
import { expect, it } from 'vitest'
import { file } from '../demo/complaints/records'
import { openScreen, openStarted, type App, type Visit } from './app'

let app: App

const ADD = '/complaint/add'
const ORDER = '/pages/orders/viewOrder?id=870001'
const FORM = '/pages/user/complaint/complaint-add?id=870001&type=delivery'
const STATUS = '/pages/user/complaint/complaint-status?id=870001&kind=ORDER'
/**
 * A function and not a stored locator, since `app` is still undefined while this module loads.
 * Each call looks at the app of the running test.
 */
const words = () => app.top('textarea')
const submit = () => app.press('提交')

/**
 * The spread comes last, so a visit can override the login. A visit with its own `stored` replaces
 * that object whole, and appChooseImage is then no longer set.
 */
const open = async (route: string, visit: Visit = {}) =>
  (app = await openScreen(route, { signedIn: true, stored: { appChooseImage: true }, ...visit }))

/**
 * Each choice opens a dialog that bears the name of its row. Waiting until it is detached keeps
 * the next click from landing on a dialog that is still closing.
 */
async function choose(row: string, choice: string) {
  await app.top('.form-row').filter({ hasText: row }).getByRole('button').click()
  await app.page.getByRole('dialog', { name: row }).getByText(choice).click()
  await app.page.getByRole('dialog').waitFor({ state: 'detached' })
}

/**
 * The order matters: whom the complaint is about comes before its type, because the form refuses
 * to offer types without it, as the first test shows.
 */
async function fill() {
  await app.field('联系电话').fill('1')
  await choose('投诉对象', '骑手')
  await choose('投诉类型', '送达超时')
  await words().fill('晚了四十分钟')
}

it('is filed once from its order, and followed until it is handled', async () => {
  await open(ORDER)
  await app.tap('订单投诉')
  await app.tap('选择投诉类型')
  await app.sees('请先选择投诉对象')
  await fill()
  // Going from the rider to the shop drops the type chosen before, so the submit that follows has
  // to ask for a type again.
  await choose('投诉对象', '商家')
  await submit()
  await app.sees('请选择投诉类型')
  await choose('投诉类型', '餐品问题')
  // Any PNG will do as a picture. The same one is added twice, and both must reach the request and
  // the status screen.
  const photo = await app.page.screenshot()
  await app.addPictures(photo, photo)
  await app.control({ force: { path: ADD, reply: { status: 0, msg: '稍后再试' } } })
  await submit()
  await app.confirm('确定要提交吗')
  await app.confirm('稍后再试')

  // With the reply held back, the complaint stays under way long enough for its progress text to
  // be seen.
  const release = await app.hold(ADD)
  // Both clicks happen in one script inside the page, without a round trip between them in which
  // the first could already have put a dialog over the button.
  await app.top('[type=submit]').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('确定要提交吗')
  await app.sees('提交中...')
  release()
  // However slow this machine is, the complaint isn't recorded yet when it is first looked for.
  await app.control({
    force: { path: '/complaint/detail', reply: { status: 0, msg: '' }, times: 2 },
  })
  await expect.poll(app.dialog).toContain('是否订阅投诉处理通知')
  expect(await words().inputValue()).toBe('晚了四十分钟')
  // The form is open for another second only, which a busy machine could miss.
  await app.top('[type=submit]').evaluate((button: HTMLElement) => {
    // Closing the dialog and pressing submit once more are timed by the page itself: the click
    // follows 100 ms later, well within that second. It must not send the complaint again.
    document.querySelector<HTMLElement>('dialog[open] button')!.click()
    setTimeout(() => button.click(), 100)
  })
  await expect.poll(app.route).toBe(STATUS)
  await app.sees('投诉处理中')
  expect(await app.top('.picture-grid img').count()).toBe(2)
  // Two lookups get the forced refusal, so a third at least is needed to find the complaint. The
  // status screen therefore has to keep asking.
  await expect.poll(async () => (await app.asked('/complaint/detail')).length).toBeGreaterThan(2)
  const sent = { order_id: '870001', kind: 'ORDER', to_user_type: 'SHOP', type: '餐品问题' }
  // The first request is the one refused with 稍后再试 and is skipped. Exactly one may remain, which
  // also shows that neither the double click nor the late click sent another.
  expect((await app.asked(ADD)).slice(1)).toEqual([
    { ...sent, phone: '1', contents: '晚了四十分钟', images: expect.stringMatching(/png,.*png/) },
  ])

  await app.control({ clock: 60 })
  await app.page.goBack()
  await app.sees('已联系商家核实')
  await app.go('/pages/user/chat-list/chat-list')
  await app.page.getByText('(id: 870001)').first().click()
  await app.sees('投诉已处理')
  expect(app.route()).toBe(STATUS)
})

it('leads nobody away who has left, and is not filed again on another visit', async () => {
  await open(ORDER, { ownClock: true })
  await app.tap('订单投诉')
  await fill()
  const release = await app.hold(ADD)
  await submit()
  await app.confirm('确定要提交吗')
  await app.sees('提交中...')
  // The request has to arrive before the next control, which changes the complaint that this
  // request creates.
  await expect.poll(() => app.asked(ADD)).toHaveLength(1)
  // The order doesn't know of its complaint yet.
  await app.control({ set: { 'complaints.2.created_at': 9e9 } })
  release()
  await app.sees('提交成功')
  await app.page.goBack()
  // 1100 ms take the clock past the second for which the form stays open after its success. The
  // step that was due then must not move a customer who has already gone back to the order.
  await app.page.clock.runFor(1100)
  await app.noDialog()
  expect(app.route()).toBe(ORDER)
  await app.tap('订单投诉')
  await expect.poll(app.route).toBe(STATUS)
  expect(await app.asked(ADD)).toHaveLength(1)
})

it('outlasts reloads, and warns before it repeats a complaint that got no reply', async () => {
  const force = { path: '/complaint/config', reply: { status: 0, msg: '维护中' }, times: 2 }
  await open(FORM, { control: { force } })
  await app.confirm('维护中')
  await fill()
  await app.page.reload()
  await app.sees('送达超时')
  expect(await words().inputValue()).toBe('晚了四十分钟')

  // An HTTP 500 leaves open whether the complaint was recorded. The form has to remember that, so
  // the next submit warns instead of sending, and the count of requests stays at one.
  await app.control({ force: { path: ADD, http: 500 } })
  await submit()
  await app.confirm('确定要提交吗')
  await app.confirm('服务器开小差了', '取消')
  await submit()
  await app.confirm('上一次投诉可能已提交', '查看投诉')
  await expect.poll(app.route).toBe(STATUS)
  expect(await app.asked(ADD)).toHaveLength(1)

  // The form is not filled again here: its entries are still there after the visit to the status
  // screen, so submit works at once.
  await app.page.goBack()
  await submit()
  await app.confirm('上一次投诉可能已提交', '仍要提交')
  await expect.poll(app.dialog).toContain('是否订阅')
  // The order doesn't know of its complaint yet.
  await app.control({ set: { 'complaints.2.created_at': 9e9 } })
  // The reload comes while the question about notices is still open. The form must still know that
  // its complaint was filed and lead on to the status.
  await app.page.reload()
  await expect.poll(app.route).toBe(STATUS)
})

it('is about an errand too, once that has loaded', async () => {
  const path = '/customer2/getHistoryRunDetails'
  await open('/pages/rider/order/view?id=890007')
  // Set after the errand's own screen has opened, so that the refusal meets the load that follows
  // the tap.
  await app.control({ force: { path, reply: { status: 0, msg: '维护中' }, times: 2 } })
  await app.tap('订单投诉')
  await app.confirm('维护中')
  await app.tap('重试')
  await app.field('联系电话').fill('13800002024')
  // Nobody is chosen as the one complained about, unlike for an order. The request below names the
  // rider all the same.
  await choose('投诉类型', '额外收费')
  await words().fill('多收了两元')
  await submit()
  await app.confirm('确定要提交吗')
  await app.confirm('是否订阅')
  await expect.poll(app.route).toBe('/pages/user/complaint/complaint-status?id=890007&kind=RUN')
  await app.sees('额外收费')
  expect(await app.asked(ADD)).toMatchObject([
    { order_id: '890007', kind: 'RUN', to_user_type: 'RIDER', images: '' },
  ])
  await app.control({ clock: 60 })
  await app.page.goBack()
  await app.sees('已联系骑手核实')
})

it('is looked for in silence until it is there, and no longer than its screen is open', async () => {
  app = await openStarted({ signedIn: true, ownClock: true })
  const { clock } = app.page
  const path = '/complaint/detail'
  const asked = async () => (await app.asked(path)).length
  // A second after its start the app looks for a network. Without one, it rightly says so.
  await clock.runFor(1000)
  await app.go(STATUS)
  await expect.poll(asked).toBe(1)
  await app.settled()
  await app.page.context().setOffline(true)
  for (let turn = 0; turn < 2; turn++) {
    // The wait is set up before the clock moves, as a request that failed earlier would be missed.
    // Each turn of 2000 ms brings one more lookup.
    const lost = app.page.waitForEvent('requestfailed', request => request.url().endsWith(path))
    await clock.runFor(2000)
    await lost
  }
  await app.noDialog()
  await app.page.context().setOffline(false)

  await app.page.goBack()
  await app.settled()
  const before = await asked()
  // 2500 ms are longer than the 2000 ms between two lookups, so a screen that went on asking after
  // it was left would raise the count.
  await clock.runFor(2500)
  await app.settled()
  expect(await asked()).toBe(before)

  file(app.operator, {
    uid: 20001,
    kind: 'ORDER',
    order_id: 870001,
    to_user_type: 'RIDER',
    type: '送达超时',
    phone: '1',
    contents: '晚了',
    images: [],
  })
  await app.go(STATUS)
  await app.sees('投诉处理中')
})
