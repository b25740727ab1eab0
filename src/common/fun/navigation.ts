import { getData } from '@/platform/storage'
import { home } from '@/platform/stack/routes'
import { back, push, Refused, relaunch, replace, switchTab, top } from '@/platform/stack/stack'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { outsideUrl, route, type Url } from '../route'

/** Returns true if the navigation happened, or else the reason why the stack refused it. */
function attempt(step: (url: Url) => void, url: Url) {
  try {
    step(url)
    return true
  } catch (error) {
    if (!(error instanceof Refused)) throw error
    return error.reason
  }
}

/** Opens a screen; a tab screen is switched to. */
export function goto(url: Url) {
  if (attempt(push, url) === 'tab') wgoto(url)
}

/** Opens a screen in place of the present one. */
export const goto1 = (url: Url) => attempt(replace, url)

/** Closes everything and opens a screen. */
export const rgoto = (url: Url) => attempt(relaunch, url)

/** Switches to a tab. Returns false if the URL is not a tab screen. */
export const wgoto = (url: Url) => attempt(switchTab, url) === true

export { back }
export { callPagesFun, callPagesFun1 } from '@/platform/stack/methods'

export const goto_shop = (shop_id: Code, source = '') =>
  goto(route('/pages/shop/shop', { shop_id, vfrom: source || undefined }))

export const goto_good = (good_id: Code, source = '') =>
  goto(route('/pages/shop/goods', { good_id, vfrom: source || undefined }))

/** The operator's first tab that has a screen. */
export const firstTab = () =>
  outsideUrl(useStore().tabbarList.find(tab => tab.router)?.router ?? home)

/** The tab of the errands or, where the operator has none, the first one. */
export const errandsTab = (): Url =>
  useStore().offers.isRider ? '/pages/tabbar/rider-index' : firstTab()

export const jumpIndexPage = () => rgoto(firstTab())

const ways = { navigateTo: goto, redirectTo: goto1, reLaunch: rgoto }

/** Where the customer chooses a zone. `then` is what they came for; it opens after that. */
export function zoneList(then?: string) {
  const byPosition = getData('zoneListMode') === 'hand'
  return route(`/pagesCommon/zone-list-${byPosition ? 2 : 1}`, { then })
}

export const goZoneList = (mode: string = 'navigateTo', then?: string) =>
  ways[mode as keyof typeof ways]?.(zoneList(then))

/** The index of the current screen among the operator's tabs, or -1. */
export const getCurTabbarIndex = () =>
  useStore().tabbarList.findIndex(tab => tab.router === top.value?.route.path)
