/*
 * Checks which questions the app puts to the server while it starts, some of them before its main
 * script has run. asked() gives the start's questions up to the change of zone, and
 * expectEachOnce() checks that the wanted ones are there without repeats. comeAgain() closes the
 * app, changes what the operator answers, and opens it again. As all of them read the operator's
 * log of received requests, that log has to be emptied between two starts.
 */
import type { Request } from 'playwright-core'
import { describe, expect, it } from 'vitest'
import type { Command, Received } from '../demo/protocol/control'
import { openApp, type App } from './app'

let app: App

const operatorRecord = '/agency/getMiniInfo'
const profile = '/customer/getMyProfile'
const zoneRecord = '/user/getZoneInfo'
const always = [operatorRecord, '/agency/getAuditVersion', zoneRecord, '/agency/getDiyNav']
const ofZone = ['/customer/getSettings', '/user/getDiyInfo']
const usual = [...always, ...ofZone]

/** The start's questions, once the app has settled in its zone. */
async function asked() {
  const { received } = app.operator
  // The index is -1 until /zone/change arrives, and 0 would mean that nothing was asked before it,
  // so the poll waits for more than 0.
  const end = () => paths(received).indexOf('/zone/change')
  await expect.poll(end).toBeGreaterThan(0)
  return received.slice(0, end()).filter(({ path }) => [...usual, profile].includes(path))
}

const paths = (requests: Received[]) => requests.map(({ path }) => path)
const marks = (requests: Received[]) => [...new Set(requests.map(({ mark }) => mark))]

const zoneOf = (requests: Received[]) => requests.find(({ path }) => path === zoneRecord)?.zone

/** The operator may change while the app is closed. A reload doesn't end the visit. */
async function comeAgain(address = '', change: Command = {}, isReload = false) {
  // The earlier start has to be finished first, or its late requests would land in the log of the
  // next one.
  await asked()
  // A plain picture of the same origin closes the app but leaves its storage within reach.
  // Clearing sessionStorage there ends the visit, while localStorage stays as after a real return.
  await app.page.goto(app.url + '/icon.svg')
  if (!isReload) await app.page.evaluate(() => sessionStorage.clear())
  await app.control({ forget: true, ...change })
  await app.page.goto(app.url + address)
}

/**
 * Further questions are allowed, but a repeated one fails, whether it was wanted or not.
 */
function expectEachOnce(requests: Received[], wanted: string[]) {
  expect(paths(requests)).toEqual(expect.arrayContaining(wanted))
  expect(paths(requests)).toEqual([...new Set(paths(requests))])
}

/**
 * Encoded, so that the code's own query stays within q and isn't read as part of the app's
 * address.
 */
const code = encodeURIComponent('https://share.example/rule/buyer/a7?zone_id=103')

describe('a start asks each question once, and all but the first under the mark', () => {
  it.each([
    ['a guest', '', false, '101', usual],
    ['a customer', '', true, '101', [...usual, profile]],
    ['a scanned code', `/#/pages/index/index?q=${code}`, false, '103', usual],
    ['a shared link', '/#/pages/index/index?is_share=true&zone_id=103', false, '103', always],
  ])('on the first visit and the next of %s', async (_, address, signedIn, zone, wanted) => {
    app = await openApp(address, { signedIn })
    const first = await asked()
    expectEachOnce(first, wanted)
    expect(first[0].path).toBe(operatorRecord)
    // On a first visit the operator's record is asked for before the mark is known, so that
    // request is left out here. On the next visit the mark is remembered, and even the first
    // request has to carry it.
    expect(marks(first.slice(1))).toEqual(['yunlan5201'])
    expect(zoneOf(first)).toBe(zone)

    await comeAgain(address)
    const next = await asked()
    expectEachOnce(next, wanted)
    expect(marks(next)).toEqual(['yunlan5201'])
  })

  // The scanned code puts everybody into zone 103 first. A guest who comes back on a new visit
  // starts in 101 again, one who reloads stays in 103, and so does a customer.
  it.each([
    ['a guest', false, '101', false],
    ['a guest who reloads', false, '103', true],
    ['a customer', true, '103', false],
  ])('when %s was in another zone the last time', async (_, signedIn, zone, isReload) => {
    app = await openApp(`/#/pages/index/index?q=${code}`, { signedIn })
    // The phone learns the customer's new zone with their record, at the next start.
    if (signedIn) await comeAgain()
    await comeAgain(isReload ? '/#/pages/index/index' : '', {}, isReload)
    const requests = await asked()
    expectEachOnce(requests, usual)
    expect(zoneOf(requests)).toBe(zone)
  })
})

it.each([
  ['mark', { set: { 'miniInfo.mark': 'renamed' } }],
  ['time', { clock: 3600 }],
])('uses no early reply that was asked for under an outdated %s', async (_, change) => {
  app = await openApp()
  const reply = { status: 0, msg: '签名过期' }
  // If the refusal that is forced here reached the screen, it would open a dialog. The app has to
  // drop it and still show the zone.
  await comeAgain('', { ...change, force: { path: '/user/getDiyInfo', reply } })
  await asked()
  await app.sees('云澜老城')
  await app.noDialog()
})

it('starts on the screen that the address names once the app has loaded', async () => {
  app = await openApp()
  await asked()
  // Holds back the main script until the operator's record has been asked for, so that request
  // can't come from the script. The address changes in between, and the app has to follow the new
  // one without asking anything twice.
  await app.page.route('**/assets/index-*.js', async request => {
    await expect.poll(() => paths(app.operator.received)).toContain(operatorRecord)
    await app.go('/pages/user/set')
    await request.continue()
  })
  await comeAgain()
  expectEachOnce(await asked(), usual)
  expect(app.page.url()).toContain('/pages/user/set')
})

it('loads the first pictures of the home, and no others, while the app still loads', async () => {
  app = await openApp()
  await asked()
  const early = new Set<string>()
  const note = (request: Request) => {
    if (/\/(tags|shops|goods)\/.*\.png/.test(request.url())) early.add(request.url())
  }
  app.page.on('request', note)
  await app.page.route('**/assets/index-*.js', async request => {
    await expect.poll(() => early.size).toBeGreaterThan(10)
    // Counting ends before the script is let go, so pictures that the app itself asks for are not
    // taken for early ones.
    app.page.off('request', note)
    await request.continue()
  })
  await comeAgain()
  const shown = () => app.page.evaluate(() => [...document.images].map(({ src }) => src))
  // Each picture loaded early has to be used by the finished home. One that is missing there was
  // loaded in vain.
  await expect.poll(shown).toEqual(expect.arrayContaining([...early]))
})
