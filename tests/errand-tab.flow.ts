/*
 * Drives the errand tab and the ride tab in a browser: the map with its pin and callout, the
 * address that follows the pin, and the ways on to forms, orders and sign-up. Each test opens its
 * own app and puts it in the shared variable, which the small readers and gestures below use, so
 * none of them may run before that. Many flows hold back or delay a reply, act in the meantime,
 * and then check what the late reply does to the screen.
 */
import { describe, expect, it } from 'vitest'
import { errands } from '../demo/errands/records'
import { openScreen, openStarted, type App, type Visit } from './app'
import { dragMap } from './errands'

let app: App

const tab = '/pages/tabbar/rider-index'
const located: Visit = {
  signedIn: true,
  geolocation: { longitude: 118.63, latitude: 29.05 },
  permissions: ['geolocation'],
  stored: { appGetLocation: true },
}

const riders = '/home/getOnlineRiders'
const place = '/agency/getGeoKey'

const lines = () => app.top('.address-lines').innerText()
const callout = () => app.top('.rider-map .pill').innerText()

/**
 * A function rather than a bound call, because the app is assigned anew in each test.
 */
const drag = () => dragMap(app)

/** Zooms the map by four levels at a time. While it is still zooming, it takes no drag. */
async function zoom(...directions: ('in' | 'out')[]) {
  // The observer has to be in place before the wheel turns, or the start of the animation could
  // pass unnoticed.
  const map = app.top('#rider-map')
  await app.page.mouse.move(100, 250)
  for (const direction of directions) {
    // On a busy machine, a look from outside would miss the short time that this takes.
    const zoomed = await map.evaluateHandle(element => {
      // Class changes before the animation don't count: the wait ends at the first change that
      // finds no animation after one that found it.
      let hasBegun = false
      const end = new Promise<void>(resolve =>
        new MutationObserver((_, observer) => {
          const isZooming = element.querySelector('.leaflet-zoom-anim') !== null
          if (hasBegun && !isZooming) {
            observer.disconnect()
            resolve()
          }
          hasBegun ||= isZooming
        }).observe(element, { subtree: true, attributeFilter: ['class'] }),
      )
      // Wrapped in an object, since a bare promise would be awaited by evaluateHandle itself, and
      // the wheel below would never be reached.
      return { end }
    })
    await app.page.mouse.wheel(0, direction === 'out' ? 2000 : -2000)
    await zoomed.evaluate(({ end }) => end)
  }
}

/** How far the customer's dot is from the middle of the map, where the pin stands. */
async function strayed() {
  const [map, dot] = await Promise.all(
    ['#rider-map', '.own'].map(part => app.top(part).boundingBox()),
  )
  // Only the horizontal distance counts. With a map 360 wide at 0 and a dot 20 wide at 170, this
  // is 170 + 10 - 0 - 180 = 0; with the dot at 50 it is 120.
  return Math.abs(dot!.x + dot!.width / 2 - map!.x - map!.width / 2)
}

/**
 * Looks at what the browser has fetched since the document was loaded, so it stays true after the
 * map has gone from the screen.
 */
const hasMapCode = () =>
  app.page.evaluate(() =>
    performance.getEntriesByType('resource').some(({ name }) => name.includes('map-view')),
  )

it('shows who is nearby, takes the customer’s place from the map, and leads to each errand', async () => {
  // The app keeps an early reply for ten seconds, and on a busy machine its start can take longer.
  app = await openStarted(located)
  await app.go(tab)
  await expect.poll(callout).toMatch(/骑手数量：\d/)
  expect(await hasMapCode()).toBe(true)
  // Its form opens at once, with this address.
  await expect.poll(lines).toContain('3幢2单元501')

  // The first questions are sent while the screen's code is loading, and not again.
  for (const path of ['/home/getRunTypesV2', '/home/getSlides', '/announce/newest'])
    expect(await app.asked(path)).toHaveLength(1)

  await app.press('打车')
  await expect.poll(callout).toMatch(/司机数量：\d/)
  await expect.poll(lines).toContain('桂子街快递驿站')
  await app.settled()
  // Two steps out and two back in have to leave the customer's dot within three pixels of the
  // middle.
  await zoom('out', 'out', 'in', 'in')
  expect(await strayed()).toBeLessThan(3)

  await app.control({ forget: true })
  await drag()
  await expect.poll(lines).toContain('书院名邸')
  await expect.poll(() => app.asked(riders)).toHaveLength(1)
  // No polling is needed here: the new name is already on the screen, so its request has been
  // sent.
  expect(await app.asked(place)).toHaveLength(1)
  // Four levels make a pixel cover 2^4 = 16 times the distance, which the button has to undo for
  // the next drag.
  await zoom('out')
  await app.press('重新定位')
  await expect.poll(lines).toContain('桂子街快递驿站')
  // The streets are back too: from far out, the same way would lead out of the city.
  await drag()
  await expect.poll(lines).toContain('书院名邸')

  await app.press('帮我送')
  await app.tap('文件急送')
  await expect.poll(app.route).toBe('/pages/rider/form?id=22')
  await app.page.goBack()
  await app.press('帮打印')
  await expect.poll(app.route).toBe('/pages/rider/form?id=51')
  await app.page.goBack()
  await app.press('打车')
  await app.tap('要去哪儿')
  await expect.poll(app.route).toBe('/pages/rider/perfect-address?id=71&form_name=receive')
  await app.page.goBack()
  await app.press('成为司机')
  await expect.poll(app.route).toBe('/pagesDrive/drive-join/drive-join')
})

