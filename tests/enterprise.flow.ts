/*
 * Follows a customer's enterprise from the application through refusal and correction to the page
 * others see. take() and submit() do the steps that need care with timing, and addressRow() finds
 * the row that leads to the screen for the address. That screen and the form pass the address on
 * through storage, which is why the tests reload between them. The requests to VERIFY show what is
 * really sent, and changes to the operator's clock and records stand for the review.
 */
import { expect, it } from 'vitest'
import { openScreen, openStarted, type App } from './app'

const VERIFY = '/social_info/companyVerify'
const INFO = '/social_info/companyInfo'
const folder = '/pagesSocialInfo/company'
const me = '/pages/tabbar/user-index'
const visit = { signedIn: true, stored: { appChooseImage: true } }
const uploaded = expect.stringContaining('/uploads/')

const addressRow = (app: App) => app.top('.form-row').filter({ hasText: '企业地址' })

async function take(app: App, name: string, photo: Buffer) {
  // The wait for the file dialog has to begin before the click that opens it.
  const chooser = app.page.waitForEvent('filechooser')
  await app.top(`[aria-label=${name}]`).getByRole('button').click()
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: photo })
  await app.top(`[aria-label=${name}] .remove`).waitFor()
  // The picture can be removed as soon as it is there, but the form is ready only when the upload
  // notice has gone.
  await app.page.getByText('上传中...').waitFor({ state: 'detached' })
}

async function submit(app: App) {
  const button = app.top('[type=submit]').filter({ hasText: '提交' })
  // Both clicks happen within one task of the page, before it can react to the first. A single
  // confirmation and a single request must come of them.
  await button.evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('确定提交吗？')
}

