/*
 * Checks what the checkout prices and orders for each way of getting the goods, and which address,
 * phone or table goes with it. In the requests `kind` is 0 for a delivery, 1 for fetching and 2
 * for a parcel; `fetch_type` tells taking away, 1, from eating in, 0. The tests open a checkout
 * into `app`, switch ways or addresses, and compare the shown total with the last priced request
 * or the order. The second group opens a shop outside the customer's zone and follows which zone
 * the server is told, and when it is told the old one again.
 */
import { describe, expect, it } from 'vitest'
import { shops } from '../../demo/shops/catalogue'
import { campusPoints } from '../../demo/zones/campus-points'
import { presetLists } from '../../demo/zones/preset-lists'
import {
  atTable,
  fruit,
  noodles,
  NOODLES,
  openCheckout,
  PRICE,
  type Cart,
  type Checkout,
} from './steps'

/**
 * Shared by both groups and replaced by each test when it opens its checkout. `zones` reads it on
 * being called, so it sees the current one.
 */
let app: Checkout

describe('ways', () => {
  it('prices each way of a shop that has all three, and ships', async () => {
    app = await openCheckout(fruit)
    await app.total().toBe('¥35.00')
    await app.shown('.delivery-fees').toContain('已减¥2配送费')

    await app.tab('到店自取')
    // Fetching needs no recipient: name and address are sent empty, and only the phone number
    // stays.
    await app.pricedWith({
      kind: '1',
      fetch_type: '1',
      name: '',
      address: '',
      phone: '13800138000',
    })
    await app.page.locator('.fetch-card .marker').getByText('店铺位置').waitFor()
    await app.shown('.order-bill').not.toContain('配送费')

    await app.tab('物流配送')
    await app.total().toBe('¥43.00')
    // A parcel costs the goods at ¥35.00 plus ¥8, which makes the ¥43.00 above. Nothing of the
    // delivery fee or its reduction may remain.
    await app.shown('.subtotal').toContain('小计¥35.00')
    await app.shown('.delivery-fees').toBe('快递费¥8')
    expect(await app.placed()).toMatchObject({ kind: '2', fetch_type: '', name: '林小满' })
  })

  it('tells on the map how far away the shop is, where it knows the place of the customer', async () => {
    app = await openCheckout(noodles)
    await app.total().toBe('¥27.00')
    const { coordinate } = shops(app.operator).find(({ id }) => id === NOODLES)!
    const [longitude, latitude] = coordinate.split(',').map(Number)
    // Puts the customer 0.01 degrees north of the shop on the same longitude. A degree of latitude
    // is about 111 km, so the marker has to say 1.11 km.
    await app.store({ userLocation: `${longitude},${latitude + 0.01}` })
    await app.tab('到店自取')
    await app.shown('.fetch-card .marker').toBe('距我1.11km')
  })

  it('delivers to the address chosen on a screen that was reloaded meanwhile', async () => {
    app = await openCheckout(noodles)
    await app.pricedWith({ name: '林小满' })
    await app.page.locator('.settlement .address-card').click()
    await app.sees('林国平')
    // The reload drops whatever the checkout held in memory, so the choice has to reach it by
    // another way than a waiting callback.
    await app.page.reload()
    await app.tap('林国平')
    await app.pricedWith({ name: '林国平' })
    await app.shown('.settlement .address-card').toContain('林国平')
  })

  it('ships to the usual address where a shop does nothing else, until another is chosen', async () => {
    app = await openCheckout({ shop: 1206, goods: [['全价猫粮', 1]] })
    // With a single way to get the goods there is no tab to tap, and the first price must already
    // be that of a parcel.
    await app.pricedWith({ kind: '2', name: '林小满' })
    await app.page.locator('.settlement .address-card').click()
    await app.tap('林国平')
    await app.pricedWith({ name: '林国平' })
    await app.page.reload()
    expect(await app.placed()).toMatchObject({ kind: '2', name: '林国平' })
  })

  it('shows no price for a parcel that does not arrive, until another address passes', async () => {
    // Four refusals cover two checks with one repeat each: the first on switching to parcels, the
    // second on tapping pay. The check of the next address then passes.
    const force = {
      path: '/order/canDelivery',
      reply: { status: 0, msg: '该地区不发货' },
      times: 4,
    }
    app = await openCheckout({ ...fruit, force })
    await app.total().toBe('¥35.00')
    await app.tab('物流配送')
    await app.shown('dialog[open]').toContain('该地区不发货')
    await app.tap('确定')
    await app.tap('立即支付')
    await app.shown('dialog[open]').toContain('该地区不发货')
    await app.tap('确定')
    await app.total().toBe('')
    // The last priced request is still that of the delivery: the address is checked first, and a
    // refused one is never priced as a parcel.
    expect(await app.lastPriced()).toMatchObject({ kind: '0' })

    await app.page.locator('.settlement .address-card').click()
    await app.page.getByText('林国平').click()
    await app.pricedWith({ kind: '2', name: '林国平' })
    await app.total().toBe('¥43.00')
  })

  it('seats a guest at the scanned table, and lets them change it', async () => {
    app = await openCheckout(atTable())
    await app.total().toBe('¥52.00')
    await app.shown('.mode-tabs').toBe('到店自取')
    // The scanned table makes eating in the first choice, so the times are asked for with the
    // scope of that way.
    expect((await app.asked('/customer2/reserveTimeList')).at(-1)).toMatchObject({ scope: 'DINE' })
    await app.tap('打包带走')
    // Taking away costs ¥1 more than eating in, ¥53.00 against ¥52.00, and the total returns once
    // a table is chosen again.
    await app.total().toBe('¥53.00')

    await app.tap('在店堂食- 大堂2号')
    await app.tap('包间听澜')
    await app.tap('确定')
    await app.total().toBe('¥52.00')
    await app.row('取餐地址')
    await app.page.getByRole('dialog').getByText('云澜大道').click()
    await app.page.getByLabel('联系手机号').fill('13911112222')
    const order = await app.placed()
    expect(order).toMatchObject({ kind: '1', fetch_type: '0', phone: '13911112222' })
    expect(order.address).toContain('云澜大道')
    // The table travels inside the JSON of the shops, not as a field of the order. 130304 is the
    // newly chosen one; the scanned table was 130301.
    const [{ table_id }] = JSON.parse(order.shops!)
    expect(Number(table_id)).toBe(130304)
  })

  it('offers the phone number that was given for the last meal to fetch', async () => {
    app = await openCheckout({ ...noodles, stored: { fetchPhone: '13911112222' } })
    // The stored number belongs to fetching only. A delivery keeps the phone of its address, and
    // the number appears after the switch.
    await app.pricedWith({ phone: '13800138000' })
    await app.tab('到店自取')
    await app.pricedWith({ kind: '1', phone: '13911112222' })
  })

  it('prices a fetched order anew after a refresh, although there is no address', async () => {
    // Neither a default address nor any other can be had, however often the app asks. Fetching has
    // to be priced all the same, while a delivery can't be.
    app = await openCheckout({
      ...noodles,
      force: [
        { path: '/address/getDefault', reply: { status: 0, msg: '未设置默认地址' }, times: 9 },
        { path: '/address/all', reply: { status: 1, data: [] }, times: 9 },
      ],
    })
    await app.sees('选择您的收货地址')
    await app.tab('到店自取')
    await app.tap('在店堂食')
    await app.total().toBe('¥24.00')
    // Two portions go from ¥27.00 to ¥30.00, and the total rises by the same 3 yuan, from ¥24.00
    // to ¥27.00. The submission must stop and tell the change before the new total counts.
    await app.control({ set: { 'shops.1001.goods.10010004.price': '15' } })
    await app.submit()
    await app.shown('dialog[open]').toContain('价格有变动')
    await app.tap('确定')
    await app.confirm('「重庆小面」×2：¥27.00 → ¥30.00')
    await app.total().toBe('¥27.00')

    // Back at delivery the price of the fetched order must go, since there is still no address to
    // deliver to.
    await app.tab('云澜专送')
    await app.total().toBe('')
  })

  it('delivers to the chosen point, and parcels elsewhere', async () => {
    app = await openCheckout({
      ...fruit,
      set: {
        'settings.open_order_default_address': 1,
        'settings.wm_delivery_address': campusPoints,
      },
      stored: { wmCurUsedAddressInfo: { 101: { zone_id: 101, pid: 1, sid: 13 } } },
    })
    // The stored `sid` of 13 is what the price is asked with, and the point adds its own fee to
    // the bill.
    await app.pricedWith({ address: '北区宿舍-3栋楼下', preinstall_address_id: '13' })
    await app.shown('.delivery-fees').toContain('3栋楼下¥1.5')

    // A point on the campus is no postal address, so a parcel starts without one and has no price
    // until one is chosen.
    await app.tab('物流配送')
    await app.shown('.settlement .address-card').toBe('请选择收货地址')
    await app.total().toBe('')
    await app.page.locator('.settlement .address-card').click()
    await app.page.getByText('林国平').click()
    await app.pricedWith({ kind: '2', name: '林国平', preinstall_address_id: '0' })

    // Each way remembers its own place: delivery returns to point 13 and parcels to the chosen
    // address, without asking again.
    await app.tab('云澜专送')
    await app.pricedWith({ kind: '0', preinstall_address_id: '13' })
    await app.tab('物流配送')
    await app.pricedWith({ kind: '2', name: '林国平' })
  })

  it('asks for another point where the chosen one is closed at the chosen time', async () => {
    app = await openCheckout({
      ...noodles,
      set: {
        'settings.open_order_default_address': 1,
        'settings.wm_delivery_address': campusPoints,
      },
      stored: { wmCurUsedAddressInfo: { 101: { zone_id: 101, pid: 4, sid: '' } } },
    })
    await app.pricedWith({ preinstall_address_id: '4' })
    await app.row('预计送达时间')
    // The last slot of the day, after 23:00, is one at which the point is closed. The address card
    // empties and the price goes with it.
    await app.top('[role=dialog] .right button').last().click()
    await app.shown('.time-row').toContain('今天23:')
    await app.shown('.settlement .address-card').toBe('选择您的收货地址')
    await app.total().toBe('')
    await app.row('预计送达时间')
    // An open time brings point 4 back by itself, so the choice is only set aside, not deleted.
    await app.top('[role=dialog] .right button').first().click()
    await app.pricedWith({ preinstall_address_id: '4' })
  })

  it('delivers to one of the operator’s addresses, once it has a contact', async () => {
    app = await openCheckout({ ...noodles, operator: 'presets' })
    await app.tap('选择您的收货地址')
    const [area] = presetLists.order_default_address_name
    await app.tap(area)
    await app.tap('确定')
    // Keyed by the labels of the form, which the loop fills one by one.
    const contact = { 姓名: '周同学', 联系手机号: '13900001111', 详细地址: '前台' }
    for (const [label, text] of Object.entries(contact)) await app.field(label).fill(text)
    await app.tap('确定')
    // Both dialogs have a button 确定. Waiting until the form is gone makes the next tap hit the one
    // beneath it.
    await app.field('姓名').waitFor({ state: 'hidden' })
    await app.tap('确定')
    await app.total().toMatch(/¥\d/)
    // The order joins the operator's area with the detail typed by the customer, set in brackets.
    expect(await app.placed()).toMatchObject({ address: `${area}「前台」`, name: '周同学' })
  })

  it('goes to an address as it was corrected in the book, and to the only one left if it was removed', async () => {
    app = await openCheckout(noodles)
    const chosen = app.page.locator('.settlement .address-card')
    // Limits the button to the entry of this person, because the other entries of the book have
    // buttons of the same name.
    const inBook = (button: string) =>
      app.top('article').filter({ hasText: '林小满' }).getByText(button, { exact: true }).click()
    await chosen.getByText('林小满').click()
    await inBook('编辑')
    await app.field('联系电话').fill('13900139000')
    await app.press('保存')
    await app.top('article').getByText('13900139000').waitFor()
    await app.page.goBack()
    // The checkout was only covered by the book, not loaded again, so it has to fetch the
    // corrected phone number on being shown.
    await app.pricedWith({ name: '林小满', phone: '13900139000' })

    await chosen.getByText('13900139000').click()
    await inBook('删除')
    await app.confirm('确定要把该地址删除？')
    await app.sees('删除成功')
    await app.page.goBack()
    // Only one entry is left, so it is taken without the customer choosing it.
    await app.pricedWith({ name: '林国平' })
  })

  it('goes nowhere while a corrected address can’t be read', async () => {
    app = await openCheckout(noodles)
    const chosen = app.page.locator('.settlement .address-card')
    const inBook = (name: string) => app.top('article').filter({ hasText: name })
    // Corrects the phone number, then makes the read that follows on the way back fail along with
    // its repeat. The checkout must show neither the old address nor a price, as the old number is
    // known to be wrong.
    async function correct(name: string, refused: string) {
      await chosen.getByText(name).click()
      await inBook(name).getByText('编辑', { exact: true }).click()
      await app.field('联系电话').fill('13900139000')
      await app.press('保存')
      await inBook(name).getByText('13900139000').waitFor()
      await app.control({ force: { path: refused, http: 500, times: 2 } })
      await app.page.goBack()
      await app.confirm('服务器开小差了', '取消')
      await chosen.getByText('收货地址没有加载出来').waitFor()
      await app.total().toBe('')
    }
    // An address that nobody chose is read as the default one; after the explicit choice below,
    // the whole list is read. So the two calls break different paths.
    await correct('林小满', '/address/getDefault')
    await chosen.click()
    await inBook('林国平').click()
    await correct('林国平', '/address/all')
    // The forced failures are used up, so the reload reads the chosen address with its new number.
    await app.page.reload()
    await app.pricedWith({ name: '林国平', phone: '13900139000' })
  })

  it('goes to a corrected address, whose form stays open until it is saved', async () => {
    app = await openCheckout(noodles)
    await app.pricedWith({ name: '林小满' })
    await app.page.locator('.settlement .address-card').click()
    await app
      .top('article')
      .filter({ hasText: '林小满' })
      .getByText('编辑', { exact: true })
      .click()
    await app.field('联系电话').fill('13900139000')
    // Keeps the save unanswered while the customer goes back. That step must not leave the form,
    // or the checkout could be priced with the old number.
    const release = await app.hold('/address/save')
    await app.press('保存')
    await app.sees('保存中...')
    await app.page.goBack()
    release()
    await app.sees('保存成功')
    // After saving, the form gives way to the address book. Only the next step back leads to the
    // checkout.
    await expect.poll(app.route).toContain('/new-address')
    await app.page.goBack()
    expect(await app.placed()).toMatchObject({ phone: '13900139000' })
  })

  it('goes to the new default address, if the customer has chosen none for the order', async () => {
    app = await openCheckout(noodles)
    await app.pricedWith({ name: '林小满' })
    // Remembered with its query, so that the checkout can be entered again after the visit to the
    // book.
    const checkout = app.route()
    await app.go('/pages/user/address/new-address?from=userIndex')
    const release = await app.hold('/address/setDefault')
    await app.top('article').filter({ hasText: '林国平' }).getByText('默认地址').click()
    await app.go(checkout)
    // The change of the default is still under way. The tap has to wait for it: the question comes
    // after the release, and the order goes to the new address.
    await app.tap('立即支付')
    release()
    await app.confirm('确定要提交订单吗')
    expect(await app.sent()).toMatchObject({ name: '林国平' })
  })

  it('asks for surcharges of deliveries only', async () => {
    app = await openCheckout({ shop: 1304, goods: [['山泉水18.9升', 1]] })
    await app.total().toBe('¥23.00')
    await app.row('送水上楼')
    await app.page.getByRole('button', { name: '步梯4楼及以上' }).click()
    await app.tap('确定')
    await app.pricedWith({ 'fields[customize_fee]': '13040-3,13041-1' })
    await app.total().toBe('¥27.00')
    await app.tab('到店自取')
    // The 4 yuan for the stairs, ¥27.00 against ¥23.00, may not follow into a fetched order, and
    // the row to choose them disappears too.
    await app.total().toBe('¥19.00')
    await app.shown('.order-bill').not.toContain('送水上楼')
  })
})

