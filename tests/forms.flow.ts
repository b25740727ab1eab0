/*
 * Checks what becomes of entered data when a reply is lost, a request is refused, a login runs
 * out, or the customer leaves or reloads. Tables pair each route with a `fill` function, and the
 * parametrised flows run over a whole table or a part of it. Most flows fill the screen, keep a
 * snapshot from `entries`, disturb the app and compare a second snapshot with the first. How often
 * a form was really sent is told by the number of requests that `asked` finds for its `path`.
 */
import { expect, it } from 'vitest'
import { openScreen, openStarted, type App } from './app'

/** What the screen on top holds, whether typed, chosen or switched on. */
const entries = (app: App) =>
  app
    .top('.page')
    .evaluate((page: HTMLElement) => [
      page.innerText,
      ...[...page.querySelectorAll('input')].map(({ value, checked }) => [value, checked].join()),
      ...[...page.querySelectorAll('textarea')].map(({ value }) => value),
      ...[...page.querySelectorAll('[aria-pressed]')].map(button => button.ariaPressed),
    ])

/**
 * Finds a field by how its placeholder begins, so the rest of that text may change without
 * breaking a flow.
 */
const hint = (app: App, text: string) => app.top(`[placeholder^="${text}"]`)

/**
 * Adding a tag takes two confirmations, 确定 for the typed name and 保存 for the choice as a whole.
 * Without the second the form would not have the tag yet.
 */
async function tag(app: App, name: string) {
  await app.press('＋ 添加')
  await app.page.getByPlaceholder('点击确定').fill(name)
  await app.press('确定')
  await app.press('保存')
}

interface Form {
  route: string
  fill: (app: App) => Promise<unknown>
  path: string
  /** What the customer is asked whenever they send it. */
  question?: string
  /** What they are asked before a second request, unless that would only do the same once more. */
  warning?: string
}

const forms: Record<string, Form> = {
  'a feedback': {
    route: '/pagesLogin/feedback/feedback',
    async fill(app) {
      await app.page.getByRole('radio', { name: '优惠活动' }).click()
      await app.field('联系电话').fill('13800002024')
      await app.top('textarea').fill('券用不了')
      // A screenshot of the page serves as the picture, so no image file has to be kept beside the
      // flows.
      await app.addPictures(await app.page.screenshot())
    },
    path: '/my/createFeedback',
    question: '确定要提交吗',
    warning: '上一次反馈可能已提交',
  },
  'a partner’s application': {
    route: '/pages/user/cooperation/cooperation-submit',
    async fill(app) {
      await app.field('姓名').fill('周大江')
      await app.tap('女')
      await app.tap('请选择合作区域')
      await app.tap('海东省')
      await app.press('确定')
      await app.tap('请选择合作内容')
      await app.press('区县代理')
    },
    path: '/cooperation/add',
    question: '确认提交？',
    warning: '上一次申请可能已提交',
  },
  'a driver’s application': {
    route: '/pagesDrive/drive-apply-Step3/drive-apply-Step3',
    // One field completes this form, because `stored` holds the other details of the driver and
    // leaves just `driver_license_no` empty.
    fill: app => app.field('驾驶证档案编号').fill('990100123456'),
    path: '/my/createEnter',
    question: '确认提交信息吗',
    warning: '上一次报名可能已提交',
  },
  'a new club': {
    route: '/pagesClub/club-create',
    async fill(app) {
      await app.tap('选择类型')
      await app.tap('生活兴趣')
      await app.field('社团名称').fill('深夜食堂研究会')
      await hint(app, '介绍下社团吧').fill('把宵夜吃明白')
      // The wait begins before the click and is awaited after it. Begun later, it could miss the
      // chooser; awaited here, it would block the click that opens it.
      const chooser = app.page.waitForEvent('filechooser')
      await app.top('[aria-label="添加图片"]').first().click()
      const buffer = await app.page.screenshot()
      await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer })
      await tag(app, '宵夜')
      await hint(app, '请输入最高成员数').fill('20')
      await app.press('院级班级')
      await app.top('[role=switch]').click()
    },
    path: '/club/clubCreate',
    warning: '上一次创建可能已成功',
  },
  'a new activity': {
    route: '/pagesClub/club-activity-create?club_id=303',
    async fill(app) {
      // Confirming without turning anything accepts the time that the picker proposes.
      await app.tap('选择截止时间')
      await app.press('确定')
      await hint(app, '请输入活动标题').fill('弹唱之夜')
      await hint(app, '描述下活动内容吧').fill('会三个和弦就能上台')
      await tag(app, '弹唱')
    },
    path: '/club/activityCreate',
    warning: '上一次创建可能已成功',
  },
  'a new address': {
    route: '/pages/user/address/new-add?type=add',
    async fill(app) {
      await app.pasteAddress()
      await app.field('地址别名').fill('学校')
      await app.top('textarea').fill('')
    },
    path: '/address/save',
    warning: '上一次新增可能已成功',
  },
  'a corrected address': {
    route: '/pages/user/address/new-add?type=edit&id=1',
    // Without a `warning`, the flow for lost replies expects the second request to leave without
    // any question.
    fill: app => app.field('门牌号').fill('新家 8 栋'),
    path: '/address/save',
  },
  'a profile': {
    route: '/pages/user/edit-user-info/edit-user-info',
    async fill(app) {
      await app.field('昵称').fill('澜澜')
      await app.tap('先生')
    },
    path: '/my/saveProfile',
    question: '确认修改吗',
  },
  'an identity': {
    route: '/pagesCampusInfo/id-auth-add',
    async fill(app) {
      await app.field('姓名').fill('测试同学')
      await app.field('手机号').fill('13900007100')
    },
    path: '/campusInfo/userAuthAdd',
  },
}

