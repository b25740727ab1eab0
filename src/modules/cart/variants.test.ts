// @vitest-environment happy-dom
import { enableAutoUnmount, flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { shallowRef } from 'vue'
import { getGoodDump } from '@/api/api-list'
import { goto, goto1 } from '@/common/fun/navigation'
import { modals, notice } from '@/platform/dialog/dialog'
import { clearData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import type { Goods, Shop } from '../goods'
import type { ShoppingCart } from './cart'
import { add, lines, noodles, open, shop, special } from './fixture'
import { proxyCart } from './proxy'

// The factory gives the module this one export, so code under test that reaches for any other
// function of it fails. The bare mock returns undefined until `holdCount` gives it a reply.
vi.mock('@/api/api-list', () => ({ getGoodDump: vi.fn() }))
// The rest of navigation stays real. These two only record their calls, which the errand tests
// compare as whole lists.
vi.mock('@/common/fun/navigation', async load => ({
  ...(await load<object>()),
  goto: vi.fn(),
  goto1: vi.fn(),
}))
vi.mock('@/platform/stack/stack', async load => ({
  ...(await load<object>()),
  top: { value: {} },
}))

enableAutoUnmount(afterEach)
beforeEach(() => {
  vi.useFakeTimers()
  keep({ userInfo: { uid: 1, login: true, token: 't' } })
})
// Timers due within five seconds run before the modals and storage are emptied, so what they leave
// there doesn't reach the next test. `clearAllMocks` forgets the recorded calls, but a reply set
// by `holdCount` stays in place.
afterEach(() => {
  vi.advanceTimersByTime(5000)
  vi.clearAllMocks()
  modals.value = []
  clearData()
})

/**
 * With these fields each pocket that holds goods costs 1.50, however many pieces are in it.
 */
const packs = { packfee: 1.5, packfee_type: 1, packfee_scenes: ['platform'], self_send: 0 }
const pocketShop = { ...shop, ...packs, open_car_pocket: 1, open_car_pocket_addition_raise: 1 }
const rice = { ...noodles, id: 8 }
/**
 * Choosing this option puts the spec's id into the line's key, so goods 7 appear as 71.
 */
const large = { specs: [{ id: 1, name: '大' }], tastes: {} }

/**
 * Position -1 is the empty pocket that the list keeps at its end, so choosing it starts a new one.
 */
const choose = (cart: ShoppingCart, position: number) =>
  cart.changePocket(cart.pocketGoodList.value.at(position)!)
const lineOf = (cart: ShoppingCart, key: string) => cart.entry.value!.goodslist[key]

/** Begins a new pocket for each list of goods. */
async function pack(cart: ShoppingCart, ...pockets: Goods[][]) {
  // A cart without an entry takes the first list into its first pocket. If it already holds goods,
  // even the first list begins another pocket, as in the test where the shop changes.
  for (const pocket of pockets) {
    if (cart.entry.value) choose(cart, -1)
    for (const goods of pocket) await add(cart, goods)
  }
}

/** The server's count of special prices waits for the function given back. */
function holdCount(dump_buys: number, dump_limit: number) {
  // A promise runs its executor at once, so `answer` is set before it is returned. Calls made
  // meanwhile share this one promise, and a test that awaits such an addition before calling
  // `answer` would hang.
  let answer!: () => void
  const reply = { status: 1, msg: '', data: { dump_buys, dump_limit } }
  vi.mocked(getGoodDump).mockReturnValue(new Promise(resolve => (answer = () => resolve(reply))))
  return answer
}

describe('a cart in pockets', () => {
  const limited = { ...special, dump_order: 1, dump_limit: 1 }
  // Both rules give 9.00. One piece in each of two pockets reaches the first rule's count of 2
  // only if the pockets are added up.
  const tiered = {
    ...noodles,
    buyMoreDiscount: { discount_rules: [2, 3].map(count => ({ count, discount: 0.9, price: 9 })) },
  }
  // Each row adds the goods once to each of two pockets. With a minimum of 3, the first tap brings
  // 3 pieces and the second only 1, because pocket 0 already meets the minimum. With a stock of 1,
  // the second tap adds nothing.
  it.each<[string, Goods, string[]]>([
    [
      'the fewest pieces',
      { ...noodles, good_starts: 3 },
      ['7_pocketIndex_0: 3 × 10.00', '7_pocketIndex_1: 1 × 10.00'],
    ],
    [
      'the stock',
      { ...noodles, good_starts: 1, open_good_stocks: 1, good_stocks: 1 },
      ['7_pocketIndex_0: 1 × 10.00'],
    ],
    ['a special price', limited, ['7_dump_pocketIndex_0: 1 × 8.00', '7_pocketIndex_1: 1 × 10.00']],
    ['a quantity discount', tiered, ['7_pocketIndex_0: 1 × 9.00', '7_pocketIndex_1: 1 × 9.00']],
  ])('counts all pockets for %s', async (_, goods, expected) => {
    const cart = open(pocketShop)
    await pack(cart, [goods], [goods])
    expect(lines(cart)).toEqual(expected)
  })

  // The first pocket gets two pieces and the second one; the last fee belongs to the empty pocket
  // at the end. Charged by the piece, 2 × 0.50 and 1 × 0.50 make 1.50. A fee charged once appears
  // in the total but in no pocket, while a hidden one appears in the pockets but not in the total.
  it.each<[string, Partial<Shop>, string, number[]]>([
    ['for each pocket', {}, '3.00', [1.5, 1.5, 0]],
    ['once', { open_car_pocket_addition_raise: 0 }, '1.50', [0, 0, 0]],
    ['for each piece', { packfee_type: 2 }, '1.50', [1, 0.5, 0]],
    ['not at all', { packfee_scenes: [] }, '0.00', [0, 0, 0]],
    ['only at the checkout', { shop_hide_packfee: 1 }, '0.00', [1.5, 1.5, 0]],
  ])('charges packing %s', async (_, record, total, fees) => {
    const cart = open({ ...pocketShop, ...record })
    const boxed = { ...noodles, packfee: 0.5 }
    await pack(cart, [boxed, boxed], [boxed])
    expect(cart.entry.value!.total_packfee).toBe(total)
    expect(cart.pocketGoodList.value.map(({ packfee }) => packfee)).toEqual(fees)
  })

  it('chooses the first pocket when the chosen one is empty after a change', async () => {
    const cart = open(pocketShop)
    const shown = () =>
      cart.pocketGoodList.value.map(one => one.pocketIndex + (one.checked ? '✓' : '')).join()
    await pack(cart, [noodles], [noodles], [noodles])
    // Pocket 1 disappears with its only piece, yet the others keep their numbers and pocket 2
    // stays chosen.
    cart.move_uuid(lineOf(cart, '7_pocketIndex_1'))
    expect(shown()).toBe('0,2✓,3')
    choose(cart, -1)
    // The chosen pocket 3 is still empty when this line in pocket 2 grows, so the choice falls
    // back to pocket 0.
    await cart.inside_add(lineOf(cart, '7_pocketIndex_2'))
    expect(shown()).toBe('0✓,2,3')
    cart.move(noodles)
    expect(shown()).toBe('2✓,3')
    // Pocket 2 holds two pieces by now. Taking both empties the cart, and numbering begins again
    // at 0.
    cart.move(noodles)
    cart.move(noodles)
    await add(cart, noodles)
    expect(shown()).toBe('0✓,1')
  })

  it('takes from the chosen pocket, or says that it takes from the first that has the goods', async () => {
    const cart = open(pocketShop)
    await pack(cart, [rice], [special], [special, special])
    // Pocket 2 is chosen and has two pieces, so one goes without a notice. With pocket 0 chosen,
    // the next piece comes from pocket 1, the first with these goods, which then disappears.
    cart.move(special)
    expect(notice.value?.text).not.toBe('该商品未在当前口袋里')
    choose(cart, 0)
    cart.move(special)
    expect(notice.value?.text).toBe('该商品未在当前口袋里')
    expect(lines(cart)).toEqual(['8_pocketIndex_0: 1 × 10.00', '7_dump_pocketIndex_2: 1 × 8.00'])
  })

  it.each([0, 1])(
    'keeps a special line’s plus and minus in its pocket (minimum %i)',
    async dump_starts => {
      const cart = open(pocketShop)
      const goods = { ...limited, dump_starts }
      await pack(cart, [rice], [goods])
      choose(cart, 0)
      // Pocket 1 has used up the single special price, so this piece costs 10.00 in pocket 0.
      await add(cart, goods)
      const cheap = lineOf(cart, '7_dump_pocketIndex_1')
      // Plus adds a full-price piece to the line's own pocket 1, although pocket 0 is chosen.
      // Minus on the same line takes that piece back first and leaves the special one.
      await cart.inside_add(cheap)
      expect(lineOf(cart, '7_pocketIndex_1').count).toBe(1)
      cart.move_uuid(cheap)
      expect(lines(cart).slice(1)).toEqual([
        '7_dump_pocketIndex_1: 1 × 8.00',
        '7_pocketIndex_0: 1 × 10.00',
      ])
    },
  )

  it('fills the pocket that was chosen at the tap, however slowly the server counts', async () => {
    const cart = open(pocketShop)
    await pack(cart, [rice])
    const answer = holdCount(0, 0)
    choose(cart, -1)
    // Not awaited, since it waits for the held count. Rice can still be added to pocket 1 and
    // another pocket chosen before the answer comes.
    const adding = cart.add_uuid({ ...special, dump_limit: 1 }, large)
    await add(cart, rice)
    choose(cart, 0)
    answer()
    await adding
    expect(lines(cart)).toContain('71_dump_pocketIndex_1: 1 × 8.00')
  })

  it('follows a shop that begins and ceases to use pockets', async () => {
    const plain = { ...shop, ...packs }
    const record = shallowRef<Shop>(plain)
    const cart = open(shop, { shop: () => record.value })
    await add(cart, noodles)
    record.value = pocketShop
    await flushPromises()
    // The earlier line has become pocket 0, so this one goes to pocket 1. The price is 2 × 10.00 +
    // 2 × 1.50 = 23.00; without pockets the lines merge and packing is charged once, which gives
    // 21.50.
    await pack(cart, [noodles])
    expect(lines(cart)).toEqual(['7_pocketIndex_0: 1 × 10.00', '7_pocketIndex_1: 1 × 10.00'])
    expect(cart.entry.value!.cPrice).toBe('23.00')
    record.value = plain
    await flushPromises()
    expect([lines(cart), cart.entry.value!.cPrice]).toEqual([['7: 2 × 10.00'], '21.50'])
  })

  it('shows a missing category while it asks for missing goods', async () => {
    const jumpCate = vi.fn()
    const cart = open(
      { ...pocketShop, requires: [rice], required_cate_goods: { 2: [rice] } },
      { jumpCate },
    )
    await add(cart, noodles)
    // Left running, because nobody answers the dialog it opens. The category arrives as '2' since
    // it is an object key.
    cart.settlement()
    await flushPromises()
    expect([modals.value.length, jumpCate.mock.calls]).toEqual([1, [['2']]])
  })
})

describe('the cart of a runner’s customer', () => {
  // The 12 is the errand's type, which comes back as `id=12` in the form's address.
  const openIn = (record: Partial<Shop> = {}) => open({ ...shop, ...record }, {}, proxyCart(12))

  // Three pieces are added in each row. With a minimum of 2 the first addition brings 2, so the
  // result is 2 + 1 + 1 = 4 even at a stock of 0.
  it.each<[string, Partial<Shop>, Partial<Goods>, string[]]>([
    [
      'counts no stock',
      {},
      { good_starts: 2, open_good_stocks: 1, good_stocks: 0 },
      ['7: 4 × 10.00'],
    ],
    ['takes what is for new customers', {}, { is_new_buy: 1 }, ['7: 3 × 10.00']],
    ['knows no cap of the shop', { dump_good_limit_buy_num: 1 }, special, ['7_dump: 3 × 8.00']],
    [
      'knows the limit of the goods',
      {},
      { ...special, dump_order: 1, dump_limit: 1 },
      ['7: 2 × 10.00', '7_dump: 1 × 8.00'],
    ],
    [
      'knows no member prices',
      { open_shop_vip: 1, is_shop_vip: 1 },
      { ...special, shop_vip_money: 7 },
      ['7_dump: 3 × 8.00'],
    ],
    ['knows no pockets', { open_car_pocket: 1 }, {}, ['7: 3 × 10.00']],
  ])('%s', async (_, record, goods, expected) => {
    keep({ userInfo: { uid: 1, login: true, token: 't', is_first: 1 } })
    const cart = openIn(record)
    await add(cart, { ...noodles, ...goods }, 3)
    expect(lines(cart)).toEqual(expected)
  })

  it('begins goods with options at their fewest pieces, be they counted or not', async () => {
    const cart = openIn()
    // The first addition brings 3 pieces although `goodsCount` is already 1; the second adds 1.
    const goods = { ...noodles, good_starts: 3, goodsCount: 1 }
    await cart.add_uuid(goods, large)
    await cart.add_uuid(goods, large)
    expect(lines(cart)).toEqual(['71: 4 × 10.00'])
  })

  it('asks the server for the goods alone, and tells of a limit that is reached', async () => {
    const cart = openIn()
    // Answered before anyone asks, so the addition finds a settled promise. One of one special
    // price is used, hence 10.00.
    holdCount(1, 1)()
    await add(cart, { ...special, dump_limit: 1 })
    expect(getGoodDump).toHaveBeenCalledWith({ _id: 7 })
    expect(notice.value?.text).toBe('当前商品限购1碗，超过1碗恢复原价')
    expect(lines(cart)).toEqual(['7: 1 × 10.00'])
  })

  // The last two columns are the addresses expected from `goto` and `goto1`; a missing one means
  // no call. The price shown is 10.00 + 1.50 packing, so an order of at least 20 lacks 8.5.
  it.each<[string, Partial<Shop>, string, string?, string?]>([
    ['settles in the errand’s form', {}, '去结算', undefined, '/pages/rider/form?id=12&shop_id=3'],
    [
      'requires nothing',
      { requires: [rice], required_cate_goods: { 2: [rice] } },
      '去结算',
      undefined,
      '/pages/rider/form?id=12&shop_id=3',
    ],
    ['waits for more pieces', { start_num: 2 }, '差1份起送'],
    ['waits for the smallest order', { start_price: 20 }, '差8.5起送'],
    [
      'leads from a closed shop to others',
      { status: 5 },
      '去逛逛',
      '/pages/rider/proxy-shop-list?type_id=12',
    ],
  ])('%s', async (_, record, text, pushed, replaced) => {
    const cart = openIn({ ...packs, shop_hide_packfee: 1, ...record })
    await add(cart, { ...noodles, is_single_no_send: 1 })
    await cart.settlement()
    expect(cart.bar.value).toMatchObject({ settlementText: text, showCountPrice: '¥11.50' })
    expect(vi.mocked(goto).mock.calls).toEqual(pushed ? [[pushed]] : [])
    expect(vi.mocked(goto1).mock.calls).toEqual(replaced ? [[replaced]] : [])
  })

  // An empty type makes the cart fall back to `proxy_shopping_cate_id`, here 9.
  it('knows the type of the errand from the shop, where the link to it has none', async () => {
    const extra = { shop_base_config: { proxy_shopping_cate_id: 9 } }
    const record = { ...shop, is_part: 2, extra }
    const cart = open(record, {}, proxyCart(''))
    await add(cart, noodles)
    await cart.settlement()
    expect(vi.mocked(goto1).mock.calls).toEqual([['/pages/rider/form?id=9&shop_id=3']])
  })

  it('leaves the shop’s other cart alone', async () => {
    // Both carts belong to the same shop and differ only in their profile, so emptying one must
    // not touch the other's lines.
    const [takeaway, proxy] = [open(), openIn()]
    await add(takeaway, noodles)
    await add(proxy, rice, 2)
    takeaway.move(noodles)
    expect([lines(takeaway), lines(proxy)]).toEqual([[], ['8: 2 × 10.00']])
  })
})
