/*
 * Checks how customers and visitors reach the contact screen and what it does with numbers, a
 * place and missing data, and that the about screen leads to the platform's page. Contact data is
 * varied by changing settings through `zone` or by forcing a refusal before the screen opens. The
 * tests then compare the text of the whole list, so a line too many or too few shows up as well.
 */
import { expect, it } from 'vitest'
import { openHome, openScreen } from './app'

const contact = '/pages/user/about/contact'

/**
 * Turns plain fields into the options of a visit: { show_contact_index: 1 } becomes a `set` with
 * the key settings.show_contact_index and the value 1.
 */
const zone = (fields: Record<string, unknown>) => ({
  control: {
    set: Object.fromEntries(
      Object.entries(fields).map(([key, value]) => ['settings.' + key, value]),
    ),
  },
})

it('leads customers from the service button to a line of their own', async () => {
  const app = await openHome({ signedIn: true, ...zone({ show_contact_index: 1 }) })
  await app.page.getByLabel('联系客服').click()
  await expect.poll(app.route).toBe(contact)
  await app.shown('.contact-items').toContain('人工客服每天8:00-24:00售后专线')
  await app.shown('.contact-items').toContain('09908602025拨打13900008602拨打')
})

it('shows visitors the zone’s contact, and dials, copies and finds it', async () => {
  const app = await openScreen(contact)
  await app.sees('每天 8:00 - 24:00')
  await app.press('复制')
  await app.sees('复制成功')
  await app.press('导航')
  const place = app.page.getByRole('heading', { name: '长桥创意园' })
  await place.waitFor()
  await app.page.goBack()
  await place.waitFor({ state: 'detached' })
  // Chromium may take the next click for its own question about the call.
  const call = app.page.waitForRequest(/^tel:/)
  // The wait for the tel: request already runs at this point and is awaited after the permission
  // dialog. Started later, it could miss the request.
  await app.press('拨打')
  await app.confirm('是否允许APP申请电话权限')
  expect((await call).url()).toBe('tel:09908602024')
  // A visitor's contact appears without this request, while the signed-in customer below does
  // depend on it.
  expect(await app.asked('/my/getContact')).toEqual([])
})

it('copes with a contact that is only partly filled in', async () => {
  // Covers values of unexpected shape: empty strings, numbers in place of text, and a position
  // with one coordinate instead of a pair.
  const app = await openScreen(
    contact,
    zone({
      contact_weixin: '',
      contact_phone: '',
      contact_phone2: '0990-860',
      contact_phone3: 110,
      contact_gps: 120.1,
    }),
  )
  // The empty first phone leaves no line, whereas the empty WeChat entry keeps its line with a
  // disabled copy button.
  await app
    .shown('.contact-items')
    .toMatch(/^联系地址.*导航客服微信复制客服电话0990-860拨打110拨打$/)
  expect(await app.page.getByRole('button', { name: '复制' }).isDisabled()).toBe(true)
  await app.page.getByRole('button', { name: '拨打' }).first().click()
  await app.confirm('是否允许APP申请电话权限')
  await app.shown('.notice').toBe('0990-860')
  await app.press('导航')
  await app.confirm('坐标有误：120.1')
})

it('keeps the lines of a contact that fails to load, and offers a retry', async () => {
  const force = { path: '/my/getContact', reply: { status: 0, msg: '维护中' }, times: 2 }
  const app = await openScreen(contact, { signedIn: true, control: { force } })
  await app.confirm('维护中')
  await app.shown('.contact-items').toBe('联系地址导航客服微信复制客服电话')
  await app.press('点击重试')
  await app.sees('yunlan-vip')
  // The retry has to fill the list that is there, not put a second one beside it.
  expect(await app.page.locator('.contact-items').count()).toBe(1)
})

it('presents the operator, and the platform behind it', async () => {
  const app = await openScreen('/pages/user/about/about')
  await app.sees('云澜人自己的生活平台')
  await app.press('了解更多')
  await app.page.frameLocator('iframe[title=网页]').getByText('为您的城市做一个').waitFor()
  const page = new URL((await app.page.locator('iframe[title=网页]').getAttribute('src'))!)
  expect(page.searchParams.get('a')).toBe(await app.stored('appId'))
})
