/*
 * Runs `beginRun` against canned replies and checks which zone is loaded, how often, and when
 * `start_index` is emitted. The present start-up is module state that outlives a test: after a
 * success it is forgotten only when a three-second timer fires. Time is therefore faked, and tests
 * end by running all timers, without which the next test would join the old run.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ask } from '@/api/service'
import { events } from '@/platform/events'
import { runMode } from '@/platform/run-mode'
import { clearData, getData } from '@/platform/storage'
import { provideZoneLoader, useStore } from '@/store'
import { keep } from '@/store/fixture'
import { goZoneList } from '../fun/navigation'
import { beginRun } from './run'

// With the early requests replaced by empty functions, replies come only through the mocked `ask`.
vi.mock('./early')
vi.mock('@/api/service', async load => ({
  ...(await load<object>()),
  ask: vi.fn(),
}))
vi.mock('../fun/navigation', async load => ({ ...(await load<object>()), goZoneList: vi.fn() }))
vi.mock('../chat/socket', () => ({ socket: { init: vi.fn(), forget: vi.fn() } }))

const replies: Record<string, unknown> = {
  '/agency/getMiniInfo': { default_zone_id: 1 },
  '/customer/getMyProfile': { zone_id: 2 },
  '/customer/getSettings': {},
}

/**
 * A path without a canned reply answers with status 0, as a refusal rather than an exception.
 */
const serve = (known = replies) =>
  vi.mocked(ask).mockImplementation(async path => ({
    status: path in known ? 1 : 0,
    msg: '',
    data: known[path],
  }))

beforeEach(() => {
  vi.useFakeTimers()
  clearData()
  useStore().setIsHandChangeZone(false)
  serve()
})

const scan = { q: 'https://share.example/rule/buyer/a7?type=shop&zone_id=3' }

// Later sources override earlier ones: the operator's 1, then the profile's 2, then the code's
// '3'. In the last row a zone was chosen by hand, so the profile step is skipped and the code's
// zone is taken as a link's would be.
it.each([
  ['the operator', false, {}, 1],
  ['the customer', true, {}, 2],
  ['a scanned code', true, scan, '3'],
  ['a code that is scanned in another zone', true, scan, '3', true],
])('begins in the zone of %s', async (_, login, query, zone_id, isChosen = false) => {
  useStore().setIsHandChangeZone(isChosen)
  const loadZone = vi.fn(async () => true)
  provideZoneLoader(loadZone)
  keep({ userInfo: { login, token: 't' } })
  const started = new Promise(resolve => events.on('start_index', resolve))
  beginRun(query)
  await started
  expect(loadZone).toHaveBeenCalledExactlyOnceWith({ zone_id })
  expect(getData('zone_id')).toBe(zone_id)
  vi.runAllTimers()
})

it('starts anew for the next screen if the customer has yet to choose a zone', async () => {
  const loadZone = vi.fn(async () => true)
  provideZoneLoader(loadZone)
  const started = vi.fn()
  events.on('start_index', started)
  serve({ '/agency/getMiniInfo': { default_zone_id: '0' } })
  await beginRun()
  expect(goZoneList).toHaveBeenCalledOnce()
  expect(started).not.toHaveBeenCalled()

  // No timer has to run before this second start, because a run that resolves with false is
  // forgotten at once.
  serve()
  await beginRun()
  expect(loadZone).toHaveBeenCalledExactlyOnceWith({ zone_id: 1 })
  expect(started).toHaveBeenCalledOnce()
  vi.runAllTimers()
})

// The first reply takes five seconds and the screens open at 0, 4 and 8, so the second comes while
// it is pending and the third after it. The runs are collected instead of awaited in turn, since
// the clock must be moved on for them to finish.
it('runs once for screens that open together, however slow the line is', async () => {
  const loadZone = vi.fn(async () => true)
  provideZoneLoader(loadZone)
  const slow = (seconds: number) => new Promise(resolve => setTimeout(resolve, seconds * 1000))
  vi.mocked(ask).mockImplementationOnce(() =>
    slow(5).then(() => ({ status: 1, data: {} }) as never),
  )
  const runs = [beginRun()]
  await vi.advanceTimersByTimeAsync(4000)
  runs.push(beginRun())
  await vi.advanceTimersByTimeAsync(4000)
  runs.push(beginRun())
  await Promise.all(runs)
  expect(loadZone).toHaveBeenCalledOnce()
  vi.runAllTimers()
})

// The scans come at one second. With no delay, the start has already emitted for zone 1, so zone
// '3' is the second entry of `begun`. With a delay of two seconds, the scans have replaced
// `recent` before the start ends, so it emits nothing and '3' comes first.
it.each([
  ['right after the start', 0],
  ['during the start', 2],
])('leads into the whole zone of a code that is scanned %s', async (_, seconds) => {
  const loadZone = vi.fn(async () => true)
  provideZoneLoader(loadZone)
  const begun: unknown[] = []
  events.on('start_index', () => begun.push(loadZone.mock.lastCall))
  vi.mocked(ask).mockImplementationOnce(async () => {
    await new Promise(resolve => setTimeout(resolve, seconds * 1000))
    return { status: 1, msg: '', data: replies['/agency/getMiniInfo'] }
  })
  const start = beginRun()
  await vi.advanceTimersByTimeAsync(1000)
  // The second scan waits for the first, finds the store in zone '3' already and loads nothing
  // more.
  const runs = [beginRun(scan), beginRun(scan)]
  await vi.advanceTimersByTimeAsync(2000)
  await Promise.all([start, ...runs])
  expect(loadZone.mock.calls).toEqual([[{ zone_id: 1 }], [{ zone_id: '3' }]])
  expect(begun.at(seconds ? 0 : 1)).toEqual([{ zone_id: '3' }])
  vi.runAllTimers()
})

// A zone chosen by hand skips the refresh of the profile, so the customer has to be known from
// what is stored.
it('knows the customer who comes by a link to a zone', async () => {
  provideZoneLoader(async () => true)
  keep({ userInfo: { login: true, token: 't', uid: 7 } })
  useStore().setIsHandChangeZone(true)
  await beginRun({ is_share: 'true', zone_id: '3' })
  expect(useStore().userInfo).toMatchObject({ login: true, uid: 7 })
  vi.runAllTimers()
})

// The preset zone 5 has to win over both the operator's 1 and the profile's 2, although the preset
// customer is signed in.
it("shows a tester the customer's zone", async () => {
  const { debug, debugInfo } = runMode
  Object.assign(runMode, { debug: 1, debugInfo: { zone_id: 5, userInfo: { login: true } } })
  const loadZone = vi.fn(async () => true)
  provideZoneLoader(loadZone)
  await beginRun()
  expect(loadZone).toHaveBeenCalledExactlyOnceWith({ zone_id: 5 })
  // `runMode` is shared, so the former values are put back.
  Object.assign(runMode, { debug, debugInfo })
  vi.runAllTimers()
})
