import { randomBytes } from 'node:crypto'
import type { Person } from '../messenger'
import { records, type Operator } from '../protocol/operator'

/**
 * What people allowed at the messenger: logins by access token or one-time code, phone numbers by
 * one-time code.
 */
const grants = records('grants', () => ({
  logins: new Map<string, Person>(),
  codes: new Map<string, Person>(),
  phones: new Map<string, string>(),
}))

/** The messenger's answer when a person agrees to log in; the app hands it on to the operator. */
export function allowLogin(operator: Operator, person: Person) {
  const access_token = randomBytes(12).toString('hex')
  const code = randomBytes(8).toString('hex')
  grants(operator).logins.set(access_token, person)
  grants(operator).codes.set(code, person)
  return { authResult: { openid: person.openid, access_token }, code }
}

/** The person whose login code the app has passed on. */
export function takeLogin(operator: Operator, code = '') {
  const person = grants(operator).codes.get(code)
  grants(operator).codes.delete(code)
  return person
}

/** The one-time code that the messenger gives the app when a person shares the phone number. */
export function allowPhone(operator: Operator, phone: string) {
  const code = randomBytes(8).toString('hex')
  grants(operator).phones.set(code, phone)
  return code
}

/** The person whose messenger login the app has passed on. */
export function personIn(operator: Operator, json = '') {
  try {
    return grants(operator).logins.get(JSON.parse(json).authResult.access_token)
  } catch {
    return undefined
  }
}

export function takePhone(operator: Operator, code = '') {
  const phone = grants(operator).phones.get(code)
  grants(operator).phones.delete(code)
  return phone
}
