/*
 * Walks through a driver's application from phone number to residence, personal details and
 * licence, and compares what the operator recorded with what was entered. The helpers follow the
 * order of the screens: `begin`, `settle` and `introduce` each end by waiting for the next step's
 * route, while `showLicence` stays on the last step for `submit`. The tests differ in what
 * interrupts that path: a lost reply, a missing login, a held upload, a reload or a changed phone
 * number. They share `app` and `photo`, which are renewed before each test.
 */
import { beforeEach, expect, it } from 'vitest'
import { driverApplications } from '../demo/recruitment/records'
import { openStarted, type App } from './app'

let app: App
let photo: Buffer

const CREATE = '/my/createEnter'
const UPLOAD = '/upload_img/start'
const PHONE = '/pagesDrive/drive-phone/drive-phone'
const uploaded = expect.stringContaining('/uploads/')
const step = (number: number) => `/pagesDrive/drive-apply-Step${number}/drive-apply-Step${number}`

beforeEach(async () => {
  app = await openStarted({ signedIn: true, stored: { appChooseImage: true } })
  // A screenshot is a real PNG, so it can be uploaded as the photo of any card.
  photo = await app.page.screenshot()
})

const side = (name: string) => app.top(`[aria-label=${name}]`)
/**
 * The delete button stands for the photo itself: the tests take a side as photographed once it is
 * there, and as empty when it is gone.
 */
const taken = (name: string) => side(name).getByRole('button', { name: '删除图片' })

async function take(name: string) {
  // The wait for the file chooser starts before the tap, because an event that fires earlier would
  // be missed.
  const chooser = app.page.waitForEvent('filechooser')
  await side(name).getByRole('button').click()
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: photo })
}

/** Both sides of a card; the second upload can't begin before the first has ended. */
async function photograph(card: string) {
  for (const name of [`${card}正面照`, `${card}反面照`]) {
    await take(name)
    await taken(name).waitFor()
    await app.page.getByText('上传中...').waitFor({ state: 'detached' })
  }
}

/** Taps what a row says while nothing is chosen; a toast may say the same. */
const open = (prompt: string) => app.top('form').getByText(prompt).click()

async function choose(prompt: string, ...regions: string[]) {
  await open(prompt)
  // The regions are tapped from the outer to the inner one, since each list depends on the choice
  // before it.
  for (const region of regions) await app.tap(region)
  await app.press('确定')
}

const finish = () => app.top('[type=submit]').click()

async function next(route: string) {
  await finish()
  await expect.poll(app.route).toBe(route)
}

async function back(route: string) {
  await app.page.goBack()
  await expect.poll(app.route).toBe(route)
  // The screen that slides out is still there for a moment.
  await expect.poll(() => app.top('form').count()).toBe(1)
}

async function begin() {
  await app.go('/pagesDrive/drive-join/drive-join')
  await app.press('立即加盟')
  await app.field('手机号').fill('13800002024')
  await app.tap('已阅读并同意')
  await next(step(1))
}

async function settle() {
  // The city between the two is not tapped, yet the row later reads 海东省 - 望海市 - 盐田县.
  await choose('请选择居住地', '海东省', '盐田县')
  await app.tap('已阅读并同意')
  await next(step(2))
}

async function introduce() {
  await app.top('[autocomplete=name]').fill('周大江')
  await app.field('身份证号').fill('990101199001010014')
  await photograph('身份证')
  await choose('请选择籍贯', '江南省', '青溪市')
  await app.field('紧急联系人姓名').fill('周小河')
  await app.field('紧急联系人号码').fill('13900002025')
  await open('选择你们的关系')
  await app.press('兄弟姐妹')
  await next(step(3))
}

async function showLicence() {
  await photograph('驾驶证')
  await app.field('驾驶证档案编号').fill('990100123456')
  await open('选择您的驾驶证类型')
  await app.press('C1')
  await open('选择您的初领驾驶证日期')
  // Only the year is tapped. Month and day stay as the picker has them, which gives 2024-06-09,
  // the text that `correctDate` looks for.
  await app.tap('2024')
  await app.press('确定')
}

async function correctDate() {
  await open('2024-06-09')
  await app.tap('2022')
  await app.press('确定')
}

async function submit() {
  // Both clicks happen within one script call, so the second comes before the test can answer the
  // question that the first one raises.
  await app.top('[type=submit]').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('确认提交信息吗？')
}

