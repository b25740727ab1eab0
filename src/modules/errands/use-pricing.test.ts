import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { getRunTypeRules, runCalculatePrice, showUserRunCoupons } from '@/api/api-list'
import { modals, notice, type Notice } from '@/platform/dialog/dialog'
import { readForm } from './form'
import type { RunType } from './records'
import { newErrand, type Errand } from './state'
import { usePricing } from './use-pricing'

vi.mock('@/api/api-list')

const type: RunType = {
  id: 5,
  type_id: 2,
  name: '',
  kind: 'send',
  forms: [
    { id: 1, type: 'coupon', form_name: 'coupon', label_name: '', tips_text: '' },
    { id: 2, type: 'address', form_name: 'rider', label_name: '', tips_text: '' },
  ],
}

const ok = (data: unknown) => ({ status: 1, msg: '', data })
const refuse = (msg: string) => ({ status: 0, msg, data: null })

/** What the server makes of a price request. */
let answer: (fields: Record<string, unknown>) => unknown
let usable: { id: number }[]

beforeEach(() => {
  usable = []
  answer = ({ tips }) => ok({ actual: 10 + Number(tips), prefee: 10 + Number(tips) })
  vi.mocked(runCalculatePrice)
    .mockReset()
    .mockImplementation(async fields => answer(fields!) as never)
  vi.mocked(showUserRunCoupons)
    .mockReset()
    .mockImplementation(async () => ok({ usable, unusable: [] }) as never)
  vi.mocked(getRunTypeRules)
    .mockReset()
    .mockImplementation(
      async () =>
        ok({
          weight: [
            { s: 0, e: 5, p: 1 },
            { s: 5, e: 6, p: 1 },
          ],
        }) as never,
    )
})

function begin(change: (errand: Errand) => void = () => {}) {
  const errand = reactive(newErrand()) as Errand
  errand.typeInfo = type
  errand.form = readForm(type)
  Object.assign(errand.submit_data.fields, { ride_type: 1, ride_position: '1,1', position: '2,2' })
  change(errand)
  return { errand, ...usePricing(errand, 5, () => {}) }
}

const asked = () =>
  vi.mocked(runCalculatePrice).mock.calls.map(([fields]) => [fields!.tips, fields!.coupon_item_id])

it('counts only the reply to the newest request', async () => {
  const { errand, priceTotal, settled } = begin()
  const replies: (() => void)[] = []
  answer = ({ tips }) =>
    new Promise(resolve => replies.push(() => resolve(ok({ actual: Number(tips), prefee: 1 }))))
  errand.submit_data.tips = 2
  priceTotal()
  await vi.waitFor(() => expect(replies).toHaveLength(1))
  errand.submit_data.tips = 4
  priceTotal()
  await vi.waitFor(() => expect(replies).toHaveLength(2))
  replies[1]()
  await vi.waitFor(() => expect(errand.quote?.actual).toBe(4))
  replies[0]()
  expect(await settled()).toBe(true)
  expect(errand.quote?.actual).toBe(4)
})

it('prices a weight by where the errand ends, from the first one on', async () => {
  const { errand, priceTotal, chooseWeight } = begin()
  await priceTotal()
  chooseWeight(1)
  await priceTotal()
  errand.submit_data.fields.position = '3,3'
  await priceTotal()
  const weights = vi
    .mocked(runCalculatePrice)
    .mock.calls.map(([fields]) => fields!['fields[weight]'])
  expect([...new Set(weights)]).toEqual(['5 公斤内', '5 公斤'])
  expect(weights.at(-1)).toBe('5 公斤内')
})

it('keeps the weight that was chosen while the list for a new place was on its way', async () => {
  const { errand, priceTotal, chooseWeight, settled } = begin()
  await priceTotal()
  const weight = [
    { s: 0, e: 3, p: 1 },
    { s: 3, e: 5, p: 1 },
    { s: 5, e: 6, p: 1 },
  ]
  vi.mocked(getRunTypeRules).mockResolvedValueOnce(ok({ weight }) as never)
  errand.submit_data.fields.position = '3,3'
  priceTotal()
  chooseWeight(2)
  await settled()
  const { fields, indexes } = errand.submit_data
  expect([fields.weight, indexes.weight]).toEqual(['6 公斤', 3])
})

it('prices no weight of an earlier errand while the weights are unknown, and asks again for them', async () => {
  const { StepEnded } = await import('@/api/service')
  const { errand, priceTotal, settled } = begin(({ submit_data: { fields, indexes } }) => {
    fields.weight = '6 公斤'
    indexes.weight = 2
  })
  const weight = () => [errand.submit_data.indexes.weight, errand.submit_data.fields.weight]
  vi.mocked(getRunTypeRules).mockRejectedValueOnce(new StepEnded('timeout'))
  await priceTotal()
  expect(weight()).toEqual([0, ''])
  await settled()
  expect(weight()).toEqual([0, '5 公斤内'])
})