describe('a shop of another zone', () => {
  // The shop lies in zone 103, the customer in 101. The home stays open below, so going back has
  // somewhere to lead, and the start at 8:00 has the shop open at 9:30.
  const fish: Cart = {
    shop: 1012,
    overHome: true,
    goods: [['酸菜鱼', 1]],
    set: { 'shops.1012.open_hours.0.start_at': '08:00' },
  }
  // The zones in the order in which the server was told them; the last one is where it stands now.
  const zones = async () => (await app.asked('/zone/change')).map(({ zone_id }) => zone_id)

  it('has the server in its zone for as long as the checkout is open', async () => {
    app = await openCheckout(fish)
    // The price names the customer's own zone even though the server has been moved to that of the
    // shop.
    await app.pricedWith({ self_send: '1', client_zone_id: '101' })
    expect((await zones()).at(-1)).toBe('103')
    await app.row('总配送费')
    await app.page.waitForURL(/deliveryPrice\?self_send=1.*shop_id=1012/)
    await app.sees('商家收取')
    // Leaves the screen of delivery prices and the checkout in a single jump. The zone must be
    // given back even then, and the cart must not be lost with it.
    await app.page.evaluate(() => history.go(-2))
    await expect.poll(async () => (await zones()).at(-1)).toBe('101')
    expect(await app.stored('shoppingCart')).toHaveLength(1)
  })

  it('costs the same after a reload, however late the start tells the customer’s zone', async () => {
    app = await openCheckout(fish)
    await app.total().toMatch(/¥\d/)
    const total = await app.top('.pay-bar .money').innerText()
    // Delays only the first zone request after the reload by three seconds. If that late answer
    // could overrule the zone of the shop, the total or the next price would change.
    await app.page.route(
      '**/zone/change',
      async route => {
        await app.linger(3000)
        await route.continue()
      },
      { times: 1 },
    )
    await app.page.reload()
    await app.total().toBe(total)
    await app.settled()
    await app.row('预计送达时间')
    await app.chooseSlot(2)
    await app.total().toBe(total)
  })

  it('gets its price although another tab tells its own zone each time', async () => {
    app = await openCheckout(fish)
    await app.total().toMatch(/¥\d/)
    await app.control({ forget: true })
    await app.page.route(`**${PRICE}`, async route => {
      // Overwrites the stored note of the zone told last during every price request, as a second
      // tab would do.
      await app.store({ toldZone: 101 })
      await route.continue()
    })
    await app.row('预计送达时间')
    await app.chooseSlot(2)
    await app.page.locator('.notice.mask').waitFor({ state: 'detached' })
    await app.total().toMatch(/¥\d/)
    // One request and one repeat: the app notices the foreign zone, but must not go on asking for
    // as long as the other tab interferes.
    expect(await app.asked(PRICE)).toHaveLength(2)
  })

  it('is not where the customer is once the phone has ended the app', async () => {
    app = await openCheckout(fish)
    await app.total().toMatch(/¥\d/)
    await app.revisit()
    await app.total().toMatch(/¥\d/)
    // The shop's zone is only lent for the checkout. Starting anew from storage must still find
    // the customer in 101.
    expect(await app.stored('zone_id')).toBe('101')
  })

  it('is told once to a server that refuses it, and once more in case it was only busy', async () => {
    const reply = { status: 0, msg: '不行' }
    // 99 refusals are more than the test can use up, so the zone is never accepted, and a price
    // must appear nevertheless.
    app = await openCheckout({ ...fish, force: { path: '/zone/change', reply, times: 99 } })
    await app.total().toMatch(/¥\d/)
    await app.settled()
    // The first request and its single repeat; later steps must not tell the refused zone again.
    expect((await zones()).filter(zone => zone === '103')).toHaveLength(2)
  })

  it('leaves neither mask nor zone behind when it is left while it loads', async () => {
    const path = '/home/getShopInfo'
    // The shop's data never arrives, so the checkout is left in the middle of loading.
    app = await openCheckout({ ...fish, force: { path, never: true } })
    await expect.poll(() => app.asked(path)).toHaveLength(1)
    await app.page.goBack()
    await app.page.locator('.notice.mask').waitFor({ state: 'detached', timeout: 10_000 })
    // The zone of the shop may not be told after the customer has left, for nothing would set it
    // back.
    expect(await zones()).not.toContain('103')
  })
})
