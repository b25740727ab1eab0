// @vitest-environment happy-dom
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { goto } from '@/common/fun/navigation'
import { modals, notice } from '@/platform/dialog/dialog'
import { clearData, getData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import type { Goods, Shop } from '../goods'
import { add, lines, noodles, open, shop } from './fixture'
import { dealCart, openGroupCheckout } from './deal-checkout'
import type { Allowance } from './special'
import { takeaway } from './takeaway'

// Follows carts to the screen they lead to, with `goto` replaced by a spy whose calls give the
// addresses. A cart for deals moves on to the checkout by itself, shortly after an addition, while
// the shop's cart waits for `settlement`, which may first ask for missing goods in dialogs. Tests
// therefore let timers run for the former, and for the latter answer `modals` and flush promises
// in turn. Dialogs, storage and recorded calls are reset between tests.
vi.mock('@/common/fun/navigation', async load => ({
  ...(await load<object>()),
  goto: vi.fn(),
}))
// The customer is on a screen that is not one of the shop's. `openShop` in cart.ts compares this
// path, and would go nowhere if the shop were already on top.
vi.mock('@/platform/stack/stack', async load => ({
  ...(await load<object>()),
  top: { value: { route: { path: '/pages/shop/goods' }, query: {} } },
}))

beforeEach(() => {
  vi.useFakeTimers()
  keep({ userInfo: { uid: 1, login: true, token: 't' } })
})
// The timers run out before the mocks are cleared, so that a late `goto` is not counted in the
// next test. A dialog left open would be `modals.value[0]` there.
afterEach(() => {
  vi.advanceTimersByTime(5000)
  vi.clearAllMocks()
  modals.value = []
  clearData()
})

const checkout = '/pages/orders/settlement/settlement?shop_id=3'
const dealCheckout = checkout + '&good_id=7'

describe('goods of a deal', () => {
  const openDeal = () => open(shop, {}, dealCart(takeaway))

  // Rows give the goods, the price of a piece and what the deal adds to the checkout's address. A
  // bargain without a price and a neighbourhood deal that is sold out fall back to 10.00 but keep
  // their part of the address.
  const deals: [string, Partial<Goods>, string, string][] = [
    ['a flash sale', { is_open_seckill: 1, seckill: { price: 1 } }, '1.00', '&from=seckill'],
    ['a gathering', { is_open_gather: 1, gather_discount: { price: 2 } }, '2.00', '&from=gather'],
    [
      'a bargain',
      { is_open_bargain: 1, bargain: { bargain_open: { price: 3 } } },
      '3.00',
      '&from=bargain',
    ],
    [
      'a bargain that names no price',
      { is_open_bargain: 1, bargain: { bargain_open: { price: '' } } },
      '10.00',
      '&from=bargain',
    ],
    [
      'a group',
      { is_open_groupon: 1, groupon_open_id: 8, groupon: { price: 4 } },
      '4.00',
      '&from=groupon&groupon_open_id=8',
    ],
    [
      'the neighbourhood',
      { is_open_local_group: 1, local_group_good: { status: 1, price: 5 } },
      '5.00',
      '&common_from=localGroup',
    ],
    [
      'the neighbourhood after all deals are sold',
      { is_open_local_group: 1, local_group_good: { status: 3, price: 5 } },
      '10.00',
      '&common_from=localGroup',
    ],
    ['no deal', { is_alone_buy: 1, market_type: 3 }, '10.00', '&is_alone_buy=true'],
  ]
  it.each(deals)('go on to the checkout once, from %s', async (_, goods, price, query) => {
    const cart = openDeal()
    // One addition brings in the minimum of 3 pieces, yet must open the checkout once, not three
    // times.
    await add(cart, { ...noodles, good_starts: 3, ...goods })
    expect(Object.values(cart.entry.value!.goodslist)).toMatchObject([{ count: 3, cuPrice: price }])
    expect(goto).not.toHaveBeenCalled()
    vi.advanceTimersByTime(100)
    expect(vi.mocked(goto).mock.calls).toEqual([[dealCheckout + query]])
    expect(notice.value).toBeUndefined()
  })

  // The numbers are the pieces added, the milliseconds before the removal and the checkouts
  // expected after it. At 100 ms the first checkout has opened, and a piece that is left opens it
  // again. At 50 ms it is still due, and taking out the last piece must call it off.
  it.each([
    ['one of two is taken out', 2, 100, 1],
    ['the last one is taken out', 1, 100, 0],
    ['the last one is taken out before the checkout has opened', 1, 50, 0],
  ])('lead on only while some are left: %s', async (_, count, later, checkouts) => {
    const cart = openDeal()
    await add(cart, { ...noodles, is_open_seckill: 1, seckill: { price: 1 } }, count)
    vi.advanceTimersByTime(later)
    // Drops the call made by the addition, so that only those after the removal count.
    vi.mocked(goto).mockClear()
    cart.move_uuid(Object.values(cart.entry.value!.goodslist)[0])
    vi.advanceTimersByTime(100)
    expect(goto).toHaveBeenCalledTimes(checkouts)
  })

  it('wait for more pieces where these complete the group', async () => {
    const cart = openDeal()
    const groupon = { price: 4, people_count: 3, is_multi_success: 1 }
    await add(cart, { ...noodles, is_open_groupon: 1, groupon }, 2)
    vi.advanceTimersByTime(100)
    expect([cart.isCollecting.value, notice.value]).toEqual([true, undefined])
    expect(goto).not.toHaveBeenCalled()

    // One of the two pieces goes, so the checkout is opened with `groupon_good_count=1`.
    cart.move_uuid(Object.values(cart.entry.value!.goodslist)[0])
    openGroupCheckout(3, cart.groupMeal.value!, cart.bar.value.shoppingCartTotal)
    vi.advanceTimersByTime(100)
    const query = '&from=groupon&groupon_open_id=0&groupon_good_count=1'
    expect(vi.mocked(goto).mock.calls).toEqual([[dealCheckout + query]])

    cart.move_uuid(Object.values(cart.entry.value!.goodslist)[0])
    // The watcher in cart.ts that ends the collecting once the cart has no entry runs after a
    // tick, not within the removal.
    await flushPromises()
    expect(cart.isCollecting.value).toBe(false)
  })

  it('lie beside the shop’s cart, which stays as it is', async () => {
    const cart = open()
    await add(cart, noodles, 2)
    await add(openDeal(), { ...noodles, is_open_seckill: 1, seckill: { price: 1 } })
    expect(lines(cart)).toEqual(['7: 2 × 10.00'])
  })
})

describe('the buy button', () => {
  const rice = { ...noodles, id: 8, title: '米饭' }
  const tea = { ...noodles, id: 9, title: '茶', specs: [{ id: 1, name: '大' }] }

  // Puts one piece of noodles into a cart and presses the buy button. The settlement is handed
  // back without being awaited, as it may be waiting for a dialog that the test has yet to answer.
  // Both spies give undefined, as a screen without a picker would.
  async function settle(record: Partial<Shop>, goods: Partial<Goods> = {}, from?: 'goodsDetail') {
    const jumpCate = vi.fn()
    const requiresGoodAdd = vi.fn()
    const cart = open({ ...shop, ...record }, { from, jumpCate, requiresGoodAdd })
    await add(cart, { ...noodles, ...goods })
    const settling = cart.settlement()
    await flushPromises()
    return { cart, settling, jumpCate, requiresGoodAdd }
  }

  // Rows without an address expect no navigation. One piece of 3 leaves 2 to go, and 15.5 − 10 =
  // 5.5 is missing to the smallest order. The `&` in the title has to be encoded, or it would end
  // the parameter.
  it.each<[string, Partial<Shop>, Partial<Goods>, string, string?]>([
    ['leads to the checkout', {}, {}, '去结算', checkout],
    ['waits for more pieces', { start_num: 3 }, {}, '差2份起送'],
    ['refuses what is not delivered alone', {}, { is_single_no_send: 1 }, '单点不配送'],
    [
      'leads from a closed shop to others like it',
      { status: 4, tags: [{ id: 5, name: '粉面&粥' }] },
      {},
      '去逛逛',
      '/pages/shop/type_list?tag_id=5&title=%E7%B2%89%E9%9D%A2%26%E7%B2%A5',
    ],
    ['does nothing below the smallest order', { start_price: 15.5 }, {}, '差5.5起送'],
  ])('%s', async (_, record, goods, text, url) => {
    const { cart } = await settle(record, goods)
    expect(cart.bar.value.settlementText).toBe(text)
    expect(vi.mocked(goto).mock.calls).toEqual(url ? [[url]] : [])
  })

  it.each([
    ['waits for goods that are being added on another screen', 1, [checkout]],
    ['goes nowhere if they can’t be added', 0, []],
  ])('%s', async (_, good_stocks, urls) => {
    let answer!: () => void
    const askAllowance = () =>
      new Promise<Allowance>(resolve => {
        answer = () => resolve({ limit: 0, used: 0, isCountedByServer: true })
      })
    // Two screens of the same shop: the addition waits on one while the buy button is pressed on
    // the other.
    const [menu, other] = [open(shop, {}, { ...takeaway, askAllowance }), open()]
    await add(other, noodles)
    const stock = { ...rice, good_starts: 1, open_good_stocks: 1, good_stocks: 1 }
    const adding = add(menu, stock)
    expect([menu.coming(rice), menu.coming(noodles)]).toEqual([1, 0])

    other.settlement().catch(() => {})
    await flushPromises()
    expect(goto).not.toHaveBeenCalled()
    // Set while the addition waits, so the stock has to be read after the answer: with 1 the rice
    // goes in and the checkout opens, with 0 neither happens.
    stock.good_stocks = good_stocks
    answer()
    await adding
    await flushPromises()
    expect([menu.coming(rice), other.select_goods.get('8') ?? 0]).toEqual([0, good_stocks])
    expect(vi.mocked(goto).mock.calls).toEqual(urls.map(url => [url]))
  })

  it('leads from single goods to the shop, below the smallest order', async () => {
    // On the goods screen there is nothing more to pick, so the button opens the shop, where the
    // same shortfall does nothing without `from`.
    await settle({ start_price: 20 }, {}, 'goodsDetail')
    expect(vi.mocked(goto).mock.calls).toEqual([['/pages/shop/shop?shop_id=3']])
  })

  it('offers each of the missing goods, and asks for the choices of others', async () => {
    const { cart, requiresGoodAdd } = await settle({ requires: [rice, tea] })
    expect(cart.bar.value.settlementText).toBe('未加必选品')
    expect(modals.value[0].content).toBe('【 米饭 】是必选商品')
    modals.value[0].close({ confirm: true })
    await flushPromises()
    expect(cart.select_goods.get('8')).toBe(1)
    expect(modals.value[0].content).toBe('【 茶 】是必选商品，请先手动选择')
    modals.value[0].close({ confirm: true })
    await flushPromises()
    // As the picker gives undefined, cart.ts goes on to `jumpCate`, which is a spy here too, so
    // nothing is opened.
    expect(requiresGoodAdd).toHaveBeenCalledWith(9)
    expect(goto).not.toHaveBeenCalled()
  })

  it('goes on to the next missing goods after those that are out of stock', async () => {
    const gone = { ...rice, id: 6, good_starts: 1, open_good_stocks: 1, good_stocks: 0 }
    const { cart, settling } = await settle({ requires: [gone, rice] })
    modals.value[0].close({ confirm: true })
    await flushPromises()
    expect(notice.value?.text).toBe('库存不足')
    // The first item could not be added, yet the rice is still offered and goes in.
    modals.value[0].close({ confirm: true })
    await settling
    expect([...cart.select_goods.keys()]).toEqual(['7', '8'])
    expect(goto).not.toHaveBeenCalled()
  })

  it('offers no more of the missing goods to someone who is signed out', async () => {
    const { settling } = await settle({ requires: [rice, tea] })
    // Keeps a rejection from failing the run as unhandled when the login is cancelled.
    settling.catch(() => {})
    keep({ userInfo: {} })
    modals.value[0].close({ confirm: true })
    await flushPromises()
    expect(modals.value[0].confirmText).toBe('登录')
    modals.value[0].close({ cancel: true })
    await flushPromises()
    expect(modals.value).toEqual([])
  })

  it('shows the first category of which something is missing, if need be in the shop', async () => {
    // An object lists integer keys in ascending order, so the categories are checked as 1, 2, 12.
    // The noodles cover 1, and the rice is missing from 2. The category arrives as the string
    // `'2'` because it is a key.
    const { jumpCate } = await settle({
      required_cate_goods: { 12: [tea], 2: [rice], 1: [noodles] },
    })
    expect(jumpCate.mock.calls).toEqual([['2']])
    expect(goto).not.toHaveBeenCalled()
    // This screen's shop names no required goods and has no `jumpCate`; the requirement comes from
    // the stored cart, and the category is opened in the shop.
    await open().settlement()
    expect(vi.mocked(goto).mock.calls).toEqual([['/pages/shop/shop?shop_id=3&cate_id=2']])
  })

  it('shows missing goods with options in the shop, where a screen has no picker for them', async () => {
    await add(open({ ...shop, requires: [{ ...tea, cate_id: 4 }] }), noodles)
    open().settlement()
    await flushPromises()
    modals.value[0].close({ confirm: true })
    await flushPromises()
    expect(vi.mocked(goto).mock.calls).toEqual([['/pages/shop/shop?shop_id=3&cate_id=4']])
  })
})

it('begins with its list open, and leads home once no cart is left', async () => {
  await add(open(), noodles)
  // The list opens during setup only if the shop already has a cart, which is why the noodles go
  // in first.
  const cart = open(shop, { showCartList: true, emptyGotoIndex: true })
  expect(cart.showShoppingCartList.value).toBe(true)
  expect(getData('shoppingCartCount')).toBe(1)

  // Not awaited, because it waits for the dialog; nothing may be emptied before that is confirmed.
  cart.emptyShoppingCart_shop()
  await flushPromises()
  expect(goto).not.toHaveBeenCalled()
  modals.value[0].close({ confirm: true })
  await flushPromises()
  expect(cart.showShoppingCartList.value).toBe(false)
  expect(getData('shoppingCartCount')).toBe(0)
  expect(vi.mocked(goto).mock.calls).toEqual([['/pages/index/index']])
})
