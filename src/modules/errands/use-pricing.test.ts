/*
 * Runs `usePricing` against a mocked API and checks both what the server is asked and what the
 * errand holds afterwards. `open` builds an errand with its addresses, `begin` starts the pricing,
 * and edits then go through `change`. The mocks read `answer` and `usable` when a request comes
 * in, so a test steers later replies by assigning to them. Where the order of replies matters, a
 * test keeps a promise's resolver and calls it by hand, then waits for `settled` before it looks
 * at the result.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getRunTypeRules, runCalculatePrice, showUserRunCoupons } from '@/api/api-list'
import { modals, notice, type Notice } from '@/platform/dialog/dialog'
import { cardsOf } from './form'
import type { RunType } from './records'
import { newErrand, takeWeight, type ErrandDraft } from './state'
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

/**
 * Status 1 carries data, and status 0 a message that decides how the refusal is handled.
 */
const ok = (data: unknown) => ({ status: 1, msg: '', data })
const refuse = (msg: string) => ({ status: 0, msg, data: null })

/** What the server makes of a price request. */
let answer: (fields: Record<string, unknown>) => unknown
let usable: { id: number }[]

// `mockReset` also drops one-time replies that were never used and forgets the recorded calls, so
// the call counts below start from zero. By default each yuan of tip adds one to a price of 10: a
// tip of 4 gives 14.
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

/** An errand whose form has just been filled in. */
function open(edit: (errand: ErrandDraft) => void = () => {}) {
  // Both ends get a position, since `lackOf` would otherwise stop the errand before it reaches the
  // server. `edit` comes last so that a test can override them, as `goTo('')` does.
  const draft = newErrand()
  Object.assign(draft, { typeInfo: type, cards: cardsOf(type) })
  draft.chosen.ends.rider = { place: { position: '1,1' } }
  goTo('2,2')(draft)
  edit(draft)
  const { order: errand, begin, ...pricing } = usePricing(draft, 5)
  return { errand, ...pricing, begin: () => begin(async () => {}) }
}

const tip = (yuan: number) => (errand: ErrandDraft) => (errand.chosen.values.tips = yuan)
const goTo = (position: string) => (errand: ErrandDraft) =>
  (errand.chosen.ends.receive = { place: { position } })

/**
 * Reduces each price request to its tip and coupon id, in the order sent. An empty id means that
 * no coupon was applied.
 */
const asked = () =>
  vi.mocked(runCalculatePrice).mock.calls.map(([fields]) => [fields!.tips, fields!.coupon_item_id])

it('counts only the reply to the newest request', async () => {
  const { errand, begin, change, settled } = open(tip(2))
  const replies: (() => void)[] = []
  answer = ({ tips }) =>
    new Promise(resolve => replies.push(() => resolve(ok({ actual: Number(tips), prefee: 1 }))))
  begin()
  // The price request goes out only after the weights have been awaited, so it can't be expected
  // right after `begin`.
  await vi.waitFor(() => expect(replies).toHaveLength(1))
  change(tip(4))
  await vi.waitFor(() => expect(replies).toHaveLength(2))
  replies[1]()
  await vi.waitFor(() => expect(errand.quote?.actual).toBe(4))
  // The reply for the tip of 2 comes last. `isLast` is false for it by then, so the quote stays at
  // 4.
  replies[0]()
  expect(await settled()).toBe(true)
  expect(errand.quote?.actual).toBe(4)
})

it('prices what was chosen on another screen while a price was on its way', async () => {
  let draft!: ErrandDraft
  const { errand, begin, change, settled } = open(errand => (draft = errand))
  await begin()
  let arrive!: (reply: unknown) => void
  vi.mocked(runCalculatePrice).mockReturnValueOnce(
    new Promise(resolve => (arrive = resolve as never)),
  )
  change(tip(2))
  await vi.waitFor(() => expect(asked()).toHaveLength(2))
  // This writes to the draft without `change`, so nothing starts a new price. `settled` has to
  // notice that the request's text differs from the one priced last; the reply of 12 for a tip of
  // 2 then gives way to 10 + 4 = 14.
  tip(4)(draft)
  const pricing = settled()
  arrive(ok({ actual: 12, prefee: 12 }))
  await pricing
  expect(errand.quote?.actual).toBe(14)
})

