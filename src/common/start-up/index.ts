import { home, routes } from '@/platform/stack/routes'
import { parseUrl, type Query } from '@/platform/stack/url'
import { useStore } from '@/store'
import { getLocationMain } from '../device-api'
import { zoneOfCode } from '../route/scanned-code'
import { comeBack } from '../session/absence'
import { beginRun } from './run'

export { launch, offerRetry } from './launch'
export { openedBy } from './opened-by'
export { service } from './run'

/** Locates again if the customer returns from the phone's settings, where they may have allowed it. */
export async function comeToFront() {
  comeBack()
  if (useStore().isRegainLocation) await getLocationMain()
}

/** A choice that has to come first, as of a delivery point, is made in the zone of what comes after it. */
function zoneAhead({ then = '' }: Query) {
  const { zone_id, q } = parseUrl(then).query
  return zone_id ?? zoneOfCode(q)
}

/**
 * Runs the start-up before a screen that was opened directly by its address, as after a reload. The
 * home and screens from shared links run it themselves. Resolves when the start-up is over, even if
 * it redirected.
 */
export function waitForStart(path: string, query: Query) {
  const waits = routes.has(path) && path !== home && !query.is_share
  return waits ? beginRun({ isShare: true, zone_id: zoneAhead(query) }) : undefined
}
