import { withDetail } from './address'

/** The parts of the one text that an order keeps of its address. */
export interface OrderAddress {
  /** The place. */
  address: string
  /** Door number. */
  content: string
  /** The value of the operator's own field, missing where the order has none. */
  additionText?: string
}

export const joinOrderAddress = ({ address, content, additionText }: OrderAddress) =>
  withDetail(address, content) + (additionText ? '\t' + additionText : '')

export function splitOrderAddress(text: string): OrderAddress {
  const [place, ...more] = text.split('\t')
  const [address, content = ''] = place.split(/[「」]/)
  return { address, content, additionText: more.length ? more.join('\t') : undefined }
}
