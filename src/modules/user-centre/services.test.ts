/*
 * Checks which services and order entries come out of given facts. A helper runs the three grids
 * and joins their types into one line, with a bar between grids, so a single string comparison
 * covers the choice, the order and the need to sign in. The table cases lay their own facts over a
 * base in which everything optional is off.
 */
import { expect, it } from 'vitest'
import { orderEntries } from './order-entries'
import { services, type Facts } from './services'

/**
 * An empty object cast to the full type: each flag reads as undefined, which the filter in
 * `services` drops just like false.
 */
const closed = {} as Facts['offers']
const nothing: Facts = {
  offers: closed,
  settings: {},
  specialSetting: {},
  zone: {},
  agency: {},
  hasWheel: false,
  seeksPartners: false,
}

/** The services of all grids, those for signed-in customers with a star. */
const offered = (facts: Partial<Facts>) =>
  (['mine', 'recommended', 'system'] as const)
    .map(grid =>
      services(grid, { ...nothing, ...facts })
        .map(({ type, needsLogin }) => type + (needsLogin ? '*' : ''))
        .join(' '),
    )
    .join(' | ')

it('offers everything in its order', () => {
  // The proxy answers true for whatever flag is read, so none has to be listed. Spreading it would
  // lose that, because its target has no keys of its own.
  const offers = new Proxy(closed, { get: () => true })
  const everything = {
    offers,
    settings: { is_show_history_list: '1', open_course: '1' },
    specialSetting: { market_red_packet_config: { my_show_status: 1 } },
    zone: { show_rider_enter: 1, show_business_enter: '1' },
    agency: { certs_content: '营业执照' },
    hasWheel: true,
    seeksPartners: true,
  }
  expect(offered(everything).split(' | ')).toEqual([
    'coupon* favor* location* history* zan* packet* bargain* lucky* sign* monthCard* invite* ' +
      'exchange partner* publish* campus*',
    'riderEnter* businessEnter* cooperation* timetable*',
    'contact certs complaint setting',
  ])
})

const always = 'coupon* favor* location*'
/**
 * There is no certs here, since the empty agency has no certs_content.
 */
const system = 'contact complaint setting'

// A row's facts replace whole top-level keys of the base and are not merged into them. The rows
// with offers therefore spread `closed` again to satisfy the type.
it.each<[string, Partial<Facts>, mine: string, recommended?: string]>([
  ['nothing', { settings: { is_show_history_list: '0', open_course: 0 } }, ''],
  ['the history', { settings: { is_show_history_list: true } }, ' history*'],
  ['red packets', { offers: { ...closed, isRedPacket: true } }, ' packet*'],
  [
    'red packets that are hidden here',
    {
      offers: { ...closed, isRedPacket: true },
      specialSetting: { market_red_packet_config: { my_show_status: '0' } },
    },
    '',
  ],
  ['the wheel', { hasWheel: true }, ' lucky*'],
  ['the exchange', { offers: { ...closed, isExchange: true } }, ' exchange'],
  ['posts', { offers: { ...closed, isCompany: true } }, ' publish*'],
  [
    'work for runners',
    { zone: { show_rider_enter: '1', show_business_enter: 0 } },
    '',
    'riderEnter*',
  ],
])('offers %s', (_, facts, mine, recommended = '') => {
  expect(offered(facts)).toBe(`${always}${mine} | ${recommended} | ${system}`)
})

const off = { isDelivery: false, isRider: false, isDrive: false }

it.each([
  [{ isDelivery: true, isRider: true }, '我的外卖 跑腿订单'],
  [{ isDelivery: true, isDrive: true }, '我的外卖 跑腿订单'],
  [{ isDelivery: true }, '我的外卖 优惠券'],
  [{ isRider: true, isDrive: true }, '跑腿订单 优惠券'],
  [{}, '优惠券'],
])('leads to the orders of %j', (tabs, titles) => {
  // Only the takeaway title is set, so the errands entry has to show its built-in title.
  const entries = orderEntries({ ...off, ...tabs }, { client_order_list_title: '我的外卖' })
  expect(entries.map(({ title }) => title).join(' ')).toBe(titles)
})
