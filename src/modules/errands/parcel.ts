import type { need } from '@/common/action'
import { code, isOne } from '@/common/values'
import type { ExpressParcel, ExpressSite, ParcelRules } from './records'

/** If a message names several couriers, the one that comes first here counts. */
const couriers = [
  ...['圆通', '申通', '韵达', '中通', '顺丰', 'EMS'],
  ...['天天', '百世', '京东', '邮政', '极兔'],
]
const threeParts = /[a-z\d]+-[a-z\d]+-[a-z\d]+/i

/** Reads the text message about a parcel. `site` is the station's index, or -1 if none is meant. */
export function readNotice(message: string, sites: readonly ExpressSite[]) {
  const courier = couriers.find(name => message.includes(name))
  return {
    site: courier ? sites.findIndex(({ name }) => String(name).includes(courier)) : -1,
    pickupCode: threeParts.exec(message)?.[0] ?? '',
  }
}

export const newParcel = (): ExpressParcel => ({
  expressSitesItem: { name: '' },
  pickupCode: '',
  mobileNumber: '',
  priceRuleItem: {},
  imageList: [],
})

/** The size of a parcel. The operator may have changed its price or taken it away since it was chosen. */
export function sizeOf({ priceRuleItem: own }: ExpressParcel, rules: ParcelRules) {
  if (!rules.rule?.length) return own
  const usual = isOne(rules.default_select_first) ? rules.rule[0] : undefined
  return (own.n ? rules.rule.find(({ n }) => n === own.n) : usual) ?? {}
}

export const pictureLimit = (rules: ParcelRules) =>
  Math.max(code(rules.courier_fee_upload_img_count_limit) || 0, 0)

export const needsPicture = (rules: ParcelRules) =>
  pictureLimit(rules) > 0 && isOne(rules.open_courier_fee_upload_img)

/** What is missing before a parcel can be saved. */
export function parcelFault(parcel: ExpressParcel, rules: ParcelRules) {
  const needsTail = isOne(rules.default_mobile_last)
  const needsSize = Boolean(rules.rule?.length)
  const checks: Parameters<typeof need>[] = [
    [parcel.expressSitesItem.name, '请选择快递站点', 'station'],
    [parcel.pickupCode.trim(), '请填写取件码', 'code'],
    [!needsTail || parcel.mobileNumber, '请填写手机尾号', 'phone'],
    [!needsSize || parcel.priceRuleItem.n, '请选择物品规格', 'size'],
    [!needsPicture(rules) || parcel.imageList.length, '请上传图片', 'pictures'],
  ]
  return checks.find(([holds]) => !holds)
}

/** Puts a parcel in place of the one at `index`, or in front if there is none. */
export const withParcel = (parcels: ExpressParcel[], parcel: ExpressParcel, index: number) =>
  parcels[index]
    ? parcels.map((other, at) => (at === index ? parcel : other))
    : [parcel, ...parcels]
