/*
 * Starts checkouts that lack something, be it a contact, an address, a surcharge, a table or a
 * time, and follows how the gap is filled or left open. Settings and forced replies make the gap,
 * taps deal with it, and the screen or the requests that reached the operator show the outcome.
 * Each test puts a new customer into the shared variable, so none builds on an earlier one.
 */
import { describe, expect, it } from 'vitest'
import { campusPoints } from '../../demo/zones/campus-points'
import { customer, type Customer } from '../ordering'

let me: Customer

describe('what an order needs first', () => {
  it('a contact at one of the operator’s points, and then goes on as it was begun', async () => {
    me = await customer({
      'settings.order_others_pay_switch': 1,
      'settings.open_order_default_address': 1,
      'settings.wm_delivery_address': campusPoints,
    })
    await me.fillCart()
    // As it is chosen on the home, where nobody asks for a contact.
    await me.store({ wmCurUsedAddressInfo: { 101: { pid: 2, sid: 21 } } })
    await me.toCheckout()
    await me.tap('他人代付')
    // Without the radio buttons, which choose the gender, positions 0, 1 and 2 are the name, the
    // phone number and the room.
    const fields = me.top('[role=dialog] input:not([type=radio])')
    for (const [at, text] of ['周同学', '13900001111', '302室'].entries())
      await fields.nth(at).fill(text)
    await me.tap('女士')
    await me.tap('保存')
    // After saving, one answer is enough to reach the order. 他人代付 is not tapped a second time, yet
    // the order is sent with is_others_pay '1'.
    await me.answer()
    await me.page.waitForURL(/viewOrder/)
    expect(me.orders()[0].sent).toMatchObject({
      name: '周同学',
      phone: '13900001111',
      gender: '2',
      is_others_pay: '1',
    })
    expect(await me.page.evaluate(() => localStorage['tovira.wmUsedPreAddressList'])).toContain(
      '"userName":"周同学"',
    )
  })

  it('an address, which can be chosen although the book didn’t come', async () => {
    me = await customer()
    await me.fillCart()
    // The address book fails twice over: there is no default address, and the full list ends in an
    // error. Nine times each leaves room for repeated requests.
    await me.control({
      force: [
        { path: '/address/getDefault', reply: { status: 0, msg: '未设置默认地址' }, times: 9 },
        { path: '/address/all', http: 500, times: 9 },
      ],
    })
    await me.top('.cart-bar .go').click()
    await me.shown('.settlement .address-card').toBe('选择您的收货地址')
    await me.shown('.pay-bar p').toBe('请选择收货地址')
    await me.tap('立即支付')
    await me.noDialog()
    await me.shown('.settlement .address-card').toBe('选择您的收货地址')
  })

  it('a surcharge, which is charged even when its sheet is left by the back button', async () => {
    me = await customer({ 'settings.order_others_pay_switch': 1 })
    await me.fillCart([['山泉水18.9升']], 1304)
    await me.toCheckout()
    const before = await me.amount('.pay-bar')
    await me.tap('他人代付')
    await me.top('[role=dialog]').getByText('步梯4楼及以上').click()
    await me.page.goBack()
    // This poll has to come before the look at the last request, since the 4 yuan show that a new
    // price has arrived. The surcharge stays, while the payment by somebody else, for which the
    // sheet was opened, is dropped.
    await expect.poll(() => me.amount('.pay-bar')).toBe(before + 4)
    expect((await me.asked('/order/calculate_price')).at(-1)!.is_others_pay).toBe('0')
    await me.priced()
    await me.submit()
    await me.page.waitForURL(/viewOrder/)
  })

  it('a table for dining in, without which the meal is taken away', async () => {
    me = await customer({ 'shops.1303.extra.open_fetch_address': 0 })
    await me.fillCart([['水晶虾饺']], 1303)
    await me.toCheckout()
    const dineIn = me.top('.settlement').getByRole('button', { name: '在店堂食' })
    const packed = await me.amount('.pay-bar')
    // Asks for the newest price request at each call, because the way changes during the test.
    const lastWay = async () => (await me.asked('/order/calculate_price')).at(-1)!.fetch_type

    // Confirming without a table brings a reminder, and going back then falls to 打包带走, which is
    // priced as '1'.
    await dineIn.click()
    await me.tap('确定')
    await me.sees('请选择桌台')
    await me.page.goBack()
    await me.shown('.ways [aria-pressed=true]').toBe('打包带走')
    expect(await lastWay()).toBe('1')

    await dineIn.click()
    await me.tap('临江3号')
    await me.tap('确定')
    await expect.poll(() => me.amount('.pay-bar')).toBe(packed - 1)
    await me.submit()
    await me.page.waitForURL(/viewOrder/)
    expect(Number(me.orders()[0].priced.wish.table_id)).toBe(130302)
    expect(String(await me.stored('fetchPhone'))).toBe('13800002024')
  })

  it('a time, from the phone where the server has none for that day', async () => {
    me = await customer()
    await me.fillCart()
    await me.toCheckout()
    const none = { status: 1, data: [] }
    await me.control({ force: { path: '/customer2/shopBusinessTimeList', reply: none } })
    await me.tap('预计送达时间')
    await me.tap('后天')
    // Comparing the whole list also proves that no second day is marked. The day is tapped again
    // after this, and then offers 12:15.
    await expect.poll(() => me.top('[role=dialog] .left .on').allInnerTexts()).toEqual(['今天'])
    await me.tap('后天')
    await me.tap('12:15')
    await me.page.getByText(/后天\s*12:15/).waitFor()
  })
})
