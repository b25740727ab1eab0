import { networkType } from '@/platform/device/network'
import { showModal } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { home } from '@/platform/stack/routes'
import type { Query } from '@/platform/stack/url'
import { clearData, getData, removeData, saveData } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { systemService } from '@/settings'
import { getAppId, getProvider, rgoto, uuid } from '../fun'
import { mixinHandleCommonSceneQrcode } from '../mixin'
import { pruneCarts } from './carts'
import { askEarly, askOperatorEarly } from './early'
import { beginRun, launched } from './run'
import { afterZoneChange } from './zone-change'
import { isOne } from '../values'

declare module '@/platform/storage' {
  interface Stored {
    /** The last run was a tester's. */
    isOpenDebug: boolean
    debugInfo: typeof systemService.debugInfo
  }
}

export interface LaunchOptions {
  query: Query
  scene?: number
  referrerInfo?: { extraData?: unknown }
}

/** What lives only as long as the app runs. */
const transient = [
  'isMyAddress',
  'wmLocationTitle',
  'changeToken',
  'showTokenLose',
  'jumpCloseOrder',
  'shoppingCartProxy',
  'openUrl',
]

/** Everything that comes before the first screen. */
export async function launch({ query, scene = 0, referrerInfo }: LaunchOptions) {
  warnWithoutNetwork()
  events.on('changeZoneInfo', afterZoneChange)
  events.on('initInfo', beginRun)
  removeData(...transient)
  launched.scene = scene
  if (scene === 1037) {
    saveData('scene', scene)
    saveData('extraData', referrerInfo?.extraData)
  }
  forgetOtherEdition()
  chooseDebugMode(query)
  await getProvider()
  saveData('isOnLaunch', true)
  if (query.q) mixinHandleCommonSceneQrcode(query.q)
  saveData('dnu', uuid(''))
  pruneCarts()
  removeData('getAddressParams', 'cacheShopsOpenCouponWindow')
  vedarava.init({
    key: systemService.logKey,
    appid: getAppId(),
    version: systemService.version,
    isLogError: true,
    kernel: '',
    platform: '',
  })
  askOperatorEarly()
  if (!query.is_share) askEarly()
}

async function warnWithoutNetwork() {
  if ((await networkType()) === 'none') await offerRetry()
}

let offered = false

/** The phone and the failed start-up may both notice: the customer is asked once. */
export async function offerRetry() {
  if (offered) return
  offered = true
  await showModal({
    title: '提示',
    content: '当前网络已断开，请检查网络设置',
    confirmText: '重试',
    showCancel: false,
  })
  offered = false
  rgoto(home)
}

/** Nothing of another operator's app, or of a tester's customer, may stay behind. */
function forgetOtherEdition() {
  const leftDebugMode = getData('isOpenDebug') === true && !systemService.debug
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
  if (systemService.debug) {
    systemService.IS_BETA = systemService.debugInfo.IS_BETA ?? 0
  } else if (isOne(query.is_debug)) {
    saveData('is_debug', true)
    const preset = getData('debugInfo', true)
    if (preset && Object.keys(preset).length) {
      Object.assign(systemService, { debug: 1, IS_BETA: preset.IS_BETA ?? 0, debugInfo: preset })
    }
  } else {
    removeData('is_debug')
  }
}
