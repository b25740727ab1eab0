import { ocrAiAddress, ocrImage } from '@/api/api-list'
import type { Incomplete } from '@/api/replies'
import { accepted } from '@/common/action'
import { getDetailAddress, getGeocodegeo, known } from '@/common/amapService'
import type { FoundPlace } from '@/platform/device/places'
import type { Position } from '@/store/types'

declare module '@/platform/events' {
  interface AppEvents {
    /** The place that the customer chose on the search screen behind a smart fill. */
    ocrViewMoreBack: FoundPlace
  }
}

/** A place that a recognised address may mean. */
export interface AddressCandidate {
  /** The whole address. */
  name: string
  /** The street part of it. */
  address: string
  province: string
  city: string
  district: string
  location: Position
}

export interface Recognition {
  info: { name: string; phone: string; address: string; detail?: string }
  list: AddressCandidate[]
}

declare module '@/api/replies' {
  interface Replies {
    '/customer2/aiAddress': Incomplete<Recognition> | null
    '/ocr/ocrImage': { result?: { words_result?: { words: string }[] | null } | null } | null
  }
}

/**
 * What a smart fill puts into an address form. What the text doesn't tell stays there.
 */
export interface RecognisedAddress {
  gender: 1
  name?: string
  phone?: string
  content?: string
  area?: string
  position?: Position
}

/**
 * "checked": the fill includes the place. "viewMore": the place follows in the `ocrViewMoreBack`
 * event. Without a kind, the fill has only the contact.
 */
export type FillKind = 'checked' | 'viewMore'

/**
 * Recognises an address in pasted text. The customer's position narrows the search to their city.
 */
export async function readText(text: string, here: Position) {
  const answer = here ? await getDetailAddress(here) : undefined
  const city = known(answer?.regeocode?.addressComponent.city) || undefined
  const found = accepted(await ocrAiAddress({ address: text, city }))
  return found ? recognition(found) : undefined
}

/** The server may leave out unrecognised fields or send null; both become empty values. */
const recognition = ({ info, list }: Incomplete<Recognition>): Recognition => ({
  info: {
    name: info?.name || '',
    phone: info?.phone || '',
    address: info?.address || '',
    detail: info?.detail || '',
  },
  list: list ?? [],
})

/** The lines of text on a picture, which the server has by now. */
export async function readPicture(img_url: string) {
  const reply = await ocrImage({ img_url, again: 0 })
  return (accepted(reply)?.result?.words_result ?? []).map(({ words }) => words)
}

/** Looks up the places that match a written address. */
export async function findCandidates(address: string): Promise<AddressCandidate[]> {
  const answer = await getGeocodegeo(address)
  return (answer?.geocodes ?? []).map(found => ({
    name: found.formatted_address,
    address: known(found.street),
    province: known(found.province),
    city: known(found.city),
    district: known(found.district),
    location: found.location,
  }))
}
