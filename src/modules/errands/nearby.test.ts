/*
 * Checks the label and the number on the map's pin.
 */
import { expect, it } from 'vitest'
import { nearbyText } from './nearby'

const counts = { rider: 5, help_driver: '3', call_car: 0 }

// A preset of 0 counts as none. With no car drivers found either, "call_car" falls back to the 5
// riders.
it.each([
  ['buy', counts, 0, '你附近骑手数量：5'],
  ['buy', counts, '88', '你附近骑手数量：88'],
  ['buy', { help_driver: 3 }, undefined, '你附近骑手数量：骑手较少'],
  ['drive', counts, 0, '你附近司机数量：3'],
  ['call_car', counts, 0, '你附近司机数量：5'],
  ['call_car', {}, 0, '你附近司机数量：司机较少'],
])('for "%s" with %j and the preset %s, the pin says "%s"', (kind, found, preset, text) => {
  const { label, count } = nearbyText(kind, found, preset)
  expect(label + count).toBe(text)
})
