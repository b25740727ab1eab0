import { flushPromises } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { clearData, getData, saveData } from '@/platform/storage'
import {
  apiZoneChange,
  assureZone,
  calculatePrice,
  getHistoryOrderDetails,
  getWithShops,
  searchShops,
} from './api-list'
import { ask, post, StepEnded, type ApiReply } from './service'

vi.mock('./service', async load => ({ ...(await load<object>()), ask: vi.fn(), post: vi.fn() }))

const answer = (data: unknown, status = 1) =>
  vi.mocked(ask).mockResolvedValue({ status, msg: '', data })

beforeEach(() => {
  vi.mocked(ask).mockReset()
  vi.mocked(post).mockReset()
  clearData()
})

it.each([
  [
    { id: 1, order_shop: { fee: 2 }, shop_info: 'A' },
    { id: 1, shops: [{ fee: 2, shop_info: 'A' }] },
  ],
  [
    { order_shop: { fee: 2 }, shop_info: 'A', goods: ['tea'], pocket: 'P' },
    { shops: [{ fee: 2, shop_info: 'A', goods: ['tea'], pocket: 'P' }] },
  ],
  [
    {
      order_shop: { goods: [], pocket: null },
      shop_info: 'A',
      goods: ['tea'],
      pocket: { name: 'P' },
    },
    { shops: [{ shop_info: 'A', goods: ['tea'], pocket: { name: 'P' } }] },
  ],
  [
    { order_shop: { goods: ['tea'] }, shop_info: 'A', goods: [] },
    { shops: [{ shop_info: 'A', goods: ['tea'] }] },
  ],
  [
    { shops: [{ fee: 2 }], shop_info: 'A' },
    { shops: [{ fee: 2 }], shop_info: 'A' },
  ],
])('gives the shops of an order as a list: %j', async (data, order) => {
  answer(data)
  expect((await getWithShops({}))?.data).toEqual(order)
  answer(data)
  expect((await getHistoryOrderDetails({}))?.data).toEqual(order)
})

it('tells why an order was refused', async () => {
  answer(null, -1)
  expect([await getWithShops({}), await getHistoryOrderDetails({})]).toMatchObject([
    { status: -1 },
    { status: -1 },
  ])
})

it('asks nothing about no goods or no zone', async () => {
  await Promise.all([
    calculatePrice({ goods: '[]' }),
    calculatePrice({ goods: '{}' }),
    apiZoneChange(0),
  ])
  expect(ask).not.toHaveBeenCalled()
  expect(post).not.toHaveBeenCalled()
})

describe('tells a zone', () => {
  const told = () => vi.mocked(ask).mock.calls.map(([, fields]) => Number(fields?.zone_id))
  const reply = (status = 1): ApiReply => ({ status, msg: '', data: null })
  /** The next one is answered by the function given back. */
  function hold() {
    let arrive = (_: ApiReply) => {}
    vi.mocked(ask).mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
    return arrive
  }

  beforeEach(() => {
    vi.mocked(ask).mockResolvedValue(reply())
    saveData('zone_id', 101)
  })

  it('for an order after the one before, and only if another was told since', async () => {
    const arrive = hold()
    apiZoneChange()
    const orders = [assureZone('103'), assureZone(103)]
    await flushPromises()
    expect(told()).toEqual([101])
    arrive(reply())
    expect(await Promise.all(orders)).toEqual([true, false])
    await assureZone(103)
    expect(told()).toEqual([101, 103])
    // As another tab does.
    saveData('toldZone', 101)
    await assureZone(103)
    expect(told()).toEqual([101, 103, 103])
  })

  const fail = (failure: object) => Promise.reject(new StepEnded(failure))

  it.each([
    ['refused', 1, async () => reply(0)],
    ['answered with an error', 1, () => fail({ errMsg: 'request:fail', statusCode: 500 })],
    ['lost', 3, () => fail({ errMsg: 'request:fail' })],
  ])('that is %s: %d times for an order of three prices', async (_, times, answer) => {
    vi.mocked(ask).mockImplementation(answer)
    for (const _ of ['one order', 'the next']) {
      await assureZone()
      await Promise.all([assureZone(103), assureZone(103)])
      await assureZone(103)
    }
    const ofOrder = [101, ...Array(times).fill(103)]
    expect(told()).toEqual([...ofOrder, ...ofOrder])
  })

  it('at once if the customer has chosen it, and again if an older one may have come after it', async () => {
    const arrive = hold()
    apiZoneChange()
    saveData('zone_id', 103)
    expect(await apiZoneChange()).toEqual(reply())
    const order = assureZone(103)
    await flushPromises()
    expect(told()).toEqual([101, 103])
    arrive(reply())
    await order
    expect(told()).toEqual([101, 103, 103])
    expect(getData('toldZone')).toBe(103)
  })
})

it('looks for shops from the middle of the zone until the customer is found', () => {
  saveData('zoneInfo', { zone_id: 101, coordinate: '1,2' })
  saveData('zone_id', 103)
  searchShops()
  saveData('zone_id', 101)
  searchShops()
  saveData('userLocation', '3,4')
  searchShops({ limit: 5 })
  expect(vi.mocked(ask).mock.calls.map(([, fields]) => fields)).toEqual([
    { location: '', limit: 10, name: '' },
    { location: '1,2', limit: 10, name: '' },
    { location: '3,4', limit: 5, name: '' },
  ])
})
