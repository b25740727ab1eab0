// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { keep } from '@/store/fixture'
import { linesOf } from '../cart'
import { noodles, shop } from '../cart/fixture'
import type { Goods } from '../goods'
import type { SourceLine } from './copy'
import { rebuild } from './rebuild'

// Each case starts with the same signed-in customer in the store.
beforeEach(() => {
  keep({ userInfo: { uid: 1, login: true, token: 't', is_first: 1 } })
})

/**
 * `now` changes the goods as sold today and `bought` changes the lines of the past order, so a
 * case can set the two apart. The merge is shallow: a line that brings its own `good_info`
 * replaces the goods whole, without the changes in `now`. That is how goods 8 in the last case
 * escape the minimum and the stock limit of goods 7.
 */
async function rebuilt(now: Partial<Goods>, bought: Partial<SourceLine>[]) {
  const line = {
    good_id: 7,
    title: '面',
    price: '10.00',
    quantity: 1,
    good_info: { ...noodles, ...now },
  }
  const { cart, notes } = await rebuild(
    shop,
    bought.map(change => ({ ...line, ...change })),
  )
  // The notes come after the cart's lines in one list, so a case also fails on a note that it
  // doesn't expect.
  return [...linesOf(cart).map(line => `${line.uuid}: ${line.count} × ${line.cuPrice}`), ...notes]
}

/**
 * The expected ids end in that of the chosen spec or taste: goods 7 with spec 1 is 71, at 10 + 2 =
 * 12.00.
 */
const large = { specs: [{ id: 1, name: '大', price: 2 }] }
const hot = { tastes: { 9: { id: 4, group_id: 9, name: '辣', price: 1 } } }
const special = { is_dump: 1, dump_money: 8, dump_stocks: 9 }

// The flash sale cases turn on `2 * more >= saving` in `rebuild`, counted in cents. Paid 5.00 with
// the sale now at 3.00: more is 500 and saving 700, so 1000 >= 700 gives the note. Paid 9.00 with
// the sale at 4.00: 200 is below 600, so the line counts as bought without the sale.
it.each<[string, Partial<Goods>, Partial<SourceLine>[], string[]]>([
  ['more than the minimum', { good_starts: 2 }, [{ quantity: '5' }], ['7: 5 × 10.00']],
  ['fewer than a new minimum', { good_starts: 3 }, [{}], ['7: 3 × 10.00']],
  [
    'two variants that share a minimum',
    { good_starts: 2 },
    [
      { quantity: 2, ...large },
      { quantity: 3, ...hot },
    ],
    ['71: 2 × 12.00', '74: 3 × 11.00'],
  ],
  [
    'goods that the cart adds one at a time in spite of a minimum',
    { good_starts: 3, againOrder: 2 },
    [{ quantity: 4 }],
    ['7: 4 × 10.00'],
  ],
  [
    'special goods past their limit',
    { ...special, good_starts: 2, dump_limit: 2, dump_order: 1 },
    [{ quantity: 3 }],
    ['7: 1 × 10.00', '7_dump: 2 × 8.00'],
  ],
  [
    'goods whose special price has run out',
    { ...special, dump_stocks: 0 },
    [{}],
    ['7: 1 × 10.00', '折扣商品库存不足，按原价购买'],
  ],
  [
    'goods that were cheaper in a flash sale',
    { market_type: 3 },
    [{ price: '4.00' }],
    ['7: 1 × 10.00', '「面」再来一单不享受限时秒杀，按原价¥10.00购买'],
  ],
  [
    'goods that were bought in a flash sale that has become cheaper since',
    { market_type: 3, seckill: { price: '3.00' } },
    [{ price: '5.00' }],
    ['7: 1 × 10.00', '「面」再来一单不享受限时秒杀，按原价¥10.00购买'],
  ],
  [
    'goods that were bought without their flash sale, before the shop raised its price',
    { market_type: 3, seckill: { price: '4.00' } },
    [{ price: '9.00' }],
    ['7: 1 × 10.00'],
  ],
  [
    'more than the stock, and goes on to the next line',
    { good_starts: 2, open_good_stocks: 1, good_stocks: 3 },
    [{ quantity: 5 }, { good_info: { ...noodles, id: 8 } }],
    ['7: 3 × 10.00', '8: 1 × 10.00', '库存不足'],
  ],
])('brings back %s', async (_, now, bought, lines) => {
  expect(await rebuilt(now, bought)).toEqual(lines)
})