const photo = '/uploads/a.png'
/**
 * What the app finds in its storage at the start. The driver's earlier answers are in it, so that
 * the third step can be opened and sent on its own.
 */
const stored = {
  appChooseImage: true,
  driveSubmitData: {
    '': {
      ...{ phone: '13800002024', agency_mark: 'yunlan5201', zone_id: 101 },
      ...{ live_zone: [{ id: 121113, name: '盐田县' }], home_town: [{ id: 1112, name: '青溪市' }] },
      ...{ real_name: '周大江', id_card: '990101199001010014' },
      ...{ id_card_image_front: photo, id_card_image_back: photo },
      ...{ emergency_name: '周小河', emergency_phone: '13900002025' },
      ...{ emergency_relationship: '兄弟姐妹', driver_license_no: '' },
      ...{ driver_license_front: photo, driver_license_back: photo },
      ...{ quasi_type: 'C1', first_license_date: '2022-06-09' },
    },
  },
}

it.each(Object.entries(forms))(
  '%s without a reply says so, outlasts a reload and is not repeated unasked',
  async (_, { route, fill, path, question, warning }) => {
    const app = await openStarted({ signedIn: true, stored })
    const send = () => app.top('[type=submit]').click()
    await app.go(route)
    await fill(app)
    await app.shortenWaits()
    // The request arrives but is never answered. With no `times` given this holds for the second
    // sending too, which is why the end of the flow counts requests and waits for no success.
    await app.control({ force: { path, never: true } })
    await send()
    if (question) await app.confirm(question)
    await app.sees('没有收到回复，可能已经提交')

    // Taken after the failed sending and not straight after filling, since the reload has to bring
    // back the form as the customer last saw it.
    const entered = await entries(app)
    await app.page.reload()
    await expect.poll(() => entries(app)).toEqual(entered)
    await send()
    // On the second sending the warning takes the place of the question. Declining it must leave
    // the count at 1, and insisting brings it to 2; a form without a warning goes through its
    // usual question, if it has one.
    if (warning) {
      await app.confirm(warning, '取消')
      // Gives a request sent in spite of 取消 the time to show up before the count is taken.
      await app.settled()
      expect(await app.asked(path)).toHaveLength(1)
      await send()
      await app.confirm(warning, '仍要')
    } else if (question) await app.confirm(question)
    await expect.poll(() => app.asked(path)).toHaveLength(2)
  },
)

