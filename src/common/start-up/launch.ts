import { watch } from 'vue'
import { networkType, noLine } from '@/platform/device/network'
import { dialogOpen, modals, showModal } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { home } from '@/platform/stack/routes'
import type { Query } from '@/platform/stack/url'
import { keepOnly, ownInTab, removeData, saveData, shareWithTabs } from '@/platform/storage'
import { storedShapes, valuesOf } from '@/platform/stored-shapes'
import { vedarava } from '@/platform/vedarava'
import { systemService } from '@/settings'
import { getAppId, rgoto } from '../fun'
import { give, take } from '../hand-over'
import { handOversOf, handOverShapes } from '../hand-over/shapes'
import { mixinHandleCommonSceneQrcode } from '../mixin'
import { outsideUrl } from '../route'
import { comeBack } from '../session/absence'
import { passTab } from '../session/personal'
import { pruneCarts } from './carts'
import { beginRun, cameFor, launched } from './run'
import { afterZoneChange } from './zone-change'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** How another app opened this one, and the data that it passed. */
    scene: number
    extraData: unknown
  }
}

export interface LaunchOptions {
  query: Query
  scene?: number
  referrerInfo?: { extraData?: unknown }
}

/** Whether a visit begins. A reload, or the phone ending the page, doesn't end the present one. */
function isNewVisit() {
  const key = 'tovira.resumes'
  const isNew = sessionStorage.getItem(key) === null
  sessionStorage.setItem(key, 'true')
  return isNew
}

/** What lasts for a visit belongs to its tab. With another customer, a new visit begins. */
function beginVisit() {
  const left = (['visitor', 'visit', 'screen'] as const).flatMap(handOversOf)
  ownInTab(...valuesOf('run'), ...valuesOf('visit'), ...valuesOf('zone'), ...left)
  if (!isNewVisit() && passTab()) return
  removeData(...valuesOf('visit'))
  left.forEach(take)
  shareWithTabs(...valuesOf('customer'))
  keepOnly(Object.keys({ ...storedShapes, ...handOverShapes }))
  pruneCarts()
  passTab()
}

/** Runs once, after `identify` and before the first screen opens. */
export function launch({ query, scene = 0, referrerInfo }: LaunchOptions) {
  // Asking loads a plugin, which would hold up the home.
  setTimeout(warnWithoutNetwork, 1000)
  events.on('changeZoneInfo', afterZoneChange)
  events.on('initInfo', beginRun)
  beginVisit()
  removeData(...valuesOf('run'))
  comeBack()
  launched.scene = scene
  if (scene === 1037) {
    give('scene', scene)
    give('extraData', referrerInfo?.extraData)
  }
  saveData('isOnLaunch', true)
  if (query.q) mixinHandleCommonSceneQrcode(query.q)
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
  // The plugin itself can't load on a line that has just dropped. Whatever is sent next will tell.
  const type = await networkType().catch(() => undefined)
  if (type === 'none') await offerRetry()
}

const askToRetry = (hasLine: boolean) =>
  showModal({
    title: '提示',
    content: hasLine ? '服务器开小差了，请稍后重试' : noLine,
    confirmText: '重试',
    showCancel: false,
  })

const isAnswered = () =>
  new Promise<void>(resolve => watch(dialogOpen, () => resolve(), { once: true }))

let offered = false

/**
 * Both the network check and a failed start-up may call this, but only one dialog opens. It takes the
 * place of what else is asked, since all begins anew. If a server has answered, the dialog of that
 * failure stays, and the app tries again once it is closed.
 */
export async function offerRetry({ hasLine = false } = {}) {
  if (offered) return
  offered = true
  if (hasLine && dialogOpen.value) await isAnswered()
  else {
    for (const modal of modals.value) modal.close({})
    await askToRetry(hasLine)
  }
  offered = false
  rgoto(outsideUrl(cameFor() ?? home))
}