it('keeps the weight wherever the errand ends, and notes where that isn’t carried', async () => {
  const { errand, begin, change } = open()
  await begin()
  await change(errand => takeWeight(errand, 1))
  await change(goTo('3,3'))
  expect(errand.chosen.gone).toBeUndefined()
  // The list is loaded again only when the position changes, so this one-time reply waits for the
  // move to 4,4. It has no 5 公斤, so the first weight is taken and the loss is noted.
  vi.mocked(getRunTypeRules).mockResolvedValueOnce(ok({ weight: [{ s: 1, e: 3, p: 1 }] }) as never)
  await change(goTo('4,4'))
  const weights = vi
    .mocked(runCalculatePrice)
    .mock.calls.map(([fields]) => `${fields!['fields[position]']} ${fields!['fields[weight]']}`)
  // The set drops repeated requests, leaving one entry for each combination of place and weight.
  expect([...new Set(weights)]).toEqual(['2,2 5 公斤内', '2,2 5 公斤', '3,3 5 公斤', '4,4 1 公斤'])
  expect(errand.chosen.gone).toEqual(['物品重量'])
})

it('keeps the weight that was chosen while the list for a new place was on its way', async () => {
  const { errand, begin, change, settled } = open()
  await begin()
  const weight = [
    { s: 0, e: 3, p: 1 },
    { s: 3, e: 5, p: 1 },
    { s: 5, e: 6, p: 1 },
  ]
  let arrive!: (reply: never) => void
  vi.mocked(getRunTypeRules).mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  change(goTo('3,3'))
  await vi.waitFor(() => expect(getRunTypeRules).toHaveBeenCalledTimes(2))
  // The choice is made from the old list, where 6 公斤 has index 2. `loadWeights` reads the entered
  // weight after its reply has come and matches it by title, so the choice survives and its index
  // becomes 3.
  change(errand => takeWeight(errand, 2))
  arrive(ok({ weight }) as never)
  await settled()
  const { weight: chosen, weight_index } = errand.values
  expect([chosen, weight_index]).toEqual(['6 公斤', 3])
})

it('keeps the weight of an earlier errand while the weights are unknown, and asks again for them', async () => {
  const { StepEnded } = await import('@/api/service')
  const { errand, begin, settled } = open(
    ({ chosen }) => (chosen.again = { id: 7, fields: { weight: '6 公斤', weight_index: '2' } }),
  )
  const weight = () => [errand.values.weight_index, errand.values.weight]
  // Only the first request for weights fails. `settled` then asks again although the position is
  // the same, because `areWeightsLost` is set.
  vi.mocked(getRunTypeRules).mockRejectedValueOnce(new StepEnded('timeout'))
  await begin()
  expect(weight()).toEqual([2, '6 公斤'])
  expect(errand.delive_weights).toEqual([])
  await settled()
  expect(weight()).toEqual([2, '6 公斤'])
  expect(errand.delive_weights).toHaveLength(3)
})

it('takes the first coupon for each price, unless the customer has chosen another one or none', async () => {
  const { errand, begin, change, coupons } = open()
  usable = [{ id: 1 }, { id: 2 }]
  await begin()
  // The errand is priced without a coupon first, and then once more with the first usable one.
  expect(asked()).toEqual([
    [0, ''],
    [0, 1],
  ])
  await coupons.choose({ id: 2 })
  await change(tip(3))
  expect(asked().at(-1)).toEqual([3, 2])

  // It is dropped where it doesn't hold, and that is said.
  usable = [{ id: 1 }]
  await change(tip(4))
  expect([asked().at(-1), notice.value?.text]).toEqual([[4, 1], '您选择的优惠券已不可用'])

  // A choice without an id means no coupon. It must outlast both a new price and a renewal for
  // another time.
  await coupons.choose({})
  await change(tip(5))
  await change(coupons.renewForTime)
  expect([errand.coupon, asked().at(-1)]).toEqual([undefined, [5, '']])
})

it.each(['不满足使用金额', '优惠券已失效'])(
  'passes over a coupon that was refused: %s',
  async msg => {
    // A refused coupon is passed over and `price` calls itself again, so coupon 2 is tried without
    // a dialog about coupon 1.
    const { errand, begin, settled } = open()
    usable = [{ id: 1 }, { id: 2 }]
    answer = ({ coupon_item_id: id }) => (id === 1 ? refuse(msg) : ok({ actual: 5, prefee: 10 }))
    begin()
    await settled()
    expect(errand.coupon?.id).toBe(2)
    expect(modals.value).toEqual([])
  },
)

