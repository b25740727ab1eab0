import { getData } from '@/platform/storage'
import { home } from '@/platform/stack/routes'
import {
  back,
  below,
  push,
  Refused,
  relaunch,
  replace,
  switchTab,
  top,
} from '@/platform/stack/stack'
import { useStore } from '@/store'

/** Whether the step was taken; a screen that can't be opened leaves everything as it is. */
function attempt(step: (url: string) => void, url: string) {
  try {
    step(url)
    return true
  } catch (error) {
    if (!(error instanceof Refused)) throw error
    return error.reason
  }
}

/** Opens a screen; a tab screen is switched to. */
export function goto(url: string) {
  if (attempt(push, url) === 'tab') wgoto(url)
}

/** Opens a screen in place of the present one. */
export const goto1 = (url: string) => attempt(replace, url)

/** Closes everything and opens a screen. */
export const rgoto = (url: string) => attempt(relaunch, url)

/** Switches to a tab. Says whether it is one. */
export const wgoto = (url: string) => attempt(switchTab, url) === true

export { back }

const from = (source: string) => (source ? '&vfrom=' + source : '')

export const goto_shop = (shopId: unknown, source = '') =>
  goto(`/pages/shop/shop?shop_id=${shopId}${from(source)}`)

export const goto_good = (goodId: unknown, source = '') =>
  goto(`/pages/shop/goods?good_id=${goodId}${from(source)}`)

/** The operator's first tab that has a screen. */
export function firstTab() {
  const tabs = useStore().tabbarList.length ? useStore().tabbarList : getData('tabbarList') || []
  return tabs.find(tab => tab.router)?.router ?? home
}

export const jumpIndexPage = () => rgoto(firstTab())

const ways = { navigateTo: goto, redirectTo: goto1, reLaunch: rgoto }

export function goZoneList(mode: string = 'navigateTo') {
  const byPosition = getData('zoneListMode') === 'hand'
  ways[mode as keyof typeof ways]?.(`/pagesCommon/zone-list-${byPosition ? 2 : 1}`)
}

/** The place of the present screen among the operator's tabs, -1 when it is none. */
export const getCurTabbarIndex = () =>
  useStore().tabbarList.findIndex(tab => tab.router === top.value?.route.path)

/** Calls a method that the screen below offers, as a chooser does with what was chosen. */
export function callPagesFun(name: string, ...args: unknown[]) {
  const method = below()?.exposed?.[name]
  return typeof method === 'function' ? method(...args) : undefined
}

/** The same with five arguments at most. */
export const callPagesFun1 = (name: string, ...args: unknown[]) =>
  callPagesFun(name, ...args.slice(0, 5))
