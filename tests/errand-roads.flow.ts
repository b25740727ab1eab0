/*
 * Follows what a customer has filled in for an errand over other pages, reloads and a change of
 * customer, and checks that it lasts until the order is sent and no longer. Most scenarios start
 * from ordering(), which gets the number of a form, and compare the total or the fields before and
 * after such a detour. sentBy() submits and returns what the operator got, so a scenario can tell
 * what is shown from what is sent. The address book and the coupons are changed directly in the
 * operator's records where something has to happen behind the app's back.
 */
import { expect, it } from 'vitest'
import { walletOf } from '../demo/coupons/records'
import { openStarted, type App } from './app'
import { ordering, type Ordering } from './errands'

const form = (type: number) => `/pages/rider/form?id=${type}`

const text = (me: App) => me.top('textarea').inputValue()
/**
 * The list opens once an order has gone through, so waiting for it also shows that the sending is
 * over.
 */
const listOpens = (me: App) => expect.poll(me.route).toBe('/pages/rider/order/index')

/** The messenger's page lies over the app until then. */
async function pays(me: App) {
  await me.answerMessenger('立即支付')
  await me.page.locator('iframe').waitFor({ state: 'detached' })
}

it('is bought once, however often the customer goes back to the shop', async () => {
  const me = await openStarted({ signedIn: true })
  const shops = '/pages/rider/proxy-shop-list?type_id=12'
  // Adds one piece and waits for the sum, so a quick second tap can't get lost. Each piece costs
  // ¥10 and the bar shows ¥1 more than the goods: a sum of 21 stands for 商品费 ¥20.
  const add = async (sum: number) => {
    await me.top('.goods-card').filter({ hasText: '臭豆腐' }).getByLabel('增加').click()
    await me.shown('.top .cart-bar').toContain(`¥${sum}`)
  }
  const settle = () => me.top('.cart-bar .go').click()

  await me.go(shops)
  await me.top('.shops button').filter({ hasText: '长桥夜市' }).click()
  await add(11)
  await add(21)
  await settle()
  await me.sees('商品费 ¥20')
  await me.top('textarea').fill('不要香菜')

  await me.top('.proxy-shop li').click()
  await add(31)
  // Leaving the shop by going back must carry the third piece over just as the button of the cart
  // does.
  await me.page.goBack()
  await me.sees('商品费 ¥30')
  await me.top('.proxy-shop li').click()
  await add(41)
  await settle()
  await me.sees('商品费 ¥40')
  expect(await text(me)).toBe('不要香菜')
  await me.tap('提交订单')
  await me.confirm('确定要提交订单吗')
  await listOpens(me)
  await pays(me)

  await me.page.goBack()
  // Going back after the payment leads to the shops and not to the form, which could otherwise be
  // sent a second time.
  await expect.poll(me.route).toBe(shops)
  await me.go(form(12))
  await me.sees('请先选择店铺')
  expect(await text(me)).toBe('')
})

/** What the operator gets, once the customer has confirmed. */
async function sentBy(me: Ordering) {
  // Counted first, so this also works when the operator has errands already: with two of them, the
  // new one is at index 2.
  const before = me.errands().length
  await me.submit()
  await expect.poll(() => me.errands().length).toBe(before + 1)
  return me.errands()[before].sent
}

async function buy(me: Ordering) {
  await me.top('textarea').fill('桂花糕两盒')
  await me.amountOf('商品预算', 12)
  await me.amountOf('小费', 4)
}

