import { events } from '@/platform/events'
import { routes } from '@/platform/stack/routes'
import type { Query } from '@/platform/stack/url'
import { useStore } from '@/store'
import { getLocationMain } from '../device-api'
import { beginRun } from './run'
import './events'
import '../zone'

export { launch, offerRetry } from './launch'

/** The app comes to the front: perhaps from the phone's settings, where it was allowed to locate. */
export async function comeToFront() {
  if (!useStore().isRegainLocation) return
  const position = await getLocationMain()
  if (position) setTimeout(() => events.emit('refreshMapLocation', position), 500)
}

/**
 * A screen that doesn't take part in the start-up, opened by its address as after a reload, finds
 * everything that it would find in a running app. Settles when the start-up is over, wherever it led.
 */
export function waitForStart(path: string, query: Query) {
  const route = routes.get(path)
  return route && !route.isTab && !query.is_share ? beginRun({ isShare: true }) : undefined
}
