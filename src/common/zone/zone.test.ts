/*
 * Checks that a change of zone reaches storage and store as a whole or, if an answer fails, leaves
 * the former zone in both, and how a start and a renewal cope with gaps. `ask` is replaced by a
 * small server: `serve` answers from `answers` and can make one path fail. `present` then reads
 * what storage and store hold, to be compared with what `wholly` expects of a single zone. Each
 * test begins in zone 1 with every answer in place; those about a start first reset the store, and
 * for a newcomer the storage too.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ask, StepEnded, type ApiReply } from '@/api/service'
import { events } from '@/platform/events'
import { renewTabs } from '@/platform/stack/stack'
import { clearData, getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { hidePerson, keepRecordsOf } from '../session/personal'
import { renewZone, switchZone } from '.'

// The rest of the module stays real, so StepEnded is the same class here and in the code under
// test, as toBeInstanceOf needs.
vi.mock('@/api/service', async load => ({ ...(await load<object>()), ask: vi.fn() }))
vi.mock('@/platform/stack/stack', async load => ({
  ...(await load<object>()),
  renewTabs: vi.fn(),
}))

const store = useStore()

const layout = (name: string) => ({ order: { components: [{ component: name, value: {} }] } })

/** What the server knows of the zones 1 and 2. */
const answers: Record<string, (zone: string) => unknown> = {
  '/user/getZoneInfo': zone => ({
    zones: { zone_id: zone, name: 'zone ' + zone },
    diy_page_style: { style: 'custom' },
  }),
  '/customer/getSettings': zone => ({ zone_id: zone, custom_near_shop_name: 'near ' + zone }),
  '/agency/getDiyNav': zone => ({ config: [{ field_name: 'wm', title: 'tab ' + zone }] }),
  '/user/getDiyInfo': zone => layout('block ' + zone),
}

/**
 * An answer that says no, as opposed to a rejected promise, where no answer has come at all. Some
 * tests expect different results from the two.
 */
const refused: ApiReply = { status: 0, msg: '', data: undefined }

/** The current zone, as the storage and the store each have it. */
const present = () => [
  getData('zone_id'),
  getData('zoneInfo').name,
  store.zone_id,
  store.zoneInfo.name,
  getData('settings').custom_near_shop_name,
  store.settings.custom_near_shop_name,
  store.tabbarList[0]?.title,
  (getData('tabbarList') || [])[0]?.title,
  store.pageConfig.components?.[0].component,
]
/**
 * The order must match that of `present`, entry by entry, since the two arrays are compared as
 * they stand.
 */
const wholly = (zone: string) => [
  zone,
  `zone ${zone}`,
  zone,
  `zone ${zone}`,
  `near ${zone}`,
  `near ${zone}`,
  `tab ${zone}`,
  `tab ${zone}`,
  `block ${zone}`,
]

/**
 * Answers by zone: the one named in the request or, failing that, the one in storage. `how`
 * replaces the answer of the failing path alone, and a path without an entry in `answers` is
 * refused. Each call replaces the former behaviour, so a plain serve() mends everything.
 */
const serve = (failing?: string, how: (zone: string) => Promise<ApiReply> = async () => refused) =>
  vi.mocked(ask).mockImplementation(async (path, fields) => {
    const zone = String(fields?.zone_id ?? getData('zone_id'))
    if (path === failing) return how(zone)
    const data = answers[path]?.(zone)
    return data ? { status: 1, msg: '', data } : refused
  })

beforeEach(async () => {
  clearData()
  store.$reset()
  serve()
  await switchZone({ zone_id: '1' })
  await switchZone({ zone_id: '1' })
  // Wipes the calls that the two switches above may have made, so that a test counts its own.
  vi.mocked(renewTabs).mockClear()
})

it('brings everything of another zone at once, and opens the tabs anew', async () => {
  expect(present()).toEqual(wholly('1'))
  expect(await switchZone({ zone_id: '2' })).toBe(true)
  expect(present()).toEqual(wholly('2'))
  expect(renewTabs).toHaveBeenCalledOnce()
})

it('leaves the name of the delivery point behind', async () => {
  // Saved under zone 1 alone, so zone 2 has to show an empty name instead of keeping "gate".
  saveData('wmCurUsedAddressInfo', { 1: { pid: 3, sid: '', indexPageAddressName: 'gate' } })
  const names = []
  for (const zone_id of ['1', '2', '1']) {
    await switchZone({ zone_id })
    names.push(store.indexPageAddressName)
  }
  expect(names).toEqual(['gate', '', 'gate'])
})

// In these rows the server answers with status 1 but has nothing to give. That counts as success:
// the zone is entered, with a search block in place of a missing design, or without tabs. A
// refusal of the same paths keeps the customer in the old zone.
it.each([
  ['nobody has designed a home', '/user/getDiyInfo', null, ['tab 2', 'search']],
  ['the design is empty', '/user/getDiyInfo', { order: null }, ['tab 2', 'search']],
  ['the design has no blocks', '/user/getDiyInfo', { order: [] }, ['tab 2', 'search']],
  ['there are no tabs', '/agency/getDiyNav', { config: null }, [undefined, 'block 2']],
])('enters a zone where %s', async (_, path, data, shown) => {
  serve(path, async () => ({ status: 1, msg: '', data }))
  expect(await switchZone({ zone_id: '2' })).toBe(true)
  expect([store.tabbarList[0]?.title, store.pageConfig.components?.[0].component]).toEqual(shown)
})

