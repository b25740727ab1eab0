/*
 * Runs shop searches against a demo operator and checks which shops come back, in what order and
 * with what status. Each test makes its own operator, so a clock set in one test doesn't carry
 * over through that object. All the searches ask for the same zone.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'

interface Row {
  id: number
  name: string
  status: number
  monthly_sales: number
  self_send: number
  sub_deliver_min: number
  reduce_ridefee_max: number
}

const zone = 101

it('lists the shops of a zone page by page in the order asked for', async () => {
  const { ask } = callOperator()
  const order = { _sort_by: 'status asc,monthly_sales desc,_geo_distance asc' }
  const rows: Row[] = []
  // The first empty page ends the loop, so the number of pages needn't be known.
  for (let page = 1; ; page++) {
    const { data } = await ask('/home/searchShops2', { ...order, page, limit: 10 }, { zone })
    if (!data.length) break
    rows.push(...data)
  }
  expect(rows.length).toBeGreaterThan(20)
  expect(new Set(rows.map(({ id }) => id)).size).toBe(rows.length)
  // Folds both sort keys into one ascending number: status 0 with 520 sales gives -520, status 1
  // with 1360 gives 998640. This holds while sales stay below a million.
  const ranks = rows.map(({ status, monthly_sales }) => status * 1e6 - monthly_sales)
  expect(ranks).toEqual(ranks.toSorted((a, b) => a - b))
})

it('narrows the list by tag, by word and by cheaper delivery', async () => {
  const { ask } = callOperator()
  const found = async (fields: object): Promise<Row[]> =>
    (await ask('/home/searchShops2', { limit: 50, ...fields }, { zone })).data

  expect((await found({ tags: 9 })).map(({ id }) => id)).toEqual([1204])
  expect((await found({ name: '提拉米苏' })).map(({ id }) => id)).toEqual([1103])
  // With minimum_should_match at 1, one of the three conditions is enough, hence the check on
  // their sum below.
  const cheaper = await found({
    'should_sub_max[gt]': 0,
    'should_reduce_max[gt]': 0,
    'should_self_send[gt]': 0,
    minimum_should_match: 1,
  })
  expect(cheaper.length).toBeGreaterThan(3)
  for (const shop of cheaper)
    expect(shop.sub_deliver_min + shop.reduce_ridefee_max + shop.self_send).toBeGreaterThan(0)
})

it('begins with the shops called by the word, and each card with the goods called so', async () => {
  const { ask } = callOperator()
  const order = { _sort_by: 'status asc,monthly_sales desc,_geo_distance asc' }
  const { data } = await ask('/home/searchShops2', { name: '牛肉', ...order }, { zone })
  const found: (Row & { goods: { title: string }[] })[] = data
  expect(found[0].name).toContain('牛肉')
  expect(found.map(({ name }) => name)).toContain('万家惠生活超市')
  for (const { name, goods } of found) expect(goods[0].title, name).toContain('牛肉')
})

it('opens and closes shops by the clock, past midnight too', async () => {
  const { ask, operator } = callOperator()
  const status = async (clock: string) => {
    command(operator, { clock })
    const { data } = await ask('/home/searchShops2', { name: '灯市夜烤' }, { zone })
    return data[0].status
  }
  // The probes lie a minute either side of 17:00 and 03:00; status 0 means open.
  expect(await status('2030-05-01T16:59:00')).toBe(1)
  expect(await status('2030-05-01T17:01:00')).toBe(0)
  expect(await status('2030-05-02T02:59:00')).toBe(0)
  expect(await status('2030-05-02T03:01:00')).toBe(1)
})