it('leads from the requirements to one application, which the operator checks', async () => {
  await begin()
  // With no region chosen the button must leave step 1 open, because `settle` goes on from there.
  await finish()
  await app.sees('请选择居住地')
  await settle()

  await introduce()
  await showLicence()
  await submit()
  await app.confirm('驾龄须满 3 年')
  await correctDate()
  // Copied before the application succeeds, because success empties the stored form. The copy is
  // put back below to send the same application again.
  const kept = { driveSubmitData: await app.stored('driveSubmitData') }
  const release = await app.hold(CREATE)
  await submit()
  await app.sees('提交中...')
  // The form stays open until there is an answer.
  await back(step(3))
  release()
  await app.sees('提交成功')
  // The step below must not stay open once the application is sent.
  await app.page.goBack()
  await expect.poll(app.route).toBe('/pages/tabbar/rider-index')
  await app.confirm('是否允许APP获取定位', '取消')

  // Two submits with two clicks each make two requests, so a double click sends nothing twice.
  expect(await app.asked(CREATE)).toHaveLength(2)
  const [{ fields }] = driverApplications(app.operator)
  // `toEqual` accepts no further fields, so one that is newly sent fails here until it is listed.
  expect(fields).toEqual({
    ...{ user_id: '20001', phone: '13800002024', agency_mark: 'yunlan5201', zone_id: '101' },
    ...{ live_zone: '121113', real_name: '周大江', id_card: '990101199001010014' },
    ...{ home_town: '1112', emergency_name: '周小河', emergency_phone: '13900002025' },
    ...{ emergency_relationship: '兄弟姐妹', quasi_type: 'C1', first_license_date: '2022-06-09' },
    ...{ driver_license_no: '990100123456', kind: '3' },
    ...{ id_card_image_front: uploaded, id_card_image_back: uploaded },
    ...{ driver_license_front: uploaded, driver_license_back: uploaded },
  })
  expect(await app.stored('driveSubmitData')).toBe('')

  // The same again, as after a reply that was lost.
  await app.store(kept)
  await app.go(step(3))
  await submit()
  await app.confirm('您的报名正在审核，请勿重复提交')
  expect(driverApplications(app.operator)).toHaveLength(1)
  // This time the reply gets lost, so the app can't know the outcome and has to ask before it
  // sends again. The answer 已经成功 ends the application and empties the stored form.
  await app.loseReply(CREATE)
  await submit()
  await app.confirm('请求错误啦', '取消')
  await finish()
  await app.confirm('上一次报名可能已提交', '已经成功')
  await expect.poll(app.route).toBe('/pages/tabbar/rider-index')
  expect(await app.stored('driveSubmitData')).toBe('')
})

it('goes back once the photo is there that is being uploaded', async () => {
  await begin()
  await settle()
  const release = await app.hold(UPLOAD)
  await take('身份证正面照')
  await app.sees('上传中...')
  await app.page.goBack()
  release()
  await app.page.getByText('上传中...').waitFor({ state: 'detached' })
  // The first step back may have been held up by the running upload or may have worked. Either way
  // the test has to stand on step 1 before it goes forward again.
  if (app.route() === step(2)) await back(step(1))
  await next(step(2))
  await taken('身份证正面照').waitFor()
})

it('is sent by whoever has signed in on the way', async () => {
  // Replaces the signed-in app of `beforeEach` by one without a login; `photo` is still the one
  // taken there.
  app = await openStarted({ stored: { appChooseImage: true } }, '/?operator=drive')
  await begin()
  await settle()
  await take('身份证正面照')
  await app.confirm('当前未登录')
  await app.sees('立即登录')
  await back(step(2))
  // Turning back from the login must not leave a photo that was not uploaded.
  await expect.poll(() => taken('身份证正面照').count()).toBe(0)
  await take('身份证正面照')
  await app.confirm('当前未登录')
  await app.logIn()
  await expect.poll(app.route).toBe(step(2))
  await expect
    .poll(() => app.stored('driveSubmitData'))
    .toMatchObject({ '': { id_card_image_front: uploaded } })
  // Deletes the photo that was uploaded after the login, so that `introduce` finds this side empty
  // and can take it again.
  await taken('身份证正面照').click()
  await introduce()
  await showLicence()
  // The date is corrected before the first submit here, so the refusal for too few years of
  // driving doesn't come up.
  await correctDate()
  await submit()
  await app.sees('提交成功')
  expect(driverApplications(app.operator)).toMatchObject([{ uid: 20001 }])
  // This operator has no tab for errands.
  await expect.poll(app.route).toBe('/pages/tabbar/drive-index')
})

it('loses nothing on the way back or in a reload, nor by another phone number', async () => {
  await begin()
  await settle()
  // The number is unfinished, 14 digits instead of 18. It must survive as typed, although the step
  // could not be completed with it.
  await app.field('身份证号').fill('99010119900101')
  // The refusal is meant for one upload only: the front photo vanishes, and `photograph` then
  // succeeds with both sides.
  await app.control({ force: { path: UPLOAD, reply: { status: 0, msg: '稍后再试' } } })
  await take('身份证正面照')
  await app.sees('稍后再试')
  await taken('身份证正面照').waitFor({ state: 'detached' })
  await photograph('身份证')
  const release = await app.hold(UPLOAD)
  await taken('身份证正面照').click()
  await take('身份证正面照')
  // The new photo is deleted while its upload is still held. The event is dispatched directly, so
  // nothing that covers the button can block it. When the upload ends afterwards, it must not
  // bring the photo back.
  await taken('身份证正面照').dispatchEvent('click')
  release()
  await app.page.getByText('上传中...').waitFor({ state: 'detached' })
  await app.top('[autocomplete=name]').fill('周大江')
  await finish()
  await app.sees('请上传身份证正面照')

  await back(step(1))
  await app.sees('海东省 - 望海市 - 盐田县')
  await next(step(2))
  await app.page.reload()
  await taken('身份证反面照').waitFor()
  expect(await app.field('身份证号').inputValue()).toBe('99010119900101')
  // The deletion has to be stored as well, or the reload would restore the front photo.
  expect(await taken('身份证正面照').count()).toBe(0)

  await back(step(1))
  await app.sees('海东省 - 望海市 - 盐田县')
  await back(PHONE)
  await expect.poll(() => app.field('手机号').inputValue()).toBe('13800002024')
  await app.field('手机号').fill('13800002025')
  await app.tap('已阅读并同意')
  await next(step(1))
  await app.sees('海东省 - 望海市 - 盐田县')
  await app.tap('已阅读并同意')
  await next(step(2))
  await taken('身份证反面照').waitFor()
  // The new phone number replaces the old one in the stored form, while region and photo stay.
  expect(await app.stored('driveSubmitData')).toMatchObject({ '': { phone: '13800002025' } })
})
