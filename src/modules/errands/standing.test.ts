/*
 * Checks which address an errand has at either end, as `endAt` works it out from what the customer
 * gave, what is known of their whereabouts, and the operator's settings. `errandOf` builds an
 * errand with its own copy of the known facts. The tests then enter, choose, confirm or leave an
 * address and read the end again. Since `endAt` goes by the facts as they stand, replacing
 * `known.here` or deleting `known.pin` plays a phone that moves or a pin that is gone. Much of it
 * is about when a door that was typed still belongs to the place.
 */
import { afterEach, expect, it } from 'vitest'
import { clearData, saveData } from '@/platform/storage'
import type { Settings } from '@/store/types'
import type { Address } from '../address'
import { chooseAt, confirmAt, endAt, enterAt, leaveAt, type Entered, type Known } from './standing'
import { isLoose, letGo } from './doors'
import type { End } from './ends'
import { givenIn, newErrand } from './state'

/** Each is a kilometre or more from the others, except the corner, which is at the inn. */
const at = { inn: '118.61,29.04', corner: '118.6105,29.04', market: '118.62,29.05' }
/**
 * Longitude comes first. At this latitude 0.01 degrees of it are nearly a kilometre, and the
 * 0.0005 between the inn and the corner about 50 metres.
 */
const [square, station, home] = ['118.63,29.05', '118.64,29.05', '118.65,29.05']

/**
 * All spots share one street, so that they differ by name and position alone.
 */
const spot = (addressTitle: string, location: string) => ({
  ...{ addressTitle, location, formattedAddress: '长桥路' },
})
/**
 * The number of each saved address ends in its id, which shows in a result whose contact was
 * taken. The first is the usual one.
 */
const saved = (id: number, content: string, position: string) =>
  ({
    ...{ id, content, position, area: `长桥路，${id}号楼`, is_default: id === 1 ? '1' : '0' },
    ...{ name: `${id}号`, phone: `1380000000${id}` },
  }) as Address

/**
 * Pin, phone, home and book lie at different positions, so the position that comes out tells which
 * of them was used.
 */
const known: Known = {
  pin: { ...spot('广场', square), at: 5, zone_id: 1 },
  here: spot('车站', station),
  since: 7,
  home: { title: '老家', address: '长桥路9号', location: home },
  // The first one is a fixed entry that the customer has yet to set.
  book: [{} as Address, saved(1, '501', at.inn), saved(2, '1802', at.market)],
  mobile: '13900000000',
}

/**
 * With this setting, something bought goes to the pin, the home or the phone. Without it, the
 * usual address of the book is taken, even while a pin is known.
 */
const completes = { run_order_process_mode: 1 }
const points: Settings = {
  open_run_default_address: 1,
  run_delivery_address: [
    { id: 4, name: '东门', address_pos: at.inn },
    { id: 5, name: '西门', address_pos: at.market },
  ],
}

const fields = ['rider', 'receive'].map((form_name, id) => ({
  ...{ id, form_name, type: 'address', label_name: '', tips_text: '' },
}))

/** An errand of a kind, with what is known without the parts that are left out. */
function errandOf(kind: string, settingsInfo: Settings = {}, ...without: (keyof Known)[]) {
  const facts = Object.entries(known).filter(([name]) => !without.includes(name as keyof Known))
  const typeInfo = { id: 1, type_id: 1, name: '', kind, forms: fields }
  // The copy matters: tests rename the pin and delete facts, which would otherwise reach the tests
  // after them.
  return Object.assign(newErrand(), {
    ...{ typeInfo, settingsInfo },
    known: structuredClone(Object.fromEntries(facts)) as Known,
  })
}

// The delivery point below is kept in storage, which outlives a single test.
afterEach(clearData)