it.each(Object.keys(answers))('leaves the old zone whole without %s', async path => {
  const changed = vi.fn()
  events.on('changeZoneInfo', changed)
  for (const how of [async () => refused, () => Promise.reject(new Error('no line'))]) {
    serve(path, how)
    expect(await switchZone({ zone_id: '2' })).toBe(false)
    expect(present()).toEqual(wholly('1'))
  }
  // The event comes once for each of the two failed switches, even though the zone has stayed the
  // same.
  expect(changed).toHaveBeenCalledTimes(2)
  expect(renewTabs).not.toHaveBeenCalled()
})

it.each(Object.keys(answers))(
  'makes good by a renewal what the start has missed: %s',
  async path => {
    clearData()
    store.$reset()
    serve(path)
    await switchZone({ zone_id: '1' })
    // At a start there is no former zone to fall back on, so the gap remains until the renewal
    // fills it.
    expect(present()).not.toEqual(wholly('1'))
    serve()
    await renewZone()
    expect(present()).toEqual(wholly('1'))
  },
)

// Zone 1 is given up for the default zone 2 when two things coincide: the server refuses it and
// the list of zones lacks it. In the second row it is still listed, and in the third the request
// itself failed, which proves nothing about the zone.
it.each([
  ['leaves a zone that is gone for the operator’s own', async () => refused, ['2'], '2'],
  ['keeps to a zone that is refused though it is there', async () => refused, ['1', '2'], '1'],
  ['keeps to a zone whose record is lost', () => Promise.reject(new Error('no line')), ['2'], '1'],
])('%s at the next start', async (_, how, listed, zone) => {
  store.$reset()
  saveData('defaultZoneId', '2')
  const path = '/user/getZoneInfo'
  serve(path, async id => (id === '1' ? how() : { status: 1, msg: '', data: answers[path](id) }))
  // Taken before it is replaced, because the new behaviour adds the list of zones and passes all
  // other requests on to this one.
  const others = vi.mocked(ask).getMockImplementation()!
  const zones = { status: 1, msg: '', data: listed.map(zone_id => ({ zone_id })) }
  vi.mocked(ask).mockImplementation(async (...call) =>
    call[0] === '/user/getZoneList' ? zones : others(...call),
  )
  await switchZone({ zone_id: '1' })
  expect([store.zone_id, store.zoneInfo.name, getData('visitedZone')]).toEqual([
    zone,
    'zone ' + zone,
    zone,
  ])
})

it.each(Object.keys(answers))('loses nothing by a renewal without %s', async path => {
  serve(path)
  await renewZone()
  expect(present()).toEqual(wholly('1'))
})

it.each([
  ['is still there', () => {}, [{ title: '药房' }]],
  ['has signed out', hidePerson, []],
  ['is now another one', () => keepRecordsOf(8), []],
])(
  'shows a layout before the customer’s shops, and those if the customer %s',
  async (_, leave, list) => {
    keepRecordsOf(7)
    // Filled in once the shops are asked for, which lets the test change the customer between the
    // question and the answer.
    let answer = (_: ApiReply) => {}
    serve('/user/getShoppingLogs', () => new Promise(resolve => (answer = resolve)))
    vi.spyOn(answers, '/user/getDiyInfo').mockReturnValueOnce(layout('boughtShop'))
    expect(await switchZone({ zone_id: '2' })).toBe(true)
    const [{ value }] = store.pageConfig.components!
    expect(value.list).toBeUndefined()
    leave()
    answer({ status: 1, msg: '', data: [{ title: '药房' }] })
    // The same single shop arrives in all three cases. It is shown, with `show` at 1, if customer
    // 7 is still there; otherwise the list is empty and `show` is 0. Polling is needed as the
    // block is filled some time after the answer.
    await expect.poll(() => value).toMatchObject({ list, show: list.length })
  },
)

it('goes where the last choice leads, whichever answer comes first', async () => {
  let answerFirst = (_: ApiReply) => {}
  serve('/user/getZoneInfo', () => new Promise(resolve => (answerFirst = resolve)))
  const first = switchZone({ zone_id: '3' })
  serve()
  const second = switchZone({ zone_id: '2' })
  answerFirst({ status: 1, msg: '', data: answers['/user/getZoneInfo']('3') })
  // A switch overtaken by a later one rejects, unlike a failed one, which resolves to false.
  await expect(first).rejects.toBeInstanceOf(StepEnded)
  expect(await second).toBe(true)
  expect(present()).toEqual(wholly('2'))
})

it('starts in the zone of the last time when the new one is not to be had', async () => {
  store.$reset()
  serve('/user/getZoneInfo')
  expect(await switchZone({ zone_id: '2' })).toBe(false)
  expect(present()).toEqual(wholly('1'))
})

it("starts a newcomer in the operator's own zone when a link names none that exists", async () => {
  clearData()
  store.$reset()
  saveData('defaultZoneId', '1')
  // Just the first request for a zone fails; the next one, for the default zone, gets the real
  // answer.
  vi.spyOn(answers, '/user/getZoneInfo').mockReturnValueOnce(undefined)
  expect(await switchZone({ zone_id: '999' })).toBe(false)
  expect([getData('zone_id'), getData('zoneInfo').name]).toEqual(['1', 'zone 1'])
})

// In the first row storage still has zone 1 although zone 2 was asked for. Without the rule, or
// without a home zone, the switch goes through.
it.each([
  [1, '1', '1'],
  [0, '1', '2'],
  [1, '', '2'],
])('with visits on application (%s) and the home zone "%s" leads to %s', async (rule, home, to) => {
  store.settings.open_zone_visit_apply = rule
  store.setUserInfo({ zone_id: home })
  await switchZone({ zone_id: '2' })
  expect(getData('zone_id')).toBe(to)
})
