/*
 * Sends requests to the simulated operator and checks what holds for calls of every kind:
 * signatures, logins, forced failures and the choice of mode. Most tests build their own operator
 * with `callOperator`, steer it through `command` and then look at what `ask` or `request` brings
 * back. `ask` gives the parsed body, while `request` gives the raw response where headers, HTTP
 * status or broken JSON matter.
 */
import { expect, it } from 'vitest'
import { callOperator } from './caller'
import { pastOrders } from './orders/past'
import { command, type ForcedReply } from './protocol/control'

it('answers signed calls only, with its own time, and owns up to what it lacks', async () => {
  const { app, request, ask, operator } = callOperator()
  command(operator, { clock: '2030-05-01T08:00:00Z' })

  const reply = await request('/guest/common/gettime')
  const time = Date.parse('2030-05-01T08:00:00Z') / 1000
  // The clock may have moved on since it was set, so the header may be a few seconds ahead.
  expect(Number(reply.headers.get('dateutc')) - time).toBeLessThan(5)
  expect((await reply.json()).status).toBe(1)

  // This goes straight to `app`, past the helper that signs, so the body has a timestamp but no
  // signature.
  const unsigned = await app.request('/api/user/getZoneList', {
    method: 'POST',
    body: new URLSearchParams({ timestamp: '1' }),
  })
  expect(await unsigned.json()).toMatchObject({ status: 0, msg: expect.stringContaining('sign') })

  expect((await ask('/no/such')).status).toBe(0)
  // An empty command changes nothing here and serves to read the state. The path was noted by
  // `answer` when it found no endpoint.
  expect(command(operator, {}).unbuilt).toEqual(['/no/such'])
})

it('reads the text "undefined" as nothing', async () => {
  const { ask } = callOperator()
  expect((await ask('/user/getZoneList', { search: 'undefined' })).data).toHaveLength(4)
})

it('asks for a login where one is needed, and only there', async () => {
  const { ask, signIn } = callOperator()
  const stranger = { token: 'f'.repeat(32) }
  expect((await ask('/customer/getMyProfile', {}, stranger)).status).toBe(-1)
  expect((await ask('/home/searchShops2', {}, stranger)).status).toBe(1)

  const me = await signIn()
  expect((await ask('/customer/getMyProfile', {}, me)).data.uid).toBe(20001)
  // Renewing a token ends the old one: the next call with `me` gets -1, and only the renewed data
  // is accepted.
  const renewed = await ask('/rtoken/rtoken', {}, me)
  expect((await ask('/customer/getMyProfile', {}, me)).status).toBe(-1)
  expect((await ask('/customer/getMyProfile', {}, renewed.data)).status).toBe(1)
})

it('can be made to fail in every way', async () => {
  const { request, operator } = callOperator()
  const path = '/customer/getSettings'
  const ask = async () => {
    const reply = await request(`/api${path}`)
    // Fourteen characters are enough to tell the replies apart, and reading text instead of JSON
    // lets the cut-off body through.
    return [reply.status, (await reply.text()).slice(0, 14)]
  }
  const failures: [Omit<ForcedReply, 'path'>, unknown][] = [
    [{ reply: { status: -7 } }, [200, '{"status":-7}']],
    [{ reply: '<!DOCTYPE html>' }, [200, '<!DOCTYPE html']],
    [{ reply: '{"status":1,' }, [200, '{"status":1,']],
    [{ http: 502 }, [502, '{}']],
    [{ delay: 5 }, [200, '{"status":1,"m']],
  ]
  for (const [failure, answer] of failures) {
    command(operator, { force: { path, ...failure } })
    expect(await ask()).toEqual(answer)
  }
  // A forced reply serves one request, so nothing is left in force after the loop.
  expect(await ask()).toEqual([200, '{"status":1,"m'])

  // A request that never ends can't be awaited, so it races against a timer of 50 ms, which has to
  // win.
  command(operator, { force: { path, never: true } })
  const waited = new Promise(resolve => setTimeout(resolve, 50, 'nothing'))
  expect(await Promise.race([ask(), waited])).toBe('nothing')
})

it('lets tests set records by their place', async () => {
  const { ask, operator } = callOperator()
  command(operator, {
    set: { 'settings.od_allow': 0, 'zones.103.plan.settings.open_ai_address': 0 },
  })
  const settings = async (zone: number) => (await ask('/customer/getSettings', {}, { zone })).data
  expect(await settings(101)).toMatchObject({ od_allow: 0, open_ai_address: 1 })
  // The first place changes the settings for both zones, the second only the plan of zone 103.
  expect(await settings(103)).toMatchObject({ od_allow: 0, open_ai_address: 0, zone_id: 103 })
  expect(() => command(operator, { set: { 'zones.999.name': '' } })).toThrow('zones.999.name')
})

it('knows nothing of what was set in another operator', () => {
  const gift = 'pastOrders.850001.more.shop_gift_goods.0'
  // The change is made in one operator before another is created, so nested seed objects must not
  // be shared between them.
  command(callOperator().operator, { set: { [`${gift}.good`]: null } })
  const [order] = pastOrders(callOperator().operator).filter(({ id }) => id === 850001)
  expect(order.more).toMatchObject({ shop_gift_goods: [{ good: { title: '红烧牛肉面' } }] })
})

it('plays the operator that a visitor chose', async () => {
  const { ask, operator } = callOperator()
  const mini = async (cookie = '') => (await ask('/agency/getMiniInfo', {}, { cookie })).data
  expect(await mini('operator=hand')).toMatchObject({ show_mode: 'hand', default_zone_id: '' })
  // An unknown name in the cookie falls back to the list mode.
  expect(await mini('operator=nobody')).toMatchObject({ show_mode: 'list', default_zone_id: 101 })
  command(operator, { mode: 'absent' })
  expect(await mini()).toMatchObject({ status: 2 })
})

it.each([
  'settings.__proto__.polluted',
  'settings.constructor.prototype.polluted',
  'settings.toString.polluted',
  'settings.__proto__',
])('sets nothing outside its records, such as %s', place => {
  const { operator } = callOperator()
  expect(() => command(operator, { set: { [place]: {} } })).toThrow('There is nothing at')
})
