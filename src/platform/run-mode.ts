import { firstMode } from '@/settings'

/** What a tester brings along to see the app as a certain customer does. */
export interface DebugInfo {
  appId?: string
  IS_BETA?: number
  userLocation?: string
  zone_id?: string | number
  userInfo?: Record<string, unknown>
}

/** How this run goes: as the build says, unless the start finds a tester's record. */
export const runMode = {
  ...firstMode,
  debugInfo: firstMode.debugInfo as DebugInfo,
}