it('has one place for the customer, whichever tab’s map it was taken from', async () => {
  // The flow taps from one of these tabs to the other and back, so the bar has to hold both.
  const set = { 'zones.101.plan.tabs': ['run', 'valet', 'user'], 'offers.normal': [] }
  app = await openScreen('/pages/tabbar/drive-index', { ...located, control: { set } })
  await app.sees('要去哪儿')
  await app.tap('跑腿')
  await app.press('打车')
  await expect.poll(lines).toContain('桂子街快递驿站')
  await drag()
  await expect.poll(lines).toContain('书院名邸')
  await app.tap('代驾')
  // Read once, without polling: the other tab has to show the new place as soon as it is back.
  expect(await lines()).toContain('书院名邸')
  // The drag moved the map by 120 pixels, so a dot still near the middle would mean that this map
  // ignored it.
  await expect.poll(strayed).toBeGreaterThan(50)
})

describe('a driver who is ordered at once', () => {
  const start = () => app.top('.address-panel').first().innerText()
  // A screen, and what must be pressed there before its map is the one for rides.
  const tabs: [string, string[]][] = [
    ['/pages/tabbar/drive-index', []],
    [tab, ['打车']],
  ]

  it.each(tabs)('comes to where the pin has been put on %s', async (path, taps) => {
    app = await openScreen(path, located)
    for (const kind of taps) await app.press(kind)
    await expect.poll(lines).toContain('桂子街快递驿站')

    // Held before the drag, so that the order is tapped while the new place still has no name.
    const release = await app.hold(place)
    await drag()
    await app.tap('要去哪儿')
    await expect.poll(lines).toContain('正在获取位置')
    release()
    await expect.poll(start).toContain('书院名邸')

    await app.page.goBack()
    await app.press('重新定位')
    await app.tap('要去哪儿')
    await expect.poll(start).toContain('桂子街快递驿站')
  })

  it.each(tabs)('is found by hand while the phone still asks, from %s', async (path, taps) => {
    app = await openStarted({ ...located, permissions: [] })
    await app.page.evaluate(() => {
      navigator.permissions.query = async () => ({ state: 'prompt' }) as PermissionStatus
      navigator.geolocation.getCurrentPosition = () => {}
    })
    await app.go(path)
    for (const kind of taps) await app.press(kind)
    await app.tap('要去哪儿')
    await app.sees('没有查到地图上的位置')
    await expect.poll(app.route).toMatch(/perfect-address/)
  })

  it('comes to where the pin is now, with the phone number that was typed before', async () => {
    app = await openScreen(tabs[0][0], located)
    await expect.poll(lines).toContain('桂子街快递驿站')
    await app.tap('要去哪儿')
    await app.tap('点击搜索目的地 (必填)')
    await app.choosePlace('北门')
    await app.press('出发地')
    await app.field('联系电话').fill('13900139000')
    // Going back without confirming the form must not lose the number just typed.
    await app.page.goBack()
    await app.settled()
    await drag()
    await expect.poll(lines).toContain('书院名邸')

    const from = () => app.top('.address-field').first().innerText()
    await app.tap('要去哪儿')
    await app.press('确定')
    await expect.poll(from).toContain('书院名邸')
    // The price has to be up to date before the order is submitted.
    await app.top('.errand-bar .total:not(.old)').waitFor()
    await app.tap('提交订单')
    await app.confirm('确定要提交订单吗')
    await expect.poll(() => errands(app.operator)).toHaveLength(1)
    expect(errands(app.operator)[0].sent).toMatchObject({
      'fields[ride_address]': expect.stringContaining('书院名邸'),
      'fields[ride_phone]': '13900139000',
    })
  })

  it('comes there again after the app has looked up where the phone is', async () => {
    const set = { 'settings.area_index_style': 'location' }
    app = await openScreen(tabs[0][0], { ...located, control: { set } })
    await expect.poll(lines).toContain('桂子街快递驿站')
    await drag()
    // With two seconds of delay, the settings arrive after the form has opened with the pin's
    // place, and must not replace it.
    const late = { path: '/customer/getSettings', delay: 2000 }
    await app.control({ force: late })
    await app.tap('要去哪儿')
    await expect.poll(start).toContain('书院名邸')
    await app.settled()
    await app.page.goBack()
    await app.control({ force: late })
    await app.tap('要去哪儿')
    await app.settled()
    // Polling would pass too early here, on the text from before the late reply, so this is read
    // once everything has settled.
    expect(await start()).toContain('书院名邸')
    // A reload empties the page's memory, so the place has to survive outside it.
    await app.page.reload()
    await expect.poll(start).toContain('书院名邸')
  })

  it('comes to where the phone is, though the map was left before that had a name', async () => {
    app = await openStarted(located)
    const release = await app.hold(place)
    await app.go(tabs[0][0])
    await expect.poll(() => app.asked(place)).toHaveLength(1)
    await app.go('/pages/rider/perfect-address?id=61')
    // The name has to appear before the release below, so the form can't depend on the map's held
    // reply.
    await expect.poll(start).toContain('桂子街快递驿站')
    release()
  })

  it('is told no place where the map knows none, and not ordered by those who have gone on', async () => {
    app = await openScreen(tabs[0][0], located)
    await expect.poll(lines).toContain('桂子街快递驿站')
    const release = await app.hold(place)
    await drag()
    await app.tap('要去哪儿')
    await app.sees('正在获取位置')
    // Leaves while the order still waits for the name. The release must then update the map's
    // address but not open the form.
    await app.go('/pages/user/set')
    await app.sees('退出登录')
    release()
    await app.page.goBack()
    await expect.poll(lines).toContain('书院名邸')
    await app.settled()
    expect(app.route()).toBe(tabs[0][0])

    // The lookup succeeds but names no place, so the form opens with an empty start instead of the
    // previous one.
    await app.control({ force: { path: place, reply: { status: 1, data: null }, times: 2 } })
    await drag()
    await app.tap('要去哪儿')
    await app.sees('没有查到地图上的位置')
    await app.press('出发地')
    await app.sees('点击搜索出发地 (必填)')
  })
})

