import { beforeEach, expect, it } from 'vitest'
import { driverApplications } from '../demo/recruitment/records'
import { openStarted, type App } from './app'

let app: App
let photo: Buffer

const CREATE = '/my/createEnter'
const UPLOAD = '/upload_img/start'

beforeEach(async () => {
  app = await openStarted({ signedIn: true, stored: { appChooseImage: true } })
  photo = await app.page.screenshot()
})

const shot = (name: string) => app.page.screenshot({ path: `/tmp/recruit/${name}.png` })

const slot = (name: string) => app.page.getByRole('group', { name })

async function take(name: string) {
  const chooser = app.page.waitForEvent('filechooser')
  await slot(name).getByRole('button', { name: '添加图片' }).click()
  await (await chooser).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: photo })
  await slot(name).getByRole('button', { name: '删除图片' }).waitFor()
  await app.page.getByText('上传中...').waitFor({ state: 'detached' })
}

async function pick(prompt: string, ...regions: string[]) {
  await app.top('form').getByText(prompt).click()
  for (const region of regions) await app.tap(region)
  await app.press('确定')
  await app.sees(regions.join(' - '))
}

it('look', async () => {
  await app.go('/pagesDrive/drive-join/drive-join')
  await app.sees('立即加盟')
  await app.page.waitForTimeout(500)
  await shot('join')
  await app.press('立即加盟')
  await app.page.waitForTimeout(500)
  await shot('phone0')
  await app.field('手机号').fill('13800002024')
  await app.tap('已阅读并同意')
  await shot('phone')
  await app.press('《法律声明及隐私政策》')
  await app.sees('提示条款')
  await app.page.waitForTimeout(500)
  await shot('clause1')
  await app.page.goBack()
  await app.page.waitForTimeout(500)
  await app.press('下一步')
  await app.sees('报名站点')
  await app.page.waitForTimeout(500)
  await shot('step1-0')
  await app.press('《司机加盟须知》')
  await app.sees('加盟流程')
  await app.page.waitForTimeout(500)
  await shot('clause2')
  await app.page.goBack()
  await app.page.waitForTimeout(500)
  await app.top('form').getByText('请选择居住地').click()
  await app.page.waitForTimeout(500)
  await shot('step1-pick')
  await app.tap('海东省')
  await app.tap('盐田县')
  await app.press('确定')
  await app.tap('已阅读并同意')
  await app.page.waitForTimeout(300)
  await shot('step1')
  await app.press('下一步')
  await app.sees('籍贯')
  await app.page.waitForTimeout(500)
  await shot('step2-0')
  await app.field('姓名').first().fill('周大江')
  await take('身份证正面照')
  await app.top('form').getByText('选择你们的关系').click()
  await app.page.waitForTimeout(500)
  await shot('step2-rel')
  await app.press('兄弟姐妹')
  await app.page.waitForTimeout(500)
  await shot('step2')
  await app.go('/pagesDrive/drive-apply-Step3/drive-apply-Step3')
  await app.page.waitForTimeout(700)
  await shot('step3-0')
  await app.tap('电子驾驶证')
  await app.top('form').getByText('选择您的初领驾驶证日期').click()
  await app.page.waitForTimeout(700)
  await shot('step3-date')
  await app.press('确定')
  await app.page.waitForTimeout(700)
  await shot('step3')
}, 60000)
