import { unasked } from '@/api/service'
import { getData, removeData } from '@/platform/storage'
import { measure } from '../device-api'
import { getGeoKey, isPlaceOld } from '../place'

async function findAgain() {
  const location = await measure().catch(() => undefined)
  if (location) await unasked(() => getGeoKey({ location })).catch(() => undefined)
  // They are hardly where they were.
  else if (!getData('isMyAddress')) removeData('userLocation', 'riderLocationInfo')
  isPlaceOld.value = false
}

let finding: Promise<void> | undefined

/** Finds the customer again after hours away. Nobody has asked for it, so nobody hears of a failure. */
export const renewPlace = async () =>
  isPlaceOld.value && (finding ??= findAgain().finally(() => (finding = undefined)))
