/*
 * Plays a customer with a phone in a browser and checks to which place an errand goes: the one the
 * customer gave, the pin on the map, or the place where the phone was found. Each scenario opens
 * its own app and puts it into the shared `app`, directly or through a helper, before the other
 * helpers read the screen. The usual path runs from the address lines of a tab over the address
 * panels to the order form, where sent() submits and returns what has reached the operator. Moving
 * the phone and letting time go by are separate steps, and passes() does both while the app is out
 * of sight.
 */
import { describe, expect, it } from 'vitest'
import { bookOf } from '../demo/addresses/records'
import { errands } from '../demo/errands/records'
import { isNear } from '../src/common/fun/distance'
import { openScreen, openStarted, type App, type Visit } from './app'
import { dragMap } from './errands'

/**
 * The helpers read this when they are called, so they can be declared before it has a value.
 * Scenarios that ran at the same time would overwrite it for each other.
 */
let app: App

const [rides, errandTab] = ['/pages/tabbar/drive-index', '/pages/tabbar/rider-index']
/** Where the phone is, and where a drag takes the pin. */
const [here, there] = ['桂子街快递驿站', '书院名邸']
/** The station is the nearest place at the corner as well, which is 220 metres away. */
const [station, corner, around, inn] = [
  { longitude: 118.63, latitude: 29.05 },
  { longitude: 118.63, latitude: 29.048 },
  { longitude: 118.633, latitude: 29.05 },
  { longitude: 118.611, latitude: 29.044 },
]
/**
 * A signed-in customer whose phone stands at the station and may be located. Without the stored
 * appGetLocation the app first asks 是否允许APP获取定位, as the scenarios with another store show. Others
 * spread this object and replace parts of it, so it must not be changed in place.
 */
const located: Visit = {
  signedIn: true,
  geolocation: station,
  permissions: ['geolocation'],
  stored: { appGetLocation: true },
  control: { set: { 'offers.normal': [] } },
}

/**
 * Given to expect.poll without being called, so that the text is read afresh at each try.
 */
const lines = () => app.top('.address-lines').innerText()
/**
 * The label, such as 出发地, tells the two ends of an errand apart.
 */
const panel = (label: string) => app.top('.address-panel').filter({ hasText: label }).innerText()
const field = (label: string) => app.top('.address-field').filter({ hasText: label }).innerText()

/**
 * This has to come before app.field for that end, because app.field is given only the name of a
 * field and not the end it belongs to.
 */
const open = (label: string) => app.top('.head').filter({ hasText: label }).click()

/**
 * The panel must be open first: the click on the place carries no label, so the open panel decides
 * which end gets it.
 */
async function pick(label: string, name: string) {
  await open(label)
  await app.top('.place').click()
  await app.choosePlace(name)
}

/** Moves the pin, and waits until the tab names the place. */
async function point() {
  await app.settled()
  await dragMap(app)
  // The name arrives some time after the drag, so it is polled. The pin may land on either kind of
  // place.
  await expect.poll(lines).toMatch(/名邸|花园/)
  // The match ends with the name and drops what follows, and the dot doesn't cross a line break. A
  // line 书院名邸 with a phone number below it gives just 书院名邸.
  return /.+(名邸|花园)/.exec(await lines())![0]
}

/** Goes on to the form of a ride. */
async function ride(to = '灯市夜市') {
  // Only the destination is chosen here. The pickup stays what the tab has shown, and that is what
  // the scenarios check afterwards.
  await app.tap('要去哪儿')
  await pick('目的地', to)
  await app.press('确定')
  await app.top('.errand-bar').waitFor()
}

/**
 * A total marked `old` does not count, so this goes on waiting until one without that mark is
 * there.
 */
const total = () => app.top('.errand-bar .total:not(.old)').waitFor()

/**
 * Submits the order and returns the fields the operator received. It expects exactly one errand,
 * so it fits only the first order of a scenario. Where the app asks about a distance instead of
 * the plain confirmation, the caller passes the beginning of that question.
 */
async function sent(question = '确定要提交订单吗') {
  await total()
  await app.tap('提交订单')
  await app.confirm(question)
  await expect.poll(() => errands(app.operator)).toHaveLength(1)
  return errands(app.operator)[0].sent
}

/** The phone lies in a pocket, and is looked at again elsewhere. */
const passes = (minutes: number, place = inn) =>
  app.lookAway(async () => {
    // Both happen while the app is out of sight, so it can learn of them only on coming back.
    // app.later counts in seconds: passes(50) lets 3000 of them go by.
    await app.page.context().setGeolocation(place)
    await app.later(minutes * 60)
  })