it.each([
  ['/pagesSocialInfo/submit-forms/submit-forms?id=11', '标题'],
  ['/pagesClub/club-create', '社团类型'],
  ['/pagesClub/club-activity-create?club_id=303', '活动主题'],
  ['/pages/user/cooperation/cooperation-submit', '合作区域'],
  ['/pagesDrive/drive-apply-Step2/drive-apply-Step2', '姓名'],
  ['/pagesCampusInfo/id-auth-add', '姓名'],
  ['/pagesCampusInfo/cashing-out', '提现金额'],
  ['/pagesLogin/feedback/feedback', '联系电话'],
  ['/pages/user/complaint/complaint-add?id=870001&type=delivery', '联系电话'],
  ['/pages/user/address/new-add?type=add', '地址'],
  ['/pages/rider/add-express', '快递站点'],
  ['/pages/rider/form?id=33', '取件物品'],
])('the button of %s leads to what is missing first', async (route, label) => {
  // The driver's data has a phone number and a mark but no name, so 姓名 is the first thing that its
  // second step finds missing.
  const driveSubmitData = { '': { phone: '13800002024', agency_mark: 'yunlan5201' } }
  const control = { set: { 'identities.20001': null } }
  const app = await openScreen(route, { signedIn: true, stored: { driveSubmitData }, control })
  // Not every route has a submit button, hence the second selector. Together they must match a
  // single element, as Playwright refuses to click when a locator finds several.
  const button = app.top('[type=submit], .errand-bar .submit')
  await button.waitFor()
  // As much as a keyboard leaves free.
  await app.page.setViewportSize({ width: 375, height: 400 })
  await button.click()
  // Asks for focus as well as position: the row has to contain the focused element, so scrolling
  // to it alone would not pass.
  const row = app.top('[data-needed]:focus-within').filter({ hasText: label })
  const top = () => row.evaluate(element => element.getBoundingClientRect().top)
  // Polled because scrolling may take a while. With a height of 400, a top between 0 and 300
  // leaves at least 100 pixels for the row to be seen in.
  await expect.poll(top).toBeGreaterThan(0)
  expect(await top()).toBeLessThan(300)
})

/** What a form holds when the customer comes to it. The one that they have left slides out first. */
async function opened(app: App, route: string) {
  await app.go(route)
  await expect.poll(() => app.top('[type=submit]').count()).toBe(1)
  // Values that come from the server must be in the fields before the snapshot, or two visits to
  // the same form could differ by chance.
  await app.settled()
  return entries(app)
}

/**
 * Sorts the forms by what should happen to a draft. The two corrections start from saved values
 * and have flows of their own below, and the driver's form is one of several steps; the other six
 * of the nine are in `written`.
 */
const {
  'a corrected address': corrected,
  'a profile': profile,
  'a driver’s application': _inSteps,
  ...written
} = forms

it.each(Object.entries(written))(
  '%s is there again after a wrong step back, until it is sent',
  async (_, { route, fill, path, question }) => {
    // Takes the customer's identity away on the server, so that the form for one can be filled
    // like a first application.
    const control = { set: { 'identities.20001': null } }
    const app = await openStarted({ signedIn: true, stored, control })
    const before = await opened(app, route)
    await fill(app)
    const entered = await entries(app)
    // If filling changed nothing, the comparison after the step back would pass without proving
    // that a draft was kept.
    expect(entered).not.toEqual(before)
    await app.page.goBack()
    expect(await opened(app, route)).toEqual(entered)

    // Holds the reply back until `release` is called. It has to be in place before the click, or
    // the answer could come before the step back is tried.
    const release = await app.hold(path)
    await app.top('[type=submit]').click()
    if (question) await app.confirm(question)
    await expect.poll(() => app.asked(path)).toHaveLength(1)
    // Nobody leaves before they know what became of it.
    await app.page.goBack()
    // The step back must have no effect while the reply is outstanding.
    await expect.poll(app.route).toBe(route)
    release()
    await app.sees('成功')
    await app.page.reload()
    // After a success the draft must be gone from storage too, so the form is compared with its
    // first state after a reload.
    expect(await opened(app, route)).toEqual(before)
  },
)

