import { ocrAiAddress, ocrImage } from '@/api/api-list'
import { accepted } from '@/common/action'
import { getDetailAddress, getGeocodegeo } from '@/common/amapService'
import { known } from '@/common/amapService/answers'
import { upload } from '@/common/pictures/upload'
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
    '/customer2/aiAddress': Partial<Recognition> | null
    '/ocr/ocrImage': { result?: { words_result?: { words: string }[] } } | null
  }
}

/** What a smart fill puts into an address form; what is missing is emptied there. */
export interface RecognisedAddress {
  gender: 1
  name: string
  phone: string
  content?: string
  area?: string
  position?: Position
}

/**
 * How far a smart fill has come: without a kind only the contact is known, "checked" brings the place
 * too, and after "viewMore" it follows with `ocrViewMoreBack`.
 */
export type FillKind = 'checked' | 'viewMore'

/** Reads a pasted text. Knowing where the customer is helps to find the place. */
export async function readText(text: string, here: Position) {
  const answer = here ? await getDetailAddress(here) : undefined
  const city = known(answer?.regeocode?.addressComponent.city) || undefined
  const found = accepted(await ocrAiAddress({ address: text, city }))
  return found ? recognition(found) : undefined
}

/** What the text doesn't tell is empty, however the server says so. */
const recognition = ({ info, list }: Partial<Recognition>): Recognition => ({
  info: {
    name: info?.name || '',
    phone: info?.phone || '',
    address: info?.address || '',
    detail: info?.detail || '',
  },
  list: list ?? [],
})

/** The lines of text on a picture. */
export async function readPicture(file: string) {
  const img_url = await upload({ _name_: 'ocr.temp', file })
  const reply = await ocrImage({ img_url, again: 0 })
  return (accepted(reply)?.result?.words_result ?? []).map(({ words }) => words)
}

/** Where a written address may lie. */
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