it('asks a visitor to sign in before an errand or a job', async () => {
  app = await openScreen(tab, { ...located, signedIn: false })
  await app.tap('帮买药')
  await app.confirm('当前未登录', '取消')
  await app.press('成为骑手')
  await app.confirm('当前未登录')
  await app.logIn()
  await expect.poll(app.route).toBe(tab)
  // Logging in leads back to the tab without resuming the job, so it is pressed again.
  await app.press('成为骑手')
  await app.page.frameLocator('iframe[title=网页]').getByText('云小澜，您好').waitFor()
  expect(await app.top('h1').innerText()).toBe('骑手入驻')
})

it('shows slides in place of the map, and doesn’t load its code then', async () => {
  const style = { style: 'default', run_style: 'slides' }
  // The style is set before the screen opens, because code once fetched would stay in the
  // browser's list.
  app = await openScreen(tab, { ...located, control: { set: { 'zones.101.plan.style': style } } })
  await expect.poll(lines).toContain('3幢2单元501')
  expect(await hasMapCode()).toBe(false)
  await app.top('.slides button').first().click()
  await expect.poll(app.route).toBe('/pages/rider/form?id=11')
})

it('stands without the customer’s position, a count and the errands, which can be asked for again', async () => {
  const refused = { status: 0, msg: '维护中' }
  app = await openStarted({
    control: {
      force: [
        { path: '/home/getRunTypesV2', reply: refused, times: 2 },
        { path: '/home/getSlides', reply: refused, times: 2 },
        { path: '/announce/newest', reply: { status: 1, data: 'none' } },
        { path: riders, reply: { status: 1, rider_type_counts: null } },
      ],
    },
  })
  await app.go(tab)
  await app.confirm('维护中')
  await app.confirm('是否允许APP获取定位', '取消')
  // Without counts, the callout falls back to words instead of showing a number.
  await expect.poll(callout).toBe('你附近骑手数量：骑手较少')
  await app.press('重试')
  await expect.poll(lines).toContain('请选择收货地址')
})

it('waits for the customer, who has gone on to another tab, before it asks for anything', async () => {
  app = await openStarted()
  // While this reply is held, the customer changes tabs; the question about the position must wait
  // until the errand tab is back.
  const release = await app.hold('/home/getRunTypesV2')
  await app.go(tab)
  await app.tap('我的')
  release()
  await app.sees('我的服务')
  await app.noDialog()
  await app.tap('跑腿')
  await app.confirm('是否允许APP获取定位', '取消')
  await app.press('帮我送')
  await app.sees('文件急送')
})
