import { withDetail } from './address'

/** An order stores its address as one string, made of these parts. */
export interface AddressParts {
  address: string
  /** Door number. */
  content: string
  /** The value of the operator's extra field, if the order has one. */
  additionText?: string
}

export const joinOrderAddress = ({ address, content, additionText }: AddressParts) =>
  withDetail(address, content) + (additionText ? '\t' + additionText : '')

/** The door comes last and follows the name of a place, which may have such brackets of its own. */
const withDoor = /^(.*?[^，])「((?:[^「」]|「[^「」]*」)*)」$/s

export function splitOrderAddress(text: string): AddressParts {
  const [place = '', ...more] = text.split('\t')
  const [, address = place, content = ''] = withDoor.exec(place) ?? []
  return { address, content, additionText: more.length ? more.join('\t') : undefined }
}
