/*
 * Drives the tab for ordering a driver: the map's callout with the number of drivers, the way to
 * an order, the emergency calls, and what guests or a failed list get to see. Every test puts its
 * own app into the shared variable, and callout() reads whichever app is there when it is called.
 * Only the first test gives the browser a position. The others run with the consent stored but no
 * position granted.
 */
import { describe, expect, it } from 'vitest'
import { errands } from '../demo/errands/records'
import { onAnyServer } from './any-server'
import { openApp, openScreen, type App } from './app'

let app: App

/** Its owner has agreed to be located, but the phone refuses. */
const stored = { appGetLocation: true }

const tab = '/pages/tabbar/drive-index'
const kinds = '/home/getRunTypesV2'
const callout = () => app.top('.rider-map .pin.column').innerText()

onAnyServer('leads from the driving tab to a driver who has been ordered', async () => {
  app = await openApp('?operator=drive', {
    signedIn: true,
    stored,
    geolocation: { longitude: 118.63, latitude: 29.05 },
    permissions: ['geolocation'],
  })
  await expect.poll(callout).toMatch(/司机数量：\d/)
  // Rounds each number of a position to three decimals, so 118.6349,29.0471 becomes 118.635,29.047
  // and tiny differences don't count as another place. A call without a position becomes an empty
  // text.
  const nearly = (position = '') =>
    position.replace(/[\d.]+/g, degrees => Number(degrees).toFixed(3))
  // Where the phone is slow to find itself, the map has rested at the zone's place before.
  const counted = async () =>
    (await app.asked('/home/getOnlineRiders')).map(call => nearly(call.user_position))
  await expect.poll(counted).toContain('118.635,29.047')
  // No place may be asked about twice, in its rounded form.
  expect(await counted()).toEqual([...new Set(await counted())])
  await app.sees('桂子街快递驿站')
  // The operator chooses the map service.
  expect(await app.asked('/agency/getGeoKey')).toEqual([{}])

  await app.tap('要去哪儿')
  await app.tap('点击搜索目的地 (必填)')
  await app.choosePlace('书院名邸')
  await app.press('确定')
  await app.top('.errand-bar .total:not(.old)').waitFor()
  await app.tap('提交订单')
  await app.confirm('确定要提交订单吗')
  await expect.poll(() => errands(app.operator).map(({ sent }) => sent.kind)).toEqual(['drive'])
})

describe('in an emergency', () => {
  /** The last step of a test: Chromium may take the next click for its own question about the call. */
  const calls = async (button: string) => {
    // Listening starts before the press, since the request could otherwise be over before anyone
    // waits for it.
    const call = app.page.waitForRequest(/^tel:/)
    await app.press(button)
    return (await call).url()
  }

  it('calls the police', async () => {
    app = await openScreen(tab, { stored })
    expect(await calls('报警')).toBe('tel:110')
  })

  it('calls whom the customer has named', async () => {
    app = await openScreen(tab, { stored })
    await app.press('一键拨打')
    const phone = app.page.getByPlaceholder('请输入紧急联系人手机号码')
    await phone.fill('13900001111')
    // Closing drops what was typed, so the box is empty when it opens again. Only the number that
    // is confirmed outlasts the reload below.
    await app.press('关闭')
    await app.press('一键拨打')
    expect(await phone.inputValue()).toBe('')
    await phone.fill('13900002222')
    await app.tap('确认')
    await app.page.reload()
    await app.top('.rider-map').getByText('紧急联系人').click()
    expect(await phone.inputValue()).toBe('13900002222')
    await app.press('关闭')
    expect(await calls('一键拨打')).toBe('tel:13900002222')
  })
})

it('shows a visitor from a shared link the drivers there, and asks them to sign in', async () => {
  // The callout follows the chosen kind of ride: a count of 0 reads as 司机较少, and after a tap on 打车
  // the 3 of call_car is shown. The 5 of rider must not turn up in either.
  const counts = { rider: 5, help_driver: 0, call_car: 3 }
  const force = { path: '/home/getOnlineRiders', reply: { status: 1, rider_type_counts: counts } }
  const link = tab + '?auth_id=yunlan5201&zone_id=103&is_share=true'
  app = await openScreen(link, { stored, control: { force: [{ ...force, times: 9 }] } })
  await expect.poll(callout).toBe('你附近司机数量：司机较少')
  await app.sees('你在哪儿')
  await app.tap('打车')
  await expect.poll(callout).toBe('你附近司机数量：3')
  await app.tap('要去哪儿')
  await app.confirm('当前未登录', '取消')
  await app.press('成为司机')
  await app.confirm('当前未登录')
  await app.logIn()
  // Signing in leads back to the full link, with its zone and operator still in the address.
  await expect.poll(app.route).toBe(link)
  await app.press('成为司机')
  await expect.poll(app.route).toBe('/pagesDrive/drive-join/drive-join')
})

it('keeps the calls at hand where nobody drives, or the list fails', async () => {
  const refused = { status: 0, msg: '维护中' }
  app = await openScreen(tab, {
    stored,
    control: { force: [{ path: kinds, reply: refused, times: 2 }] },
  })
  await app.confirm('维护中')
  // The retry gets a list that loads, yet the tab still has nothing to offer. The callout stays
  // empty, and the police button has to work all the same.
  await app.control({
    force: { path: kinds, reply: { status: 1, data: [{ kind: 'drive', name: '代驾' }] } },
  })
  await app.tap('没有加载出来，点击重试')
  await app.sees('未添加代驾栏目')
  expect(await callout()).toBe('')
  await app.press('报警')
})
