/*
 * Follows the addresses of an errand from the screen where they are completed to the form where it
 * is ordered. That screen has a panel for each end, and what is typed there is stored by the
 * errand's id under runPerfectAddress, so it has to survive going back, reloading and opening the
 * screen anew. Other tests bring addresses from a merchant's code, from recognised text or from
 * the customer's saved ones. The shared helpers open the screen for an errand, wait for a panel
 * and read what is stored.
 */
import { expect, it } from 'vitest'
import { errands } from '../demo/errands/records'
import { openApp, openScreen, openStarted, type App } from './app'

let app: App

const riderLocationInfo = {
  addressTitle: '云澜老城文创园',
  formattedAddress: '长桥路346号',
  location: '118.6143,29.0521',
}
const stored = { riderLocationInfo, lastFix: { location: riderLocationInfo.location, at: 1 } }
// Otherwise most errands begin with their form.
const control = { set: { 'settings.open_run_default_fetch_address': 0 } }
const visit = { signedIn: true, stored, control }
/**
 * The second value decides which panel is open first: 'receive' opens 收货地址 for errand 31.
 */
const screen = (id: number, end = 'rider') =>
  `/pages/rider/perfect-address?id=${id}&form_name=${end}`

/**
 * Only the open panel's head is marked as expanded, so this waits until the screen has really
 * moved to that panel.
 */
const opened = (label: string) =>
  app.top(`.head[aria-expanded=true]`).filter({ hasText: label }).waitFor()
const completed = async (id: number) => (await app.stored('runPerfectAddress'))[id]

it('takes both addresses to the form, and keeps them whichever road leads back', async () => {
  app = await openScreen(screen(31, 'receive'), visit)
  await opened('收货地址')
  await app.sees('云澜老城文创园')
  await app.field('请填写姓名').fill('云小澜')
  await app.field('联系电话').fill('138001')
  await app.press('确定')

  // Confirming one end opens the next that is still incomplete, even though the number just typed
  // is wrong. The numbers are checked when both ends have a place, and the screen then turns back
  // to the panel at fault.
  await opened('取货地址')
  await app.tap('点击搜索取货地址 (必填)')
  await app.choosePlace('北门')
  // The spaces are dropped before the number is checked and stored, as 0571888 below.
  await app.field('联系电话').fill(' 0571888 ')
  await app.press('确定')
  await app.sees('请输入正确的联系电话')
  await opened('收货地址')
  expect(await app.field('请填写姓名').inputValue()).toBe('云小澜')
  await app.field('联系电话').fill('13800138000')
  await app.press('确定')
  await expect.poll(app.route).toContain('/pages/rider/form?id=31')
  const { rider, receive } = await completed(31)
  expect(rider).toMatchObject({ addressTitle: expect.stringContaining('北门'), phone: '0571888' })
  // The place was never chosen by hand: it comes from the location that the phone had stored.
  expect(receive).toMatchObject({ name: '云小澜', position: riderLocationInfo.location })

  await app.page.goBack()
  await opened('收货地址')
  expect(await app.field('联系电话').inputValue()).toBe('13800138000')
  // This number is typed but not confirmed, and the reload has to keep it anyway.
  await app.field('联系电话').fill('13900139000')
  await app.page.reload()
  await opened('收货地址')
  expect(await app.field('联系电话').inputValue()).toBe('13900139000')
  await app.sees('北门')

  await app.go('/pages/user/set')
  await app.sees('退出登录')
  // Opens the screen as a new step, not by going back, so what was completed must come from
  // storage.
  await app.go(screen(31, 'receive'))
  await opened('收货地址')
  expect(await app.field('请填写姓名').inputValue()).toBe('云小澜')
})

it('keeps what was typed before one wrong back', async () => {
  app = await openStarted(visit)
  await app.go(screen(31, 'receive'))
  await app.field('请填写姓名').fill('云小澜')
  await app.press('取货地址')
  await app.field('联系电话').fill('0571888')
  // One step back leaves the screen altogether, though a second panel had been opened. Opening
  // panels must not add steps of their own, and both have to keep what was typed.
  await app.page.goBack()
  await expect.poll(app.route).not.toContain('perfect-address')
  await app.go(screen(31, 'receive'))
  await opened('收货地址')
  expect(await app.field('请填写姓名').inputValue()).toBe('云小澜')
  await app.press('取货地址')
  expect(await app.field('联系电话').inputValue()).toBe('0571888')
})

