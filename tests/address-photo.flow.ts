/*
 * Renders a label in the browser, photographs it, and has the app fill an address from that
 * picture. The same buffer first goes straight to the reader and is then uploaded through the file
 * chooser. After that the place is exchanged on the map, and the form must still hold the name and
 * phone that were read.
 */
import { expect, it } from 'vitest'
import { readPhoto } from '../demo/ocr/read'
import { openScreen } from './app'
import { browser } from './browser'

async function photoOfLabel() {
  const label = await (await browser()).newPage({ viewport: { width: 375, height: 260 } })
  await label.setContent(
    '<body style="font: 30px sans-serif"><p>周小舟</p><p>13900002222</p><p>云澜大学图书馆</p>',
  )
  const photo = await label.screenshot({ type: 'jpeg' })
  await label.close()
  return photo
}

it('takes an address from a photo, and its place from the map', async () => {
  const buffer = await photoOfLabel()
  // The first reading compiles the models: on a busy machine that takes longer than the app waits for a reply.
  await readPhoto(buffer)

  const app = await openScreen('/pages/user/address/new-add?type=add', { signedIn: true })
  // The wait starts before the taps, because the chooser opens during them and an event that has
  // passed isn't given again.
  const chooser = app.page.waitForEvent('filechooser')
  await app.tap('图片识别')
  await app.answer()
  await (await chooser).setFiles({ name: 'label.jpg', mimeType: 'image/jpeg', buffer })
  await app.tap('确定')

  await app.tap('周小舟')
  await app.tap('确认')
  await app.sees('电话不能为空')
  // A tapped line goes to the field chosen last. The first tap filled the name, so the phone was
  // still empty on confirming.
  await app.page.getByPlaceholder('电话，按住编辑').click()
  await app.tap('13900002222')
  await app.page.getByPlaceholder('地址，按住编辑').click()
  await app.tap('云澜大学图书馆')
  await app.tap('确认')

  await app.tap('查看更多')
  await app.page.getByRole('button', { name: '调整' }).first().click()
  await app.page.getByPlaceholder('搜索小区、写字楼、学校').fill('菱湖公园')
  await app.page.getByRole('button', { name: /^菱湖公园/ }).click()
  await app.tap('确定')
  await app.sees('，菱湖公园')
  expect(await app.field('联系人').inputValue()).toBe('周小舟')
  expect(await app.field('联系电话').inputValue()).toBe('13900002222')
})