describe('an errand goes where its line says', () => {
  it('to what the customer has given, whatever the pin and the phone do', async () => {
    app = await openScreen(rides, located)
    await expect.poll(lines).toContain(here)
    await app.tap('要去哪儿')
    await pick('出发地', '北门')
    await app.field('联系电话').fill('0571888')
    // Going back without 确定 is enough for the tab to take over what was entered.
    await app.page.goBack()
    await expect.poll(lines).toMatch(/北门.*\s+0571888/)
    await ride()
    // The phone is now at the inn and its old position is 50 minutes old, yet 北门 must stay, since
    // the customer gave it.
    await passes(50)
    expect(await sent()).toMatchObject({
      'fields[ride_address]': expect.stringContaining('北门'),
      'fields[ride_phone]': '0571888',
    })
  })

  it('to the pin, which lasts over a reload and ends with the order', async () => {
    app = await openScreen(errandTab, located)
    await app.press('打车')
    await expect.poll(lines).toContain(here)
    const place = await point()
    // A reload throws away what is only in memory, so the pin has to come back from the store.
    await app.page.reload()
    await app.press('打车')
    await expect.poll(lines).toContain(place)
    await ride()
    expect(await sent()).toMatchObject({
      'fields[ride_address]': expect.stringContaining(place),
      'fields[ride_phone]': '13800002024',
    })
    // The list opens after the order has gone through. Reloading before that could interrupt the
    // sending, and the pin would not have ended yet.
    await expect.poll(app.route).toBe('/pages/rider/order/index')
    await app.page.reload()
    await app.sees('跑腿订单')
    // With the pin gone, the tab follows the phone again, which is at the inn by now.
    await passes(45)
    await app.go(errandTab)
    await app.press('打车')
    await expect.poll(lines).toContain('鼓楼客栈')
  })

  it('to the phone, which is found again, also from a form that was left open', async () => {
    app = await openScreen(rides, located)
    await expect.poll(lines).toContain(here)
    await ride()
    // The form stays open for three hours while the phone moves. The app has to say that the
    // pickup is another one now, and not change it silently.
    await passes(180)
    await app.confirm('您的位置有变化，出发地现在是「鼓楼客栈」')
    // One step back leads from the form to the addresses, the second to the tab.
    await app.page.goBack()
    await app.page.goBack()
    await expect.poll(lines).toContain('鼓楼客栈')
    await passes(180, station)
    await app.page.reload()
    await expect.poll(lines).toContain(here)
    await app.tap('要去哪儿')
    await app.press('确定')
    expect(await sent()).toMatchObject({ 'fields[ride_address]': expect.stringContaining(here) })
  })

  it('to the usual address where its form opens at once, and to no pin', async () => {
    app = await openScreen(errandTab, located)
    const usual = '书院坊生活广场「3幢2单元501」'
    // The brackets 「」 mean nothing in a regular expression, so the address can be used without
    // escaping. The line break before the phone number is matched as white space.
    await expect.poll(lines).toMatch(new RegExp(usual + '\\s+13800138000'))
    await app.settled()
    // The drag must leave no trace: this form opens without a stop at the addresses, so the
    // customer would hardly see that a pin had replaced the usual address.
    await dragMap(app)
    await app.press('帮帮忙')
    await app.tap('上门保洁')
    await expect.poll(() => field('上门地址')).toContain('3幢2单元501')
    expect(await sent()).toMatchObject({
      'fields[address]': expect.stringContaining(usual),
      'fields[phone]': '13800138000',
    })
  })

  it('nowhere until the customer says where, if nobody has found them', async () => {
    // There is neither a position nor a permission here, and nothing stored, so the app asks first
    // and is refused.
    app = await openStarted({ signedIn: true, control: located.control })
    await app.go(rides)
    await app.confirm('是否允许APP获取定位', '取消')
    await expect.poll(lines).toMatch(/^你在哪儿/)
    await app.tap('要去哪儿')
    await app.sees('没有查到地图上的位置')
    await pick('目的地', '灯市夜市')
    await app.press('确定')
    // The pickup is still empty when the form opens. It is marked as required, and this line leads
    // to choosing it.
    await app.tap('点击搜索出发地 (必填)')
    await app.choosePlace('北门')
    await app.press('确定')
    expect(await sent()).toMatchObject({ 'fields[ride_address]': expect.stringContaining('北门') })
  })
})

