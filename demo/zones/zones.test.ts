/*
 * Checks through real calls to a demo operator which zones a position yields, and how a zone
 * change affects the user's home.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'

it('finds the zones that serve a place and those nearby', async () => {
  const { ask } = callOperator()
  const positioning = async (position: string) => {
    const { data } = await ask('/customer2/getPositioning', { position })
    return [data.zone_info.zone_id, data.near_zone_info.length]
  }
  expect(await positioning('118.62,29.05')).toEqual([101, 3])
  // No zone reaches this place, so `zone_info` is `{}` and its id undefined, while all four lie
  // within 12 kilometres.
  expect(await positioning('118.66,29.05')).toEqual([undefined, 4])
  expect(await positioning('13.4,52.5')).toEqual([undefined, 0])
  expect(await positioning('')).toEqual([undefined, 0])
})

it('keeps a user in the zone chosen last, but at home under the visit rule', async () => {
  const { ask, signIn, operator } = callOperator()
  const me = await signIn()
  const home = async () => (await ask('/customer/getMyProfile', {}, me)).data.zone_id
  await ask('/zone/change', { zone_id: 103 }, me)
  expect(await home()).toBe(103)
  // From here a change moves the device's zone but not the user's home, so 103 remains.
  command(operator, { mode: 'visit' })
  await ask('/zone/change', { zone_id: 102 }, me)
  expect(await home()).toBe(103)
})
