/*
 * Runs the signature functions against a fixture with known results, first one by one, then
 * through `faultOf` with one thing changed at a time.
 */
import { expect, it, vi } from 'vitest'
import { knownAnswer } from '../../src/api/fixture'
import { faultOf, readUSign, sign, textToSign } from './signature'

// Vitest lifts this above the imports, so the signature code gets the fixture's version and
// secrets instead of the settings files.
vi.mock('./settings', () => ({ settings: knownAnswer }))

/** The form as it arrives: a list as one text, a missing value as "undefined". */
const { ids, ...fields } = knownAnswer.fields
const sent = Object.fromEntries(
  Object.entries({ ...fields, ids: ids.map(id => id ?? 'undefined').join(',') })
    .filter(([name]) => name !== 'nothing' && name !== 'place')
    .map(([name, value]) => [name, String(value)]),
)

it('signs what was signed by hand', () => {
  expect(textToSign(sent)).toBe(knownAnswer.signedText)
  expect(sign(knownAnswer.signedText)).toBe(knownAnswer.sign)
  expect(readUSign(knownAnswer.uSign.value)).toBe(700000000)
})

it('says what is wrong with a request', () => {
  const right = { ...sent, sign: knownAnswer.sign }
  const { value } = knownAnswer.uSign
  expect(faultOf(right, value)).toBeUndefined()
  // `zone_id` sorts last, so its new value 8 stands directly before the version, 11.48.60, in the
  // text that the message quotes.
  expect(faultOf({ ...right, zone_id: '8' }, value)).toContain('zone_id811.48.60')
  expect(faultOf({ ...right, content: '多放辣' }, value)).toBeUndefined()
  expect(faultOf(right)).toContain('uSign')
  expect(faultOf(right, '427031369565678')).toContain('uSign')
  expect(faultOf({}, value)).toContain('timestamp')
})