// The pickup changes three times, by pin, by choice from the places and by 重新定位, and the last one
// counts each time. The door belongs to the place and goes with it, while the phone number belongs
// to the person and stays.
it('sends the driver where the customer has pointed last, with no door of another place', async () => {
  app = await openScreen(rides, located)
  const begin = async () => {
    await app.tap('要去哪儿')
    await open('出发地')
  }
  await expect.poll(lines).toContain(here)
  await begin()
  await app.field('详细地址').fill('2号楼地下车库B12')
  await app.field('联系电话').fill('13900139000')
  await app.page.goBack()
  await point()
  await begin()
  expect(await panel('出发地')).toContain(there)
  expect(await app.field('详细地址').inputValue()).toBe('')
  expect(await app.field('联系电话').inputValue()).toBe('13900139000')

  // The pin still stands where it was before this.
  await app.top('.place').click()
  await app.choosePlace('灯市夜市')
  await app.page.goBack()
  await begin()
  expect(await panel('出发地')).toContain('灯市夜市')
  await app.page.goBack()
  // This drops the chosen place and takes the phone's again, although the choice was the
  // customer's own.
  await app.press('重新定位')
  await expect.poll(lines).toContain(here)
  await begin()
  expect(await panel('出发地')).toContain(here)

  await pick('目的地', '灯市夜市')
  await app.press('确定')
  // The pattern ends right after the bracketed place, so it fails if a door such as 「2号楼地下车库B12」
  // still follows.
  expect(await sent()).toMatchObject({
    'fields[ride_address]': expect.stringMatching(`\\(${here}\\)$`),
    'fields[ride_phone]': '13900139000',
  })
})

// The taps lead from the tab to the addresses. `own` is the end that the pin fills, `other` the
// one that remains to be picked.
it.each([
  ['a driver', ['打车', '要去哪儿'], ['上车点', '目的地']],
  ['what is bought', ['帮买药'], ['收货地址', '购买地址']],
])('brings %s to the pin, though the phone is found later', async (_, taps, [own, other]) => {
  // It looks for the phone at every start.
  const set = { ...located.control!.set, 'settings.open_run_default_fetch_address': 0 }
  app = await openStarted({ ...located, control: { set } }, '/?operator=located')
  // No position reaches the app until release() is called, so the pin is certain to be set before
  // the phone is found.
  const release = app.holdPosition()
  await app.go(errandTab)
  await app.sees('帮买药')
  const place = await point()
  for (const tap of taps) await app.tap(tap)
  await expect.poll(() => panel(own)).toContain(place)
  // The position that comes late must not push the pin aside, neither now nor when the page starts
  // again.
  release()
  await app.settled()
  await app.page.reload()
  await expect.poll(() => panel(own)).toContain(place)

  await pick(other, '灯市夜市')
  await app.field('联系电话').fill('0571888')
  await open(own)
  await app.field('请填写姓名').fill('云小澜')
  // Checks the way forward to the form and the way back from it, since both hand the addresses
  // over.
  await app.press('确定')
  await expect.poll(() => field(own)).toContain(place)
  await app.page.goBack()
  await expect.poll(() => panel(own)).toContain(place)
})

it('takes no pin to a merchant’s code, which has no map', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await point()
  // The code brings the shop's name and its coordinate, longitude first. The customer's end is
  // left to the app, which has to take the phone's place and not the pin.
  const code = 'type=runPerfectAddress&id=31&shop_name=文庙桂花糕&coordinate=118.6166,29.0503'
  await app.go('/pages/rider/perfect-address?' + code)
  await expect.poll(() => panel('收货地址')).toContain(here)
})

it('asks about a place of the map that is far from the phone, or may be by now', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await point()
  await ride()
  await total()
  await app.tap('提交订单')
  await app.settled()
  // Just after the pin was set, with the phone where it was, the question doesn't name the pin.
  // After thirty minutes and a walk to the inn it must.
  expect(await app.dialog()).not.toContain(there)
  await app.answer('取消')
  await passes(30)
  await app.tap('提交订单')
  await app.confirm(`出发地「${there}」距您现在的位置约2.`, '取消')
  // Without the permission the distance can't be measured any more, so the question names the
  // place but no kilometres.
  await app.page.context().clearPermissions()
  await passes(30)
  await app.tap('提交订单')
  await app.confirm(`出发地「${there}」是`, '取消')
  // Every question so far was answered with 取消, so nothing may have been sent.
  expect(errands(app.operator)).toEqual([])

  // The warning after a lost reply takes the question's place, and tells it as well.
  await app.loseReply('/run/create')
  await app.tap('提交订单')
  await app.confirm(`出发地「${there}」是`)
  await app.answer('取消')
  await app.confirm('订单可能已经提交', '知道了')
  await app.tap('提交订单')
  await expect.poll(app.dialog).toContain('上一笔订单可能已提交')
  expect(await app.dialog()).toContain(`出发地「${there}」是`)
})

it.each(['', 'B12'])('goes around the corner with the phone and the door "%s"', async door => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await app.tap('要去哪儿')
  await open('出发地')
  await app.field('详细地址').fill(door)
  await pick('目的地', '灯市夜市')
  await app.press('确定')
  await total()
  // The nearest place has the same name at both spots, so only the coordinates can show that the
  // errand has moved. A typed door is a reason to ask, an empty one is not.
  await passes(5, corner)
  await (door ? app.confirm(`出发地现在是「${here}」，请核对详细地址`) : app.noDialog())
  const { location } = await app.stored('lastFix')
  const { 'fields[ride_position]': start, 'fields[ride_address]': address } = await sent()
  // Compares coordinates with the position the app stored last. The name alone would also be right
  // for the old start.
  expect(isNear(start, location)).toBe(true)
  // An empty door adds nothing, so the address must end with the bracketed place. For B12 the
  // pattern ends with the place followed by 「B12」.
  expect(address).toMatch(new RegExp(`\\(${here}\\)${door && `「${door}」`}$`))
})

