/*
 * Drives `checkLocation` through its outcomes with the position, the lookups and the dialog
 * replaced. Each row sets what the lookups return and what is stored, then names the question
 * expected and the step that follows. The dialog always confirms, so a row without a next step
 * shows that there was nowhere to lead.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { showModal } from '@/platform/dialog/dialog'
import { clearData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import { goZoneList, rgoto } from '../fun'
import { getAddressNew, getGeoKey } from '../place'
import { checkLocation } from './location-check'

vi.mock('@/platform/dialog/dialog', () => ({ showModal: vi.fn(async () => ({ confirm: true })) }))
vi.mock('../device-api', () => ({ getLocationMain: async () => '1,2' }))
vi.mock('../fun', () => ({ goZoneList: vi.fn(), rgoto: vi.fn() }))
vi.mock('../place', () => ({ getGeoKey: vi.fn(), getAddressNew: vi.fn() }))

afterEach(() => {
  vi.clearAllMocks()
  clearData()
})

const change = '您的位置不在当前区域，是否手动切换区域？'
const partners = { showCooperation: 1, locationFormattedAddress: '江边' }

// Zone 7 matches the stored '7' despite the differing types, and an empty list ends the check
// before any zone is compared. With `located` 0 and a single zone, 'list' still brings a notice,
// while 'hand' stays silent.
it.each([
  ['in the zone', true, 7, {}, undefined, undefined],
  ['at a place without a name', [], 8, {}, undefined, undefined],
  ['in another zone', true, 8, {}, change, goZoneList],
  ['outside the only zone', true, 0, { zone_count: 1 }, '您的位置不在当前区域', undefined],
  [
    'outside, found by hand',
    true,
    0,
    { zone_count: 1, zoneListMode: 'hand' },
    undefined,
    undefined,
  ],
  ['where partners are wanted', true, 0, partners, '当前所在位置：江边，未开启合作', rgoto],
])('a customer %s', async (_, found, located, stored, question, next) => {
  const records = { zone_id: '7', zone_count: 3, zoneListMode: 'list', ...stored }
  keep(records)
  vi.mocked(getGeoKey).mockResolvedValue(found)
  vi.mocked(getAddressNew).mockResolvedValue(located)
  await checkLocation()
  expect(vi.mocked(showModal).mock.lastCall?.[0].content).toBe(question)
  expect([goZoneList, rgoto].find(step => vi.mocked(step).mock.lastCall)).toBe(next)
})
