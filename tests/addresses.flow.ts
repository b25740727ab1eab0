/*
 * Runs the address screens against the demo operator: pasting, saving, editing, deleting and
 * marking a default, then how an address reaches the checkout or a campus delivery. Replies are
 * held, lost or forced at chosen moments, and the flows check what the screen shows, what is
 * stored or what the operator was asked. The address book's flows share `app`, opened afresh
 * before each of them. The campus flows assign it themselves, and the checkout flows work on a
 * `customer` of their own.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { bookOf, type Address } from '../demo/addresses/records'
import { openHome, openStarted, type App } from './app'
import { customer } from './ordering'

let app: App

/**
 * Matches by any text inside the card, on covered screens too, so the text must occur in no other
 * card.
 */
const card = (text: string) => app.page.locator('article', { hasText: text })

describe('an address book', () => {
  beforeEach(async () => {
    app = await openStarted({ signedIn: true })
  })

  it('takes an address from a pasted text, and shows it at once', async () => {
    await app.control({
      force: { path: '/address/addition', reply: { status: 0, msg: '' }, times: 2 },
    })
    await app.go('/pages/user/address/new-address?from=userIndex')
    await app.tap('未设置，点击设置')
    await app.tap('保存')
    await app.sees('请选择地址')

    // The browser still asks for the customer's position.
    await app.page.evaluate(() => (navigator.geolocation.getCurrentPosition = () => {}))
    const paste = app.page.locator('textarea')
    // The quotes around 302 must not survive: the saved card reads 「6栋302」.
    await paste.fill("收货人：欧阳小雨 138-1234-5678 云澜大学北门宿舍 6栋'302'")
    await app.tap('识别')
    await app.tap('江南省云澜市书院区松风路633号')
    expect(await app.field('联系人').inputValue()).toBe('欧阳小雨')
    expect(await app.field('地址别名').isDisabled()).toBe(true)

    await app.field('联系电话').fill('138123')
    await app.tap('保存')
    await app.sees('请输入正确的联系电话')
    await app.field('联系电话').fill(' 13812345678 ')
    // Two quick taps must send one request. The exact list below fails on a second one, and it
    // also shows that the spaces around the phone number were cut off.
    await app.page.getByRole('button', { name: '保存' }).dblclick()
    await expect.poll(app.route).toBe('/pages/user/address/new-address?from=userIndex')
    await app.sees('云澜大学北门宿舍「6栋302」')
    expect(await app.asked('/address/save')).toEqual([
      expect.objectContaining({
        kind: '1',
        remarks: '公司',
        phone: '13812345678',
        addition_label: '',
      }),
    ])

    // The mark moves with the reply, though the list can't be read again.
    await app.control({ force: { path: '/address/list', http: 500, times: 9 } })
    await card('公司').getByText('默认地址').click()
    await card('公司').getByText('默认', { exact: true }).waitFor()
    expect(await card('爸妈家').getByText('默认', { exact: true }).count()).toBe(0)
    await app.control({ forget: true })

    await card('爸妈家').getByText('删除').click()
    await app.confirm('确定要把该地址删除？')
    await card('爸妈家').waitFor({ state: 'detached' })
  })

  it('shows what was saved, and what was made the default, after the customer had left', async () => {
    await app.go('/pages/user/address/new-address?from=userIndex')
    await app.tap('新增地址')
    await app.pasteAddress()
    await app.tap('保存')
    const added = card('欧阳小雨')
    // Nobody has searched for it yet.
    await app.page.getByPlaceholder('搜索姓名').fill('公司')
    await added.getByText('编辑').click()
    await app.field('门牌号').fill('7栋')
    // The operator has already saved when the reply is held. The customer goes back before
    // `save()` lets it through, so the list must take in a change whose form is no longer open.
    const save = await app.hold('/address/save')
    await app.tap('保存')
    await app.sees('保存中...')
    await app.page.goBack()
    save()
    await added.getByText('7栋').waitFor()

    const release = await app.hold('/address/setDefault')
    await added.getByText('默认地址').click()
    await added.getByText('编辑').click()
    await expect.poll(app.route).toContain('/pages/user/address/new-add?')
    await app.page.goBack()
    await added.waitFor()
    // Released only once the list is on top again. `settled` comes before the count, which reads
    // the page once and doesn't wait.
    release()
    await app.settled()
    expect(await added.getByText('默认', { exact: true }).count()).toBe(1)
  })

  // `pass` is what happens between the two attempts: nothing, or a reload that makes the page
  // forget what it held in memory.
  it.each([
    ['at once', () => {}],
    ['after a reload', () => app.page.reload()],
  ])('sets a fixed entry once, though it is saved again %s after a lost reply', async (_, pass) => {
    await app.go('/pages/user/address/new-add?type=edit&kind=1')
    await app.pasteAddress()
    // The request still reaches the operator, so the entry exists although the app is told of a
    // failure. The second save then meets it, and the count of one at the end shows that no twin
    // was made.
    await app.loseReply('/address/save')
    await app.tap('保存')
    await app.confirm('请求错误啦', '取消')
    await pass()
    await app.settled()
    await app.field('门牌号').fill('7栋')
    await app.tap('保存')
    await app.sees('保存成功')
    await app.go('/pages/user/address/new-address?from=userIndex')
    await card('公司').getByText('7栋').waitFor()
    expect(await card('公司').count()).toBe(1)
  })

  it('can be left while a text is read, and takes one without a phone number', async () => {
    const read = async () => {
      // The form left earlier may still be in the page, hence the last visible text field.
      await app.page.locator('textarea').locator('visible=true').last().fill('云澜大学北门宿舍')
      await app.tap('识别')
    }
    await app.go('/pages/user/address/new-address')
    await app.tap('新增地址')
    // Started before the reading and awaited after it: the watcher must already be looking when
    // the text comes up, as it may vanish quickly.
    const leaving = app.leaveAt('识别中...')
    await read()
    await leaving
    await expect.poll(app.route).toBe('/pages/user/address/new-address')
    await app.page.getByText('识别中...').waitFor({ state: 'hidden', timeout: 10_000 })

    const place = { name: '学府大道1号', address: '学府大道', location: '118.6,29.1' }
    // Neither a name nor a phone is found, so the form stays without them and saving stops at the
    // name.
    const data = { info: { name: null, phone: null, address: '学府大道' }, list: [place] }
    await app.control({ force: { path: '/customer2/aiAddress', reply: { status: 1, data } } })
    await app.tap('新增地址')
    await read()
    await app.tap('学府大道1号')
    // The form that was left has asked nothing.
    expect(await app.asked('/customer2/aiAddress')).toHaveLength(1)
    await app.tap('保存')
    await app.sees('联系人不能为空')
  })
})