it('tells of a price that has changed with the place of the phone', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await ride()
  await total()
  await app.settled()
  await app.page.context().setGeolocation(corner)
  // These are 180 seconds, not minutes as in passes(), and the app stays in sight.
  await app.later(180)
  // Only `actual` is replaced, the rest of the real reply goes through. This is set after the
  // first total was shown, so 99 counts as a change and the order must be submitted anew.
  await app.intercept('/run/calculate_price', async route => {
    const response = await route.fetch()
    const { data, ...reply } = await response.json()
    await route.fulfill({ response, json: { ...reply, data: { ...data, actual: 99 } } })
  })
  await app.tap('提交订单')
  await app.sees('价格有变动，请确认后重新提交')
  await app.noDialog()
})

it('looks for no phone where the customer has said where the errand goes', async () => {
  app = await openScreen('/pages/rider/form?id=21', located)
  await app.top('.address-field').filter({ hasText: '收货地址' }).getByText('常用').click()
  await app.tap('林国平')
  await expect.poll(() => field('收货地址')).toContain('6幢1802')
  await app.settled()
  await app.later(180)
  // The replacement counts the calls and never answers. It goes in after the app has settled, so
  // earlier looks for the phone don't count, and after three minutes, so a recent position is no
  // reason for a zero.
  await app.page.evaluate(() => {
    Object.assign(window, { looks: 0 })
    navigator.geolocation.getCurrentPosition = () => void Object(window).looks++
  })
  await sent()
  expect(await app.page.evaluate(() => Object(window).looks)).toBe(0)
})

it('opens the map at once, and shows where the phone is as soon as that is known', async () => {
  app = await openStarted({ ...located, ownClock: true })
  const release = app.holdPosition()
  await app.go('/pages/user/address/new-add')
  await app.sees('选择地址')
  await app.settled()
  // However long it takes on this machine, the app waits for nothing.
  await app.page.clock.pauseAt(await app.page.evaluate(() => Date.now() + 10_000))
  await app.tap('选择地址')
  const ticked = app.page.locator('.picker [aria-pressed=true]')
  await app.page.locator('.picker .place').first().waitFor()
  // The places are listed already, but none is ticked as long as the position is held back.
  expect(await ticked.count()).toBe(0)
  release()
  await expect.poll(() => ticked.innerText()).toContain(here)
})

/** The phone finds itself elsewhere, but the errand stays at the door that was typed. */
async function expectDoorToStay() {
  await passes(5)
  await app.confirm(`您现在在「鼓楼客栈」，地址仍是「${here}」「3幢2单元501」`, '不用改')
  expect(await panel('收货地址')).toContain(here)
  expect(await app.field('详细地址').inputValue()).toBe('3幢2单元501')
}

it('takes an errand along to where the map has found the phone, until a door is typed', async () => {
  app = await openStarted(located, '/?operator=errands')
  await app.go(errandTab)
  await app.press('帮我取')
  await app.tap('代取物品')
  await expect.poll(() => panel('收货地址')).toContain(here)
  await app.settled()
  await app.page.context().setGeolocation(inn)
  // The phone moves while the app stays open. With no door typed, the address may follow without a
  // question.
  await app.later(180)
  await pick('取货地址', '灯市夜市')
  await expect.poll(() => panel('收货地址')).toContain('鼓楼客栈')

  await app.page.context().setGeolocation(station)
  await app.settled()
  await open('收货地址')
  await app.top('.address-panel .place').click()
  await app.press('回到我的位置')
  await app.page.locator('.picker [aria-pressed=true]').getByText(here).first().waitFor()
  await app.settled()
  await app.page.goBack()
  await expect.poll(() => panel('收货地址')).toContain(here)
  // The customer has asked for the phone's place on the map and seen it there, so no notice may
  // tell of it again.
  expect(await app.page.locator('.notice').allInnerTexts()).toEqual([])

  await app.field('详细地址').fill('3幢2单元501')
  await expectDoorToStay()
})

it('stays where the phone was found first, for whoever had typed a door by then', async () => {
  app = await openStarted(located, '/?operator=errands')
  const release = app.holdPosition()
  await app.go('/pages/rider/perfect-address?id=31&form_name=receive')
  await app.field('详细地址').fill('3幢2单元501')
  // The door is there before the place is. The place found now completes it, and from then on a
  // new position has to be asked about.
  release()
  await expect.poll(() => panel('收货地址')).toContain(here)
  await expectDoorToStay()
})