// Each row gives the number of the form, how it is filled, what must arrive, and the message of
// the same form when it is empty.
it.each<[string, number, (me: Ordering) => Promise<unknown>, object, string]>([
  [
    'without its coupon',
    11,
    async me => {
      await buy(me)
      await me.total()
      await me.row('优惠券')
      await me.tap('不使用优惠券')
      await me.tap('确定')
      await me.row('送达时间')
      await me.tap('明天')
      await me.top('[role=dialog] .right button').last().click()
    },
    {
      content: '桂花糕两盒',
      tips: '4',
      coupon_id: '',
      delivery_time: expect.stringMatching(/^\d+$/),
    },
    '请填写想买什么',
  ],
  [
    'with its file',
    51,
    me => me.chooseFile('简历.pdf'),
    { 'print[file_name]': '简历.pdf' },
    '请先上传文件',
  ],
  [
    'with its parcels',
    33,
    me => me.addParcel('8-2-3011'),
    { 'fields[express_info]': expect.stringContaining('8-2-3011') },
    '请添加取件物品',
  ],
])(
  'is as it was left, %s, whichever road leads back, and only until it is sent',
  async (_, type, fill, sent, lacks) => {
    const me = await ordering(type)
    await fill(me)
    const total = await me.total()

    // Another errand has nothing of it.
    await me.go(form(type === 33 ? 11 : 33))
    await me.sees('收货地址')
    await me.go('/pages/user/set')
    await me.go(form(type))
    // The price is worked out from what is filled in, so the same total means that nothing
    // relevant was lost on the way.
    await expect.poll(me.total).toBe(total)
    await me.go('/pages/tabbar/rider-index')
    await me.go(form(type))
    await expect.poll(me.total).toBe(total)
    await me.page.reload()
    await expect.poll(me.total).toBe(total)
    expect(await sentBy(me)).toMatchObject(sent)
    await listOpens(me)

    await pays(me)
    await me.go(form(type))
    await me.sees('收货地址')
    await me.settled()
    // The form is submitted empty after the order. The message proves that neither the text, the
    // file nor the parcels were kept.
    await me.tapSubmit()
    await me.sees(lacks)
  },
)

it('goes to the addresses that were completed last, and keeps what is corrected there', async () => {
  const me = await ordering(31)
  await me.takeUsual('收货地址')
  await me.top('textarea').fill('一把钥匙')
  await me.go('/pages/rider/perfect-address?id=31&form_name=receive')
  // Those of the errand are there already.
  await me.top('.place').getByText('澜庭花园').click()
  await me.choosePlace('北门')
  await me.field('请填写姓名').fill('云小澜')
  await me.field('联系电话').fill('13800138000')
  await me.press('确定')
  await me.tap('点击搜索取货地址 (必填)')
  await me.choosePlace('花园')
  await me.field('联系电话').fill('13900139000')
  await me.press('确定')
  await me.sees('云小澜')
  expect(await text(me)).toBe('一把钥匙')

  await me.takeUsual('收货地址')
  // The usual address was chosen after the others were completed, and the reload checks that the
  // form can still be priced with it.
  await me.page.reload()
  await me.total()

  // Without a tap on 确定, it is there as well, with the price for it.
  await me.go('/pages/rider/perfect-address?id=31&form_name=receive')
  await me.top('.place').click()
  await me.choosePlace('书院名邸')
  await me.field('请填写姓名').fill('林国平')
  await me.field('联系电话').fill('13700137000')
  await me.page.goBack()
  await me.sees('书院名邸')
  await me.total()
  // The last price request must carry the position that is ordered, or the customer would pay for
  // the way to another address.
  const priced = (await me.asked('/run/calculate_price')).at(-1)!
  const sent = await sentBy(me)
  expect(sent).toMatchObject({
    'fields[address]': expect.stringContaining('书院名邸'),
    'fields[position]': priced['fields[position]'],
    'fields[name]': '林国平',
    'fields[ride_phone]': '13900139000',
  })
})

