import { ask } from '@/api/service'
import { quiet } from '@/api/reading'
import type { Fields } from '@/api/signJiami'
import { is } from '@/platform/shape'
import { getData, saveData } from '@/platform/storage'

/** Which map service the operator uses, with the operator's keys. */
export interface GeoKey {
  /** "qq" for Tencent's, anything else for AMap's. */
  type: string
  key: string
  /** The key for AMap's reverse geocoding, and for the weather whichever service is in use. */
  amap_key: string
}

declare module '@/api/replies' {
  interface Replies {
    '/agency/getGeoKey': GeoKey
  }
}

declare module '@/platform/storage' {
  interface Stored {
    geoKeyInfo: GeoKey
  }
}

/** Fetches the operator's keys; false when the server gives none. */
export async function getGeoKey2(fields: Fields = {}): Promise<GeoKey | false> {
  const shape = quiet(is.record())
  const reply = await ask('/agency/getGeoKey', fields, { repeats: true, shape }).catch(
    () => undefined,
  )
  if (reply?.status !== 1) return false
  saveData('geoKeyInfo', reply.data)
  return reply.data
}

/** Returns the stored map keys, or fetches them if there are none. */
export const anyGeoKey = async (fields?: Fields) => getData('geoKeyInfo') || getGeoKey2(fields)
