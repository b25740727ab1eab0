import { runMode, type DebugInfo } from '@/platform/run-mode'
import { currentUrl } from '@/platform/stack/history'
import type { Query } from '@/platform/stack/url'
import { clearData, getData, removeData, saveData } from '@/platform/storage'
import { getAppId, getProvider } from '../fun/edition'
import { uuid } from '../fun/ids'
import { isOne, same } from '../values'

declare module '@/platform/storage' {
  interface Stored {
    /** The last run was in debug mode. */
    isOpenDebug: boolean
    debugInfo: DebugInfo
  }
}

/** Stores what every request needs to identify the edition, the platform and the device. */
export function identify(query: Query) {
  forgetOtherEdition()
  chooseDebugMode(query)
  getProvider()
  saveData('dnu', uuid(''))
  // A reload stays in its zone. Whoever opens the app by its plain address begins as in a new tab.
  if (!currentUrl()) removeData('visitedZone')
  // To the server, this is another device, and where its requests say.
  if (!same(getData('toldZone'), getData('zone_id'))) removeData('toldZone')
}

/** Clears the storage if it was written by another edition or by an earlier run in debug mode. */
function forgetOtherEdition() {
  const leftDebugMode = getData('isOpenDebug') === true && !runMode.debug
  const former = getData('appId')
  const appId = getAppId()
  if (!leftDebugMode && former === appId) return
  const locale = getData('locale')
  clearData()
  saveData('appId', appId)
  saveData('locale', locale)
  saveData('isOpenDebug', false)
}

function chooseDebugMode(query: Query) {
  if (runMode.debug) {
    runMode.IS_BETA = runMode.debugInfo.IS_BETA ?? 0
  } else if (isOne(query.is_debug)) {
    saveData('is_debug', true)
    const preset = getData('debugInfo', true)
    if (preset && Object.keys(preset).length) {
      Object.assign(runMode, { debug: 1, IS_BETA: preset.IS_BETA ?? 0, debugInfo: preset })
    }
  } else {
    removeData('is_debug')
  }
}
