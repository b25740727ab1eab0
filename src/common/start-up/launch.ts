import { networkType } from '@/platform/device/network'
import { showModal } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { takeResumed } from '@/platform/stack/new-build'
import { home } from '@/platform/stack/routes'
import type { Query } from '@/platform/stack/url'
import { removeData, saveData, type Stored } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { systemService } from '@/settings'
import { getAppId, rgoto } from '../fun'
import { give, take } from '../hand-over'
import { mixinHandleCommonSceneQrcode } from '../mixin'
import { pruneCarts } from './carts'
import { beginRun, launched } from './run'
import { afterZoneChange } from './zone-change'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** How another app has opened this one, and what it has sent along. */
    scene: number
    extraData: unknown
  }
}

export interface LaunchOptions {
  query: Query
  scene?: number
  referrerInfo?: { extraData?: unknown }
}

/** What lives only as long as the app runs. */
const transient: (keyof Stored)[] = [
  'isMyAddress',
  'wmLocationTitle',
  'changeToken',
  'showTokenLose',
  'jumpCloseOrder',
]

/** What comes between `identify` and the first screen. */
export function launch({ query, scene = 0, referrerInfo }: LaunchOptions) {
  warnWithoutNetwork()
  events.on('changeZoneInfo', afterZoneChange)
  events.on('initInfo', beginRun)
  removeData(...transient)
  launched.scene = scene
  if (scene === 1037) {
    give('scene', scene)
    give('extraData', referrerInfo?.extraData)
  }
  saveData('isOnLaunch', true)
  if (query.q) mixinHandleCommonSceneQrcode(query.q)
  // Where the app has loaded itself anew, the customer is still in the middle of their visit.
  if (!takeResumed()) {
    removeData('shoppingCartProxy')
    take('openUrl')
    pruneCarts()
  }
  removeData('getAddressParams', 'cacheShopsOpenCouponWindow')
  vedarava.init({
    key: systemService.logKey,
    appid: getAppId(),
    version: systemService.version,
    isLogError: true,
    kernel: '',
    platform: '',
  })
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
