/*
 * Follows applications for a cooperation from shared links, pictures or the home to a sent form,
 * and checks what a shared chat group shows before and after the login. The tests assign the
 * module-level `app` that the helpers read, so these work once an app has been opened. Requests
 * are compared by their content and number, which tells a repeated or misdirected one from a
 * correct one.
 */
import { describe, expect, it } from 'vitest'
import { applications } from '../demo/cooperation/records'
import { openApp, openStarted, type App } from './app'

let app: App

const pages = '/pages/user/cooperation'
const group = '/pagesChat/group-chat/group-chat'
const ADD = '/cooperation/add'

/** The toast for a missing choice says the same as its row. */
const choose = (prompt: string) => app.top('form').getByText(prompt).click()

/** The link in the card that the screen on top shares. */
async function sharedLink() {
  await app.top('[aria-label=分享]').click()
  await app.tap('发送给朋友')
  // The frame's address may be relative, so it is resolved against the app's own. The shared route
  // is then read from its `path` parameter, which arrives decoded.
  const card = new URL((await app.page.locator('iframe').getAttribute('src'))!, app.url)
  return card.searchParams.get('path')!
}

describe('on a phone that has never opened the app', () => {
  it('a shared link leads a visitor from the pictures to a sent application', async () => {
    app = await openApp(`/#${pages}/cooperation-image?is_share=true&zone_id=103`)
    await expect.poll(() => app.top('img').count()).toBe(4)
    await app.press('获取免费资料')
    await app.field('姓名').fill('周大江')
    await app.field('手机号').fill('13800002026')
    await app.tap('女')
    // A click on the caption must not alter the choice made just before: the request below still
    // carries gender 2 for 女. `force` skips Playwright's checks of whether the caption can be
    // clicked.
    await app.top('form').getByText('性别').click({ force: true })
    await app.press('提交')
    await app.sees('请选择合作区域')
    await choose('请选择合作区域')
    await app.tap('海东省')
    // The choice ends with the city, which is why `area` and `town` are empty in the request.
    await app.tap('星岛市')
    await app.press('确定')
    await app.sees('海东省 - 星岛市')
    await app.press('提交')
    await app.sees('请选择合作内容')
    await choose('请选择合作内容')
    await app.press('区县代理')

    await app.press('提交')
    await app.confirm('当前未登录')
    // The login interrupts the submit and leads back to the same form. Nothing is entered again,
    // so the request below also shows that the entries survived.
    await app.logIn()
    await expect.poll(app.route).toBe(`${pages}/cooperation-submit`)
    await app.control({ force: { path: ADD, reply: { status: 0, msg: '稍后再试' } } })
    await app.press('提交')
    await app.confirm('确认提交？')
    await app.confirm('稍后再试')
    // Two clicks in one script in the page, before a dialog can cover the button. They may lead to
    // one application only, which the count at the end of the test checks.
    await app
      .top('[type=submit]')
      .evaluate((button: HTMLElement) => [button.click(), button.click()])
    await app.confirm('确认提交？')
    await expect.poll(app.route).toContain('cooperation-image')
    // Index 0 is the attempt refused with 稍后再试, index 1 the one that was accepted.
    expect((await app.asked(ADD))[1]).toEqual({
      ...{ name: '周大江', mobile: '13800002026', gender: '2', content: '区县代理' },
      ...{ province: '海东省', city: '星岛市', area: '', town: '', address: '', remark: '' },
    })
    expect(applications(app.operator)).toHaveLength(1)
  })

  it('a shared form asks the right operator for its kinds', async () => {
    app = await openApp(`/#${pages}/cooperation-submit?is_share=true&zone_id=103`)
    await choose('请选择合作内容')
    await app.press('校园合伙人')
    const kinds = app.operator.received.filter(({ path }) => path === '/cooperation/getContentType')
    // The whole list is compared, so the kinds must be asked for exactly once and under the mark
    // of the shared zone's operator, not first under another.
    expect(kinds.map(({ mark }) => mark)).toEqual(['yunlan5201'])
  })

  it('a shared chat group shows its benefits to everybody, and its code after the login', async () => {
    app = await openApp(`/#${group}?is_share=true&zone_id=101`)
    await app.confirm('当前未登录', '取消')
    await app.sees('社群专属三重福利')
    expect(await app.top('.code').count()).toBe(0)

    // Declining the login holds for that visit: after a reload the question comes again, and this
    // time it is answered.
    await app.page.reload()
    await app.confirm('当前未登录')
    await app.logIn()
    await app.top('.code').click()
    await app.page.locator('.preview img').waitFor()
    await app.page.goBack()
    expect(await sharedLink()).toMatch(`${group}?auth_id=yunlan5201&zone_id=101&is_share=true`)
  })
})

it('an operator without pictures leads visitors from elsewhere to the form', async () => {
  const geolocation = { longitude: 118.66, latitude: 29.05 }
  const permissions = ['geolocation']
  app = await openApp('/?operator=located', { signedIn: true, geolocation, permissions })
  await app.confirm('是否允许APP获取定位')
  await app.confirm('未开启合作')
  await app.press('加盟合作')
  await expect.poll(app.route).toBe(`${pages}/cooperation-submit`)
})

it('kinds that failed to load can be asked for again, and who leaves early stays where they are', async () => {
  app = await openStarted({ signedIn: true })
  await app.go(`${pages}/cooperation-image`)
  const force = {
    path: '/cooperation/getContentType',
    reply: { status: 0, msg: '维护中' },
    times: 2,
  }
  await app.control({ force })
  await app.press('获取免费资料')
  await app.confirm('维护中')
  // Opening the choice after the failure is itself the retry: the kinds are there without a reload
  // of the form.
  await choose('请选择合作内容')
  await app.press('城市合伙人')
  await choose('请选择合作区域')
  // Confirmed without picking anything, so the form takes the region at which the picker stands.
  await app.press('确定')
  await app.press('提交')
  // Started before the confirmation and awaited after it, because the success message that it
  // waits for is shown briefly.
  const leaving = app.leaveAt('提交成功')
  await app.confirm('确认提交？')
  await leaving
  await app.page.getByText('提交成功').waitFor({ state: 'detached' })
  // The customer has already gone one step back. A form that still took its own step after the
  // message would lead them past this screen.
  expect(app.route()).toBe(`${pages}/cooperation-image`)
})