/** Completes both addresses of an errand, but for the door to which it goes. */
async function complete() {
  app = await openStarted(located, '/?operator=errands')
  await app.go('/pages/rider/perfect-address?id=31&form_name=receive')
  await expect.poll(() => panel('收货地址')).toContain(here)
  await pick('取货地址', '灯市夜市')
  await app.field('联系电话').fill('0571888')
  await open('收货地址')
  await app.field('请填写姓名').fill('云小澜')
  await app.settled()
}

// Staying keeps the door, moving empties it, because a door belongs to one place only.
it.each([
  ['不用改', here, '8楼803'],
  ['改到这里', '鼓楼客栈', ''],
])(
  'asks once where an errand goes whose door was typed before the phone was found again: %s',
  async (answer, place, door) => {
    await complete()
    // Holding the position lets the door be typed while the phone is still being looked for, which
    // is the moment under test.
    const release = app.holdPosition()
    await passes(120)
    await app.field('详细地址').fill('8楼803')
    release()
    await app.confirm(`您现在在「鼓楼客栈」，地址仍是「${here}」「8楼803」`, answer)
    expect(await panel('收货地址')).toContain(place)
    expect(await app.field('详细地址').inputValue()).toBe(door)
    await app.field('详细地址').fill('501')
    // The question counts as answered for this place of the phone, also after a reload, which
    // shows that the answer is stored.
    for (const comeBack of [() => passes(5), () => app.page.reload()]) {
      await comeBack()
      await app.noDialog()
      await expect.poll(() => panel('收货地址')).toContain(place)
    }
    await app.press('确定')
    await app.top('.errand-bar').waitFor()
    const text = expect.stringMatching(`\\(${place}\\)「501」$`)
    expect(await sent()).toMatchObject({ 'fields[address]': text })
  },
)

it('asks again before an errand goes to where the phone has gone on to since, and leads to its door', async () => {
  await complete()
  await app.field('详细地址').fill('8楼803')
  await open('取货地址')
  await passes(120)
  await app.sees('您现在在「鼓楼客栈」')
  // The phone moves on while the first question is still open. Saying yes to the inn must
  // therefore bring a second question, for the place where the phone really is.
  await passes(120, { longitude: 118.62, latitude: 29.06 })
  await app.confirm('您现在在「鼓楼客栈」', '改到这里')
  await app.confirm('您现在在「灯市公寓」', '改到这里')
  await expect.poll(() => panel('收货地址')).toContain('灯市公寓')
  // Nothing is clicked before the typing, so the text arrives only if the app has opened the panel
  // and put the cursor into the door.
  await app.page.keyboard.type('501')
  expect(await app.field('详细地址').inputValue()).toBe('501')
})

it('waits for the phone before it goes on, and goes on with nothing that wasn’t shown', async () => {
  await complete()
  // Presses 确定 while the position is still awaited, and lets it come only once 加载中 is on the
  // screen.
  const goOn = async (minutes: number, place?: typeof inn) => {
    const release = app.holdPosition()
    await passes(minutes, place)
    await app.press('确定')
    await app.sees('加载中')
    release()
  }
  await goOn(120)
  // Without a door the address moves to the inn, but the app stays on this page: the customer
  // hasn't seen the new place yet.
  await app.sees('您的位置有变化，请确认')
  expect(await panel('收货地址')).toContain('鼓楼客栈')
  await app.field('详细地址').fill('8楼803')
  await goOn(120, station)
  await app.confirm(`您现在在「${here}」，地址仍是「鼓楼客栈」「8楼803」`, '不用改')
  const text = expect.stringMatching('\\(鼓楼客栈\\)「8楼803」$')
  // The phone is back at the station. The two positions differ by 0.019 degrees of longitude, some
  // 1.85 km, and 0.006 of latitude, some 0.67 km. That makes about 1.97 km, or 2.0 with one
  // decimal.
  expect(await sent(`收货地址「鼓楼客栈」距您现在的位置约2.`)).toMatchObject({
    'fields[address]': text,
  })
})

it('names how far an errand goes from a phone that was found only after 确定', async () => {
  await complete()
  const release = app.holdPosition()
  await passes(120, around)
  await app.press('确定')
  // The form and its price come although the position is still held, so the wait after 确定 has an
  // end.
  await total()
  release()
  // 0.003 degrees of longitude are about 290 metres here, hence a distance that begins with 0.
  const question = `收货地址「${here}」距您现在的位置约0.`
  const text = expect.stringContaining(here)
  expect(await sent(question)).toMatchObject({ 'fields[address]': text })
})