// Forms without a warning are left out, as their dialog never offers 已经成功. The identity form is
// among those, so nothing has to be removed on the server here.
it.each(Object.entries(written).filter(([, { warning }]) => warning))(
  '%s that is known to have arrived closes its form, which is empty for the next one',
  async (_, { route, fill, path, question, warning }) => {
    const app = await openStarted({ signedIn: true, stored })
    const before = await opened(app, route)
    const send = () => app.top('[type=submit]').click()
    await fill(app)
    // The server carries the request out and just its reply is lost. The customer can therefore
    // truthfully answer 已经成功 further down.
    await app.loseReply(path)
    await send()
    if (question) await app.confirm(question)
    // Declines the retry, so the request stays at one and the doubt about it has to survive the
    // reload.
    await app.confirm('请求错误啦', '取消')
    await app.page.reload()
    await send()
    // The filter above lets through just forms that have a warning, but the type does not know
    // that, hence the `!`.
    await app.confirm(warning!, '已经成功')
    await expect.poll(app.route).not.toBe(route)
    expect(await opened(app, route)).toEqual(before)

    // The next entry is sent with the usual question and no warning. If the doubt about the first
    // request were still stored, the warning would stand in the way and the count would stay at 1.
    await fill(app)
    await send()
    if (question) await app.confirm(question)
    await expect.poll(() => app.asked(path)).toHaveLength(2)
  },
)

it('keeps what is written after a restart when the lost request is known to have arrived', async () => {
  const { route, fill, path, question, warning } = forms['a feedback']
  const app = await openStarted({ signedIn: true, stored })
  await app.go(route)
  await fill(app)
  await app.loseReply(path)
  await app.press('提交')
  await app.confirm(question!)
  await app.confirm('请求错误啦', '取消')
  await app.page.reload()
  // Now the form differs from what was sent. Saying that the first request arrived must not throw
  // this newer text away.
  await app.top('textarea').fill('红包也用不了')
  await app.press('提交')
  await app.confirm(warning!, '已经成功')
  // Clearing or closing the form could come late, so the text is read once the app has come to
  // rest.
  await app.settled()
  expect(await app.top('textarea').inputValue()).toBe('红包也用不了')
  await app.press('提交')
  // The ordinary question is back in place of the warning, because the doubt was settled by the
  // answer above.
  await app.confirm(question!)
  await expect.poll(() => app.asked(path)).toHaveLength(2)
})

it.each([corrected, profile])(
  'a correction that was left at $route is not taken for what is saved',
  async ({ route, fill }) => {
    const app = await openStarted({ signedIn: true })
    const before = await opened(app, route)
    await fill(app)
    await app.page.goBack()
    // The opposite of the rule for `written`: an abandoned correction is dropped, since showing it
    // again would pass it off as the saved value.
    expect(await opened(app, route)).toEqual(before)
    await fill(app)
    await app.revisit()
    await expect.poll(() => entries(app)).toEqual(before)
  },
)

/**
 * Unlike a `Form`, a correction names the button that sends it, because the flows using it press a
 * button by its text and do not look for a submit button.
 */
interface Correction extends Pick<Form, 'route' | 'fill' | 'path'> {
  button: string
  question?: string
}

const corrections: Record<string, Correction> = {
  'a profile': { ...profile, button: '确认' },
  'a club’s terms': {
    route: '/pagesClub/club-recruit-manage?club_id=301',
    fill: app => hint(app, '请输入最高成员数').fill('30'),
    path: '/club/clubUpdate',
    button: '保存',
  },
  'a club’s name': {
    route: '/pagesClub/club-manage?club_id=301',
    async fill(app) {
      // The name has no open field on this screen; pressing its row brings up the one that is
      // filled next.
      await app.press('社团名称')
      await hint(app, '请输入社团名称').fill('追风篮球俱乐部')
    },
    path: '/club/clubUpdate',
    button: '保存',
  },
}

it.each(Object.entries(corrections))(
  '%s that is refused is still there for whoever wanted to go back',
  async (_, { route, fill, path, button, question }) => {
    const app = await openStarted({ signedIn: true })
    await app.go(route)
    await fill(app)
    // Compares the values of the fields alone. `entries` would include the text of the page, which
    // may change for reasons that have nothing to do with the entry.
    const inputs = () =>
      app.top('input').evaluateAll(fields => fields.map(field => (field as HTMLInputElement).value))
    const entered = await inputs()
    await app.control({ force: { path, reply: { status: 0, msg: '稍后再试' } } })
    // The refusal is prepared above but held back here, so that both ways back are tried while the
    // outcome is still open.
    const release = await app.hold(path)
    await app.press(button)
    if (question) await app.confirm(question)
    await expect.poll(() => app.asked(path)).toHaveLength(1)
    await app.page.goBack()
    // A finger reaches only what nothing lies over.
    await app.top('[aria-label=返回]').click({ force: true })
    release()
    await app.confirm('稍后再试')
    await app.settled()
    // Neither attempt to leave may have closed the screen or reset its fields by the time the
    // refusal is known.
    expect(await inputs()).toEqual(entered)
  },
)

