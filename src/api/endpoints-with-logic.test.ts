import { beforeEach, expect, it, vi } from 'vitest'
import { clearData, saveData } from '@/platform/storage'
import {
  apiZoneChange,
  assureZone,
  calculatePrice,
  getHistoryOrderDetails,
  getWithShops,
  searchShops,
} from './api-list'
import { ask, type ApiReply } from './service'

vi.mock('./service', async load => ({ ...(await load<object>()), ask: vi.fn(), post: vi.fn() }))

const answer = (data: unknown, status = 1) =>
  vi.mocked(ask).mockResolvedValue({ status, msg: '', data })

beforeEach(() => {
  vi.mocked(ask).mockReset()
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
})

it('tells one zone after the other, and that of an order only if another was told since', async () => {
  saveData('zone_id', 101)
  let arrive = (_: ApiReply) => {}
  vi.mocked(ask).mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  answer(null)
  const told = () => vi.mocked(ask).mock.calls.map(([, fields]) => fields?.zone_id)
  apiZoneChange()
  const order = assureZone('103')
  await vi.waitFor(() => expect(told()).toEqual([101]))
  arrive({ status: 1, msg: '', data: null })
  await order
  await assureZone(103)
  expect(told()).toEqual([101, '103'])

  // As another tab does. A refusal doesn't count.
  saveData('toldZone', 101)
  answer(null, 0)
  await assureZone(103)
  await assureZone(103)
  expect(told()).toEqual([101, '103', 103, 103])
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
