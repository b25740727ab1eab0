/*
 * Checks the lines that an errand's screen shows: where the runner goes, what the customer wished
 * for, and what goods and fees come to. Orders are built through readRunOrder from server-like
 * fields, so reading the reply is tested along with the facts.
 */
import { expect, test } from 'vitest'
import { errandEnds, feeFacts, goodsFacts, wishes } from './facts'
import { archive, live } from './mode'
import { readRunOrder, type RunOrder } from './record'
import { targetOf } from './tracking'

/**
 * A bought errand in state 20 unless a test says otherwise. Addresses and wishes go into the
 * nested "fields".
 */
const order = (fields: object): RunOrder =>
  readRunOrder({ id: 1, long_id: '1', kind: 'buy', actual: 1, status: 20, ...fields })

/**
 * The customer's own end is 家 at 1,1 and the other end is 店 at 2,2, so a swapped pair shows up at
 * once.
 */
const ends = { address: '家', position: '1,1', ride_address: '店', ride_position: '2,2' }
/**
 * errandEnds leaves out the customer's end when it has no address_name.
 */
const params = '{"address_name":"甲","ride_address_name":"乙"}'

// Only "send" starts at the customer's own end. State 20 heads for the pickup and 25 for the
// receiver, whichever end that is.
test.each([
  ['buy', 20, ['店', '家'], '取货所在位置 2,2'],
  ['buy', 25, ['店', '家'], '收货所在位置 1,1'],
  ['drive', 20, ['店', '家'], '取货所在位置 2,2'],
  ['send', 20, ['家', '店'], '取货所在位置 1,1'],
  ['send', 25, ['家', '店'], '收货所在位置 2,2'],
])('the runner of "%s" in state %i goes the right way', (kind, status, addresses, target) => {
  const errand = order({ kind, status, params, fields: ends })
  expect(errandEnds(errand).map(({ address }) => address)).toEqual(addresses)
  const { title, position } = targetOf(errand)
  expect(`${title} ${position}`).toBe(target)
})

test('what is bought nearby has no address, and the runner heads for the customer', () => {
  // No ride_address is given, and ride_type comes as text. State 20 would otherwise lead to the
  // pickup.
  const errand = order({ params, fields: { address: '家', position: '1,1', ride_type: '0' } })
  expect(errandEnds(errand).map(({ address }) => address)).toEqual(['就近购买', '家'])
  expect(targetOf(errand)).toMatchObject({ title: '收货所在位置', position: '1,1' })
})

test.each([
  [{ pick_dealer: '驿站', pick_tail: 12 }, ['驿站，12']],
  [{ pick_dealer: '驿站', pick_tail: 12, express_info: '[]' }, ['驿站，12']],
  // Parcels stand for themselves.
  [{ pick_dealer: '驿站', pick_tail: 12, express_info: '[{"pickupCode":"6-2"}]' }, []],
  [{ express_info: '[]' }, []],
])('of what is fetched with %j it says %j', (fields, said) => {
  // A row can't bring these lines about without ride_type 0, which stands for a missing other end.
  const lines = wishes(order({ kind: 'fetch', fields: { ride_type: 0, ...fields } }))
  // Other lines, such as the note that is always there, are passed over, so an empty list means
  // that the line is missing.
  expect(lines.flatMap(({ label, value }) => (label === '取件信息：' ? value : []))).toEqual(said)
})

test.each([
  ['顺丰', ['顺丰']],
  ['', []],
])('of a parcel to be sent with “%s” it says %j', (pick_dealer, said) => {
  const lines = wishes(order({ kind: 'send', fields: { ride_type: 0, pick_dealer } }))
  expect(lines.flatMap(({ label, value }) => (label === '寄件信息：' ? value : []))).toEqual(said)
})

test('goods that need no packing have no fee for it', () => {
  const labels = (pack_fee: string) =>
    goodsFacts({ shop_id: 1, pack_fee, price: '9.00', total: '9.00' }).map(({ label }) => label)
  // The sums are text, and "0.00" is truthy as such, so the fee must be left out by its number.
  expect(labels('1.00')).toEqual(['打包费', '商品费', '小计'])
  expect(labels('0.00')).toEqual(['商品费', '小计'])
})

test('the budget of bought goods is their total, except in the archive', () => {
  // Three different sums show which one is taken: 5.00 is the order's price, 9.00 the total of the
  // goods.
  const bought = order({
    price: '5.00',
    amount: '12.50',
    extra: { proxy_purchase_goods: { shop_id: 1, total: '9.00' } },
  })
  const values = (mode: typeof live) => feeFacts(bought, mode, {}).map(({ value }) => value)
  // The amount passes through Number, which turns "12.50" into 12.5, while the budget keeps its
  // text.
  expect(values(live)).toEqual(expect.arrayContaining(['12.5元', '¥9.00']))
  expect(values(archive)).toContain('¥5.00')
})
