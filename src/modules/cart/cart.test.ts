// @vitest-environment happy-dom
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { getGoodDump } from '@/api/api-list'
import { modals, notice } from '@/platform/dialog/dialog'
import { clearData, getData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import type { Goods, Shop } from '../goods'
import type { ShoppingCart } from './cart'
import { add, lines, noodles, open, shop, special } from './fixture'
import { emptyShoppingCart1 } from './store'
import { sitDown } from './table'
import { takeaway } from './takeaway'

// Puts goods into carts from the fixture, under altered goods and shops, and compares the lines,
// written as key, count and price, the notice or dialog and the sums kept with the cart. The
// server's count of special pieces is mocked, so a test decides what was bought before and when
// the answer arrives. Storage, login, notices and dialogs are shared, hence the setup and cleanup
// around each test. Additions are awaited, while removals take effect at once.
vi.mock('@/api/api-list', () => ({ getGoodDump: vi.fn() }))
/**
 * Has the server answer that `dump_buys` special pieces of `dump_limit` are already bought, until
 * another answer is set.
 */
const bought = (dump_buys: number, dump_limit: number) =>
  vi.mocked(getGoodDump).mockResolvedValue({
    status: 1,
    msg: '',
    data: { dump_buys, dump_limit },
  })

beforeEach(() => {
  vi.useFakeTimers()
  keep({ userInfo: { uid: 1, login: true, token: 't', is_first: 1 } })
})
// Runs out timers due within five seconds, so that no late notice or callback turns up in the next
// test.
afterEach(() => {
  vi.advanceTimersByTime(5000)
  // Forgets the recorded calls but keeps the mocked answers, so a test that depends on the count
  // has to set its own.
  vi.clearAllMocks()
  clearData()
})

describe('the price of each piece', () => {
  const cap = '特价商品限购2份，超出部分按原价购买'
  const limit = '当前商品限购2碗，超过2碗恢复原价'
  const tiers = {
    discount_rules: [
      { count: 2, discount: 0.9, price: '9.00' },
      { count: 3, discount: 0.8, price: '8.00' },
    ],
  }
  // Special pieces have `_dump` in their key and come after the ordinary line, because an object
  // lists integer keys first. A cap of 2 splits three pieces into 2 × 8.00 and 1 × 10.00. A price
  // for several pieces holds for the whole line instead: the third piece brings all three to 8.00.
  it.each<[string, Partial<Goods>, Partial<Shop>, number, string[], string?]>([
    ['is special without end', {}, {}, 3, ['7_dump: 3 × 8.00'], '已加入购物车'],
    [
      'is special up to the limit of an order',
      { dump_limit: '2', dump_order: 1 },
      {},
      3,
      ['7: 1 × 10.00', '7_dump: 2 × 8.00'],
    ],
    [
      'is special up to what is left of earlier orders',
      { dump_limit: 9 },
      {},
      2,
      ['7: 1 × 10.00', '7_dump: 1 × 8.00'],
      limit,
    ],
    [
      'is special up to the cap of the shop',
      {},
      { dump_good_limit_buy_num: 2 },
      3,
      ['7: 1 × 10.00', '7_dump: 2 × 8.00'],
      cap,
    ],
    [
      'is the members’',
      { shop_vip_money: 7 },
      { open_shop_vip: 1, is_shop_vip: 1 },
      1,
      ['7_dump: 1 × 7.00'],
    ],
    [
      'falls with the number of pieces',
      { is_dump: 0, buyMoreDiscount: tiers },
      {},
      3,
      ['7: 3 × 8.00'],
    ],
  ])('%s', async (_, goods, record, times, expected, toast) => {
    // One of two is already bought, which leaves 2 − 1 = 1 special piece. In the row with
    // `dump_limit: 9`, the server's limit of 2 decides the split and the notice, not the 9 on the
    // goods.
    bought(1, 2)
    const cart = open({ ...shop, ...record })
    await add(cart, { ...special, ...goods }, times)
    expect(lines(cart)).toEqual(expected)
    if (toast) expect(notice.value?.text).toBe(toast)
  })

  it('tells how many more pieces make them cheaper', async () => {
    const cart = open()
    const tips = []
    for (let time = 0; time < 3; time++) {
      await add(cart, { ...noodles, buyMoreDiscount: tiers })
      tips.push(cart.entry.value!.goodslist[7].duomaiTipsText)
    }
    cart.move(noodles)
    tips.push(cart.entry.value!.goodslist[7].duomaiTipsText)
    expect(tips).toEqual([
      '再买1件，享9.0折优惠',
      '目前已享9.0折优惠，再买1件，可享8.0折优惠',
      '已享8.0折优惠',
      '目前已享9.0折优惠，再买1件，可享8.0折优惠',
    ])
  })
})

describe('a special price', () => {
  const text = '折扣商品库存不足，按原价购买'
  // A special stock of 0 ends the special price, whereas `null` means there is no such stock to
  // run out. A stock of 1 can't cover a minimum of 2, so that piece costs 10.00.
  it.each<[string, Partial<Goods>, string, string]>([
    ['is over with its stock', { dump_stocks: 0 }, '7: 1 × 10.00', text],
    ['is over when it is switched off', { dump_stocks: 5, dump_disabled: 1 }, '7: 1 × 10.00', text],
    ['needs its fewest pieces', { dump_stocks: 1, dump_starts: 2 }, '7: 1 × 10.00', '已加入购物车'],
    ['may have no stock of its own', { dump_stocks: null! }, '7_dump: 1 × 8.00', '已加入购物车'],
  ])('%s', async (_, change, line, told) => {
    const cart = open()
    // A copy for each row, because the addition writes to the goods it is given: `is_dump` becomes
    // 0 when the piece goes in at the ordinary price.
    const goods = { ...special, ...change }
    await add(cart, goods)
    vi.advanceTimersByTime(200)
    expect(lines(cart)).toEqual([line])
    expect(notice.value?.text).toBe(told)
    expect(goods.is_dump).toBe(line.startsWith('7_dump') ? 1 : 0)
  })

  it('ends with the last piece in stock', async () => {
    const cart = open()
    await add(cart, { ...special, dump_stocks: 2 }, 3)
    expect(lines(cart)).toEqual(['7: 1 × 10.00', '7_dump: 2 × 8.00'])
    expect(notice.value?.text).toBe(text)
  })

  it('goes to pieces that the shop’s cap kept out, once others make room', async () => {
    // The cap counts the special pieces of all goods together: three of 8 leave one place, so the
    // second piece of 7 costs 10.00 although its own limit of 2 would allow it.
    const cart = open({ ...shop, dump_good_limit_buy_num: 4 })
    const roots = { ...special, id: 8 }
    await add(cart, roots, 3)
    await add(cart, { ...special, dump_limit: 2, dump_order: 1 }, 2)
    expect(lines(cart)).toEqual(['7: 1 × 10.00', '8_dump: 3 × 8.00', '7_dump: 1 × 8.00'])
    // Frees a place under the cap, which the ordinary piece of 7 takes. A removal therefore has to
    // price the other goods again too.
    cart.move(roots)
    expect(lines(cart)).toEqual(['8_dump: 2 × 8.00', '7_dump: 2 × 8.00'])
  })
})

describe('the fewest pieces of goods', () => {
  const three = { ...noodles, good_starts: 3 }
  const two = { ...special, dump_starts: 2 }
  const limited = { ...special, dump_order: 1, dump_limit: 1 }
  // With a minimum of 3, the first addition puts in 3 pieces and the second one more, while a
  // removal at 3 empties the line. With a special minimum of 2, two additions make 3 pieces and a
  // removal leaves these 3. In the last row, a limit of 1 splits three pieces into one special and
  // two ordinary ones, and an ordinary one goes first.
  it.each<[string, Goods, number, number, string[]]>([
    ['come at once', three, 1, 0, ['7: 3 × 10.00']],
    [
      'are one if the number makes no sense',
      { ...noodles, good_starts: -1 },
      1,
      0,
      ['7: 1 × 10.00'],
    ],
    ['are followed by single ones', three, 2, 0, ['7: 4 × 10.00']],
    ['go at once', three, 1, 1, []],
    ['hold for special prices too', two, 1, 0, ['7_dump: 2 × 8.00']],
    ['keep special pieces above them in the cart', two, 2, 1, ['7_dump: 3 × 8.00']],
    ['let special ones go at once', two, 1, 1, []],
    ['give way one by one without a minimum', special, 2, 1, ['7_dump: 1 × 8.00']],
    ['cost the ordinary piece first', limited, 3, 1, ['7: 1 × 10.00', '7_dump: 1 × 8.00']],
  ])('%s', async (_, goods, added, removed, expected) => {
    const cart = open()
    await add(cart, goods, added)
    for (let time = 0; time < removed; time++) cart.move(goods)
    expect(lines(cart)).toEqual(expected)
  })

  it('takes one piece from one line only', async () => {
    const cart = open()
    const goods = { ...special, dump_starts: 1, dump_order: 1, dump_limit: 1 }
    const spec = (id: number) => ({ specs: [{ id, name: '' }], tastes: {} })
    await add(cart, goods)
    await cart.add_uuid(goods, spec(1))
    await cart.add_uuid(goods, spec(2))
    // Names a line, not goods: `71` and `7_dump` belong to the same goods and must keep their
    // pieces.
    cart.move_uuid(cart.entry.value!.goodslist[72])
    expect(lines(cart)).toEqual(['71: 1 × 10.00', '7_dump: 1 × 8.00'])
  })
})

describe('a line', () => {
  it('goes on at the ordinary price when no more are to be had at the special one', async () => {
    const cart = open()
    await add(cart, { ...special, dump_order: 1, dump_limit: 1 })
    await cart.inside_add(cart.entry.value!.goodslist['7_dump'])
    expect(lines(cart)).toEqual(['7: 1 × 10.00', '7_dump: 1 × 8.00'])
  })

  it('never takes the pieces of another, however their keys come out', async () => {
    const cart = open()
    // Goods 5 with option 1 and goods 51 without options both come to the key `51`. The first to
    // arrive keeps it and the other gets `51---`.
    const [five, fiftyOne] = [5, 51].map(id => ({ ...noodles, id }))
    const choice = { specs: [{ id: 1, name: '大', price: 3 }], tastes: {} }
    await cart.add_uuid(five, choice)
    await add(cart, fiftyOne, 2)
    await cart.add_uuid(five, choice)
    cart.move(fiftyOne)
    expect(lines(cart)).toEqual(['51: 2 × 13.00', '51---: 1 × 10.00'])
  })

  it('of a set meal knows from which group the same item was picked', async () => {
    const cart = open()
    // Both groups offer goods 5, so picks from either come to the key `7_5_1`; `checked_count`
    // tells from which group the item is taken.
    const group = (id: number, checked_count: number) => ({
      id,
      type: 'FREEDOM' as const,
      name: '',
      group_items: [{ id, good_id: 5, good: { title: '蛋' }, checked_count }],
    })
    const pick = (freedomPrice: number, ...FREEDOM: ReturnType<typeof group>[]) =>
      cart.add_uuid(
        { ...noodles, freedomPrice },
        { specs: [], tastes: {}, good_groups: { FREEDOM } },
      )
    await pick(0, group(1, 1), group(2, 0))
    await pick(3, group(1, 0), group(2, 1))
    await pick(0, group(1, 1), group(2, 0))
    expect(lines(cart)).toEqual(['7_5_1: 2 × 10.00', '7---._5_1: 1 × 13.00'])
  })

  it('stays within the stock, however fast the taps come', async () => {
    const cart = open()
    const goods = { ...noodles, good_starts: 1, open_good_stocks: 1, good_stocks: 2 }
    await add(cart, goods)
    const line = cart.entry.value!.goodslist[7]
    // Starts all three before any has finished, with one piece left in stock. One gets in and the
    // others are refused; `allSettled` waits for all of them even if a refusal rejects.
    await Promise.allSettled([cart.inside_add(line), cart.inside_add(line), cart.add(goods)])
    expect([lines(cart), notice.value?.text]).toEqual([['7: 2 × 10.00'], '库存不足'])
  })

  it('is not made without a login, nor when the server can’t count', async () => {
    const cart = open()
    vi.mocked(getGoodDump).mockResolvedValue({ status: 0, msg: '', data: undefined as never })
    // Two failed additions of the same goods lead to one dialog, not two.
    await Promise.all([1, 2].map(() => add(cart, { ...special, dump_limit: 1 })))
    expect(modals.value.map(({ content }) => content)).toEqual(['「面」没有加入购物车，请重新添加'])
    modals.value[0].close({ confirm: true })

    keep({ userInfo: {} })
    const adding = add(cart, noodles)
    await flushPromises()
    modals.value[0].close({ confirm: false })
    await adding
    expect([lines(cart), modals.value]).toEqual([[], []])
  })

  it.each<[string, Goods, string]>([
    ['is for new customers', { ...noodles, is_new_buy: 1 }, '仅限新用户购买'],
    [
      'has no stock left',
      { ...noodles, good_starts: 1, open_good_stocks: 1, good_stocks: 0 },
      '库存不足',
    ],
    ['has no number', { ...noodles, id: 0 }, '初始化购物车失败，商品信息有误'],
  ])('is not made where the goods %s', async (_, goods, text) => {
    const cart = open()
    await add(cart, goods)
    expect(notice.value?.text).toBe(text)
    expect(cart.entry.value).toBeUndefined()
  })
})

describe('an addition, while the server counts,', () => {
  // Starts an addition whose answer is held back, and returns a function that releases the answer
  // and gives the promise of the addition. `answer` is set by then, because a promise runs its
  // executor at once. The limit of 0 in the answer sets no bound, so the piece still becomes a
  // special one.
  function beginAdding(cart: ShoppingCart) {
    let answer!: () => void
    vi.mocked(getGoodDump).mockReturnValue(
      new Promise(resolve => {
        answer = () => resolve({ status: 1, msg: '', data: { dump_buys: 0, dump_limit: 0 } })
      }),
    )
    const adding = cart.add({ ...special, dump_limit: 1 })
    return () => {
      answer()
      return adding
    }
  }

  it('keeps its shop and its goods', async () => {
    const record = { ...shop }
    const finish = beginAdding(open(record))
    // The piece must still go to shop 3, where its addition began, so the number has to be taken
    // before the wait.
    record.id = 4
    await finish()
    expect(getData('shoppingCart')).toMatchObject([
      { id: 3, goodslist: { '7_dump': { count: 1 } } },
    ])
  })

  it('is called off when the cart is emptied', async () => {
    const cart = open()
    const finish = beginAdding(cart)
    expect(cart.coming(special)).toBe(1)
    // Emptying also drops what is on its way, so the answer that arrives afterwards puts nothing
    // in.
    emptyShoppingCart1(shop.id)
    expect(cart.coming(special)).toBe(0)
    await finish()
    expect(lines(cart)).toEqual([])
  })
})

it('tells what is saved, and what a member would save on top', async () => {
  const cart = open({ ...shop, open_shop_vip: 1, is_shop_vip: 0 })
  const forMembers = { ...special, shop_vip_property: [0] }
  await add(cart, { ...forMembers, id: 1, shop_vip_money: 6 }, 2)
  await add(cart, { ...forMembers, id: 2, shop_vip_money: 9 }, 3)
  await add(cart, { ...forMembers, id: 3, shop_vip_money: 1, shop_vip_property: [1] })
  const discount_rules = [{ count: 2, discount: 0.95, price: 9.5 }]
  await add(cart, { ...noodles, buyMoreDiscount: { discount_rules } }, 2)
  // Six special pieces save 10 − 8 = 2 each and two tiered ones 0.50 each: 12 + 1 = 13.00.
  expect(cart.bar.value).toMatchObject({ total_dump_money: '13.00', memberDiscountPrice: '7.00' })
})

it('goes by its profile, not by the takeaway’s rules', async () => {
  const strict = { ...shop, dump_good_limit_buy_num: 1, requires: [{ ...noodles, id: 8 }] }
  const tellAdded = vi.fn()
  const cart = open(
    strict,
    {},
    {
      ...takeaway,
      lineKey: (...asked) => takeaway.lineKey(...asked) + '_a',
      specialPrice: () => 5,
      // Counted in cents: 150 adds 1.50 to 2 × 5.00, which gives ¥11.50.
      shopPacking: () => 150,
      // Zero sets no cap, so all three pieces are special in spite of the shop's 1.
      shopCap: () => 0,
      lacks: () => ({ goods: [], company: false, count: 0 }),
      tellAdded,
    },
  )
  await add(cart, special, 3)
  cart.move(special)
  expect(lines(cart)).toEqual(['7_dump_a: 2 × 5.00'])
  expect(cart.bar.value).toMatchObject({ showCountPrice: '¥11.50', settlementText: '去结算' })
  expect([tellAdded.mock.calls.length, notice.value]).toEqual([3, undefined])
})

describe('the sums', () => {
  const rules = [
    { min: 50, money: 10 },
    { min: 30, money: 5 },
  ]
  const packs = { packfee: 1, packfee_type: 1, packfee_scenes: ['platform'], self_send: 0 }
  const reduced = (min: string, money: string, missing: string) => ({
    sub_yx_min: min,
    sub_yx_money: money,
    sub_must_add_money: missing,
  })
  // 5.10 + 11.20 + 13.70 is exactly 30.00 and must reach the rule from 30, leaving 20.00 to the
  // next one. 55 earns the higher reduction alone: 45.00. Of 40 + 40, the goods listed as special
  // are left out, so 40 earns 5 and lacks 10. Two items with 0.50 of packing each make 20 + 1 =
  // 21.00.
  it.each<[string, number[], Partial<Shop>, Partial<Goods>, object]>([
    ['reach a reduction to the cent', [5.1, 11.2, 13.7], {}, {}, reduced('30.00', '5.00', '20.00')],
    [
      'reach the highest reduction',
      [55],
      {},
      {},
      { ...reduced('50.00', '10.00', '0.00'), cPrice: '45.00' },
    ],
    [
      'have none with a special price',
      [40],
      {},
      { is_dump: 1, dump_money: 39 },
      reduced('0.00', '0.00', '0.00'),
    ],
    [
      'leave out special goods, once',
      [40, 40],
      { special_goods: [1] },
      {},
      reduced('30.00', '5.00', '10.00'),
    ],
    ['contain the packing', [10], packs, {}, { total_packfee: '1.00', cPrice: '11.00' }],
    [
      'contain no hidden packing',
      [10],
      { ...packs, shop_hide_packfee: 1 },
      {},
      { cPrice: '10.00' },
    ],
    [
      'contain the packing of each piece',
      [10, 10],
      { ...packs, packfee_type: 2 },
      { packfee: 0.5 },
      { cPrice: '21.00' },
    ],
    [
      'say what is missing to an order',
      [15.5],
      { start_price: 20 },
      {},
      { start_price_cha: '4.50' },
    ],
  ])('%s', async (_, prices, record, goods, expected) => {
    const cart = open({ ...shop, break: { rules }, ...record })
    for (const [index, price] of prices.entries()) {
      // Numbers the items from 1, so each price gets its own line and `special_goods: [1]` means
      // the first.
      await add(cart, { ...noodles, ...goods, id: index + 1, price })
    }
    expect(cart.entry.value).toMatchObject(expected)
  })

  it('contain no packing at a table', async () => {
    sitDown(shop.id, 2)
    const cart = open({ ...shop, ...packs })
    await add(cart, noodles)
    expect(cart.entry.value?.cPrice).toBe('10.00')
  })
})