it.each<[string, (app: App) => Promise<unknown>]>([
  ['the phone’s button', app => app.page.goBack()],
  ['the arrow in the bar', app => app.press('返回')],
])(
  '%s leaves a corrected address at once, which is there again if it is refused',
  async (_, leave) => {
    const { route, fill, path } = corrected
    const app = await openStarted({ signedIn: true })
    const before = await opened(app, route)
    await fill(app)
    const entered = await entries(app)
    await app.control({ force: { path, reply: { status: 0, msg: '稍后再试' } } })
    const release = await app.hold(path)
    await app.top('[type=submit]').click()
    await expect.poll(() => app.asked(path)).toHaveLength(1)
    await leave(app)
    // In contrast to the flow above, this screen may be left while its request is under way, so
    // the refusal reaches the customer on another one.
    await expect.poll(app.route).not.toBe(route)
    release()
    await app.confirm('稍后再试')

    // The refused correction comes back once. Leaving it a second time gives it up, and the next
    // visit shows the saved address again.
    expect(await opened(app, route)).toEqual(entered)
    await app.page.goBack()
    expect(await opened(app, route)).toEqual(before)
  },
)

const review: Form = {
  route: '/pages/orders/evaluate/evaluate?id=870001&evaluate_id=0',
  fill: app => app.top('textarea').fill('汤有点凉'),
  path: '/evaluate_shop/create',
  question: '确定要发布',
}

const wall: Correction = {
  route: '/pagesClub/club-bg-image?club_id=301',
  fill: async app => app.addPictures(await app.page.screenshot()),
  path: '/club/clubUpdate',
  button: '保存',
}

// The first two entries come from tables that have no `button`, so its text is added here.
it.each([
  { ...forms['a driver’s application'], button: '提交' },
  { ...review, button: '发布' },
  corrections['a club’s terms'],
  wall,
  {
    route: '/pagesMember/open-member/open-member',
    // There is nothing to enter on this screen; waiting for the text makes sure that it has loaded
    // before the snapshot.
    fill: app => app.sees('元开通'),
    path: '/market_month_card/createOrder',
    question: '确定开通省钱卡吗',
    button: '元开通',
  },
  {
    route: '/pagesPay/offline-code-pay?shop_id=1001',
    fill: app => app.press('5'),
    path: '/offline_code/scan',
    button: '转账',
  },
] satisfies (Correction & Partial<Form>)[])(
  'a login that has run out leads back to what was entered at $route',
  async ({ route, fill, path, question, button }) => {
    const app = await openStarted({ signedIn: true, stored })
    await app.go(route)
    await fill(app)
    const entered = await entries(app)
    // A status of -1 makes the app report that the login has run out. It is forced after filling,
    // so that there is an entry to come back to.
    await app.control({ force: { path, reply: { status: -1, msg: '' } } })
    await app.press(button)
    if (question) await app.confirm(question)
    await app.confirm('登录失效')
    // Logging in has to end on the same route, query included, and not on a start page.
    await app.logIn()
    await expect.poll(app.route).toBe(route)
    await expect.poll(() => entries(app)).toEqual(entered)
  },
)

it.each([
  { ...review, loading: '/evaluate_shop/getOrderShops' },
  {
    route: '/pagesCampusInfo/submit-forms?id=34',
    fill: (app: App) => app.top('textarea').fill('早安'),
    loading: '/campusInfo/getType',
  },
])(
  'a login that runs out before $route has loaded leads back there, too',
  async ({ route, fill, loading }) => {
    const app = await openStarted({ signedIn: true })
    await app.go(route)
    await fill(app)
    const entered = await entries(app)
    // Forced after the first visit has loaded and been filled. The reload then meets the expired
    // login before the screen has its data, and the draft must survive that as well.
    await app.control({ force: { path: loading, reply: { status: -1, msg: '' } } })
    await app.page.reload()
    await app.confirm('登录失效')
    await app.logIn()
    await expect.poll(app.route).toBe(route)
    await expect.poll(() => entries(app)).toEqual(entered)
  },
)