// Each row gives the kind, the settings, the facts left out, and the position and number expected.
// Most rows leave out what won in the row before, to show what comes next.
it.each<[string, string, Settings, (keyof Known)[], string, string]>([
  ['a ride begins at the pin', 'drive', completes, [], square, '13900000000'],
  ['or where the phone is', 'drive', completes, ['pin'], station, '13900000000'],
  ['or nowhere', 'drive', completes, ['pin', 'here'], '', '13900000000'],
  ['also where its form opens at once', 'call_car', {}, [], square, '13900000000'],
  ['what is bought comes to the pin', 'buy', completes, [], square, '13900000000'],
  ['or where the customer has said', 'buy', completes, ['pin'], home, '13900000000'],
  ['or to the phone', 'buy', completes, ['pin', 'home'], station, '13900000000'],
  ['or to the usual address, on its form', 'buy', {}, [], at.inn, '13800000001'],
  ['which may be missing', 'buy', {}, ['book'], '', ''],
  ['or to the last delivery point', 'buy', points, [], at.market, '0571888'],
])('%s', (_, kind, settings, without, position, phone) => {
  // Stored for every row, but it counts in the last one, whose settings list point 5: the west
  // gate, at the market.
  saveData('runComfirmAddressId', { pid: 5, sid: 0 })
  saveData('runDeliveryAddress', [{ id: 5, pid: 5, userName: '云小澜', phone: '0571888' }] as never)
  const own: End = kind === 'buy' ? 'receive' : 'rider'
  const errand = errandOf(kind, settings, ...without)
  expect(endAt(errand, own)).toMatchObject({ position, phone })

  // What the customer gives comes first, and is read from the book.
  chooseAt(errand, own, { id: 2 })
  // Without the book, id 2 can't be looked up, so only the source is compared.
  const chosen = without.includes('book') ? {} : { position: at.market, phone: '13800000002' }
  expect(endAt(errand, own)).toMatchObject({ source: 'given', ...chosen })
  // Leaving takes the choice back, and the end is again what it was at first.
  leaveAt(errand.chosen, own)
  expect(endAt(errand, own)).toMatchObject({ position, phone })
})

it('goes to the usual address that its form has shown, as long as that is in the book, or to none', () => {
  const errand = errandOf('buy')
  errand.chosen.usual = 2
  expect(endAt(errand, 'receive').position).toBe(at.market)
  // The address that was shown is gone. The usual one is still there, but must not step in
  // unasked.
  errand.known.book = [saved(1, '501', at.inn)]
  expect(endAt(errand, 'receive').position).toBe('')
  // 0 means that the form has shown none, which also keeps the usual address out.
  errand.chosen.usual = 0
  expect(endAt(errand, 'receive').position).toBe('')
})

it('begins at no saved address that is gone, nor at a place without a name', () => {
  const errand = errandOf('drive', completes)
  // The pin still counts as the source. Its blank position is not filled from the phone, though
  // that is known.
  errand.known.pin!.addressTitle = ''
  expect(endAt(errand, 'rider')).toMatchObject({
    source: 'pin',
    position: '',
    phone: '13900000000',
  })
  // An id that the book lacks leaves the position blank, and doesn't fall back to pin or phone.
  chooseAt(errand, 'rider', { id: 9 })
  expect(endAt(errand, 'rider')).toMatchObject({ source: 'given', position: '' })
})

const market: Entered = { addressTitle: '夜市', area: '桥下', position: at.market }
const corner: Entered = { addressTitle: '转角', area: '桥下', position: at.corner }
/**
 * Two steps, one after the other, whereas a pasted address brings place, door and number in one.
 */
const typed: Entered[] = [{ content: 'B12' }, { phone: '0571888' }]
const pasted: Entered = { ...market, content: 'B12', name: '', phone: '0571888' }

it.each<[string, (keyof Known)[], Entered[], string, string]>([
  ['a door and a number that were typed', ['pin'], typed, 'B12', '0571888'],
  ['the same, with the place after them', ['pin'], [...typed, market], 'B12', '0571888'],
  ['the same, where nobody knew a place', ['pin', 'here'], [...typed, market], 'B12', '0571888'],
  ['a place, which leaves the door of the pin', [], [...typed, market], '', '0571888'],
  ['a saved address', [], [...typed, { id: 1 }], '501', '13800000001'],
  ['another place than a saved one', [], [{ id: 1 }, market], '', '13900000000'],
  ['a place around its corner', [], [{ id: 1 }, corner], '501', '13800000001'],
  ['a number for a saved address', [], [{ id: 1 }, { phone: '0571888' }], '501', '0571888'],
  ['that, and then another place', [], [{ id: 1 }, ...typed, market], '', '0571888'],
  ['another place than a pasted one', [], [pasted, { ...corner }], '', '0571888'],
  ['its next branch', [], [pasted, { ...market, position: '118.6235,29.05' }], '', '0571888'],
  ['no number', [], [{ phone: '' }], '', ''],
])('takes %s', (_, without, steps, content, phone) => {
  const errand = errandOf('drive', completes, ...without)
  // A step with an id is chosen from the book, any other is entered as typed.
  for (const step of steps) (step.id ? chooseAt : enterAt)(errand, 'rider', step)
  expect(endAt(errand, 'rider')).toMatchObject({ content, phone })
})

