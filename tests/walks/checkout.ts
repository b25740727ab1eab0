/*
 * Builds the random walk over a shop's checkout. Each choice says where the form shows it, how to
 * make it and what the order must then contain; formWalk remembers the last option of each and
 * compares. It takes the first option as the starting state, so the preparation before the return
 * has to bring the screen there. The walk gets its steps and troubles from here, along with a
 * check of the screen and an end that sends the order.
 */
import { expect } from 'vitest'
import { give, terms } from '../../demo/coupons/records'
import { customer } from '../ordering'
import { deliveryTime, formWalk, payment, sheetOf, type Choice } from './form'
import { troubles, type Dice, type Step, type Walk } from './walk'

const CHECKOUT = '/pages/orders/settlement/settlement?shop_id=1304'
const SHOP = '/pages/shop/shop?shop_id=1304'

/** From a shop whose water can be carried upstairs. */
export async function checkout(dice: Dice): Promise<Walk> {
  const { pick } = dice
  const me = await customer()
  const { top, page } = me
  // The coupon must be in the wallet before the checkout opens, as the first option expects it to
  // be applied without a tap.
  const coupon = give(me.operator, 20001, {
    id: 1,
    shop_id: 0,
    ...terms('午餐券', { money: '5.00' }),
  })
  const row = (label: string) => top('.bill-row').filter({ hasText: label }).click()
  const sheet = sheetOf(me)
  const toCheckout = () => top('.cart-bar .go').click()

  async function carry(option: string) {
    await row('送水上楼')
    await sheet(option)
    await sheet('确定')
  }

  const time = deliveryTime(me, '立即送出', 'promise_time', () => row('预计送达时间'))
  // form is declared further down, so this may run only once the walk is under way. For a pickup,
  // address, time and stairs are neither chosen nor checked, but their last values are kept and
  // expected again when the customer returns to delivery.
  const delivers = () => form.chosen('way') === '云澜专送'
  const choices: Choice[] = [
    {
      name: 'way',
      at: '[role=tab][aria-selected=true]',
      options: { 云澜专送: { kind: '0' }, 到店自取: { kind: '1' } },
      choose: way => top('[role=tab]').getByText(way).click(),
    },
    {
      name: 'address',
      when: delivers,
      at: '.address-card',
      options: { 林小满: { name: '林小满' }, 林国平: { name: '林国平' } },
      async choose(person) {
        await top('.address-card').click()
        await top('article').filter({ hasText: person }).first().click()
      },
    },
    {
      name: 'time',
      when: delivers,
      at: '.time-row',
      options: time.options,
      async choose(option) {
        await time.choose(option)
        // What it costs may depend on the time, so the customer is asked again.
        await carry(form.chosen('stairs'))
      },
    },
    {
      name: 'stairs',
      when: delivers,
      at: '.bill-row:has-text("送水上楼")',
      options: {
        步梯4楼及以上: { 'fields[customize_fee]': '13040-3,13041-1' },
        步梯2至3楼: { 'fields[customize_fee]': '13040-2,13041-1' },
      },
      choose: carry,
    },
    {
      name: 'coupon',
      at: '.coupon-row',
      options: {
        '-¥5.00': { coupon_item_id: String(coupon.id) },
        使用优惠券: { coupon_item_id: '0' },
      },
      // An option is named after what the row shows afterwards, while the sheet has other words:
      // -¥5.00 is reached by tapping 午餐券.
      async choose(off) {
        await top('.coupon-row').click()
        await sheet(off === '使用优惠券' ? '不使用优惠券' : '午餐券')
        await sheet('确定')
      },
    },
    {
      name: 'remark',
      at: '.bill-row:has-text("备注留言")',
      options: {
        备注你的口味: { remarks: '' },
        花生过敏: { remarks: '花生过敏' },
        不要敲门: { remarks: '不要敲门' },
      },
      // 备注你的口味 is what an empty remark shows, so it is typed as nothing. The text must be kept
      // whether the customer confirms it or just goes back.
      async choose(text) {
        await row('备注留言')
        await top('textarea').fill(text.startsWith('备注') ? '' : text)
        await (pick(['done', 'back']) === 'done' ? me.tap('完成') : page.goBack())
      },
    },
    payment(me),
    {
      name: 'pieces',
      at: '.ordered-goods',
      options: { '×2': { pieces: '2' }, '×3': { pieces: '3' }, '×4': { pieces: '4' } },
      // Pieces are changed in the shop, reached by its name or by going back. The number is the
      // one character after ×, so an option must stay below 10.
      async choose(pieces) {
        if (pick(['the name', 'back']) === 'back') await page.goBack().then(() => me.go(SHOP))
        else await top('.shop-heading button').click()
        const wanted = Number(pieces[1])
        const card = top('.goods-card').filter({ hasText: '山泉水' }).first()
        // Taps once and waits until the count has changed. From 4 to 2 that makes two taps;
        // without the wait, an old count could cause one too many.
        for (let now = await me.pieces(); now !== wanted; now = await me.pieces()) {
          await card.getByLabel(now < wanted ? '增加' : '减少').click()
          await expect.poll(me.pieces).not.toBe(now)
        }
        await toCheckout()
      },
    },
  ]

  const form = formWalk(me, dice, choices)

  const links: Step[] = [
    { name: 'its shop', do: () => top('.shop-heading button').click() },
    { name: 'the savings card', do: () => top('.page').getByText('去开通').click() },
    { name: 'another screen', do: () => me.go('/pages/user/set') },
  ]
  // Any road may follow any link, so each has to end at the checkout wherever the customer was.
  const roads: Step[] = [
    { name: 'back', do: () => page.goBack() },
    { name: 'its address', do: () => me.go(CHECKOUT) },
    { name: 'the cart', do: () => me.go(SHOP).then(toCheckout) },
  ]

  // Two pieces and the highest stairs are the first options of their choices. The stairs have to
  // be chosen by hand here.
  await me.fillCart([['山泉水18.9升', 2]], 1304)
  await me.toCheckout()
  await carry('步梯4楼及以上')

  return {
    app: me,
    steps: form.steps(CHECKOUT, '/settlement', links, roads),
    troubles: [
      ...troubles(me, ['late', 'refused'], '/order/calculate_price'),
      ...troubles(me, ['late'], '/home/getShopInfo'),
      ...troubles(me, ['late'], '/apay/isSupport'),
      ...troubles(me, ['late'], '/order/getCustomizeFeeCost'),
    ],
    // A price counts as shown from ¥1 upward, so ¥0.00 also leads to another try. The choices are
    // compared only after the requests have settled.
    async holds() {
      // Without a price, a tap on the button only asks for it once more.
      if (!/¥[1-9]/.test(await top('.pay-bar').innerText())) await me.payButton().click()
      await me.settled()
      await form.holds()
    },
    async end() {
      await me.submit()
      await expect.poll(() => me.asked('/order/complex')).toHaveLength(1)
      // Shops and goods arrive as JSON text. The first shop's fields are laid over those of the
      // order, and the quantities become one list: [3] is compared as 3, while a second line would
      // give 3,1 and fail.
      const [{ shops, goods, ...order }] = await me.asked('/order/complex')
      const lines: { quantity: number }[] = JSON.parse(goods!)
      const pieces = lines.map(({ quantity }) => quantity)
      form.isSent({ ...order, ...JSON.parse(shops!)[0], pieces })
    },
  }
}
