/*
 * Checks that points of errands keep their contacts across zones and get their names as text.
 */
import { expect, it } from 'vitest'
import { asPick, errand } from '.'

it('knows the contact at a point of errands again after one was entered in another zone', () => {
  const zones = ['东门', '码头'].map((name, index) => ({
    run_delivery_address: [{ id: index + 1, name, address_pos: '120.1,30.2' }],
  }))
  // Builds the point anew from the zone's settings, so a contact on it must come from storage.
  const pointIn = (zone: (typeof zones)[0]) => errand.points(zone, {})[0]
  // The second round passes only its own point to `remember`, which must keep the first zone's
  // place beside it.
  for (const zone of zones) {
    const point = { ...pointIn(zone), userName: '李明' }
    errand.remember(point, [point])
  }
  expect(zones.map(zone => pointIn(zone).userName)).toEqual(['李明', '李明'])
})

it('names a point in words, also if the server has written a name of digits as a number', () => {
  const settings = {
    run_delivery_address: [{ id: 1, name: 7 as never, address_pos: '120.1,30.2' }],
  }
  expect(asPick(errand.points(settings, {})[0]).area).toBe('7')
})