/** Holds back the coupon list, as a slow line does. */
function holdCoupons() {
  let release!: () => void
  const list = new Promise<void>(resolve => (release = resolve))
  // The reply is built before the wait, so it holds the coupons as they were when asked for, even
  // if `usable` is replaced before the release.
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
  const { errand, begin, change, coupons, settled } = open()
  usable = [{ id: 1 }]
  const release = holdCoupons()
  begin()
  await listAsked(1)
  usable = [{ id: 2 }]
  // The old list arrives before the new price.
  answer = () => new Promise(resolve => setTimeout(resolve, 5, ok({ actual: 10, prefee: 10 })))
  // The new price takes 5 ms, so the old list with coupon 1 arrives while that price is still
  // pending. It must be ignored, and coupon 2 taken from the list for the new time.
  change(errand => {
    errand.dateInfo.time = 100
    coupons.renewForTime(errand)
  })
  release()
  await settled()
  expect([errand.coupon?.id, asked().at(-1)]).toEqual([2, [0, 2]])
})

it('keeps the choice of no coupon, though the list is still on its way', async () => {
  const { errand, begin, coupons, settled } = open()
  usable = [{ id: 1 }]
  const release = holdCoupons()
  begin()
  await listAsked(1)
  coupons.choose({})
  release()
  await settled()
  expect([errand.coupon, asked().at(-1)]).toEqual([undefined, [0, '']])
})

it('takes a coupon out of the price when the list for the new price gets lost', async () => {
  const { StepEnded } = await import('@/api/service')
  const { errand, begin, change } = open()
  usable = [{ id: 1 }]
  await begin()
  // Every later request for the list fails, not just the next one. A coupon that can't be
  // confirmed for the new price must not stay in it.
  vi.mocked(showUserRunCoupons).mockRejectedValue(new StepEnded('timeout'))
  await change(tip(3))
  expect([errand.coupon, asked().at(-1)]).toEqual([undefined, [3, '']])
})

it('prices an expanded coupon anew, though it is the same one', async () => {
  const { errand, begin, coupons, settled } = open()
  usable = [{ id: 1 }]
  begin()
  await settled()
  const before = asked().length
  // The coupon's id stays 1, so the number of requests is what shows that it was priced again.
  await coupons.renewForExpansion()
  await settled()
  expect([errand.coupon?.id, asked().length]).toEqual([1, before + 1])
})

it.each([
  ['坐标不能为空', '请填写地址', undefined],
  ['太远了<br>请换一个地址', undefined, '太远了\n请换一个地址'],
])('explains the refusal "%s"', async (msg, toast, dialog) => {
  const { errand, begin, change } = open()
  await begin()
  // The first message is recognised as a missing position: it gives a toast and sets `noAddress`.
  // The second goes to `explain`, which turns `<br>` into a line break and opens a dialog.
  answer = () => refuse(msg)
  notice.value = undefined
  await change()
  expect([(notice.value as Notice | undefined)?.text, modals.value[0]?.content]).toEqual([
    toast,
    dialog,
  ])
  expect([errand.quote, errand.noAddress]).toEqual([undefined, Boolean(toast)])
  // The dialogs are shared state that outlives the test, so they are emptied for the next one.
  modals.value = []
})

it('asks the server only for an errand that has its addresses', async () => {
  const { begin, change } = open(goTo(''))
  await begin()
  // Whoever is filling in one address after the other knows that.
  await change()
  expect(notice.value).toBeUndefined()
  await change(goTo('2,2'))
  expect(asked()).toHaveLength(1)
  // The errand had its addresses before this change, so losing one is now announced, and no
  // request is sent. Without cards it needs no address, and the second request goes out.
  await change(goTo(''))
  expect(notice.value?.text).toBe('请填写地址')
  await change(errand => (errand.cards = []))
  expect(asked()).toHaveLength(2)
})

it('asks again for a price that got lost', async () => {
  const { StepEnded } = await import('@/api/service')
  answer = () => Promise.reject(new StepEnded('timeout'))
  const { errand, begin, settled } = open()
  await begin()
  // `settled` asks once more by itself, and that reply is lost as well. A lost price isn't a
  // refusal, so the next call may try again and gets 7.
  expect(await settled()).toBe(false)
  answer = () => ok({ actual: 7, prefee: 7 })
  expect([await settled(), errand.quote?.actual]).toEqual([true, 7])
})
