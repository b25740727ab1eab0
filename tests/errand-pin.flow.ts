/*
 * Follows the pin on the map into the errands that begin from it, and checks when it decides an
 * address and when the phone's position, a picked place or a saved address does. The tests share
 * `app` and mostly start from `located`, a signed-in phone with a known position. `point` moves
 * the pin, `pick` chooses a place by name, and `sent` submits and returns what the server
 * received. Position, clock and address book are changed on the way to show what may outlast a
 * step back, a reload or a day.
 */
import { expect, it } from 'vitest'
import { bookOf } from '../demo/addresses/records'
import { errands } from '../demo/errands/records'
import { openScreen, openStarted, type App, type Visit } from './app'
import { shiftDate } from './clock'
import { dragMap } from './errands'

let app: App

const [rides, errandTab] = ['/pages/tabbar/drive-index', '/pages/tabbar/rider-index']
/** Where the phone is, and where a drag takes the pin. */
const [here, there] = ['桂子街快递驿站', '书院名邸']
/**
 * The position, the browser's permission and the stored consent belong together: the phone is
 * found at `here` if all three are given.
 */
const located: Visit = {
  signedIn: true,
  geolocation: { longitude: 118.63, latitude: 29.05 },
  permissions: ['geolocation'],
  stored: { appGetLocation: true },
  control: { set: { 'offers.normal': [] } },
}

const lines = () => app.top('.address-lines').innerText()
const panel = (label: string) => app.top('.address-panel').filter({ hasText: label }).innerText()
const field = (label: string) => app.top('.address-field').filter({ hasText: label }).innerText()

const open = (label: string) => app.top('.head').filter({ hasText: label }).click()

/**
 * Leaves the panel open with the new place in it; the caller confirms it or goes back.
 */
async function pick(label: string, name: string) {
  await open(label)
  await app.top('.place').click()
  await app.choosePlace(name)
}

/** Moves the pin, and waits until the tab names the place. */
async function point() {
  // Waits for the map to come to rest, so that the drag is the last thing to move the pin.
  await app.settled()
  await dragMap(app)
  await expect.poll(lines).toMatch(/名邸|花园/)
  // The dot doesn't cross a line break, so this is one line up to the name, without what follows
  // it. The poll has just matched, hence the `!`.
  return /.+(名邸|花园)/.exec(await lines())![0]
}

async function sent() {
  // A total marked `old` belongs to an earlier state of the form, so the order waits for a current
  // one.
  await app.top('.errand-bar .total:not(.old)').waitFor()
  await app.tap('提交订单')
  await app.confirm('确定要提交订单吗')
  // Expects exactly one errand in all, so this works once per test. It asks the server and not the
  // page, and therefore also passes when the reply is lost.
  await expect.poll(() => errands(app.operator)).toHaveLength(1)
  return errands(app.operator)[0].sent
}

it.each([
  ['a driver', ['打车', '要去哪儿'], ['上车点', '目的地']],
  ['what is bought', ['帮买药'], ['收货地址', '购买地址']],
])('brings %s to the pin, though the phone is found later', async (_, taps, [own, other]) => {
  // It looks for the phone at every start.
  const set = { ...located.control!.set, 'settings.open_run_default_fetch_address': 0 }
  // The spread replaces `control` as a whole, which is why `set` repeats the entries of `located`.
  app = await openStarted({ ...located, control: { set } }, '/?operator=located')
  // Holds the position back before the map opens, so that the phone is found after the customer
  // has moved the pin.
  const release = app.holdPosition()
  await app.go(errandTab)
  await app.sees('帮买药')
  const place = await point()
  for (const tap of taps) await app.tap(tap)
  await expect.poll(() => panel(own)).toContain(place)
  release()
  await app.settled()
  // The place has to survive both the late position and a reload.
  await app.page.reload()
  await expect.poll(() => panel(own)).toContain(place)

  await pick(other, '灯市夜市')
  await app.field('联系电话').fill('0571888')
  await open(own)
  await app.field('请填写姓名').fill('云小澜')
  await app.press('确定')
  await expect.poll(() => field(own)).toContain(place)
  await app.page.goBack()
  await expect.poll(() => panel(own)).toContain(place)
})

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
  // Leaves the address unconfirmed, with a door and a phone number typed in.
  await app.page.goBack()
  await point()
  await begin()
  expect(await panel('出发地')).toContain(there)
  // The door belongs to the place the pin has left and must go, while the phone number belongs to
  // the person and stays.
  expect(await app.field('详细地址').inputValue()).toBe('')
  expect(await app.field('联系电话').inputValue()).toBe('13900139000')

  // The pin still stands where it was before this.
  await app.top('.place').click()
  await app.choosePlace('灯市夜市')
  await app.page.goBack()
  await begin()
  expect(await panel('出发地')).toContain('灯市夜市')
  await app.page.goBack()
  // Finding the phone anew is a choice as well, and the latest one: it replaces 灯市夜市.
  await app.press('重新定位')
  await expect.poll(lines).toContain(here)
  await begin()
  expect(await panel('出发地')).toContain(here)

  await pick('目的地', '灯市夜市')
  await app.press('确定')
  // The address has to end with the place in brackets, here (桂子街快递驿站).
  expect(await sent()).toMatchObject({
    'fields[ride_address]': expect.stringMatching(`\\(${here}\\)$`),
    'fields[ride_phone]': '13900139000',
  })
})

