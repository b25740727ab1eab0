import { expect, it } from 'vitest'
import { placeAt, valuesAt } from './addresses'
import { addressesOf, complete, firstGap, followKnown, knownAddresses, tidy } from './completion'
import type { EndItem } from './ends'
import type { PerfectAddressEntry } from './records'
import { newChoices } from './state'

const itemsOf = (ends: string[]) => ends.map(form_name => ({ form_name }) as EndItem)

const both = ['rider', 'receive']
const place = { addressTitle: '文创园', formattedAddress: '长桥路18号', location: '120.2,30.2' }
const shop = { shop_name: '100%鲜果', coordinate: '120.3,30.3', phone: '0571-8888' }

it.each([
  ['send', both, undefined, ['', '文创园']],
  ['drive', both, undefined, ['文创园', '']],
  ['send', ['rider'], undefined, ['文创园', '']],
  ['send', both, shop, ['100%鲜果', '文创园']],
  // The shop's code wins over the customer's own place.
  ['drive', both, shop, ['100%鲜果', '']],
])('knows the places of "%s" with %j and the shop %j', (kind, names, shop, titles) => {
  const known = knownAddresses(kind, itemsOf(names), { place, mobile: 13800138000, shop })
  expect([known.rider.addressTitle, known.receive.addressTitle]).toEqual(titles)
})

it("leaves out a shop's position that is none", () => {
  const code = { ...shop, coordinate: 'undefined,NaN' }
  const { rider } = knownAddresses('send', itemsOf(both), { place, shop: code })
  expect(rider.position).toBe('')
})

const position = '120.2,30.2'
const phone = '1380013'
const full = { position, name: '云小澜', phone }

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
  ['send', ['receive'], {}, {}],
])('in "%s" with %j, from %j to %j lacks %j', (kind, names, rider, receive, gap) => {
  const items = itemsOf(names)
  const addresses = knownAddresses(kind, items, { place: {} })
  Object.assign(addresses.rider, rider)
  Object.assign(addresses.receive, receive)
  expect(firstGap(items, addresses)).toEqual(gap && { index: gap[0], gap: gap[1] })
})

it.each<[string, Partial<PerfectAddressEntry>]>([
  ['a place with its name', { addressTitle: '北门', area: '松风路633号' }],
  ['a name alone', { addressTitle: '北门' }],
  ['an address without a name', { area: '松风路633号(东侧)', content: '6栋302' }],
])('gives %s back as it was completed', (_, place) => {
  const known = knownAddresses('drive', itemsOf(both), { place: {} })
  const receive = { ...known.receive, position, ...place }
  const chosen = newChoices()
  complete(chosen, { ...known, receive }, known)
  expect(addressesOf(chosen, known).receive).toEqual(receive)
})

it('begins anew where the customer is, unless they have chosen a start, and keeps a saved address', () => {
  const at = (addressTitle: string) =>
    knownAddresses('drive', itemsOf(both), { place: { ...place, addressTitle } })
  const chosen = newChoices()
  chosen.ends.receive = { id: 7, area: '澜庭花园', position: '' }
  complete(chosen, addressesOf(chosen, at('文创园')), at('文创园'))
  expect(addressesOf(chosen, at('博物馆')).rider.addressTitle).toBe('博物馆')
  expect(chosen.ends.receive.id).toBe(7)

  complete(chosen, at('博物馆'), at('文创园'))
  expect(addressesOf(chosen, at('文创园')).rider.addressTitle).toBe('博物馆')
})

const gate = { addressTitle: '北门', area: '松风路633号', position: '120.4,30.4' }

it.each<[string, Partial<PerfectAddressEntry>]>([
  ['a phone number', { phone: '0571888' }],
  ['no phone number', { phone: '' }],
  ['a name and a detail', { name: '云小澜', content: '6栋302' }],
  ['a place', gate],
  ['nothing', {}],
])('keeps %s of what was completed, over what is known by now', (_, entered) => {
  const at = (addressTitle: string, mobile: number) =>
    knownAddresses('drive', itemsOf(both), { place: { ...place, addressTitle }, mobile })
  const [then, now] = [at('文创园', 13800138000), at('博物馆', 13900139000)]
  const chosen = newChoices()
  complete(chosen, { ...then, rider: { ...then.rider, ...entered } }, then)
  const rider = { ...now.rider, ...entered }
  expect(addressesOf(chosen, now).rider).toEqual(rider)
  // The form orders the same.
  followKnown(chosen, now)
  expect(valuesAt(chosen, 'rider')).toEqual(valuesAt({ ...newChoices(), ends: { rider } }, 'rider'))
  expect(addressesOf(chosen, then).rider).toEqual({ ...then.rider, ...entered })
})

it('completes a saved address of which the server has left parts empty', () => {
  const known = knownAddresses('send', itemsOf(both), { place: {} })
  const chosen = newChoices()
  const saved = { id: 7, area: '澜庭花园', name: '云小澜', phone, position, content: null }
  placeAt(chosen, saved as never, 'receive')
  expect(tidy(addressesOf(chosen, known).receive)).toMatchObject({ area: '澜庭花园', content: '' })
})
