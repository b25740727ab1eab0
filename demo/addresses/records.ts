import { places } from '../maps/city'
import { records } from '../protocol/operator'
import { users } from '../users/records'

export interface Address {
  id: number
  kind: number
  name: string
  gender: number
  phone: string
  area: string
  content: string
  addition_text: string
  addition_label: string
  remarks: string
  position: string
  is_default: string
  address: string
}

const unset: Address = {
  id: 0,
  kind: 10,
  name: '',
  gender: 1,
  phone: '',
  area: '',
  content: '',
  addition_text: '',
  addition_label: '',
  remarks: '',
  position: '',
  is_default: '0',
  address: '',
}

const saved = (id: number, at: number, address: Partial<Address>): Address => {
  const place = places[at]
  return {
    ...unset,
    id,
    name: '林小满',
    gender: 2,
    phone: '13800138000',
    area: `${place.address}，${place.name}`,
    position: `${place.lng},${place.lat}`,
    address: place.address,
    ...address,
  }
}

/** The seeded customer has two addresses, so that there is a choice. New users have none. */
const first = () => [
  saved(1, 3, { content: '3幢2单元501', remarks: '家', kind: 0, is_default: '1' }),
  saved(2, 12, {
    content: '6幢1802',
    remarks: '爸妈家',
    name: '林国平',
    gender: 1,
    phone: '13800138026',
  }),
]

/** The two entries that every address book has, indexed by `kind`. */
const fixed = ['家', '公司']

/** Adds blank entries for the fixed kinds that the owner hasn't filled in yet. */
export const withFixed = (book: Address[]) => [
  ...book,
  ...fixed.flatMap((remarks, kind) =>
    book.some(address => address.kind === kind) ? [] : { ...unset, kind, remarks },
  ),
]

const books = records('addresses', operator => new Map([[users(operator)[0].uid, first()]]))

export function bookOf(operator: Parameters<typeof books>[0], uid: number) {
  const all = books(operator)
  if (!all.has(uid)) all.set(uid, [])
  return all.get(uid)!
}

/** The operator's custom field in the address form, which is off by default. */
export const addition = records('addition', () => ({
  address_customize_addition: 0,
  address_customize_addition_label: '',
  address_customize_addition_must: 0,
}))
