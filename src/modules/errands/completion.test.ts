import { expect, it } from 'vitest'
import { placeAt, valuesAt } from './addresses'
import {
  addressesOf,
  confirmAt,
  enterAt,
  firstGap,
  knownAddresses,
  type Entered,
} from './completion'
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

const gate = { addressTitle: '北门', area: '松风路633号', position: '120.4,30.4' }
const knownAt = (addressTitle: string, mobile = 13800138000) =>
  knownAddresses('drive', itemsOf(both), { place: { ...place, addressTitle }, mobile })
const saved = {
  ...{ id: 7, area: '澜庭花园', content: '6幢1802', addition_text: '东区7号楼', position },
  ...{ name: '林小满', phone },
}

it.each<[string, Entered, Partial<PerfectAddressEntry>]>([
  ['a phone number', { phone: '0571888' }, { addressTitle: '博物馆', phone: '0571888' }],
  ['no phone number', { phone: '' }, { addressTitle: '博物馆', phone: '' }],
  ['a door', { content: 'B12' }, { addressTitle: '文创园', content: 'B12', phone: '13900139000' }],
  ['a place', gate, { ...gate, phone: '13900139000' }],
])(
  '%s sets its part as it was shown, and the other one follows what is known',
  (_, given, then) => {
    const chosen = newChoices()
    enterAt(chosen, 'rider', knownAt('文创园').rider, given)
    const { rider } = addressesOf(chosen, knownAt('博物馆', 13900139000))
    expect(rider).toMatchObject(then)

    // Once it is confirmed, all of it stays.
    confirmAt(chosen, 'rider', rider)
    expect(addressesOf(chosen, knownAt('云澜站', 13700137000)).rider).toEqual(rider)
  },
)

it.each<[string, Entered, object]>([
  ['another phone number', { phone: '0571888' }, { ...saved, id: undefined, phone: '0571888' }],
  ['another place', gate, { ...gate, content: '', addition_text: '', name: '林小满' }],
  ['a place with a door', { ...gate, content: 'B12' }, { ...gate, content: 'B12' }],
])('a saved address takes %s, and nothing remains of the former one', (_, given, then) => {
  const chosen = newChoices()
  placeAt(chosen, saved, 'rider')
  const { rider } = addressesOf(chosen, knownAt('文创园'))
  enterAt(chosen, 'rider', rider, given)
  expect(chosen.ends.rider).toMatchObject(then)
})

it('keeps a door that was typed before there was a place, and a saved address that is confirmed', () => {
  const chosen = newChoices()
  const shown = () =>
    addressesOf(chosen, knownAddresses('drive', itemsOf(both), { place: {} })).rider
  enterAt(chosen, 'rider', shown(), { content: 'B12' })
  enterAt(chosen, 'rider', shown(), gate)
  expect(valuesAt(chosen, 'rider').ride_address).toBe('松风路633号(北门)「B12」')

  placeAt(chosen, saved, 'rider')
  confirmAt(chosen, 'rider', shown())
  expect(chosen.ends.rider).toMatchObject(saved)
})