it('knows an address that a former build has stored', () => {
  const errand = errandOf('drive', completes)
  // The fields lie directly on the end here, not under `place`. The id leads to the book, so the
  // door is 501 in spite of the market's position.
  errand.chosen.ends.rider = { ...market, id: 1 } as never
  expect(endAt(errand, 'rider')).toMatchObject({ source: 'given', content: '501' })
  enterAt(errand, 'rider', market)
  expect(endAt(errand, 'rider')).toMatchObject({ source: 'given', position: at.market })
})

it('repeats an errand elsewhere with its contact, and without its door', () => {
  const errand = errandOf('buy', completes)
  const fields = { address: '长桥路1号「501」', position: at.inn, name: '云小澜', phone: '0571888' }
  // The door is part of the former address, in its brackets. The market is too far from the inn
  // for it to hold.
  errand.chosen.again = { id: 7, fields }
  enterAt(errand, 'receive', market)
  expect(endAt(errand, 'receive')).toMatchObject({ content: '', name: '云小澜', phone: '0571888' })
})

it('leaves a door behind when the phone goes on to another place, but not the number', () => {
  const errand = errandOf('drive', completes, 'pin')
  for (const step of typed) enterAt(errand, 'rider', step)
  // About 200 metres from the station and of the same name, so the door stays.
  errand.known.here = spot('车站', '118.642,29.05')
  expect(endAt(errand, 'rider')).toMatchObject({ content: 'B12', position: '118.642,29.05' })
  // The next one may have the same name.
  for (const name of ['车站', '客栈']) {
    // The first round keeps the name and changes only the position, which is enough to drop the
    // door.
    errand.known.here = spot(name, at.inn)
    expect(endAt(errand, 'rider')).toMatchObject({ content: '', phone: '0571888' })
  }

  // This pin is near the phone's place and has its name. Even so, the door typed at the pin is not
  // handed on to the phone's place once the pin is gone.
  errand.known.pin = { ...spot('客栈', '118.612,29.04'), at: 5, zone_id: 1 }
  enterAt(errand, 'rider', { content: 'B13' })
  delete errand.known.pin
  expect(endAt(errand, 'rider')).toMatchObject({ content: '', position: at.inn })
})

// Something bought stays at the station where it was confirmed. A ride that began at the phone
// still moves with it to the inn, but keeps the number, trimmed of its spaces.
it.each([
  ['drive', 'pin', square],
  ['drive', 'here', at.inn],
  ['buy', 'here', station],
])('what is confirmed stays: for "%s" from the %s at %s', (kind, source, position) => {
  const errand = errandOf(kind, completes, 'home', ...(source === 'here' ? ['pin' as const] : []))
  const own = kind === 'buy' ? 'receive' : 'rider'
  enterAt(errand, own, { phone: ' 0571888 ' })
  confirmAt(errand, own)
  delete errand.known.pin
  errand.known.here = spot('客栈', at.inn)
  expect(endAt(errand, own)).toMatchObject({ position, phone: '0571888' })
})

// Each row gives the facts left out, what is typed, the door expected once the market is chosen,
// and where the phone is by then if not near the station.
it.each<[string, (keyof Known)[], Entered[], string, string?]>([
  ['the phone', ['pin', 'home'], [{ content: 'B' }, { content: 'B12' }], 'B12'],
  ['the phone, which is elsewhere by then', ['pin', 'home'], [{ content: 'B12' }], '', at.inn],
  ['the pin', ['home'], [{ content: 'B12' }], ''],
  ['the address chosen on the home', ['pin'], [{ content: 'B12' }], ''],
])('brings an errand to the door that was typed at %s', (_, without, steps, elsewhere, later) => {
  const errand = errandOf('buy', completes, ...without)
  // Read before anything is typed, because the facts it came from are replaced below.
  const { position } = endAt(errand, 'receive')
  for (const step of steps) enterAt(errand, 'receive', step)
  // Indoors, a phone finds itself a few streets away.
  errand.known = { here: spot('客栈', later ?? '118.6435,29.05'), since: 9, mobile: '13911112222' }
  // The number was not typed, so it follows the new mobile, while place and door are held.
  expect(endAt(errand, 'receive')).toMatchObject({
    ...{ content: 'B12', position, phone: '13911112222' },
  })
  // Nobody has chosen the place that the phone has found, so its door may be meant for the right one.
  enterAt(errand, 'receive', market)
  // A door typed at the phone's place goes along to the market, but not if the phone has since
  // moved far off, nor if it was typed at a pin or the home.
  expect(endAt(errand, 'receive')).toMatchObject({ content: elsewhere, position: at.market })
})

