import { need } from '@/common/action'
import { code, isOne } from '@/common/values'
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

/** What to say of an address that lacks the operator's extra field. */
export const missingAddition = ({ addition_text }: Contact, addition: Addition) =>
  !addition_text && needsAddition(addition)
    ? `地址缺少${addition.address_customize_addition_label}，请前往补全地址`
    : undefined

export const needsDetail = ({ open_require_address }: Settings, words?: ContactWords) =>
  words?.needsDetail || code(open_require_address) !== 0

/** Ends the action at the first invalid field of a contact. */
export function checkContact(
  { name, phone = '', content, addition_text }: Contact,
  words: ContactWords,
  settings: Settings,
  addition: Addition = {},
) {
  const { duration } = words
  need(name, words.name, 'name', { duration })
  need(words.isPhone(phone), words.phone, 'phone', { duration })
  need(content || !needsDetail(settings, words), words.detail, 'content', { duration })
  const own = `${addition.address_customize_addition_label}不能为空`
  need(addition_text || !needsAddition(addition), own, 'addition_text')
}