it('sends a driver where the customer has corrected it last, and offers the ride once', async () => {
  app = await openApp('?operator=drive', {
    signedIn: true,
    stored: { appGetLocation: true },
    geolocation: { longitude: 118.63, latitude: 29.05 },
    permissions: ['geolocation'],
  })
  // A total marked as old belongs to the addresses before the last change. Waiting for one without
  // the mark makes sure that the price has caught up.
  const total = () => app.top('.errand-bar .total:not(.old)').waitFor()
  await app.sees('桂子街快递驿站')
  await app.tap('要去哪儿')
  await app.tap('点击搜索目的地 (必填)')
  await app.choosePlace('书院名邸')
  await app.press('确定')
  await total()

  // The destination is replaced on the form itself, from 书院名邸 to the saved 澜庭花园. The screen behind
  // it has to take this over, or the next confirmation there would bring the old destination back.
  await app.top('.address-field').filter({ hasText: '目的地' }).getByText('常用').click()
  await app.tap('林国平')
  await total()
  await app.page.goBack()
  await app.press('出发地')
  await app.top('.place').click()
  await app.choosePlace('北门')
  await app.press('确定')
  await total()
  await app.tap('提交订单')
  await app.confirm('确定要提交订单吗')
  // Exactly one order may exist, and it has to carry the last correction of each end: 北门 from the
  // address screen and 澜庭花园 from the form.
  await expect.poll(() => errands(app.operator)).toHaveLength(1)
  expect(errands(app.operator)[0].sent).toMatchObject({
    'fields[ride_address]': expect.stringContaining('北门'),
    'fields[address]': expect.stringContaining('澜庭花园'),
  })

  await expect.poll(app.route).toBe('/pages/rider/order/index')
  await app.answerMessenger('立即支付')
  await app.page.locator('iframe').waitFor({ state: 'detached' })
  await app.page.goBack()
  // Going back from the paid order skips the form and the address screen, so the same ride can't
  // be sent again from there.
  await expect.poll(app.route).toBe('/pages/tabbar/drive-index')
  await app.revisit()
  await app.tap('要去哪儿')
  // After a restart the destination is blank again. The last one is only on offer, under 上次填写.
  await app.sees('点击搜索目的地 (必填)')
  await app.tap('上次填写')
  await app.top('.place').getByText('澜庭花园').waitFor()
})

it('buys nearby, though another address was corrected since that was chosen', async () => {
  app = await openStarted(visit)
  const total = () => app.top('.errand-bar .total:not(.old)').innerText()
  const nearby = app.top('[role=radio]').filter({ hasText: '就近购买' })
  await app.go(screen(11, 'receive'))
  await app.field('请填写姓名').fill('云小澜')
  await app.press('购买地址')
  await app.tap('点击搜索购买地址 (必填)')
  await app.choosePlace('北门')
  await app.field('联系电话').fill('0571888')
  await app.press('确定')
  // Choosing to buy nearby sets the shop's address aside without deleting it. Correcting the other
  // end afterwards must change neither this choice nor the price.
  await nearby.click()
  const price = await total()

  await app.page.goBack()
  await expect.poll(app.route).toContain('perfect-address')
  await app.press('收货地址')
  await app.field('联系电话').fill('13900139000')
  await app.press('确定')
  await app.sees('云小澜 13900139000')
  expect(await nearby.getAttribute('aria-checked')).toBe('true')
  expect(await total()).toBe(price)

  await app.page.goBack()
  await app.press('购买地址')
  // Choosing a shop's place anew is a decision against buying nearby, so the form has to show that
  // place.
  await app.top('.place').click()
  await app.choosePlace('书院名邸')
  await app.press('确定')
  await app.sees('书院名邸')
})

it('asks for no more addresses behind an errand that has been ordered, also after a reload', async () => {
  app = await openStarted(visit)
  await app.go(screen(31, 'receive'))
  await app.field('请填写姓名').fill('云小澜')
  await app.press('取货地址')
  await app.tap('点击搜索取货地址 (必填)')
  await app.choosePlace('北门')
  await app.field('联系电话').fill('13900139000')
  await app.press('确定')
  await app.top('.errand-bar .total:not(.old)').waitFor()
  await app.tap('提交订单')
  await app.confirm('确定要提交订单吗')
  await expect.poll(app.route).toBe('/pages/rider/order/index')
  await app.page.reload()
  await app.sees('跑腿订单')
  // The reload takes away whatever the page held in memory, so the steps to skip have to be known
  // from what outlasts it. The way back ends at the screen from which the errand was begun.
  await app.page.goBack()
  await expect.poll(app.route).toBe('/pages/user/set')
})

it('keeps what is typed although the settings never come', async () => {
  app = await openStarted(visit)
  const alerts: string[] = []
  // Alerts are collected and dismissed, since an open one would block the page. The list has to
  // stay empty at the end.
  app.page.on('dialog', dialog => {
    alerts.push(dialog.message())
    dialog.dismiss()
  })
  await app.control({ force: { path: '/customer/getSettings', never: true } })
  await app.shortenWaits()
  // Listening begins before the screen opens, so the request that is given up can't be missed. The
  // typing happens while it is still pending, and the check comes after it has failed.
  const lost = app.page.waitForEvent('requestfailed')
  await app.go(screen(31))
  await app.field('联系电话').fill('13800138000')
  expect((await lost).url()).toContain('getSettings')
  await app.settled()
  expect(alerts).toEqual([])
  expect(await app.field('联系电话').inputValue()).toBe('13800138000')
})

