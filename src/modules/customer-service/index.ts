import type { Code } from '@/store/types'

/** How to reach the operator's customer service. */
export interface ServiceContact {
  contact_weixin?: string
  /** Its lines are separated by "\n", typed as two characters. */
  online_time?: Code
  contact_addr?: string
  /** "longitude,latitude" */
  contact_gps?: Code
  contact_phone?: string
  contact_phone2?: string
  contact_phone3?: string
  log_id?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/my/getContact': ServiceContact | null
  }
}

declare module '@/store/types' {
  /** The zone's own contact, for customers who aren't signed in. */
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface Settings extends ServiceContact {}
}

/** The three numbers of a contact. A missing one is an empty text. */
export const servicePhones = (contact: ServiceContact) =>
  [contact.contact_phone, contact.contact_phone2, contact.contact_phone3].map(phone => phone ?? '')
