// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import type { Goods } from '../goods'
import { withAddition } from './addition'
import { noodles, shop, special } from './fixture'
import { atPresentPrices, goneFrom } from './present'
import type { Cart, Choice } from './records'
import { takeaway } from './takeaway'
import { linesOf } from './totals'

/**
 * Under this allowance both pieces of special goods get the special price, so such a cart starts
 * at 2 × 8.00 = 16.00.
 */
const allowance = { limit: 0, used: 0, isCountedByServer: false }
const plain: Choice = { specs: [], tastes: {} }

/** A cart with two pieces of the goods. */
const filled = (goods: Goods, choice = plain) =>
  [1, 2].reduce<Cart>(
    cart => withAddition(cart, { goods, choice, way: 'plain', allowance }, takeaway)!.cart,
    { ...shop, goodslist: {} },
  )

/** Over all orders of a customer. */
const limited = { ...special, dump_limit: 2 }

const large = { id: 1, name: '大', price: 2 }
const hot = { id: 4, group_id: 9, name: '辣', price: 1 }
/**
 * The taste sits under key 0 here and in group 9 of the offer. Options are matched by id across
 * all groups, so the key makes no difference. A piece costs 10 + 2 + 1 = 13.
 */
const choice = { specs: [large], tastes: { 0: hot } }
const offer = { ...noodles, specs: [large], tastes: { 9: [hot] } }
const tiers = { discount_rules: [{ count: 2, discount: 0.9, price: 9 }] }
/**
 * The ids stay the same whatever the price, so an item chosen at one `add_price` is found again in
 * an offer at another.
 */
const group = (add_price: number) => ({
  id: 5,
  type: 'FREEDOM' as const,
  name: '小菜',
  group_items: [{ id: 6, good_id: 8, good: { title: '蛋' }, add_price }],
})
/**
 * Only items with a `checked_count` count as chosen, and it multiplies their price: 2 × 1 raises a
 * piece from 10 to 12, and 2 × 2 makes it 14.
 */
const picked = { ...group(1), group_items: [{ ...group(1).group_items[0], checked_count: 2 }] }

// Each row holds a name, the cart as filled, the change, the expected lines and the expected
// message, which is left out if the cost stays the same. The change is laid over plain `noodles`,
// not over the goods that filled the cart, so an empty one takes a special price or a quantity
// discount away. With one special piece left, the two pieces cost 10 + 8 = 18 instead of 16.
it.each<[string, Cart, Partial<Goods>, string[], string?]>([
  ['stays', filled(special), special, ['7_dump: 2 × 8.00']],
  ['gets dearer', filled(noodles), { price: '12' }, ['7: 2 × 12.00'], '¥20.00 → ¥24.00'],
  ['is no longer special', filled(special), {}, ['7: 2 × 10.00'], '¥16.00 → ¥20.00'],
  [
    'is special no more, as that is switched off',
    filled(special),
    { ...special, dump_disabled: 1 },
    ['7: 2 × 10.00'],
    '¥16.00 → ¥20.00',
  ],
  [
    'is special for one piece that is left',
    filled(special),
    { ...special, dump_stocks: '1' },
    ['7: 1 × 10.00', '7_dump: 1 × 8.00'],
    '¥16.00 → ¥18.00',
  ],
  [
    'is special for one of those pieces that the server counts',
    filled(limited),
    { ...limited, dump_stocks: '1' },
    ['7: 1 × 10.00', '7_dump: 1 × 8.00'],
    '¥16.00 → ¥18.00',
  ],
  [
    'is special for no more pieces than the customer may have now',
    filled(limited),
    { ...limited, dump_limit: '1' },
    ['7: 1 × 10.00', '7_dump: 1 × 8.00'],
    '¥16.00 → ¥18.00',
  ],
  ['has become special', filled(noodles), special, ['7_dump: 2 × 8.00'], '¥20.00 → ¥16.00'],
  [
    'falls with the number of pieces now',
    filled(noodles),
    { buyMoreDiscount: tiers },
    ['7: 2 × 9.00'],
    '¥20.00 → ¥18.00',
  ],
  [
    'no longer falls with the number of pieces',
    filled({ ...noodles, buyMoreDiscount: tiers }),
    {},
    ['7: 2 × 10.00'],
    '¥18.00 → ¥20.00',
  ],
  [
    'is the ordinary one once a flash sale has ended',
    filled({ ...noodles, is_open_seckill: 1, seckill: { price: 4 } }),
    { seckill: { price: 4, status: 1, in_hour: false } },
    ['7: 2 × 10.00'],
    '¥8.00 → ¥20.00',
  ],
  [
    'rises with its options',
    filled(offer, choice),
    { specs: [{ ...large, price: 3 }], tastes: { 9: [{ ...hot, price: '1.5' }] } },
    ['714: 2 × 14.50'],
    '¥26.00 → ¥29.00',
  ],
  ['stays where the reply tells none', filled(noodles), { price: '' }, ['7: 2 × 10.00']],
  [
    'is that for members once the customer is one',
    { ...filled(special), open_shop_vip: 1, is_shop_vip: 1 },
    { ...special, shop_vip_money: '7' },
    ['7_dump: 2 × 7.00'],
    '¥16.00 → ¥14.00',
  ],
  ['keeps options that are gone', filled(offer, choice), { specs: [] }, ['714: 2 × 13.00']],
  [
    'rises with the items of a set meal',
    filled({ ...noodles, freedomPrice: 2 } as Goods, {
      ...plain,
      good_groups: { FREEDOM: [picked] },
    }),
    { group: [group(2)] },
    ['7_8_2: 2 × 14.00'],
    '¥24.00 → ¥28.00',
  ],
])('the price of goods in a cart %s', (_, cart, change, lines, told) => {
  const present = atPresentPrices(cart, [{ ...noodles, ...change }], takeaway)
  const shown = linesOf(present.cart).map(
    ({ uuid, count, cuPrice }) => `${uuid}: ${count} × ${cuPrice}`,
  )
  expect(shown).toEqual(lines)
  // The message compares the cost of both pieces together, not the price of one, and a single kind
  // of goods yields at most one message.
  expect(present.changes).toEqual(told ? [`「面」×2：${told}`] : [])
})

const meal = filled(noodles, { ...plain, good_groups: { FREEDOM: [picked] } })
/**
 * A status other than 0 takes the item off the offer, though its ids still match the chosen one.
 */
const soldOut = {
  ...group(1),
  group_items: [{ id: 6, good_id: 8, good: { title: '蛋', status: 2 } }],
}

// A row without a name expects nothing to be gone. Status and stock are checked before options, so
// goods off the shelf are named without their size and taste, even though this change offers
// neither. Stock is tested for one piece, not for the two in the cart.
it.each<[string, Cart, Partial<Goods>, string?]>([
  ['nothing', filled(offer, choice), offer],
  ['nothing of a set meal', meal, { group: [group(1)] }],
  ['a size', filled(offer, choice), { tastes: offer.tastes }, '「面（大）」'],
  ['a taste', filled(offer, choice), { specs: offer.specs, tastes: null }, '「面（辣）」'],
  ['an item of a set meal', meal, { group: [soldOut] }, '「面（蛋）」'],
  ['goods off the shelf', filled(offer, choice), { status: '1' }, '「面」'],
  ['the last piece', filled(noodles), { open_good_stocks: 1, good_stocks: '0' }, '「面」'],
])('finds that %s is gone', (_, cart, change, name) => {
  expect(goneFrom(cart, [{ ...noodles, ...change }])[0]?.name).toBe(name)
})