it.each<[string, (me: Ordering) => Promise<unknown>, string]>([
  [
    'was corrected',
    async me => {
      await me.press('编辑')
      await me.field('联系电话').fill('13900139000')
      await me.press('保存')
      await me.sees('林国平 13900139000')
    },
    '林国平 13900139000',
  ],
  [
    'was removed',
    async me => {
      await me.press('删除')
      await me.confirm('确定要把该地址删除')
      await me.sees('删除成功')
    },
    '请选择收货地址',
  ],
])('goes to no saved address as it was before that %s', async (_, change, shown) => {
  const me = await ordering(21)
  await me.takeUsual('收货地址')
  await me.total()
  await me.go('/pages/user/address/new-address?from=userIndex')
  // This closes the form.
  await me.page.reload()
  await me.sees('林国平')
  await change(me)
  await me.go(form(21))
  // Only the removed address ends in a line that begins with 请, and only then does the app say
  // that the choice is no longer valid.
  if (shown.startsWith('请')) await me.confirm('您选择的地址已失效')
  await me.top('.address-field').getByText(shown).waitFor()
})

it('takes a coupon as soon as one fits, also after a look at an empty list', async () => {
  const me = await ordering(21)
  // Raises the least amount so that no coupon fits the first price. Tapping 确定 on the empty list
  // must not count as refusing coupons, since the heavier parcel makes one fit.
  for (const coupon of walletOf(me.operator, 20001)) coupon.min_money = '9.00'
  await me.takeUsual('收货地址')
  await me.total()
  await me.row('优惠券')
  await me.sees('暂无数据')
  await me.tap('确定')
  await me.row('物品重量')
  await me.tap('10 公斤')
  await me.tap('确定')
  await me.sees('- ¥9.50')
})

async function withExpiredCoupon() {
  const me = await ordering(11)
  await buy(me)
  const before = await me.total()
  await me.sees('- ¥2.00')
  // The coupon expires in the operator's records after the form has taken it, so the app still
  // shows the discount.
  for (const coupon of walletOf(me.operator, 20001)) coupon.expired_at = 1
  return { me, before }
}

it('takes out a coupon that has expired as soon as its list is opened', async () => {
  const { me, before } = await withExpiredCoupon()
  await me.row('优惠券')
  await me.sees('暂无数据')
  await me.tap('确定')
  // The coupon was worth ¥2.00, so the total rises by exactly 2.
  await expect.poll(me.total).toBe(before + 2)
  expect(await sentBy(me)).toMatchObject({ coupon_id: '' })
})

it('is sent without a coupon that has expired on its form', async () => {
  const { me, before } = await withExpiredCoupon()
  // The first attempt brings only the message about the coupon. The order goes out with the
  // second, at the price without the discount.
  await me.submit()
  await me.confirm('优惠券已失效')
  await expect.poll(me.total).toBe(before + 2)
  expect(await sentBy(me)).toMatchObject({ coupon_id: '' })
  await listOpens(me)
})

it.each<[string, (me: Ordering) => Promise<unknown>]>([
  [
    'has signed out',
    async me => {
      await me.go('/pages/user/set')
      await me.tap('退出登录')
      await me.confirm('确定要退出登录吗')
      await expect.poll(me.route).toBe('/pages/tabbar/user-index')
    },
  ],
  [
    'has left the phone with a login that has run out',
    async me => {
      await me.control({ force: { path: '/run/calculate_price', reply: { status: -1, msg: '' } } })
      // Changing the tip makes the app ask for the price, and the forced reply to that request
      // ends the login.
      await me.amountOf('小费', 6)
      await me.confirm('登录失效，请重新登录')
      await me.page.reload()
    },
  ],
])('shows nothing to the next customer, if the last one %s', async (_, leave) => {
  const me = await ordering(11)
  await me.top('textarea').fill('桂花糕两盒')
  await me.settled()
  await leave(me)
  await me.go(form(11))
  await me.confirm('登录', '登录')
  await me.logIn('新用户')
  await me.settled()
  // The login may lead back to the form or elsewhere, so the form is opened only where it isn't
  // shown already.
  if (me.route() !== form(11)) await me.go(form(11))
  await me.sees('商品预算')
  expect(await text(me)).toBe('')
})
