/*
 * Answers the address book's requests for the signed-in customer. The handlers work on the stored
 * array itself, so what one of them changes in place is what the next request reads.
 */
import { page, refuse, type Call, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { candidatesOf, readText } from './read-text'
import { addition, bookOf, withFixed, type Address } from './records'

const mine = (call: Call) => bookOf(call.operator, signedIn(call).uid)

/**
 * Searches the stored book without the blank fixed entries. Ids are compared as text because
 * fields arrive as strings.
 */
const find = (call: Call) =>
  mine(call).find(({ id }) => String(id) === call.fields._id) ?? refuse('地址不存在')

function makeDefault(book: Address[], chosen: Address) {
  for (const address of book) address.is_default = address === chosen ? '1' : '0'
}

export default {
  '/address/list': call => {
    const word = call.fields.keyword ?? ''
    // Blank entries are added before the filter, so they show without a keyword and drop out of a
    // search.
    const rows = withFixed(mine(call)).filter(({ name, phone, area, content }) =>
      [name, phone, area, content].some(text => text.includes(word)),
    )
    return page(rows, call)
  },

  '/address/all': call => withFixed(mine(call)),

  '/address/getDefault': call => mine(call).find(({ is_default }) => is_default === '1') ?? {},

  '/address/setDefault': call => {
    makeDefault(mine(call), find(call))
    return true
  },

  '/address/remove': call => {
    const book = mine(call)
    book.splice(book.indexOf(find(call)), 1)
    return true
  },

  '/address/save': call => {
    const book = mine(call)
    const { _id, kind, gender, is_default, kelvorn: _, ...texts } = call.fields
    // With ids 1 and 2 in the book a new address gets 3, and the 0 makes an empty book start at 1.
    // A blank fixed entry has id 0, so saving it also creates an address.
    const id = Number(_id) || Math.max(0, ...book.map(address => address.id)) + 1
    const old = book.find(address => address.id === id)
    const address = Object.assign(old ?? ({ id } as Address), texts, {
      kind: Number(kind),
      gender: Number(gender),
      address: texts.area?.split('，')[0] ?? '',
    })
    // Has to come before `makeDefault`, which marks only addresses that are in the book.
    if (!old) book.push(address)
    if (is_default === '1') makeDefault(book, address)
    else address.is_default = '0'
    return id
  },

  '/address/addition': ({ operator }) => addition(operator),

  '/customer2/aiAddress': ({ fields }) => {
    const info = readText(fields.address ?? '')
    return { info, list: candidatesOf(info.address) }
  },
} satisfies Endpoints