it('is applied for once, corrected after a refusal, and marks the posts', async () => {
  const app = await openStarted(visit)
  const photo = await app.page.screenshot()
  await app.go(`${folder}/add`)
  await app.sees('0-29人')
  await take(app, '企业logo', photo)
  await take(app, '营业执照', photo)
  await app.field('企业名称').fill('测试书店')
  await app.field('企业行业').fill('旧书')

  await addressRow(app).getByRole('button').click()
  await app.tap('请填写公司地址')
  await app.page.locator('.picker .place').nth(1).click()
  await app.press('确定')
  await app.press('保存')
  await app.confirm('是否保存地址？')
  // No bracket may follow the address yet. It appears once a floor is given, as (3层302) below.
  await expect.poll(() => addressRow(app).innerText()).toMatch(/.+，[^(]+$/)

  // The form outlasts a reload, also of the screen above it.
  await addressRow(app).getByRole('button').click()
  await app.page.reload()
  await app.field('楼层').fill('3层302')
  await app.press('保存')
  await app.confirm('是否保存地址？')
  await expect.poll(() => addressRow(app).innerText()).toMatch(/.+，.+\(3层302\)$/)
  expect(await app.field('企业名称').inputValue()).toBe('测试书店')
  // The reply is held back so that the notice of sending stays long enough to be seen.
  const release = await app.hold(VERIFY)
  await submit(app)
  await app.sees('提交中...')
  release()
  await app.sees('提交成功，请耐心等待...')
  await expect.poll(app.route).toBe(me)
  const { company_address, company_position } = (await app.stored('companyAddressInfo'))['']
  // The whole list is compared, so a second request from the double click would fail here. The
  // address that is sent is the stored one with the floor in brackets.
  expect(await app.asked(VERIFY)).toEqual([
    {
      ...{ name: '测试书店', logo: uploaded, license: uploaded, size: '0', sub_industry_ids: '' },
      ...{ company_intro: '', company_trade: '旧书', company_position },
      company_address: `${company_address}(3层302)`,
    },
  ])

  // The clock moves on so that the refusal is there to be read. The industries are set on the
  // record alone, and the correction has to send them back unchanged, though nobody touches them
  // in the form.
  await app.control({ clock: 20, set: { 'enterprises.20001.sub_industry_ids': '7,9' } })
  await app.go(`${folder}/audit-status`)
  await app.sees('原因：企业名称与营业执照不一致')
  await app.press('修改资料')
  await app.field('企业名称').fill('江风旧书店')
  await app.tap('0-29人')
  await app.press('30-99人')
  await submit(app)
  await expect.poll(app.route).toBe(me)
  const [, sent] = await app.asked(VERIFY)
  // The size is sent as the position in the list: 0-29人 was 0, and 30-99人 is 1. The position on
  // the map stays that of the first application.
  expect(sent).toMatchObject({ size: '1', sub_industry_ids: '7,9', company_position })

  await app.control({ clock: 20 })
  await app.go(`${folder}/company-info-detail?uid=20001`)
  await app.sees('公司规模：30-99人')
  await app.sees('江风旧书店')
})

it('is under review again once it was corrected, though nobody was told so', async () => {
  const refused = {
    ...{ name: '江风书店', logo: '/a.png', license: '/a.png', size: 0, status: 2 },
    ...{
      company_address: '槐荫街406号(后院)',
      company_position: '1,1',
      created_at: 1,
      updated_at: 1,
    },
  }
  const control = { set: { 'enterprises.20001': refused } }
  const app = await openStarted({ ...visit, control })
  await app.go(`${folder}/audit-status`)
  await app.press('修改资料')
  await app.field('企业名称').fill('江风旧书店')
  await addressRow(app).getByRole('button').click()
  await app.field('楼层').fill('3层302')
  await app.press('保存')
  await app.confirm('是否保存地址？')
  // The new floor takes the place of the old (后院) instead of being added after it.
  await expect.poll(() => addressRow(app).innerText()).toMatch(/槐荫街406号\(3层302\)$/)
  await app.shortenWaits()
  // The request arrives but its reply is held until the app gives up. The customer is told that no
  // reply came, yet the next look at the status has to show the review that the request began.
  const release = await app.hold(VERIFY)
  await submit(app)
  await app.sees('没有收到回复')
  expect(await app.asked(VERIFY)).toMatchObject([{ company_position: '1,1' }])
  release()
  await app.page.goBack()
  await app.sees('请耐心等待工作人员审核结果')
})

it('is found from a post, with its lines and the way there', async () => {
  const app = await openScreen('/pagesSocialInfo/all-list/all-list?id=0')
  await app
    .top('.post-author')
    .filter({ hasText: '槐荫街老周' })
    .first()
    .getByRole('button')
    .click()
  await app.shown('.screen.top section').toContain('公司行业民宿长租房,公司简介自家的')
  expect(await app.top('main').innerText()).not.toContain('公司规模')
  await app.tap('导航')
  await app.page.locator('.view').getByText('槐荫街406号(后院)').waitFor()
  await app.press('返回')

  await app.control({ set: { 'enterprises.41001.company_position': '' } })
  await app.page.reload()
  await app.sees('公司地址')
  // Without a position there is nowhere to lead to, so the button for the way goes while the
  // address stays.
  expect(await app.top('main button').count()).toBe(0)
})

it('is never overwritten by a form that could not load, and waits for a login', async () => {
  const enterprise = { name: '江风旧书店', status: 1, created_at: 1, updated_at: 1 }
  const app = await openScreen(`${folder}/edit`, {
    control: { set: { 'enterprises.20001': enterprise } },
  })
  await app.confirm('当前未登录，请点击登录')
  await app.control({ force: { path: INFO, reply: '<!doctype html>', times: 2 } })
  await app.logIn()
  await app.confirm('请求错误啦', '取消')
  // An HTML page in place of the record must not end in an empty form, because sending that would
  // replace the enterprise that exists.
  expect(await app.top('form').count()).toBe(0)
  await app.tap('重试')
  await expect.poll(() => app.field('企业名称').inputValue()).toBe('江风旧书店')
  // The record has no size, so the form asks for one and doesn't assume the first.
  await app.sees('请选择企业规模')
})

it('begins with the last address, also after a restart', async () => {
  const app = await openStarted(visit)
  const open = () => app.go(`${folder}/add-company-address`)
  await open()
  await app.field('楼层').fill('3层302')
  await app.press('保存')
  await app.confirm('是否保存地址？')
  await expect.poll(app.route).toBe('/pages/user/set')
  await app.revisit()
  await app.settled()
  await open()
  expect(await app.field('楼层').inputValue()).toBe('3层302')
})
