import { events, once } from '@/platform/events'
import { routes } from '@/platform/stack/routes'
import type { Query } from '@/platform/stack/url'
import { useStore } from '@/store'
import { getLocationMain } from '../device-api'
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
 * everything that it would find in a running app.
 */
export async function waitForStart(path: string, query: Query) {
  const route = routes.get(path)
  if (!route || route.isTab || query.is_share) return
  const started = new Promise<void>(resolve => once('start_index', resolve))
  events.emit('initInfo', { isShare: true })
  await started
}