it('a saved address becomes the place where the customer is, and where their orders begin', async () => {
  const me = await customer()
  const receiver = () => me.shown('.screen.top .address-card')
  // Choosing a place leads back to the home, and waiting for that route keeps the next step from
  // starting on the old screen.
  const stayAt = async (place: string) => {
    await me.go('/pagesCommon/select-address-list')
    await me.top('.part button').filter({ hasText: place }).first().click()
    await expect.poll(me.route).toBe('/pages/index/index')
  }
  await me.go('/pages/index/index')
  await stayAt('6幢1802')
  expect(await me.stored('isMyAddress')).toBe(true)
  // Two decimal numbers with a comma between, as in `118.6,29.1`.
  expect(await me.stored('userLocation')).toMatch(/^\d+\.\d+,\d+\.\d+$/)
  await me.fillCart()
  await me.toCheckout()
  await receiver().toContain('林国平')
  await me.page.reload()
  await me.priced()
  await receiver().toContain('林国平')

  // Elsewhere, they begin with the default address.
  await me.page.goBack()
  await me.page.goBack()
  await stayAt('米市口')
  // Nothing has been ordered since the first filling, so no further goods are named here.
  await me.fillCart([])
  await me.toCheckout()
  await receiver().toContain('林小满')

  // What is chosen for the order itself counts more.
  await me.top('.address-card').click()
  await me.top('article').filter({ hasText: '林小满' }).first().click()
  await me.priced()
  await me.page.goBack()
  await me.page.goBack()
  await stayAt('6幢1802')
  await me.fillCart([])
  await me.toCheckout()
  await receiver().toContain('林小满')
})

