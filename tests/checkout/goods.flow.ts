/*
 * Checks how the checkout treats goods with terms of their own: pockets, group deals and vouchers.
 * `openCheckout` puts them into the cart with their extra fields, given as an object or as a
 * function of the dish and the operator, and the tests compare the page with the price requests
 * that follow.
 */
import { describe, expect, it } from 'vitest'
import { openGroups } from '../../demo/groups/neighbours'
import type { Group } from '../../demo/groups/records'
import type { Operator } from '../../demo/protocol/operator'
import type { Good } from '../../demo/shops/catalogue'
import { openCheckout, tomorrowMorning, type Checkout } from './steps'

let app: Checkout

it('lists pockets in their order, and notices a cart that was changed behind it', async () => {
  app = await openCheckout({
    goods: [
      ['重庆小面', 2, { pocketIndex: 4 }],
      ['卤蛋', 1, { pocketIndex: 1 }],
    ],
    set: { 'shops.1001.open_car_pocket': 1 },
  })
  await app.shown('.order-goods').toMatch(/^口袋1卤蛋.*口袋2重庆小面/)
  await app.total().toMatch(/¥\d/)
  await app.tap('去开通')
  await app.page.waitForURL(/open-member\?from=order/)
  // Empties the cart while the member page covers the checkout, which must notice on return.
  await app.store({ shoppingCart: [] })
  await app.page.goBack()
  await app.sees('购物车里没有商品了')
  await app.total().toBe('')
})

describe('deals', () => {
  it('completes a new group at once for a fee', async () => {
    app = await openCheckout({
      shop: 1002,
      query: '&from=groupon',
      goods: [['小炒肉双人餐', 1, { is_open_groupon: true, cuPrice: '32.80' }]],
    })
    await app.total().toBe('¥33.80')
    await app.page.getByRole('switch', { name: '拼单宝' }).click()
    await app.pricedWith({
      use_groupon_pdb: '1',
      before_pdb_amount: '2',
      groupon_good_quantity: '1',
    })
    // The fee adds 2 yuan to 33.80.
    await app.total().toBe('¥35.80')
  })

  it("holds who joins a group to its leader's address and time, also once the round has closed", async () => {
    // Set when `openCheckout` calls `joined`, so it can't be read before that call has finished.
    let group!: Group
    const joined = (good: Good, operator: Operator) => {
      group = openGroups(operator, good)[0]
      const { id, leader } = group
      // Takes the leader's terms from a group that the operator really has, so that the order can
      // be placed and not just priced.
      const terms = { groupon_open_id: id, leader_address_info: leader }
      return { is_open_groupon: true, cuPrice: '17.80', ...terms }
    }
    app = await openCheckout({
      shop: 1701,
      query: '&from=groupon',
      goods: [['写字楼拼单便当', 1, joined]],
      operator: 'rounds',
      // Four minutes before the first round closes.
      clock: new Date(Date.parse(tomorrowMorning()) + 26 * 60_000).toISOString(),
    })
    const { name, phone, address, position, promise_time } = group.leader!
    await app.pricedWith({
      ...{ name, phone, address, position },
      promise_time: String(promise_time),
      groupon_open_id: String(group.id),
    })
    await app.tab('到店自取')
    await app.sees('共用团长地址只允许配送上门')
    await app.page.locator('.settlement .address-card').click()
    await app.sees('共用团长地址不允许自行修改地址')
    await app.row('预计送达时间')
    await app.sees('共用团长地址不允许自行预约时间')
    // The clock starts at 09:30 + 26 min = 09:56 and the round closes at 10:00; five minutes later
    // it is 10:01. The order still goes through at the leader's time, and sends no closing time of
    // a round.
    await app.later(5 * 60)
    const sent = await app.placed()
    expect(sent).toMatchObject({ position, promise_time: String(promise_time) })
    expect(sent).not.toHaveProperty('promise_time_limit')
  })

  it('keeps a voucher at the shop, on any of its days', async () => {
    // The voucher's own terms come from the dish, while its price is set here.
    const deal = ({ local_group }: Good) => ({
      is_open_local_group: true,
      local_group_good: local_group,
      cuPrice: '19.90',
    })
    app = await openCheckout({
      shop: 1701,
      query: '&common_from=localGroup',
      goods: [['工作日午市套餐', 1, deal]],
      operator: 'rounds',
    })
    await app.pricedWith({ kind: '1', fetch_type: '0', from_local_group: '1' })
    // A voucher holds on several days, so no time is sent, and tapping the row opens no picker.
    expect(await app.lastPriced()).not.toHaveProperty('promise_time')
    await app.total().toBe('¥19.90')
    await app.shown('.fetch-card').toContain('仅限自取/堂食')
    await app.shown('.ordered-goods').not.toContain('×')
    await app.row('就餐时间')
    await app.shown('.time-row').toBe('就餐时间周一、二、三、四、五可用')
    expect(await app.top('[role=dialog]').count()).toBe(0)
    await app.tab('云澜专送')
    await app.shown('dialog[open]').toContain('本地团购商品仅限在店堂食自取')
  })
})