it('takes the pin to the errand whose button leaves the map, and to no other', async () => {
  app = await openScreen(errandTab, located)
  await expect.poll(lines).toContain(here)
  const place = await point()
  const code = 'type=runPerfectAddress&id=31&shop_name=文庙桂花糕&coordinate=118.6166,29.0503'
  await app.go('/pages/rider/perfect-address?' + code)
  // This screen was opened by a link and not by a button of the map, so it shows the phone's place
  // and not the pin's.
  await expect.poll(() => panel('收货地址')).toContain(here)
  await app.page.goBack()

  // Its form opens at once, with the contact of the usual address.
  await app.press('帮我送')
  await app.tap('代送物品')
  await expect.poll(() => field('发货地址')).toContain(place)
  // The place comes from the pin, and the name from the usual address.
  expect(await field('发货地址')).toContain('林小满')
  // Opened by its address, the form takes the usual one whole.
  await app.go('/pages/rider/form?id=11')
  await expect.poll(() => field('收货地址')).toContain('3幢2单元501')
})

it.each([
  ['a phone that finds itself at once', 'drive', '鼓楼客栈'],
  ['a phone that is found late', 'hand', '鼓楼客栈'],
  ['a phone that finds nothing', 'drive', '澜江金融中心'],
])('begins nowhere that %s was a day before', async (_, mode, place) => {
  app = await openScreen(rides, located)
  await app.page.goto(`${app.url}/?operator=${mode}#${rides}`)
  await expect.poll(lines).toContain(here)
  // Rows one and three move the pin first, so that there is an old choice which must be gone a day
  // later.
  if (mode === 'drive') await point()
  await app.settled()
  const release = mode === 'hand' ? app.holdPosition() : undefined
  await app.page.context().setGeolocation({ longitude: 118.611, latitude: 29.044 })
  // Without the permission no position can be found, and the ride has to begin at 澜江金融中心 instead
  // of yesterday's place.
  if (place === '澜江金融中心') await app.page.context().clearPermissions()
  // The server's clock counts seconds and the page's milliseconds: 72,000 here and 72,000,000
  // below. Both have to move by the same 20 hours.
  await app.control({ clock: 20 * 3600 })
  await app.lookAway(() => app.page.evaluate(shiftDate, 20 * 3_600_000))
  await app.tap('要去哪儿')
  if (release) {
    // Lets the ride screen stand without a position for a while, so that the phone is really found
    // late.
    await app.linger(2000)
    release()
  }
  await expect.poll(() => panel('出发地')).toContain(place)
  // The map has slid there by itself, which is nobody's choice.
  expect(await app.stored('errandDrafts')).toBe('')
})

it('corrects the phone number of a saved address, and leaves the rest of it', async () => {
  app = await openScreen('/pages/rider/form?id=61', located)
  // This is the entry of 林国平. The added text must still be in the order, though only the phone
  // number is edited.
  Object.assign(bookOf(app.operator, 20001)[1], { addition_text: '东区7号楼' })
  // Both ends get the same saved address, so a change to one that leaked into the other would show
  // in the order.
  for (const end of ['出发地', '目的地']) {
    await app.top('.address-field').filter({ hasText: end }).getByText('常用').click()
    await app.tap('林国平')
    await expect.poll(app.route).toContain('/pages/rider/form')
  }
  await app.go('/pages/rider/perfect-address?id=61')
  await app.field('联系电话').fill('0571888')
  await pick('目的地', '灯市夜市')
  await app.press('确定')
  // The `\t` is a real tab between the door and the added text, and the `$` rules out anything
  // after them.
  expect(await sent()).toMatchObject({
    'fields[ride_address]': expect.stringMatching('「6幢1802」\t东区7号楼$'),
    'fields[ride_phone]': '0571888',
    'fields[address]': expect.stringMatching('\\(灯市夜市\\)$'),
  })
})

