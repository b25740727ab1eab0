/*
 * Builds the random walk over the form for an errand between two addresses. As in the checkout, a
 * list of choices pairs what the form shows with what must be sent, and formWalk keeps the last
 * option of each. The wallet, the destination and the tip are prepared first, so that the form
 * agrees with the first options. The walk then ends by sending one errand and comparing its
 * fields.
 */
import { expect } from 'vitest'
import { walletOf } from '../../demo/coupons/records'
import { ordering } from '../errands'
import { deliveryTime, formWalk, payment, sheetOf, type Choice } from './form'
import { troubles, type Dice, type Step, type Walk } from './walk'

const FORM = '/pages/rider/form?id=21'

/** Something is brought from one address to another. */
export async function errand(dice: Dice): Promise<Walk> {
  const me = await ordering(21, {
    geolocation: { longitude: 118.63, latitude: 29.05 },
    permissions: ['geolocation'],
    stored: { appGetLocation: true },
  })
  const { top, page } = me
  // The best of several would depend on the price.
  const wallet = walletOf(me.operator, 20001)
  // Empties the operator's own array and puts the one coupon back. It must be changed in place, as
  // a new array would not reach the operator. The coupon is looked up before anything is removed,
  // because arguments are evaluated first.
  wallet.splice(
    0,
    Infinity,
    wallet.find(({ name }) => name === '跑腿立减券')!,
  )

  const sheet = sheetOf(me)
  // Gives the field as the request names it: the field ride_name becomes fields[ride_name].
  const person = (name: string, field: string) => ({ [`fields[${field}]`]: name })

  const choices: Choice[] = [
    {
      name: 'from',
      at: '.address-field:has-text("发货地址")',
      options: { 林小满: person('林小满', 'name'), 林国平: person('林国平', 'name') },
      choose: name => me.takeUsual('发货地址', name),
    },
    {
      name: 'to',
      at: '.address-field:has-text("收货地址")',
      options: { 林国平: person('林国平', 'ride_name'), 林小满: person('林小满', 'ride_name') },
      choose: name => me.takeUsual('收货地址', name),
    },
    {
      name: 'words',
      at: 'textarea',
      options: {
        '': { content: '' },
        一张书桌: { content: '一张书桌' },
        两把椅子: { content: '两把椅子' },
      },
      // The poll repeats the typing and not just the reading, so a text lost on the way is entered
      // anew. For the empty option, the form must show exactly nothing.
      async choose(text) {
        const typed = async () => {
          await top('textarea').fill(text)
          return top('textarea').inputValue()
        }
        // Whoever is interrupted by a dialog types it again.
        await expect.poll(typed).toBe(text)
      },
    },
    {
      name: 'time',
      at: '.field-row:has-text("送达时间")',
      ...deliveryTime(me, '立即送达', 'delivery_time', () => me.row('送达时间')),
    },
    {
      name: 'tip',
      at: '.field-row:has-text("小费")',
      options: { '¥4': { tips: '4' }, '¥6': { tips: '6' }, '¥10': { tips: '10' } },
      // An amount that is already pressed is left alone, since another tap might take it back. The
      // sheet is confirmed in both cases.
      async choose(yuan) {
        await me.row('小费')
        const amount = top('[role=dialog]').getByRole('button', { name: yuan, exact: true }).first()
        if ((await amount.getAttribute('aria-pressed')) !== 'true') await amount.click()
        await sheet('确认')
      },
    },
    {
      name: 'runner',
      at: '.field-row:has-text("指定配送骑手")',
      options: {
        选择骑手: { appoint_rider_id: '' },
        秦守正: { appoint_rider_id: '30029' },
        何立夏: { appoint_rider_id: '30012' },
      },
      // Going back to no runner has a button of its own outside the list. The tip is then set
      // again by its own choose function, which leaves the remembered tip as it was, so the same
      // amount is still expected. Both choices and form are read only during the walk, when they
      // exist.
      async choose(name) {
        if (name === '选择骑手') {
          await me.press('不指定骑手')
        } else {
          await me.row('指定配送骑手')
          await top('article').filter({ hasText: name }).getByText('选择Ta').click()
        }
        // With another runner, the tip begins anew.
        await choices.find(({ name }) => name === 'tip')!.choose(form.chosen('tip'))
      },
    },
    {
      name: 'vehicle',
      at: '.field-row:has-text("配送工具")',
      options: {
        电动车: { 'fields[ride_device]': '电动车' },
        小轿车: { 'fields[ride_device]': '小轿车' },
      },
      async choose(vehicle) {
        await me.row('配送工具')
        await sheet(vehicle)
      },
    },
    {
      name: 'goods',
      at: '[aria-label=物品类型] [aria-checked=true]',
      options: {
        日用品: { 'fields[customize_fee]': '1-1' },
        蛋糕: { 'fields[customize_fee]': '1-2' },
        鲜花: { 'fields[customize_fee]': '1-3' },
      },
      choose: goods => top('[aria-label=物品类型]').getByText(goods).click(),
    },
    {
      name: 'coupon',
      at: '.field-row:has-text("优惠券")',
      options: { '-¥2.00': { coupon_id: '51' }, 使用优惠券: { coupon_id: '' } },
      // The reduction is the first option, though nothing below selects it, so the form has to
      // apply the coupon by itself. With a single coupon in the wallet, the row shows -¥2.00 or
      // none.
      async choose(off) {
        await me.row('优惠券')
        await sheet(off === '使用优惠券' ? '不使用优惠券' : '跑腿立减券')
        await sheet('确定')
      },
    },
    payment(me),
  ]
  const form = formWalk(me, dice, choices)

  // Another errand has the same path and differs only in its id. That is why the steps below get
  // the whole of FORM as the route to return to, and not just its path.
  const links: Step[] = [
    { name: 'what it costs', do: () => top('.errand-bar').getByText('费用明细').click() },
    { name: 'another errand', do: () => me.go('/pages/rider/form?id=11') },
    { name: 'another screen', do: () => me.go('/pages/user/set') },
  ]
  const roads: Step[] = [
    { name: 'back', do: () => page.goBack() },
    { name: 'its address', do: () => me.go(FORM) },
    {
      name: 'the tab',
      // Reaches the form through the app's own screens, without its address, so the draft must be
      // found on this road too.
      async do() {
        await me.go('/pages/tabbar/rider-index')
        await me.press('帮我送')
        await me.tap('代送物品')
      },
    },
  ]

  // The form begins without these two. A tip of 4 and the usual destination match the first
  // options, while the sender is expected to be filled in already.
  await me.takeUsual('收货地址')
  await me.amountOf('小费', 4)

  return {
    app: me,
    steps: form.steps(FORM, FORM, links, roads),
    troubles: [
      ...troubles(me, ['late', 'refused'], '/run/calculate_price'),
      ...troubles(me, ['late'], '/home/getRunTypeOne'),
      ...troubles(me, ['late'], '/apay/isSupport'),
      ...troubles(me, ['late'], '/address/all'),
    ],
    // Submitting makes the app fetch the missing price. The question is then declined, because an
    // errand placed here would break the count of one at the end.
    async holds() {
      // A price that was refused is asked for again before the errand is confirmed.
      if (!(await me.total())) {
        await me.tapSubmit()
        await me.confirm('确定要提交订单吗', '取消')
      }
      await form.holds()
    },
    // Waits for exactly one errand, then compares the fields that the operator received with the
    // last choices.
    async end() {
      await me.submit()
      await expect.poll(me.errands).toHaveLength(1)
      form.isSent(me.errands()[0].sent)
    },
  }
}
