/*
 * Checks what the operator's record, the settings, the marketing switches and the zone list leave
 * in storage and store. `ask` is a mock, and `answer` queues one reply for each request, in the
 * order in which the code makes them. Before each test the storage is cleared, the store is reset
 * and the customer is put into zone 1.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ask, StepEnded } from '@/api/service'
import { clearData, getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import { getMiniInfo, getSettings, getSpecialSetting, getZoneList } from '.'

// The real module is spread in first so that its other exports stay, among them the StepEnded
// class that a test below expects to be thrown.
vi.mock('@/api/service', async load => ({ ...(await load<object>()), ask: vi.fn() }))

const store = useStore()

/**
 * Serves a single call of `ask`. A test with two requests has to queue two replies beforehand.
 */
const answer = (data: unknown, status = 1) =>
  vi.mocked(ask).mockResolvedValueOnce({ status, msg: '', data })

beforeEach(() => {
  // Also drops replies that were queued but not used, which would otherwise answer the next test's
  // first request.
  vi.mocked(ask).mockReset()
  clearData()
  store.$reset()
  // Has to follow the clearing, which would take the zone away again.
  keep({ zone_id: 1 })
})

it.each([
  ["leads to the operator's zone", { default_zone_id: 2 }, false, 2],
  ['leaves a chosen zone alone', { default_zone_id: 2 }, true, 1],
  ['changes nothing when it is missing', undefined, false, 1],
])("the operator's record %s", async (_, data, byHand, zone) => {
  store.setIsHandChangeZone(byHand)
  answer(data)
  await getMiniInfo()
  expect(getData('zone_id')).toBe(zone)
})

describe('settings', () => {
  it('get a name for an empty one, but a switch only where it is missing', async () => {
    // The empty name gets its default. The empty `open_popup_run` and the 0 are present and stay,
    // while `open_popup_wm` is absent and becomes '1'.
    answer({ platform_delivery_name: '', open_popup_run: '', show_index_shop_cate: 0 })
    await getSettings()
    expect(getData('settings')).toMatchObject({
      platform_delivery_name: '平台配送',
      open_popup_run: '',
      show_index_shop_cate: 0,
      open_popup_wm: '1',
    })
  })

  it("join the operator's places with the customer's contacts, in the store only", async () => {
    // Its position matches the operator's second place, so that place keeps this contact but takes
    // the operator's new area name. The first place has no match and gets an empty name.
    const saved = { position: '2,2', area: '旧名', name: '小林' }
    saveData('runFetchPresetList', [saved as never])
    answer({
      open_run_default_fetch_address: '1',
      run_default_fetch_address_pos: ['1,1', '2,2'],
      run_default_fetch_address_name: ['东门', '西门'],
      open_order_default_address: 1,
      order_default_address_pos: null,
    })
    await getSettings()
    expect(store.settings.lh_run_fetch_preset_list).toMatchObject([
      { position: '1,1', area: '东门', name: '' },
      { ...saved, area: '西门' },
    ])
    expect(getData('settings')).not.toHaveProperty('lh_run_fetch_preset_list')
  })

  it.each([
    ['refused', {}, 0, 1],
    ['missing', undefined, 1, 1],
    ['of a zone that the customer has left meanwhile', {}, 1, 2],
  ])('are not kept when %s', async (_, data, status, zone) => {
    keep({ settings: { od_allow: 1 } })
    answer(data, status)
    // Not awaited yet, so that the zone can change while the request is under way. In the first
    // two rows the zone stays 1 and the reply alone decides.
    const asked = getSettings()
    keep({ zone_id: zone })
    await asked
    expect(getData('settings')).toEqual({ od_allow: 1 })
  })
})

it.each([
  [1, 1, '来领红包'],
  [1, 0, ''],
  [0, 1, ''],
  ['0', 1, ''],
])('invitations %j with a campaign in state %j share "%s"', async (open, status, title) => {
  // An old title has to be there first, or an empty one at the end would not prove that it was
  // cleared.
  saveData('share_title', '去年的')
  answer({ open_market_invite: open })
  // Here `status` is the campaign's and lies inside the data. With invitations off this reply
  // stays unused until the next reset drops it.
  answer({ status, share_title: '来领红包' })
  await getSpecialSetting()
  expect(store.offers.isInvite).toBe(open === 1)
  expect(getData('share_title')).toBe(title)
})

it('names what customers own, and keeps what it knows when the server refuses', async () => {
  answer({ custom_balance_name: '云豆', open_bargain: 1 })
  await getSpecialSetting()
  answer(undefined, 0)
  // The zone is still the one whose switches are known, so the refusal must reject without putting
  // the defaults in their place.
  await expect(getSpecialSetting()).rejects.toThrow(StepEnded)
  expect(store.specialSetting).toEqual({
    custom_balance_name: '云豆',
    custom_recharge_name: '储值',
    custom_recharge_unit: '元',
    open_bargain: 1,
  })
})

const zone = { zone_id: 3 }

// In 'hand' mode the review changes nothing about the path. The last row has an empty array where
// the zone would be, which must give an empty list.
it.each([
  ['list', false, [zone], '/user/getZoneList', [zone]],
  ['list', true, [zone], '/customer2/getZoneListA', [zone]],
  ['hand', true, { zone_info: zone }, '/customer2/getPositioning', [zone]],
  ['hand', false, { zone_info: [] }, '/customer2/getPositioning', []],
] as const)('finds the zones by %s (under review: %s)', async (mode, review, data, path, list) => {
  saveData('zoneListMode', mode)
  store.setIsAudit(review)
  answer(data)
  await getZoneList()
  // The position is empty because the storage was cleared, and `+review` turns the flag into the 1
  // or 0 that is sent.
  expect(ask).toHaveBeenCalledWith(
    path,
    { position: '', isAudit: +review, isApp: 1, zone_id: 1 },
    expect.anything(),
  )
  expect(store.zoneList).toEqual(list)
})
