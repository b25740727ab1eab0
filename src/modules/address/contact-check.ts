import { code, isOne } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { Settings } from '@/store/types'
import type { Addition } from './address'

export interface Contact {
  name?: string
  phone?: string
  /** Door number. */
  content?: string
  /** The value of the operator's extra field. */
  addition_text?: string
}

/** The error messages of a contact form. */
export interface ContactWords {
  name: string
  phone: string
  detail: string
  /** Some forms require a mobile number; others also accept a landline. */
  isPhone: (phone: string) => boolean
  /** The door number is required even where the operator lets it be left out. */
  needsDetail?: boolean
  /** Overrides how long the toast is shown, in milliseconds. */
  duration?: number
}

export const addressWords: ContactWords = {
  name: '联系人不能为空',
  phone: '请输入正确的联系电话',
  detail: '详细地址不能为空',
  isPhone: phone => phone.length >= 7,
}

/** For the contact of an order that is under way. */
export const orderWords: ContactWords = { ...addressWords, name: '请填写联系人' }

/** For the contact at one of the operator's delivery points. */
export const pointWords: ContactWords = {
  name: '请填写联系人',
  phone: '联系电话有误',
  detail: '请填写详细地址',
  isPhone: phone => phone.length === 11,
  duration: 1000,
}

/** For the contact at an entry of the operator's preset lists, which is a whole building. */
export const presetWords: ContactWords = {
  ...pointWords,
  name: '请填写姓名',
  phone: '手机号有误',
  needsDetail: true,
}

export const needsAddition = (addition: Addition) =>
  isOne(addition.address_customize_addition) && isOne(addition.address_customize_addition_must)

export const needsDetail = ({ open_require_address }: Settings) => code(open_require_address) !== 0

/** The message for the first invalid field of a contact; undefined when all are valid. */
export function contactFault(
  { name, phone = '', content, addition_text }: Contact,
  words: ContactWords,
  settings: Settings,
  addition: Addition = {},
): string | undefined {
  if (!name) return words.name
  if (!words.isPhone(phone)) return words.phone
  if (!content && (words.needsDetail || needsDetail(settings))) return words.detail
  if (needsAddition(addition) && !addition_text)
    return addition.address_customize_addition_label + '不能为空'
}

export function showContactFault(message: string, words?: ContactWords) {
  const isOfWords = words && Object.values(words).includes(message)
  showToast(message, { duration: isOfWords ? words.duration : undefined })
}
