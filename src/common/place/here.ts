import { unasked } from '@/api/service'
import { isAllowed } from '@/platform/device/position'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import { takeFix } from '../device-api/location'
import { isNear } from '../fun/distance'
import { pause } from '../rate'
import { namePlace, settleHere } from './current-place'

/** Whoever comes back after this many milliseconds may be elsewhere. */
const rest = 120_000

/** For how many milliseconds anybody waits for the phone. */
export const patience = 3000

/** Finds out what there is where the phone was last found. Until that is known, it counts as being where it was. */
export async function nameHere(keyType?: string) {
  const store = useStore()
  const { location } = store.lastFix
  if (!location || isNear(location, store.riderLocationInfo.location)) return
  const place = await unasked(() => namePlace(location, keyType))
  if (place) settleHere(place)
}

/** Whether something was so a moment ago, so that it still is. */
export const isRecent = (at = 0, now = Date.now()) => now - at < rest

/** Looks for the phone if that was some time ago, and if it needs no question. */
export async function seek() {
  const mayLook = !isRecent(useStore().lastFix.at) && getData('appGetLocation')
  // The takeaway home keeps its own place.
  if (mayLook && (await isAllowed())) await takeFix()
}

async function look() {
  await seek()
  await nameHere()
}

/** Looks for the phone again if that was some time ago. Nobody has asked for it, so nobody is asked or told. */
export const lookAgain = () => Promise.race([look().catch(() => undefined), pause(patience)])