it('goes from a typed door to another place only where the customer has the phone looked for', async () => {
  await complete()
  await app.field('详细地址').fill('8楼803')
  await app.go(errandTab)
  await app.press('帮我取')
  // First the phone is found at the same place and the door stays. Then it is found at the inn,
  // and the door goes with the old place.
  for (const [place, shown] of [
    [station, `${here}「8楼803」`],
    [inn, '鼓楼客栈'],
  ] as const) {
    const release = app.holdPosition()
    await passes(60, place)
    // An hour away changes nothing by itself. Only the tap on 重新定位 that follows may move the
    // errand.
    expect(await lines()).toContain(`${here}「8楼803」`)
    await app.press('重新定位')
    await app.sees('正在获取位置')
    // The phone takes longer than the tab waits.
    await expect.poll(lines).toContain(here)
    release()
    await expect.poll(lines).toContain(shown)
    await app.settled()
  }
  expect(await lines()).not.toContain('8楼803')
})

it('tells of a new place of the phone, but not where the customer has just chosen another', async () => {
  app = await openStarted(located, '/?operator=errands')
  await app.go('/pages/rider/form?id=41')
  await app.sees(here)
  const lookAround = async () => {
    await app.settled()
    await app
      .top('.errand')
      .getByText(/驿站|客栈/)
      .click()
    await app.press('回到我的位置')
  }
  await app.page.context().setGeolocation(inn)
  await lookAround()
  await app.page.locator('.picker [aria-pressed=true]').getByText('鼓楼客栈').first().waitFor()
  await app.noDialog()
  await app.page.goBack()
  // The message waits until the customer is back at the form. On the map the ticked place has
  // already shown the change.
  await app.confirm('您的位置有变化，排队地点现在是「鼓楼客栈」')

  await app.page.context().setGeolocation(station)
  await lookAround()
  await app.choosePlace('灯市夜市')
  await app.top('.errand').getByText('灯市夜市').waitFor()
  // Here the customer has picked a place after the phone was found, so the new position no longer
  // concerns the errand.
  await app.noDialog()
})

it('leaves the customer alone who goes back before the map has come', async () => {
  app = await openStarted(located)
  // Holds back the script of the map, so the customer can leave while it is loading. When it
  // arrives it may open nothing on the page before.
  const release = await app.hold('/place-picker-*.js')
  await app.go('/pages/user/address/new-add')
  await app.tap('选择地址')
  await app.leaveAt('加载中')
  release()
  await app.settled()
  expect(await app.page.locator('.picker, .notice').count()).toBe(0)
})

it.each([
  ['a ride', () => ride().then(total)],
  ['a ride to nowhere yet', () => app.go('/pages/rider/form?id=61')],
])(
  'neither asks nor tells whoever has left %s while the phone was looked for',
  async (_, begin) => {
    app = await openScreen(rides, located)
    await expect.poll(lines).toContain(here)
    await begin()
    await app.sees('提交订单')
    await app.settled()
    // After three minutes the app looks for the phone again on submitting, and that look is what
    // the customer walks away from.
    await app.later(180)
    const release = app.holdPosition()
    await app.tap('提交订单')
    await app.leaveAt('计算中')
    release()
    await app.noDialog()
    expect(await app.page.locator('.notice').count()).toBe(0)
  },
)

// Both places read as 约0.: `around` is some 290 metres from the station and `corner` some 220.
it.each([
  [1, around],
  [2, around],
  [1, corner],
])('names how far a pin is that %i touches have put beside the phone', async (touches, place) => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  for (let touch = 0; touch < touches; touch++) {
    // Before the second touch the phone has already moved, so that touch happens with another
    // position than the first. The distance must still be told.
    if (touch) await passes(60, place)
    await app.settled()
    await dragMap(app, 20)
  }
  await app.settled()
  await ride()
  await passes(60, place)
  await sent(`出发地「${here}」距您现在的位置约0.`)
})

it('sends an order though its last question was open for long', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await ride()
  await total()
  // The position can't be found now, so the question rests on what was known before. Three minutes
  // of waiting on it must not keep the order from going out.
  await app.page.context().clearPermissions()
  await app.tap('提交订单')
  await app.settled()
  await app.later(180)
  await app.confirm('确定要提交订单吗')
  await expect.poll(() => errands(app.operator)).toHaveLength(1)
})

it('looks for the phone for a ride, though the customer has chosen an address on the home', async () => {
  // The empty store makes the app ask for the permission. An address chosen on the home must not
  // be taken as a reason to skip that.
  app = await openStarted({ ...located, stored: {} })
  await app.go('/pages/index/index')
  await app.go('/pagesCommon/select-address-list')
  await app.top('.part button').filter({ hasText: '6幢1802' }).first().click()
  await expect.poll(app.route).toBe('/pages/index/index')
  await app.go(rides)
  await app.confirm('是否允许APP获取定位', '继续')
  await expect.poll(lines).toContain(here)
})

