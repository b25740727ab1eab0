import { same } from '@/common/values'
import type { Code, Position } from '@/store/types'

export interface Address {
  /** Missing on a fixed entry that the customer has not set yet. */
  id?: Code
  /** 10 an ordinary address; 0 and 1 are fixed entries, whose alias the server sets. */
  kind: Code
  name: string
  /** 1 先生, 2 女士, 0 保密. */
  gender: Code
  phone: string
  /** The place: its address and its name, joined by "，". */
  area: string
  /** Door number. */
  content: string
  /**
   * The value of the operator's extra field, and the label that the field had when it was filled
   * in.
   */
  addition_text: string
  addition_label?: string
  /** The address's alias. */
  remarks: string
  position: Position
  is_default: Code
  address?: string
}

/** The extra field that an operator can add to address forms. */
export interface Addition {
  address_customize_addition?: Code
  address_customize_addition_label?: string
  address_customize_addition_must?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/address/list': Address[] | null
    '/address/all': (Address | Address[])[] | null
    '/address/getDefault': Address | null
    /** The id of the saved address. */
    '/address/save': Code | null
    '/address/addition': Addition | null
  }
}

declare module '@/store/types' {
  interface Settings {
    /** 0: a door number may be left out. */
    open_require_address?: Code
    /** 0: no smart fill. */
    open_ai_address?: Code
  }
}

export const newAddress = (): Address => ({
  kind: 10,
  name: '',
  gender: 1,
  phone: '',
  area: '',
  content: '',
  addition_text: '',
  remarks: '',
  position: '',
  is_default: 0,
})

/** Fills the form from a saved address. Fields that the server left empty get their defaults. */
export function asForm(saved?: Partial<Address>): Address {
  const given = Object.entries(saved ?? {}).filter(([, value]) => value !== null && value !== '')
  return { ...newAddress(), ...Object.fromEntries(given) }
}

export const genders = [
  { value: 1, text: '先生' },
  { value: 2, text: '女士' },
  { value: 0, text: '保密' },
]

export const genderText = (gender: Code) =>
  genders.find(({ value }) => same(value, gender))?.text ?? '保密'

export const isSaved = ({ id }: Pick<Address, 'id'>) => Number(id) > 0

/** Joins a place into the `area` of an address. */
export const areaOf = (place: { address: string; name: string }) =>
  `${place.address}，${place.name}`

/** The place's name without its address: "长安街1号，王府饭店" becomes "王府饭店". */
export const placeName = (area: string) => area.slice(area.lastIndexOf('，') + 1)

export const withDetail = (area?: string, detail?: string) =>
  (area ?? '') + (detail ? `「${detail}」` : '')

export const addressText = ({ area, content, addition_text }: Address) =>
  withDetail(area, content) + (addition_text || '')