// `set` changes the operator's own book in place before the cart is filled. `pass` runs while the
// new address form is open; in the second row it reloads the page there, and the order must still
// get the address.
it.each<[string, (book: Address[]) => unknown, (app: App) => unknown]>([
  ['a new customer’s order', book => book.splice(0), () => {}],
  ['an order without a default', book => (book[0].is_default = '0'), app => app.page.reload()],
])(
  '%s goes to the address that is added for it, and so does the next one',
  async (_, set, pass) => {
    const me = await customer()
    const receiver = () => me.shown('.screen.top .address-card')
    set(bookOf(me.operator, 20001))
    await me.fillCart()
    await me.top('.cart-bar .go').click()
    await me.payButton().click()
    // Paying without an address puts the focus on the address card. The selector waits for that,
    // so the tap also proves it.
    await me.top('.address-card:focus').click()
    await me.tap('新增地址')
    await me.field('联系人').waitFor()
    await pass(me)
    await me.pasteAddress()
    await me.tap('保存')
    await me.top('article').filter({ hasText: '欧阳小雨' }).waitFor()
    // The new address is not tapped in the list: going back must be enough for the order to have
    // it.
    await me.page.goBack()
    await receiver().toContain('欧阳小雨')
    await me.priced()
    await me.submit()
    await me.confirmPayment()

    await me.fillCart()
    await me.toCheckout()
    await receiver().toContain('欧阳小雨')
  },
)

it('a new address that is known to have arrived can be chosen for its order', async () => {
  const me = await customer()
  await me.fillCart()
  await me.toCheckout()
  await me.top('.address-card').click()
  await me.tap('新增地址')
  await me.pasteAddress()
  await me.loseReply('/address/save')
  await me.tap('保存')
  await me.confirm('请求错误啦', '取消')
  // After a lost reply the app can't know whether the address was added, so saving again asks
  // first. Saying that it was leads to the list, where the address stands.
  await me.tap('保存')
  await me.confirm('上一次新增可能已成功', '已经成功')
  await me.top('article').filter({ hasText: '欧阳小雨' }).click()
  await me.shown('.screen.top .address-card').toContain('欧阳小雨')
})

it('a campus delivers to its own points only, each with a contact that is kept', async () => {
  app = await openHome({ signedIn: true })
  // The operator is still being told of the present zone.
  await app.settled()
  await app.control({ set: { 'users.20001.zone_id': 102 } })
  // The zone's record comes only after the list has opened.
  await app.page.route('**/user/getZoneInfo', async request => {
    await app.sees('选择配送地址')
    await request.continue()
  })
  // A reload would go on with the same visit. This one starts anew, so the app asks for the zone
  // again.
  await app.revisit()
  await app.sees('云澜大学城')
  await app.tap('南区宿舍')
  await app.tap('5栋外卖柜')
  await app.tap('确定')
  await expect.poll(app.route).toBe('/pages/index/index')

  // Seconds, not milliseconds: 1781103600. The written offset gives the same moment in whatever
  // time zone the test runs.
  const atNight = Date.parse('2026-06-10T23:00:00+08:00') / 1000
  const points = `/pages/user/address/pre-address?from=deliveryOrder&shop_id=1005&time=${atNight}`
  await app.go(points)
  await app.sees('该地址不支持当前店铺配送')
  await app.sees('该地址不在生效时间范围内')
  await app.tap('北区宿舍')
  await app.tap('2栋楼下')
  await app.tap('确定')
  await app.field('联系人').fill('林小满')
  await app.field('详细地址').fill('204')
  // Ten digits, one short of a mobile number, so saving must be refused.
  await app.field('联系电话').fill('1380013800')
  await app.tap('保存')
  await app.sees('联系电话有误')
  await app.field('联系电话').fill('13800138000')
  await app.tap('保存')
  await expect.poll(app.route).toBe('/pages/index/index')
  // The chosen point is kept by zone, here under 102.
  expect((await app.stored('wmCurUsedAddressInfo'))[102]).toMatchObject({
    indexPageAddressName: '北区宿舍-2栋楼下',
  })

  await app.go(points)
  await app.tap('北区宿舍')
  await app.sees('林小满（保密） 13800138000')
})

it('shows the fees of points for takeaways and errands only', async () => {
  app = await openHome({ signedIn: true })
  // The operator is still being told of the present zone.
  await app.settled()
  await app.control({ set: { 'users.20001.zone_id': 102 } })
  await app.revisit()
  await app.sees('北区宿舍')
  for (const [from, hasFees] of Object.entries({ deliveryOrder: true, run: true, other: false })) {
    await app.go(`/pages/user/address/pre-address?from=${from}`)
    await app.top('.change').first().waitFor()
    // `.change` has been waited for, so the points are drawn before the text is read. `from` names
    // the case if the check fails.
    expect((await app.top('.page').last().innerText()).includes('¥'), from).toBe(hasFees)
    await app.page.goBack()
    // The locator covers the whole page, so the old screen is gone before the next round looks for
    // its own points.
    await app.page.locator('.change').first().waitFor({ state: 'detached' })
  }
})
