import { Capacitor } from '@capacitor/core'
import { runMode } from '@/platform/run-mode'
import { saveData } from '@/platform/storage'
import { editionTable, systemService } from '@/settings'

/** The app id of this build's edition, or the one from `debugInfo` while debugging. */
export function getAppId() {
  const { debug, debugInfo } = runMode
  if (debug) getProvider()
  const appId = (debug ? debugInfo.appId : editionTable[systemService.appUid]?.wxAppId) ?? ''
  saveData('appId', appId)
  return appId
}

const codes: Record<string, number> = { android: 1, ios: 2 }

/** The platform's code: 1 Android, 2 iOS, 0 any other. */
export async function getProvider() {
  const provider = codes[Capacitor.getPlatform()] ?? 0
  saveData('provider', provider)
  return provider
}