/**
 * Screens whose entry has to outlast a reload and no more. In the second route the amounts are in
 * hundredths of a yuan, so 2000 appears as the button ¥20.00.
 */
const typed: Record<string, [route: string, fill: (app: App) => Promise<unknown>]> = {
  'a top-up': ['/pagesRecharge/recharge/recharge', app => app.press('充50元')],
  'a top-up for another system': [
    '/pagesRecharge/external-recharge/third-recharge?recharge_code=XY-3302&moneys=1000,2000',
    app => app.press('¥20.00'),
  ],
}

/** These are there again after a wrong step back, too. */
const outliving: typeof typed = {
  'the address of an enterprise': [
    '/pagesSocialInfo/company/add-company-address',
    async app => {
      await app.press('请填写公司地址')
      // The chosen place fills the address; the house number is typed separately, so the draft has
      // to keep both kinds of entry.
      await app.choosePlace('花园')
      await app.field('门牌号').fill('3 楼')
    },
  ],
  'a driver’s phone number': [
    '/pagesDrive/drive-phone/drive-phone',
    app => app.field('手机号').fill('13800002025'),
  ],
  'what goes with an exchange': [
    '/pagesExchange/exchange-order-detail/exchange-order-detail?quantity=1&third_exchange_id=2',
    app => app.field('订单备注').fill('周末送'),
  ],
  'a cash-out': [
    '/pagesCampusInfo/cashing-out',
    async app => {
      await app.field('提现金额').fill('5')
      await app.field('收款账户').fill('13900007100')
    },
  ],
  'a partner’s withdrawal': [
    '/pagesPartner/partner-withdraw/partner-withdraw',
    async app => {
      await app.field('提现金额').fill('5')
      await app.field('真实姓名').fill('周大江')
    },
  ],
  'an enterprise’s application': [
    '/pagesSocialInfo/company/add',
    app => app.field('企业名称').fill('测试书店'),
  ],
}

// Runs over both tables and lets the name decide how far to go: entries of `typed` end after the
// reload, those of `outliving` must be there after leaving, too.
it.each(Object.entries({ ...typed, ...outliving }))(
  '%s outlasts a reload',
  async (name, [route, fill]) => {
    const app = await openStarted({ signedIn: true, stored })
    await app.go(route)
    // Anything still loading would make `before` differ from `entered` by itself, and the check
    // that filling had an effect would be worthless.
    await app.settled()
    const before = await entries(app)
    await fill(app)
    const entered = await entries(app)
    expect(entered).not.toEqual(before)
    await app.page.reload()
    await expect.poll(() => entries(app)).toEqual(entered)
    if (!(name in outliving)) return
    await app.page.goBack()
    await expect.poll(app.route).toBe('/pages/user/set')
    await app.go(route)
    await expect.poll(() => entries(app)).toEqual(entered)
  },
)

it('sets what is typed level with its label', async () => {
  const app = await openScreen('/pages/user/address/new-add', { signedIn: true })
  // The label names the field, so neither is found by it once that has changed.
  const field = (await app.field('门牌号').elementHandle())!
  const label = (await app.top('label').getByText('门牌号').elementHandle())!
  // Field and label both get the same character, a single horizontal stroke, so any difference
  // between their pictures comes from position or style.
  await field.fill('一')
  await label.evaluate(text => (text.textContent = '一'))
  const { y, height } = (await field.boundingBox())!
  /** The middle of a level stroke is drawn alike, wherever it begins. */
  const drawn = async (text: typeof field) => {
    const { x } = (await text.boundingBox())!
    // The strip is 6 pixels wide and begins 4 pixels into each text. `y` and `height` are those of
    // the field both times, so a label that sits higher or lower gives a different picture.
    return app.page.screenshot({ clip: { x: Math.round(x) + 4, y, width: 6, height } })
  }
  expect((await drawn(field)).equals(await drawn(label))).toBe(true)
})

it('keeps its height when the first letter brings the mark that clears it', async () => {
  const app = await openScreen('/pagesSocialInfo/submit-forms/submit-forms?id=11', {
    signedIn: true,
  })
  const height = async () => (await app.top('.post-form').boundingBox())!.height
  // Waits for the field, since the height of a form that is still loading would be no measure.
  await app.field('标题').waitFor()
  const before = await height()
  await app.field('标题').fill('两')
  expect(await height()).toBe(before)
})
