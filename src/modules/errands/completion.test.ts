/*
 * Checks which address `firstGap` reports first and whether it lacks "something" or just a proper
 * "phone". `addressesOf` sets what is required by the kind of errand, and the row's values are
 * then laid over its entries.
 */
import { expect, it } from 'vitest'
import { addressesOf, firstGap } from './completion'
import type { EndItem } from './ends'
import type { PerfectAddressEntry } from './records'
import { newErrand } from './state'

const both = ['rider', 'receive']
const position = '120.2,30.2'
const phone = '1380013'
const full = { position, name: '云小澜', phone }

// The index follows the order of the names: with "receive" before "rider", the bad number at 0 is
// reported although the rider's entry is empty. For "clean" the rider is not among the items, so
// its gaps don't count.
it.each<
  [string, string[], Partial<PerfectAddressEntry>, Partial<PerfectAddressEntry>, [number, string]?]
>([
  ['send', both, { position, phone }, full],
  ['send', both, { phone }, full, [0, 'something']],
  ['send', both, { position }, {}, [0, 'something']],
  ['send', both, { position, phone: '138001' }, {}, [0, 'phone']],
  ['send', both, { position, phone }, { ...full, name: '' }, [1, 'something']],
  ['send', ['receive', 'rider'], {}, { ...full, phone: '138001' }, [0, 'phone']],
  ['drive', both, { position, phone }, { position }],
  ['drive', both, { position, phone }, {}, [1, 'something']],
  ['clean', ['receive'], {}, full],
  ['clean', ['receive'], {}, { position, phone }, [0, 'something']],
])('in "%s" with %j, from %j to %j lacks %j', (kind, names, rider, receive, gap) => {
  const items = names.map(form_name => ({ form_name }) as EndItem)
  const addresses = addressesOf(Object.assign(newErrand(), { typeInfo: { kind, forms: [] } }))
  Object.assign(addresses.rider, rider)
  Object.assign(addresses.receive, receive)
  expect(firstGap(items, addresses)).toEqual(gap && { index: gap[0], gap: gap[1] })
})
