/*
 * Takes an identity check through its whole course: applying, refusal, correction and approval,
 * along with the moments when a form must not be shown. The operator's record for customer 20001
 * decides which screen opens, and moving its clock on brings the verdict. A submission leads back
 * by itself after a short message, so the flows also cover leaving before that and going back
 * while the request is still under way.
 */
import { expect, it } from 'vitest'
import { openScreen, openStarted, type App } from './app'

const ADD = '/campusInfo/userAuthAdd'
const DETAIL = '/campusInfo/userAuthDetail'
const form = '/pagesCampusInfo/id-auth-add'
const status = '/pagesCampusInfo/id-auth-status'
const edit = '/pagesCampusInfo/id-auth-edit'
const me = '/pages/tabbar/user-index'

/**
 * Removes the customer's record, so that the menu leads to the empty form instead of the review.
 */
const unknown = { set: { 'identities.20001': null } }
const steps = (app: App) => app.shown('.screen.top li')

async function fill(app: App, name: string, phone: string) {
  await app.field('姓名').fill(name)
  await app.field('手机号').fill(phone)
}

/** The form that slides out is still there for a moment. */
async function isBack(app: App) {
  await expect.poll(app.route).toBe(me)
  await app.top('form').waitFor({ state: 'detached' })
}

it('is applied for once, refused, corrected and approved', async () => {
  const app = await openStarted({ signedIn: true, control: unknown })
  // Collects the console from before the first entry, to show at the end that requests are logged
  // without the name or the phone number.
  const logged: string[] = []
  app.page.on('console', message => logged.push(message.text()))
  await app.go(me)
  await app.tap('身份认证')
  await expect.poll(app.route).toBe(form)
  // A name of blanks counts as missing.
  await fill(app, '  ', '13900007100')
  await app.press('提交')
  await app.sees('请填写真实姓名')
  await fill(app, ' 测试同学', '')
  await app.press('提交')
  await app.sees('请填写手机号')
  await fill(app, ' 测试同学', '139')
  await app.press('提交')
  await app.confirm('手机号格式不对')

  await fill(app, ' 测试同学', '13900007100')
  const release = await app.hold(ADD)
  // Both clicks fall into one task of the page, before it can be drawn again with the button
  // disabled.
  await app.top('[type=submit]').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.sees('提交中...')
  await app.page.goBack()
  // While the request is under way, going back leaves the customer on the form.
  await expect.poll(app.route).toBe(form)
  release()
  await app.sees('提交成功，请耐心等待...')
  await isBack(app)
  // The first request is the one with the phone 139, which the operator refused. The attempts
  // without a name or a phone were never sent, and the double click gave one request.
  expect((await app.asked(ADD)).slice(1)).toEqual([{ realname: ' 测试同学', phone: '13900007100' }])
  expect(logged.filter(line => line.startsWith('[log]')).join()).toContain(ADD)
  // \W+ spans the quotes and colons between a key and its value, so phone":"139 would be found.
  expect(logged.join()).not.toMatch(/测试同学|phone\W+139/)

  await app.go(status)
  // The end of the pattern demands a last step without a verdict.
  await steps(app).toMatch(/提交成功,.*平台审核.*敬请谅解！,.*审核结果审核结果$/)
  expect(await app.top('.review-progress button').count()).toBe(0)
  await app.control({ clock: 20 })
  await app.pullDown()
  await steps(app).toMatch(/审核失败！原因：姓名与学籍信息不一致/)
  // A refusal without a remark must leave the reason empty, not print null.
  await app.control({ set: { 'identities.20001.remark': null } })
  await app.pullDown()
  await steps(app).toMatch(/审核失败！原因：$/)
  await app.press('修改资料')
  await expect.poll(() => app.field('姓名').inputValue()).toBe('测试同学')
  await app.page.goBack()
  await isBack(app)

  await app.go(edit)
  await app.top('[autocomplete=name]').fill('林小满')
  await app.press('提交')
  await isBack(app)
  await app.control({ clock: 20 })
  await app.go(status)
  await steps(app).toMatch(/审核通过！$/)
})

it('takes nobody further back who has left by themselves, and then leads to the review', async () => {
  const menu = '/pagesCampusInfo/user-campus-service'
  const app = await openStarted({ signedIn: true, ownClock: true, control: unknown })
  await app.go(me)
  await app.go(menu)
  await app.tap('会员认证')
  await expect.poll(app.route).toBe(form)
  await fill(app, '林小满', '13900007100')
  // The wait is set up before the form is sent, because the customer has to leave just as the
  // message appears.
  const leaving = app.leaveAt('提交成功，请耐心等待...')
  await app.press('提交')
  await leaving
  await expect.poll(app.route).toBe(menu)
  // Runs the page's timers on, so that a step back still pending from the form would have happened
  // by now. It would have left the menu.
  await app.page.clock.runFor(1300)
  await app.settled()
  expect(app.route()).toBe(menu)
  await app.tap('会员认证')
  await expect.poll(app.route).toBe(status)
})

it('offers no empty form while nobody knows what the operator has', async () => {
  const app = await openScreen(edit, {
    signedIn: true,
    control: { force: { path: DETAIL, http: 500, times: 2 } },
  })
  await app.confirm('服务器开小差了', '取消')
  await app.sees('没有加载出来')
  // The second failure is of another kind, a reply with status -1 instead of an HTTP error.
  // Neither may give way to an empty form.
  await app.control({ force: { path: DETAIL, reply: { status: -1, msg: '' } } })
  await app.tap('重试')
  await app.confirm('登录失效', '取消')
  expect(await app.top('form').count()).toBe(0)
  await app.tap('重试')
  await expect.poll(() => app.field('姓名').inputValue()).toBe('林小满')
})

it('shows only an empty state under review of the app', async () => {
  const app = await openScreen(form, { signedIn: true, control: { mode: 'review' } })
  await app.sees('暂无数据')
  expect(await app.top('form').count()).toBe(0)
})
