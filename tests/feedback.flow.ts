/*
 * Follows a customer's feedback from the form to the operator's records, with refusals, a reload
 * and pictures on the way. Before each test the customer's own page is opened, so that there is a
 * screen under the form and a test can check where sending or leaving leads. The app variable is
 * set there and shared by the helpers.
 */
import { beforeEach, expect, it } from 'vitest'
import { feedbacks } from '../demo/feedback/records'
import { openStarted, type App } from './app'

let app: App

const CREATE = '/my/createFeedback'
const words = () => app.top('textarea')
const submit = () => app.press('提交')

beforeEach(async () => {
  app = await openStarted({ signedIn: true, stored: { appChooseImage: true } })
  await app.go('/pages/user/edit-user-info/edit-user-info')
  await app.field('昵称').waitFor()
})

async function fill() {
  await app.go('/pagesLogin/feedback/feedback')
  // The types are loaded; waiting for one keeps a test from submitting before there is a type to
  // send.
  await app.sees('功能异常')
  await app.field('联系电话').fill('1380000')
  await words().fill('首页一直转圈')
}

it('is checked, outlasts a reload and a refusal, and is sent once with its pictures', async () => {
  await fill()
  await app.page.getByRole('radio', { name: '优惠活动' }).click()
  await app.page.reload()
  await expect.poll(() => words().inputValue()).toBe('首页一直转圈')
  // Six digits are too few, while the seven that fill types are enough.
  await app.field('联系电话').fill('138000')
  await app.sees('功能异常')
  await submit()
  await app.sees('请填写联系电话或电话小于7位')
  // The country code, the blanks and whatever follows eleven digits are dropped: 13800012345 is
  // what gets stored.
  await app.field('联系电话').fill('+86 138 0001 2345 678')
  await words().fill('  ')
  await submit()
  await app.sees('请填写反馈内容')

  await words().fill('券用不了')
  const photo = await app.page.screenshot()
  await app.addPictures(photo, photo)
  await app.control({ force: { path: CREATE, reply: { status: 0, msg: '稍后再试' } } })
  await submit()
  await app.confirm('确定要提交吗')
  await app.confirm('稍后再试')
  expect(await words().inputValue()).toBe('券用不了')

  const release = await app.hold(CREATE)
  // Two clicks in one task of the page, before it can redraw, must lead to one question and one
  // request.
  await app.top('[type=submit]').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('确定要提交吗')
  await app.sees('提交中...')
  release()
  await app.confirm('是否订阅投诉处理通知')
  await expect.poll(app.route).toBe('/pages/user/edit-user-info/edit-user-info')
  // One request was refused and one accepted, so the double click added just one.
  expect(await app.asked(CREATE)).toHaveLength(2)
  // The type was chosen before the reload and not touched since, so it was kept along with the
  // words.
  expect(feedbacks(app.operator)).toMatchObject([
    {
      type: '优惠活动',
      phone: '13800012345',
      content: '券用不了',
      images: [{}, {}].map(() => expect.stringContaining('/uploads/')),
    },
  ])

  await app.control({ clock: 60 })
  await app.go('/pagesLogin/complaint-text/complaint-text?id=8001')
  await app.sees('我们已经核实')
})

it('sends no picture that was taken out again, and leads back whatever the answer', async () => {
  await fill()
  await app.addPictures(await app.page.screenshot())
  await app.press('删除图片')
  await submit()
  await app.confirm('确定要提交吗')
  await app.confirm('是否订阅投诉处理通知', '取消')
  await expect.poll(app.route).toBe('/pages/user/edit-user-info/edit-user-info')
  expect(await app.asked(CREATE)).toMatchObject([{ kind: '0', type: '功能异常', images: '' }])
  // Pictures are uploaded on sending, not on choosing, so one that was taken out again causes no
  // upload.
  expect(await app.asked('/upload_img/start')).toEqual([])
})

it('sends nothing for a customer who has left during the upload, and closes no other screen', async () => {
  await fill()
  await app.addPictures(await app.page.screenshot())
  const uploaded = await app.hold('/upload_img/start')
  await submit()
  await app.confirm('确定要提交吗')
  await app.sees('上传中...')
  await app.page.goBack()
  uploaded()
  // With the upload released, sending could run on to the request and then close a screen. Leaving
  // has to end it, or the customer's page would be closed instead of the form.
  await app.settled()
  expect(await app.asked(CREATE)).toEqual([])
  expect(app.route()).toBe('/pages/user/edit-user-info/edit-user-info')
  await app.noDialog()
})

it('can’t be sent without a type, which can be asked for again', async () => {
  await app.control({
    force: { path: '/my/feedbackTypes', reply: { status: 0, msg: '维护中' }, times: 2 },
  })
  // The helper fill is of no use here, as it waits for a type to appear.
  await app.go('/pagesLogin/feedback/feedback')
  await app.confirm('维护中')
  await submit()
  await app.sees('请选择反馈类型')
  await app.tap('没有加载出来，点击重试')
  await app.sees('功能异常')
})
