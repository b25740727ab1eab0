import { events } from '@/platform/events'
import { home, routes } from '@/platform/stack/routes'
import type { Query } from '@/platform/stack/url'
import { useStore } from '@/store'
import { getLocationMain } from '../device-api'
import { beginRun } from './run'
import './events'
import '../zone'

export { launch, offerRetry } from './launch'
export { service } from './run'

/** The app comes to the front: perhaps from the phone's settings, where it was allowed to locate. */
export async function comeToFront() {
  if (!useStore().isRegainLocation) return
  const position = await getLocationMain()
  if (position) setTimeout(() => events.emit('refreshMapLocation', position), 500)
}

/**
 * A screen other than the home, opened by its address as after a reload, finds everything that it
 * would find in a running app. Settles when the start-up is over, wherever it led.
 */
export function waitForStart(path: string, query: Query) {
  const waits = routes.has(path) && path !== home && !query.is_share
  return waits ? beginRun({ isShare: true }) : undefined
}
