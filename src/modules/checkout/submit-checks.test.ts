/*
 * These tests cover the refusal an order gets before it is placed, and the limit of a delivery
 * round. Each case lays its changes over a new checkout with a filled-in home address, so it
 * states only what differs. The order of the checks is tested too: where several things are
 * missing, the first failing check has to answer.
 */
import { expect, it } from 'vitest'
import type { Storefront } from '../storefront'
import type { CustomizeFeeGroup } from './custom-fees'
import { FETCH, newCheckout, SHIPPING, soonest, type Checkout } from './state'
import { isShiftOver, refusalOf } from './submit-checks'

const home = { area: '澜湖小区', content: '', name: '小澜', phone: '138', position: '120,30' }
/**
 * `changes` comes last and replaces whole top-level fields, so a case that passes `addressInfo`
 * drops `home` entirely.
 */
const checkout = (changes: Partial<Checkout>) => ({
  ...newCheckout({}),
  addressInfo: home,
  ...changes,
})
/**
 * Blanks the named fields and keeps the rest of `home`: `without('phone')` still has a name and a
 * position.
 */
const without = (...fields: string[]) => ({
  addressInfo: { ...home, ...Object.fromEntries(fields.map(field => [field, ''])) },
})

const subs = [{ i: 1, n: '电梯', p: 0 }]
const fee: CustomizeFeeGroup = { id: 1, name: '上楼', open: 1, type: 'platform', subs }
const toPoints = { settingsInfo: { open_order_default_address: '1' } }
const needsDorm = {
  additionInfo: {
    address_customize_addition: 1,
    address_customize_addition_must: 1,
    address_customize_addition_label: '宿舍号',
  },
}
/**
 * The choice is matched by the text of `address`, so a case picks this counter with `fetchAddress:
 * '侧门'`.
 */
const fetch_address = [{ address: '侧门', position: '3,4' }]
const withCounters = { shopInfo: { extra: { open_fetch_address: 1 }, fetch_address } as Storefront }

it.each<[string, Partial<Checkout>, object | undefined]>([
  ['a surcharge before the address', { ...without('position'), customizeFeeArr: [fee] }, { fee }],
  ['no surcharge for a parcel', { TabCur: SHIPPING, customizeFeeArr: [fee] }, undefined],
  [
    'the place first',
    { ...toPoints, ...without('position', 'name') },
    { text: '请选择收货地址', leadsTo: 'address' },
  ],
  ['a contact at a point', { ...toPoints, ...without('phone') }, { leadsTo: 'contact' }],
  [
    'a parcel’s name',
    { ...toPoints, ...without('name', 'phone'), TabCur: SHIPPING },
    { text: '请填写收货联系人', leadsTo: 'address' },
  ],
  [
    'the phone',
    { ...without('phone'), ...needsDorm },
    { text: '请填写收货联系手机号', leadsTo: 'address' },
  ],
  [
    'the operator’s own field',
    needsDorm,
    { text: '地址缺少宿舍号，请前往补全地址', duration: 3000, leadsTo: 'address' },
  ],
  ['nothing of a leader’s address', { ...needsDorm, isCanChangeAddress: false }, undefined],
  [
    'where to fetch',
    { TabCur: FETCH, ...withCounters },
    { text: '请选择自取地址', leadsTo: 'fetchAddress' },
  ],
  [
    'who fetches',
    { TabCur: FETCH, ...withCounters, chosen: { fetchAddress: '侧门' } },
    { text: '请输入您的联系电话', leadsTo: 'phone' },
  ],
  [
    'no address for fetching',
    { TabCur: FETCH, ...without('position'), fetch_phone: '138' },
    undefined,
  ],
])('asks for %s', (_, changes, refusal) => {
  // A refused case must match in full, so an unexpected text, duration or target fails it too.
  expect(refusalOf(checkout(changes))).toEqual(refusal)
})

it('takes orders for a round until its limit', () => {
  // The chosen limit is a string here, while the round in the list has a number.
  const dateInfo = { ...soonest(), limit: '1000' }
  const inRounds = checkout({ dateInfo, reserveTimeList: [{ value: 2000, limit: 1000 }] })
  expect([isShiftOver(inRounds, 1000), isShiftOver(inRounds, 1001)]).toEqual([false, true])
  // Without rounds the limit doesn't count, even when it has passed.
  expect(isShiftOver(checkout({ dateInfo }), 1001)).toBe(false)
})
