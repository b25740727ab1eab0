/*
 * Sends whole errand orders to a demo operator and reads back what became of them. Each test
 * starts with its own operator and signed-in customer. place asks for a quote and orders at that
 * price, and stateOf reads the status that payment and the clock have led to.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { payables } from '../payment/records'
import { command } from '../protocol/control'

/**
 * Comes to 23.00 as it stands: a fee of 6 yuan, less 3 for the first errand, plus the budget of
 * 20.
 */
const asked = {
  type_id: 11,
  content: '桂花糕两盒',
  price: 20,
  tips: 0,
  'fields[position]': '118.639,29.0614',
  'fields[address]': '书院大道501号「3幢2单元501」',
  'fields[ride_type]': 0,
}

let demo: ReturnType<typeof callOperator>
let me: Awaited<ReturnType<typeof demo.signIn>>
beforeEach(async () => {
  demo = callOperator()
  me = { ...(await demo.signIn()), cookie: 'operator=regulars' }
})

/**
 * A refused quote has no total and counts as 0, so place still sends the order and the test sees
 * the order's own refusal.
 */
const price = async (fields: object) =>
  (await demo.ask('/run/calculate_price', fields, me)).data?.actual ?? 0

/** Places an errand at the price that the operator has quoted for it. */
async function place(more: object = {}) {
  const errand = { ...asked, ...more }
  // The quoted total stands before the spread, so a case can replace it, as the one with 22.99
  // does.
  return demo.ask('/run/create', { client_actual: await price(errand), ...errand }, me)
}

const stateOf = async (id: number) =>
  (await demo.ask('/customer2/getRunOrderDetail', { order_id: id }, me)).data.status

const pay = (id: number) => payables.run!.paid(demo.operator, String(id), 'messenger')

/**
 * The price of 0.01 is only the app's claim: checkParcels finds the size by its n and ignores p.
 */
const parcel = (n: string) => ({
  expressSitesItem: { name: '鼓楼快递驿站' },
  pickupCode: '1-1-1001',
  mobileNumber: '2024',
  priceRuleItem: { n, p: '0.01' },
  imageList: [],
})
const parcels = (...sizes: string[]) => ({
  type_id: 33,
  'fields[express_info]': JSON.stringify(sizes.map(parcel)),
})

it.each<[string, object, string]>([
  ['a lower total than the operator asks', { client_actual: '22.99' }, '价格有变动'],
  ['no total', { client_actual: '' }, '价格有变动'],
  ['no description', { content: '' }, '想买什么'],
  ['no budget', { price: 0 }, '请填写预算'],
  ['more to lay out than a runner has', { price: 2001 }, '最多垫付2000元，贵重'],
  ['no address', { 'fields[address]': '', 'fields[position]': '' }, '请填写地址'],
  ['no parcels', { ...parcels() }, '请添加取件物品'],
  ['unreadable parcels', { type_id: 33, 'fields[express_info]': '{}' }, '无法识别'],
  [
    'parcels at a price of the app',
    { ...parcels('大件（5至15公斤）'), tips: 0.01 },
    '小费不能低于',
  ],
  ['pictures that nobody uploaded', { 'images[0]': '/uploads/none.png' }, '重新上传'],
  ['a type that is not offered', { type_id: 99 }, '已下线'],
])('takes no errand with %s', async (_, more, message) => {
  // The form is checked before the price, so a missing address gets the form's message and not the
  // one about coordinates that a quote gives.
  const { status, msg } = await place(more)
  expect([status, msg]).toEqual([0, expect.stringContaining(message)])
})

it('takes payment once, and tells where the errand stands', async () => {
  const { data } = await place({ tips: 1 })
  expect(data.actual).toBe('24.00')
  expect(await stateOf(data.id)).toBe(0)
  // The order claims a total of 0.01, yet the payment page must show the errand's own 24.00.
  const order = { kind: 'run', run_id: data.id, total: '0.01', alipay: 1 }
  const { url } = (await demo.ask('/wxpay/create', order, me)).data
  expect(await (await demo.app.request(url)).text()).toContain('24.00')
  pay(data.id)
  expect(await stateOf(data.id)).toBe(10)
  expect((await demo.ask('/wxpay/create', order, me)).status).toBe(0)
})

describe('the coupon and the stored value', () => {
  const with_ = { coupon_item_id: 20_001_001, use_member_store_value: 1 }
  const left = async () => {
    const { amount } = (await demo.ask('/market_member_store_value/balance', {}, me)).data
    const { usable } = (await demo.ask('/coupon/showUserRunCoupons', { money: 6 }, me)).data
    return [amount, usable.length]
  }

  it.each([
    ['nobody pays', false, 99],
    ['no runner takes it', true, 104],
  ])('serve one errand, and are back if %s', async (_, isPaid, status) => {
    expect(await left()).toEqual(['20.00', 1])
    const { data } = await place(with_)
    // 6 - 3 for the first errand - 2 for the coupon + 20 is 21 yuan, and the stored value pays 20
    // of them.
    expect(data.actual).toBe('1.00')
    expect(await left()).toEqual(['0.00', 0])
    expect((await place(with_)).msg).toContain('优惠券已失效')
    // At the default pace a paid errand is over after 30 + 45 + 120 seconds, so within 11 minutes
    // it would be delivered instead of left untaken.
    command(demo.operator, { set: { 'errandPace.taking': 3600 } })
    if (isPaid) pay(data.id)

    command(demo.operator, { clock: 11 * 60 })
    expect(await stateOf(data.id)).toBe(status)
    expect(await left()).toEqual(['20.00', 1])
  })

  it('can pay for all of it', async () => {
    const { data } = await place({ ...with_, price: 10 })
    // The 1 yuan of fee that is left plus the budget of 10 is within the balance of 20, so the
    // errand counts as paid without any payment.
    expect([data.actual, await stateOf(data.id)]).toEqual(['0.00', 10])
  })
})

it('keeps what an errand is about', async () => {
  const upload = async (name: string, type = '') =>
    await demo.ask(
      '/upload_img/start',
      { _name_: 'run.create', file: new File(['x'], name, { type }) },
      me,
    )
  // This file and the next have the same content and no type, so only the name tells them apart.
  // An ending in capitals must count too.
  expect((await upload('setup.exe')).msg).toContain('只能打印')
  const file = (await upload('论文.PDF')).data.path1
  const picture = (await upload('a.png', 'image/png')).data.path1
  const { data } = await place({
    type_id: 51,
    'images[0]': picture,
    'print[url]': file,
    'print[file_name]': '论文.PDF',
    'print[page_counts]': 2,
    'print[color]': 0,
    'print[page]': 1,
  })
  const shown = (await demo.ask('/customer2/getRunOrderDetail', { order_id: data.id }, me)).data
  expect(shown).toMatchObject({
    price: '3.00',
    images: [picture],
    fields: { address: asked['fields[address]'] },
    run_print: {
      file: expect.stringContaining(file),
      file_name: '论文.PDF',
      page_counts: 2,
      page: 1,
    },
  })
  const stranger = { token: '' }
  expect(
    (await demo.ask('/customer2/getRunOrderDetail', { order_id: data.id }, stranger)).status,
  ).toBe(-1)
})
