import { code, isOne } from '@/common/values'
import { missingAddition } from '../address'
import { chosenFee } from '../surcharges'
import type { CustomizeFeeGroup } from './custom-fees'
import {
  DELIVERY,
  FETCH,
  fetchAddressOf,
  fetchPhoneOf,
  isReserveTime,
  type Checkout,
} from './state'

/** Why an order can't be placed yet: a message to show, or an input to open. */
export interface Refusal {
  text?: string
  duration?: number
  fee?: CustomizeFeeGroup
  /** The form for a contact, or else what `goToField` finds. */
  leadsTo?: 'contact' | 'address' | 'fetchAddress' | 'phone'
}

type Check = (checkout: Checkout) => Refusal | false | undefined

const unless = (value: unknown, text: string, leadsTo: Refusal['leadsTo'] = 'address') =>
  !value && { text, leadsTo }

const forAddress: Check[] = [
  ({ addressInfo }) => unless(addressInfo.position, '请选择收货地址'),
  ({ addressInfo, settingsInfo, TabCur }) =>
    TabCur === DELIVERY &&
    isOne(settingsInfo.open_order_default_address) &&
    !(addressInfo.name && addressInfo.phone) && { leadsTo: 'contact' },
  ({ addressInfo }) => unless(addressInfo.name, '请填写收货联系人'),
  ({ addressInfo }) => unless(addressInfo.phone, '请填写收货联系手机号'),
  ({ addressInfo, additionInfo, isCanChangeAddress }) => {
    const text = isCanChangeAddress && missingAddition(addressInfo, additionInfo)
    return text ? { text, duration: 3000, leadsTo: 'address' } : undefined
  },
]

const forFetching: Check[] = [
  checkout =>
    isOne(checkout.shopInfo?.extra?.open_fetch_address) &&
    unless(fetchAddressOf(checkout), '请选择自取地址', 'fetchAddress'),
  checkout => unless(fetchPhoneOf(checkout), '请输入您的联系电话', 'phone'),
]

/** Whether it is too late for the chosen round. `now` is in Unix seconds. */
export const isShiftOver = (checkout: Checkout, now: number) =>
  isReserveTime(checkout) && code(checkout.dateInfo.limit) < now

function feeNotChosen({ TabCur, customizeFeeArr }: Checkout) {
  const fee = TabCur === DELIVERY && customizeFeeArr.find(group => !chosenFee(group))
  return fee && { fee }
}

/** The first check that fails; undefined when the order can be placed. */
export function refusalOf(checkout: Checkout): Refusal | undefined {
  const checks = [feeNotChosen, ...(checkout.TabCur === FETCH ? forFetching : forAddress)]
  for (const check of checks) {
    const refusal = check(checkout)
    if (refusal) return refusal
  }
}