it("buys at the shop of a merchant's code, once the customer has signed in", async () => {
  // The percent sign in the name is a trap for decoding: encoded once it is 100%25, and decoding
  // it twice would fail on the bare sign.
  const code = new URLSearchParams({
    type: 'runPerfectAddress',
    id: '11',
    shop_name: '100%鲜果',
    address: '3号铺',
    coordinate: '118.6166,29.0503',
    formattedAddress: '鼓楼街407号',
    phone: '0571-88888888',
  })
  app = await openApp(`/rule/buyer/a1?${code}`, { stored })
  await app.page.getByRole('button', { name: '立即登录' }).waitFor()
  // Turning away from the login must not lose the code. The retry leads back to the login, and the
  // shop is still known after it.
  await app.page.goBack()
  await app.press('重试')
  await app.logIn()

  await opened('收货地址')
  await app.sees('云澜老城文创园')
  await app.sees('100%鲜果')
  // The shop's end is fixed by the code, so its panel can't be opened here, nor its address
  // changed on the form.
  await app.top('.head:disabled').filter({ hasText: '购买地址' }).waitFor()
  await app.field('请填写姓名').fill('云小澜')
  await app.press('确定')
  await expect.poll(app.route).toContain('/pages/rider/form?id=11')
  await app.press('鼓楼街407号(100%鲜果)「3号铺」')
  await app.sees('商家码下单，不可修改地址')
})

it('replaces the whole place by a recognised one, in the open panel only', async () => {
  app = await openScreen(screen(31, 'receive'), visit)
  const recognise = async (choice: string) => {
    await app.top('textarea').fill('欧阳小雨 13812345678 云澜大学北门宿舍 6栋302')
    await app.press('识别')
    await app.tap(choice)
  }
  // With the keyboard open, the button at the foot would cover the box.
  await app.page.setViewportSize({ width: 375, height: 450 })
  await app.top('textarea').focus()
  // Both boxes are measured in the lowered window, and the text box has to end above the bar.
  const [box, bar] = await Promise.all(
    ['textarea', '.bottom-bar'].map(part => app.top(part).boundingBox()),
  )
  expect(box!.y + box!.height).toBeLessThan(bar!.y)

  await recognise('江南省云澜市书院区松风路633号')
  // The place that is recognised replaces the usual one, and 6栋302 is split off into the field for
  // details.
  expect(await app.top('.place').innerText()).toMatch(/^江南省云澜市书院区.*云澜大学北门宿舍$/)
  expect(await app.field('详细地址').inputValue()).toBe('6栋302')
  await recognise('查看更多')
  await app.top('.place-tips').waitFor()
  // Leaving the list without a choice keeps the place that was recognised before.
  await app.page.goBack()

  await app.press('取货地址')
  await recognise('查看更多')
  await app.top('.place-tips button').first().click()
  await expect.poll(() => app.top('.place').innerText()).toContain('云澜大学')
  await app.press('收货地址')
  // The choice was made while 取货地址 was open, so this panel must still hold its own place.
  expect(await app.top('.place').innerText()).toContain('云澜大学北门宿舍')

  // What is found for another screen is not for this one.
  await recognise('查看更多')
  await app.top('.place-tips').waitFor()
  await app.page.goBack()
  await app.go('/pages/user/address/new-add')
  await app.top('textarea').waitFor()
  await recognise('查看更多')
  await app.top('.place-tips').getByText('学府大道638号').click()
  // The suggestion returns to the screen that asked for it. The errand's panel behind still shows
  // 松风路, not the 学府大道 that was chosen for the other screen.
  await expect.poll(app.route).toBe('/pages/user/address/new-add')
  await app.page.goBack()
  await expect.poll(app.route).toContain('perfect-address')
  expect(await app.top('.address-panel.open .place').innerText()).toContain('松风路')
})

it('loads after a failure and with broken records, and leads past an errand without addresses', async () => {
  const force = { path: '/home/getRunTypeOne', reply: { status: 0, msg: '服务繁忙' }, times: 2 }
  // Both stored records are broken on purpose: a location that is a number, and an end without any
  // fields. Neither may keep the screen from loading.
  const handed = { riderLocationInfo: { location: 5 }, runPerfectAddress: { 43: { receive: {} } } }
  app = await openScreen(screen(43), { signedIn: true, handed, control: { force } })
  await app.answer()
  await app.tap('重试')
  // It holds the usual address, which lacks nothing.
  await opened('上门地址')
  await app.press('确定')
  await expect.poll(app.route).toContain('/pages/rider/form?id=43')

  await app.go(screen(46))
  // Errand 46 needs no address, so the screen passes straight on to the form.
  await expect.poll(app.route).toBe('/pages/rider/form?id=46')
})

it('leads no further whoever has gone elsewhere while their saved address was on its way', async () => {
  app = await openStarted({ signedIn: true })
  // The saved addresses are held back, so the confirmation has to wait for them. When they arrive,
  // the customer is on another screen, and the delayed step to the form must not pull them away.
  const book = await app.hold('/address/all')
  await app.go(screen(43))
  await app.press('确定')
  await app.sees('加载中')
  await app.go('/pages/user/address/new-add')
  await app.sees('门牌号')
  book()
  await app.settled()
  expect(app.route()).toBe('/pages/user/address/new-add')
})