it('keeps the pickup while a text tells only whom to call, and a saved one under a nudge', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await app.tap('要去哪儿')
  await open('出发地')
  // The text holds a name and a number but no address, so recognising it may fill in the person
  // and must leave the place alone.
  await app.top('textarea').fill('欧阳小雨 13812345678')
  await app.press('识别')
  await expect.poll(() => app.field('联系电话').inputValue()).toBe('13812345678')
  expect(await panel('出发地')).toContain(here)
  await app.top('.place').click()
  await app.choosePlace('灯市夜市')
  expect(await app.field('联系电话').inputValue()).toBe('13812345678')

  await app.go('/pages/rider/form?id=61')
  await app.top('.address-field').filter({ hasText: '出发地' }).getByText('常用').click()
  await app.tap('林国平')
  await expect.poll(() => field('出发地')).toContain('6幢1802')
  await app.go(rides)
  await expect.poll(lines).toContain('6幢1802')
  await app.settled()
  // A drag as short as this doesn't count as pointing elsewhere, so the saved address stays with
  // its room and number.
  await dragMap(app, 12)
  await app.settled()
  expect(await lines()).toMatch(/6幢1802.*\s+13800138026/)
})

it('saves another address for an errand that goes elsewhere, and keeps the former one', async () => {
  app = await openScreen('/pages/rider/form?id=21', located)
  const places = () => bookOf(app.operator, 20001).map(({ area }) => area)
  // map() makes a new array, so this remains the former state when the book grows.
  const before = places()
  await expect.poll(() => field('发货地址')).toContain('3幢2单元501')
  await app.top('.address-field').filter({ hasText: '发货地址' }).getByText('3幢2单元501').click()
  await app.top('.place').click()
  await app.choosePlace('灯市夜市')
  await app.field('门牌号').fill('3号铺')
  await app.tap('保存')
  await app.confirm('地点不一样了', '另存为新地址')
  await expect.poll(() => field('发货地址')).toContain('灯市夜市「3号铺」')
  // The new address comes last and the others are unchanged, so the saved one was not overwritten.
  expect(places()).toEqual([...before, expect.stringContaining('灯市夜市')])
})

it('asks whoever repeats a ride elsewhere whether it begins where the former one did', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await ride()
  await sent()
  await expect.poll(app.route).toBe('/pages/rider/order/index')
  await app.answerMessenger('立即支付')
  // The messenger's page lies over the app until it is gone, and would take the clicks that
  // follow.
  await app.page.locator('iframe').waitFor({ state: 'detached' })
  await passes(180, inn)
  await app.go(`/pages/rider/order/view?id=${errands(app.operator)[0].id}`)
  await app.top('.page').getByText('再来一单').click()
  await total()
  await app.tap('提交订单')
  // The repeated order brings the station's address along while the phone is at the inn. The name
  // is followed by the bracket that closes the address.
  await app.confirm(`${here})」距您现在的位置约2.`, '取消')
})

it('waits three seconds for a phone that never answers, and goes on', async () => {
  app = await openStarted(located)
  // Nobody keeps the function that releases the position, so it never arrives.
  app.holdPosition()
  await app.go(rides)
  await app.tap('要去哪儿')
  await app.sees('没有查到地图上的位置')
  await expect.poll(app.route).toContain('perfect-address')
})

it('corrects the phone number of a saved address, and leaves the rest of it', async () => {
  app = await openScreen('/pages/rider/form?id=61', located)
  // Changes the operator's own record before the address is picked, so that the app receives the
  // addition with it.
  Object.assign(bookOf(app.operator, 20001)[1], { addition_text: '东区7号楼' })
  for (const end of ['出发地', '目的地']) {
    await app.top('.address-field').filter({ hasText: end }).getByText('常用').click()
    await app.tap('林国平')
    await expect.poll(app.route).toContain('/pages/rider/form')
  }
  await app.go('/pages/rider/perfect-address?id=61')
  await app.field('联系电话').fill('0571888')
  await pick('目的地', '灯市夜市')
  await app.press('确定')
  // Room and addition must survive the new number, and only the destination is replaced.
  expect(await sent()).toMatchObject({
    'fields[ride_address]': expect.stringMatching('「6幢1802」\t东区7号楼$'),
    'fields[ride_phone]': '0571888',
    'fields[address]': expect.stringMatching('\\(灯市夜市\\)$'),
  })
})

// `road` is where the errand is opened again at the end, and `blank` what an emptied form shows
// there.
it.each([
  [
    'a ride',
    '/pages/rider/form?id=61',
    '要去哪儿',
    async () => {
      app = await openScreen(rides, located)
      await expect.poll(lines).toContain(here)
      await ride()
    },
  ],
  [
    'an errand to a door',
    '/pages/rider/perfect-address?id=31',
    '点击搜索取货地址 (必填)',
    async () => {
      await complete()
      await app.field('详细地址').fill('8楼803')
      await app.press('确定')
    },
  ],
])(
  'knows %s again whose reply was lost, also from its addresses',
  async (_, road, blank, begin) => {
    await begin()
    await app.loseReply('/run/create')
    // The operator does receive the order, only the reply is lost. That is why sent() succeeds
    // although the app can't tell.
    await sent()
    await app.answer('取消')
    await app.confirm('订单可能已经提交', '知道了')
    // Going back and forward builds the form again from the addresses. The warning has to survive
    // this, or the customer would order twice.
    await app.page.goBack()
    await app.press('确定')
    await total()
    await app.tap('提交订单')
    await app.confirm('上一笔订单可能已提交', '已经成功')
    await expect.poll(app.route).toBe('/pages/rider/order/index')
    await app.go(road)
    await app.sees(blank)
  },
)