it('takes the first coupon once for each price, and keeps the choice of the customer', async () => {
  const { errand, priceTotal, coupons } = begin()
  usable = [{ id: 1 }, { id: 2 }]
  await priceTotal()
  expect(asked()).toEqual([
    [0, ''],
    [0, 1],
  ])
  coupons.choose({})
  await priceTotal()
  await priceTotal()
  expect(errand.coupon).toBeUndefined()
  errand.submit_data.tips = 3
  await priceTotal()
  expect(errand.coupon?.id).toBe(1)
  expect(asked().at(-1)).toEqual([3, 1])
})

it('passes over a coupon that was refused', async () => {
  const { errand, priceTotal } = begin()
  usable = [{ id: 1 }, { id: 2 }]
  answer = ({ coupon_item_id: id }) =>
    id === 1 ? refuse('不满足使用金额') : ok({ actual: 5, prefee: 10 })
  await priceTotal()
  expect(errand.coupon?.id).toBe(2)
  expect(modals.value).toEqual([])
})

/** Holds back the coupon list, as a slow line does. */
function holdCoupons() {
  let release!: () => void
  const list = new Promise<void>(resolve => (release = resolve))
  vi.mocked(showUserRunCoupons).mockImplementationOnce(async () => {
    const reply = ok({ usable: [...usable], unusable: [] })
    await list
    return reply as never
  })
  return release
}

const listAsked = (times: number) =>
  vi.waitFor(() => expect(showUserRunCoupons).toHaveBeenCalledTimes(times))

it('takes no coupon from a list that was asked for another time', async () => {
  const { errand, priceTotal, coupons, settled } = begin()
  usable = [{ id: 1 }]
  const release = holdCoupons()
  priceTotal()
  await listAsked(1)
  usable = [{ id: 2 }]
  // The old list arrives before the new price.
  answer = () => new Promise(resolve => setTimeout(resolve, 5, ok({ actual: 10, prefee: 10 })))
  errand.submit_data.delivery_time = 100
  coupons.renewForTime()
  priceTotal()
  release()
  await settled()
  expect([errand.coupon?.id, asked().at(-1)]).toEqual([2, [0, 2]])
})

it('keeps the choice of no coupon, though the list is still on its way', async () => {
  const { errand, priceTotal, coupons, settled } = begin()
  usable = [{ id: 1 }]
  const release = holdCoupons()
  priceTotal()
  await listAsked(1)
  coupons.choose({})
  release()
  await settled()
  expect([errand.coupon, asked().at(-1)]).toEqual([undefined, [0, '']])
})

it('takes a coupon out of the price when the list for the new price gets lost', async () => {
  const { StepEnded } = await import('@/api/service')
  const { errand, priceTotal } = begin()
  usable = [{ id: 1 }]
  await priceTotal()
  vi.mocked(showUserRunCoupons).mockRejectedValue(new StepEnded('timeout'))
  errand.submit_data.tips = 3
  await priceTotal()
  expect([errand.coupon, asked().at(-1)]).toEqual([undefined, [3, '']])
})

it('prices an expanded coupon anew, though it is the same one', async () => {
  const { errand, priceTotal, coupons } = begin()
  usable = [{ id: 1 }]
  await priceTotal()
  const before = asked().length
  await coupons.renewForExpansion()
  expect([errand.coupon?.id, asked().length]).toEqual([1, before + 1])
})

it.each([
  ['坐标不能为空', '请填写地址', undefined],
  ['太远了<br>请换一个地址', undefined, '太远了\n请换一个地址'],
])('explains the refusal "%s"', async (msg, toast, dialog) => {
  answer = () => refuse(msg)
  const { errand, priceTotal } = begin()
  notice.value = undefined
  await priceTotal()
  expect([(notice.value as Notice | undefined)?.text, modals.value[0]?.content]).toEqual([
    toast,
    dialog,
  ])
  expect([errand.quote, errand.noAddress]).toEqual([undefined, Boolean(toast)])
  modals.value = []
})

it('asks the server only for an errand that has its addresses', async () => {
  const { errand, priceTotal } = begin(({ submit_data }) => (submit_data.fields.position = ''))
  await priceTotal()
  expect(notice.value?.text).toBe('请填写地址')
  errand.submit_data.fields.ride_type = 0
  await priceTotal()
  expect(asked()).toHaveLength(1)
})

it('asks again for a price that got lost', async () => {
  const { StepEnded } = await import('@/api/service')
  answer = () => Promise.reject(new StepEnded('timeout'))
  const { errand, priceTotal, settled } = begin()
  await priceTotal()
  expect(await settled()).toBe(false)
  answer = () => ok({ actual: 7, prefee: 7 })
  expect([await settled(), errand.quote?.actual]).toEqual([true, 7])
})