it('stays the same errand after another look at its addresses, with the door of the place that the phone gave', () => {
  const errand = errandOf('buy', completes, 'pin', 'home')
  enterAt(errand, 'receive', { content: 'B12' })
  confirmAt(errand, 'receive')
  errand.chosen.time = 1000
  // The time is set for this line and removed after it, so the texts can match only if `givenIn`
  // leaves the time out.
  const given = JSON.stringify(givenIn(errand.chosen))
  delete errand.chosen.time
  errand.known.here = spot('客栈', at.inn)
  // The phone is at the inn by now. Typing the door anew must not move the errand there.
  for (const content of ['B1', 'B12']) enterAt(errand, 'receive', { content })
  confirmAt(errand, 'receive')
  expect(JSON.stringify(givenIn(errand.chosen))).toBe(given)
  // On the map, the station is some way off.
  enterAt(errand, 'receive', { addressTitle: '车站', area: '长桥路', position: '118.642,29.05' })
  expect(endAt(errand, 'receive').content).toBe('B12')
})

it('goes along with the phone again once its door was taken back and the customer has left', () => {
  const errand = errandOf('buy', completes, 'pin', 'home')
  for (const content of ['B12', '']) enterAt(errand, 'receive', { content })
  errand.known.here = spot('客栈', at.inn)
  // Emptying the door is not enough to release the place. That takes `letGo`, which returns true
  // when it released something and false the second time.
  expect(endAt(errand, 'receive').position).toBe(station)
  expect([letGo(errand.chosen), letGo(errand.chosen)]).toEqual([true, false])
  expect(endAt(errand, 'receive').position).toBe(at.inn)
})

it.each([
  ['buy', true],
  ['drive', false],
])(
  'of kind "%s" is held at its door again, once the phone was looked for again: %s',
  (kind, isHeld) => {
    const errand = errandOf(kind, completes, 'pin', 'home')
    const own = kind === 'buy' ? 'receive' : 'rider'
    enterAt(errand, own, { content: 'B12' })
    // Both kinds go through the same steps, so the difference comes from the kind alone.
    leaveAt(errand.chosen, own)
    expect(isLoose(errand, own)).toBe(isHeld)
  },
)

it.each(['B12', ''])('leaves a saved address its door, though "%s" was typed before', content => {
  const errand = errandOf('buy', completes, 'pin', 'here', 'home')
  enterAt(errand, 'receive', { content })
  // The home now refers to saved address 2, whose door must win over a typed one and over one that
  // was emptied.
  errand.known.home = { addressId: 2, title: '', address: '', location: at.market }
  expect(endAt(errand, 'receive').content).toBe('1802')
})

it('has the runner start at the shop whose door was typed', () => {
  const errand = errandOf('buy', completes)
  // The shop brings place and number, so the customer adds no more than the door. Confirming sets
  // `ride_type` to 1, without which the start would be blanked in the requests.
  errand.known.shop = { area: '鼓楼街407号', position: at.inn, phone: '0571888' }
  enterAt(errand, 'rider', { content: '3号铺' })
  confirmAt(errand, 'rider')
  expect(errand.chosen.values.ride_type).toBe(1)
  expect(endAt(errand, 'rider')).toMatchObject({ content: '3号铺', phone: '0571888' })
})

it.each([
  ['鼓楼街407号', '老街糕团', '鼓楼街407号(老街糕团)「3号铺」'],
  ['', '老街糕团', '老街糕团「3号铺」'],
  ['鼓楼街407号', '', '鼓楼街407号「3号铺」'],
])('joins the place "%s" and its name "%s" in the order', (area, addressTitle, text) => {
  // The name stands in brackets behind the place, or alone where there is no place. The door comes
  // last.
  const errand = errandOf('buy')
  enterAt(errand, 'rider', { area, addressTitle, content: '3号铺', position: at.inn })
  expect(errand.values.ride_address).toBe(text)
})