it('fills in nothing for a customer without addresses whose form opens at once', async () => {
  app = await openStarted(located)
  // Empties the operator's array in place, before the tab is opened and reads it.
  bookOf(app.operator, 20001).length = 0
  await app.go(errandTab)
  await expect.poll(lines).toContain('请选择收货地址')
  await app.settled()
  await dragMap(app)
  await app.tap('代买商品')
  await expect.poll(() => field('收货地址')).toContain('请选择收货地址')
  await app.settled()
  // Looks once more after everything has settled, because a late reply or the pin could still fill
  // the line.
  expect(await field('收货地址')).toContain('请选择收货地址')
})

it('knows the address book once the customer has signed in from the tab', async () => {
  app = await openStarted({ ...located, signedIn: false })
  await app.go(errandTab)
  await expect.poll(lines).toContain('请选择收货地址')
  await app.tap('代买商品')
  await app.answer('登录')
  await app.logIn()
  await expect.poll(app.route).toBe(errandTab)
  await expect.poll(lines).toContain('3幢2单元501')
})

it('fills in the usual address also if that comes while the customer looks elsewhere', async () => {
  app = await openStarted(located)
  // The reply with the addresses comes only while another page lies over the form, which must take
  // it in all the same.
  const release = await app.hold('/address/all')
  await app.go('/pages/rider/form?id=21')
  await app.sees('物品描述')
  await app.go('/pages/user/set')
  release()
  await app.settled()
  await app.page.goBack()
  await expect.poll(() => field('发货地址')).toContain('3幢2单元501')
})

it.each([
  ['the address', '林小满', '3幢2单元501'],
  ['no address', '请选择发货地址', '请选择发货地址'],
])(
  'goes on with %s that a form has shown, whichever is the default one by then',
  async (_, sender, line) => {
    app = await openStarted(located)
    if (sender !== '林小满')
      for (const address of bookOf(app.operator, 20001)) address.is_default = '0'
    await app.go('/pages/rider/form?id=21')
    await expect.poll(() => field('发货地址')).toContain(sender)
    await app.settled()
    await app.top('[aria-label=常用收货地址]').click()
    const card = app.top('article').filter({ hasText: '林国平' })
    // Another address becomes the default while the form is open. The sender already shown must
    // not switch to it.
    await card.getByText('默认').last().click()
    await app.settled()
    await card.click()
    await expect.poll(() => field('收货地址')).toContain('林国平')
    // The first pass does nothing, so the same checks run before and after a reload.
    for (const pass of [() => {}, () => app.page.reload()]) {
      await pass()
      await app.settled()
      expect(await field('发货地址')).toContain(sender)
    }
    await app.go(errandTab)
    await app.press('帮我送')
    await expect.poll(lines).toContain(line)
  },
)

it('opens the editor with what the form shows, also if that was never saved', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await ride()
  await app.top('.address-field').getByText(here).click()
  await expect.poll(app.route).toContain('new-add')
  await app.sees(here)
  // This number was never typed here, so the editor takes the unsaved address as the form shows
  // it.
  expect(await app.field('联系电话').inputValue()).toBe('13800002024')
})

it('leaves the customer where the takeaway shows them, however long they were away', async () => {
  app = await openScreen(errandTab, located)
  await expect.poll(() => app.stored('userLocation')).toMatch(/^118.63/)
  await app.tap('外卖')
  await app.settled()
  const place = await app.stored('userLocation')
  // Without the permission no new position can come in the six hours. The stored place must be
  // kept and not cleared.
  await app.page.context().clearPermissions()
  await passes(360)
  await app.settled()
  expect(await app.stored('userLocation')).toBe(place)
})

it('leaves the pin to a finger that still rests on the map as the phone is found', async () => {
  app = await openStarted(located)
  const release = app.holdPosition()
  await app.go(rides)
  await app.top('#rider-map').waitFor()
  await app.settled()
  const { mouse } = app.page
  await mouse.move(200, 160)
  await mouse.down()
  await mouse.move(80, 160, { steps: 5 })
  release()
  // The stored position proves that the phone has been found while the finger is down. Only then
  // does it mean something that the pin stays.
  await expect.poll(() => app.stored('userLocation')).toMatch(/^118.63/)
  // Gives the map time to jump to the phone, if it were to do so, before the finger is lifted.
  await app.linger(300)
  await mouse.up()
  await expect.poll(lines).toMatch(/名邸|花园/)
})
