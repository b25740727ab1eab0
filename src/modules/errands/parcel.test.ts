/*
 * Checks how a parcel is read from a message, what it lacks before it can be saved, and which size
 * it begins with.
 */
import { expect, it } from 'vitest'
import { newParcel, parcelFault, readNotice, sizeOf } from './parcel'
import type { ExpressParcel, ParcelRules } from './records'

/**
 * The null name shows that the search for a station gets past one without a name.
 */
const sites = ['顺丰站', '南门（中通）', '北门（中通、圆通）', null].map(name => ({ name: name! }))

// With two couriers named, the order of the courier list decides, not that of the message: 圆通
// leads to station 2. A phone number has only two parts and is no code, and full-width digits
// don't match.
it.each([
  ['【中通快递】请凭8-2-3011领取', 1, '8-2-3011'],
  ['申通、圆通的包裹已到，取件码A3-b2-C1，电话0571-8888', 2, 'A3-b2-C1'],
  ['【EMS】凭1-2-3-4取件', -1, '1-2-3'],
  ['韵达：凭3-4领取', -1, ''],
  ['请凭１-１-１领取', -1, ''],
])('reads in %s the station %i and the code %s', (message, site, pickupCode) => {
  expect(readNotice(message, sites)).toEqual({ site, pickupCode })
})

const small = { n: '小件', p: 2 }
const large = { n: '大件', p: 6 }
/**
 * This parcel passes all checks of the strict rules, so each case below spoils only what it tests.
 */
const whole: ExpressParcel = {
  expressSitesItem: { name: '南门' },
  pickupCode: '1-1-1',
  mobileNumber: '88',
  priceRuleItem: small,
  imageList: ['blob:1'],
}
const strict: ParcelRules = {
  rule: [small, large],
  default_mobile_last: '1',
  courier_fee_upload_img_count_limit: '3',
  open_courier_fee_upload_img: 1,
}

// The first failing check wins, so a parcel without station and code reports the station. A blank
// code is trimmed and counts as missing, while a blank phone ending passes.
it.each<[Partial<ExpressParcel>, ParcelRules, string | undefined]>([
  [{}, strict, undefined],
  [{ expressSitesItem: { name: '' }, pickupCode: '' }, strict, '请选择快递站点'],
  [{ pickupCode: ' ', mobileNumber: '' }, strict, '请填写取件码'],
  [{ mobileNumber: '', priceRuleItem: {} }, strict, '请填写手机尾号'],
  [{ mobileNumber: ' ' }, strict, undefined],
  [{ priceRuleItem: {}, imageList: [] }, strict, '请选择物品规格'],
  [{ imageList: [] }, strict, '请上传图片'],
  [{ imageList: [] }, { ...strict, courier_fee_upload_img_count_limit: 0 }, undefined],
  [{ mobileNumber: '', priceRuleItem: {}, imageList: [] }, {}, undefined],
])('finds in a parcel with %j what is missing by the rules %j: %s', (parcel, rules, fault) => {
  expect(parcelFault({ ...whole, ...parcel }, rules)?.[1]).toBe(fault)
})

// A chosen size is found again by its name, so 小件 saved at 2 comes back at 3.
it.each<[string, ExpressParcel, ParcelRules, object]>([
  ['the first of a new parcel', newParcel(), { ...strict, default_select_first: 1 }, small],
  ['none until the customer chooses', newParcel(), strict, {}],
  ['its own', { ...whole, priceRuleItem: large }, { ...strict, default_select_first: 1 }, large],
  ['its own at the present price', whole, { rule: [{ n: '小件', p: 3 }] }, { n: '小件', p: 3 }],
  ['none if its own is no longer offered', whole, { rule: [large], default_select_first: 1 }, {}],
  ['its own while none are known', whole, {}, small],
])('begins with a size: %s', (_, parcel, rules, size) => {
  expect(sizeOf(parcel, rules)).toEqual(size)
})
