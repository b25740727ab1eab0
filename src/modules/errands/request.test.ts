/*
 * Checks the two requests of an errand side by side, because the price that was asked for has to
 * belong to the order that is placed. `errandOf` makes a fresh draft and lets each test change it.
 * `requests` then turns that draft into the price request and the order, in this order. An errand
 * is read again at each call of `requests`, so some tests change it in between and compare.
 */
import { expect, it } from 'vitest'
import { createRequest, priceRequest } from './request'
import { newErrand, type ErrandDraft } from './state'

/**
 * The type has no `en_name`, so this is no print errand although it holds a print file. `change`
 * comes last and can replace what is set here.
 */
function errandOf(change: (errand: ErrandDraft) => void) {
  const errand = newErrand()
  errand.typeInfo = { id: 5, type_id: 2, name: '', kind: 'send' }
  errand.chosen.printFile = { serverPath: 'a.pdf', fileName: '简历.pdf' }
  change(errand)
  return errand
}

const requests = (errand: ErrandDraft) => [priceRequest(errand), createRequest(errand, [], [])]

it('prices and creates the same errand, with the fixed values of the operator', () => {
  // The weights are pushed into the draft's own array, since assigning to the parameter would not
  // reach the errand.
  const errand = errandOf(({ typeInfo, chosen, delive_weights }) => {
    delive_weights.push(
      ...['5 公斤内', '5-10 公斤'].map((title, index) => ({ title, index, value: index })),
    )
    typeInfo!.fields_parsed = [
      { key: 'weight', value: '5-10 公斤' },
      { key: 'tips', value: '3' },
      { key: 'goodcode', value: 1 },
      { key: 'pick_tail', value: '0012' },
      { key: 'unknown', value: 1 },
    ]
    // The customer's 9 has to give way to the operator's fixed "3".
    chosen.values.tips = 9
  })
  const [price, order] = requests(errand)
  expect([price.tips, order.tips, order['fields[goodcode]']]).toEqual([3, 3, 1])
  // The fixed weight is given by its title, the second of the two, hence index 1.
  expect(price).toMatchObject({ 'fields[weight]': '5-10 公斤', 'indexes[weight]': 1 })
  // As a number it would lose its leading zeros.
  expect(order['fields[pick_tail]']).toBe('0012')
  expect(order).not.toHaveProperty('unknown')
})

it('sends the extra text of an address after a tab, and each picture once', () => {
  const errand = errandOf(({ chosen }) => {
    const place = { area: '云澜花园', content: '3幢', addition_text: '门铃坏了', position: '1,1' }
    chosen.ends = { receive: { place }, rider: { place: { area: '书店', position: '2,2' } } }
    chosen.values.ride_type = 1
  })
  // The repeated 1.jpg gets no key of its own, and the start has no extra text, so no tab.
  expect(createRequest(errand, ['1.jpg', '2.jpg', '1.jpg'], [])).toMatchObject({
    'fields[address]': '云澜花园「3幢」\t门铃坏了',
    'fields[ride_address]': '书店',
    'images[0]': '1.jpg',
    'images[1]': '2.jpg',
  })
})

it('names no start of an errand that is bought nearby after all', () => {
  const errand = errandOf(
    ({ chosen }) =>
      (chosen.ends.rider = { place: { area: '书店', phone: '139', position: '1,1' } }),
  )
  // `ride_type` was not set. The price depends on the position, so that is blank in both requests.
  for (const request of requests(errand)) expect(request['fields[ride_position]']).toBe('')
  expect(requests(errand)[1]).toMatchObject({
    'fields[ride_address]': '',
    'fields[ride_phone]': '',
  })
})

it('sends a file only with a print errand, which has no start', () => {
  const errand = errandOf(({ chosen }) => (chosen.values.ride_type = 1))
  const [price, order] = requests(errand)
  expect([price['print[url]'], order['print[url]'], order['fields[ride_type]']]).toEqual([
    undefined,
    '',
    1,
  ])
  // The same errand becomes a print errand by this name alone.
  errand.typeInfo!.en_name = 'send_print'
  const [printed, created] = requests(errand)
  expect(printed).toMatchObject({ 'print[url]': 'a.pdf', 'print[page_counts]': 1 })
  expect(created).toMatchObject({ 'print[file_name]': '简历.pdf', 'fields[ride_type]': 0 })
})

it('replaces the time by the chosen delivery round', () => {
  // The chosen time is text and the rounds have numbers. The limit of 250 has to come from the
  // round of 300, not from the one before.
  const errand = errandOf(errand => {
    errand.dateInfo.time = 100
    errand.reserveTimeList = [
      { value: 200, limit: 150 },
      { value: 300, limit: 250 },
    ]
    errand.chosen.time = '300'
  })
  for (const request of requests(errand)) {
    expect(request).toMatchObject({ delivery_time: 300, delivery_time_limit: 250 })
  }
})

it('names a runner only where the customer may choose one', () => {
  const errand = errandOf(() => {})
  expect(requests(errand)[1]).not.toHaveProperty('appoint_rider_id')
  errand.settingsInfo = { open_user_run_assign_rider: '1' }
  // With the choice open but nobody chosen, the key is there and blank.
  expect(requests(errand)[1].appoint_rider_id).toBe('')
})
