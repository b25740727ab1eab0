/*
 * Checks the packing fee and the button text that `summary` gives for a stored cart, using carts
 * cut down to the fields that matter.
 */
import { expect, it } from 'vitest'
import type { CartLine, CartShopEntry } from './records'
import { summary } from './stored-cart'

const stored = (shop: Partial<CartShopEntry>, lines: Partial<CartLine>[]) =>
  summary({
    start_price_cha: '0.00',
    goodslist: { ...lines.map(line => ({ id: 7, count: 2, ...line })) },
    ...shop,
  } as CartShopEntry)

const soup = { id: 8, title: '汤', price: 1 }
const short = { start_num: 3, start_price_cha: '5.00' }

// Some rows lack several things at once to fix the order of the texts: goods that can't go alone,
// required goods, pieces, then the amount.
it.each<[Partial<CartShopEntry>, Partial<CartLine>[], string]>([
  [{ ...short, requires: [soup] }, [{ is_single_no_send: 1 }], '单点不配送'],
  [{}, [], '单点不配送'],
  [{ ...short, required_cate_goods: { 2: [soup] } }, [{}], '未加必选品'],
  [short, [{}], '差1份起送'],
  [short, [{}, {}], '差¥5.00起送'],
  [{ requires: [soup] }, [{ id: 8 }], '去结算'],
])('says what the cart %j with the lines %j lacks first', (shop, lines, settlementText) => {
  const isReady = settlementText === '去结算'
  expect(stored(shop, lines)).toMatchObject({ settlementText, isReady })
})

const pockets = { is_packfee: true, packfee: 1, open_car_pocket: 1 }

// Pockets 0 and 1 cost 2 × 1.00 with the raise, but 1.00 in all without it, even if
// `shop_hide_packfee` is set.
it.each<[Partial<CartShopEntry>, string]>([
  [{ ...pockets, open_car_pocket_addition_raise: '1' }, '2.60'],
  [{ ...pockets, shop_hide_packfee: 1 }, '1.60'],
  [{ ...pockets, open_car_pocket_addition_raise: 1, is_packfee: false }, '0.60'],
])('adds up the packing of %j', (shop, fee) => {
  // The first line adds 2 × 0.30 in each row; the second has no `is_packfee`, so its 5 yuan don't
  // count.
  const lines = [
    { pocketIndex: 0, is_packfee: true, packfee: 0.3 },
    { pocketIndex: '0', packfee: 5 },
    { pocketIndex: 1 },
    {},
    {},
  ]
  expect(stored(shop, lines).sumPackfee).toBe(fee)
})