it('knows a ride again whose reply was lost, though its addresses were confirmed once more', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await app.tap('要去哪儿')
  await pick('目的地', '灯市夜市')
  await app.press('确定')
  // Set before `sent`, which passes all the same because the errand is on the server.
  await app.loseReply('/run/create')
  await sent()
  await app.answer('取消')
  await app.confirm('订单可能已经提交', '知道了')
  await app.page.goBack()
  // Confirms the same addresses once more. That must not make it a new ride, so the question about
  // the last order has to come.
  await app.press('确定')
  await app.top('.errand-bar .total:not(.old)').waitFor()
  await app.tap('提交订单')
  await app.confirm('上一笔订单可能已提交', '已经成功')
  await expect.poll(app.route).toBe('/pages/rider/order/index')
  await app.go('/pages/rider/form?id=61')
  // Once the ride is known to have succeeded, its addresses are cleared and the form asks for the
  // start again.
  await app.sees('你在哪儿')
})

it('sends a runner to the pin of a customer without saved addresses with their own phone number', async () => {
  app = await openStarted(located)
  // Empties the book before the screen opens, so that the contact can't come from a saved address.
  bookOf(app.operator, 20001).length = 0
  await app.go(errandTab)
  await expect.poll(lines).toContain(here)
  await point()
  await app.tap('代买商品')
  await expect.poll(() => field('收货地址')).toContain('13800002024')
})

it('begins the next ride where the phone is by then, though the first one was left by a reload', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  await point()
  await app.tap('要去哪儿')
  await pick('目的地', '灯市夜市')
  await app.press('确定')
  await sent()
  await expect.poll(app.route).toBe('/pages/rider/order/index')
  // Drops what the page held in memory after the order, so the old pin could now come back from
  // storage alone.
  await app.page.reload()
  await app.sees('跑腿订单')
  await app.page.context().setGeolocation({ longitude: 118.611, latitude: 29.044 })
  await app.go(rides)
  await expect.poll(lines).toContain('鼓楼客栈')
  await app.tap('要去哪儿')
  await expect.poll(() => panel('出发地')).toContain('鼓楼客栈')
})

it('forgets a pin that was only looked at once its map is gone, unlike a place that was picked', async () => {
  app = await openScreen(rides, located)
  await expect.poll(lines).toContain(here)
  const look = async () => {
    await app.tap('要去哪儿')
    // Both panels have to be there and settled before the text is read, or a place that is filled
    // in late would be missed.
    await expect.poll(() => app.top('.head').count()).toBe(2)
    await app.settled()
    return panel('出发地')
  }
  await point()
  expect(await look()).toContain(there)
  await app.page.reload()
  // The ride is still open at this reload, so its place stays. It is forgotten below, when the
  // ride is begun again from a new map.
  await expect.poll(() => panel('出发地')).toContain(there)
  await app.page.goBack()
  await expect.poll(lines).toContain(here)
  expect(await look()).toContain(here)
  await pick('出发地', '灯市夜市')
  await app.page.reload()
  await app.sees('灯市夜市')
  await app.page.goBack()
  await expect.poll(lines).toContain(here)
  // Reload and step back are the same as before, but this place was picked by name and so remains.
  expect(await look()).toContain('灯市夜市')
})

it('leaves nothing of a pin that was only looked at, where the form opens at once', async () => {
  app = await openScreen(errandTab, located)
  await expect.poll(lines).toContain(here)
  await point()
  await app.tap('代买商品')
  await expect.poll(() => field('收货地址')).toContain('林小满')
  // Swaps the default: 1 becomes 0 and 0 becomes 1, so 林国平 takes over from 林小满.
  for (const address of bookOf(app.operator, 20001))
    address.is_default = String(1 - Number(address.is_default))
  await app.page.reload()
  // The open form keeps the address it had, although the default has changed.
  await expect.poll(() => field('收货地址')).toContain('林小满')
  await app.page.goBack()
  await expect.poll(lines).toContain(here)
  await app.tap('代买商品')
  // Opened from the map again, the form takes the new default: neither the old pin nor the old
  // contact may be left in it.
  await expect.poll(() => field('收货地址')).toMatch(/6幢1802.*\s+林国平/)
})

it('leaves the pin to a finger that still rests on the map as the phone is found', async () => {
  app = await openStarted(located)
  const release = app.holdPosition()
  await app.go(rides)
  await app.top('#rider-map').waitFor()
  await app.settled()
  const { mouse } = app.page
  // The button stays down until after the position has come, as if a finger were resting on the
  // map.
  await mouse.move(200, 160)
  await mouse.down()
  await mouse.move(80, 160, { steps: 5 })
  release()
  // The stored position proves that the phone has been found while the button is still down.
  await expect.poll(() => app.stored('userLocation')).toMatch(/^118.63/)
  // Gives the map time to slide to the phone, which it must not do, before the button is let go.
  await app.linger(300)
  await mouse.up()
  await expect.poll(lines).toMatch(/名邸|花园/)
})
