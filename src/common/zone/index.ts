import { asNow, StepEnded } from '@/api/service'
import { events } from '@/platform/events'
import { getData, saveData } from '@/platform/storage'
import { renewTabs } from '@/platform/stack/stack'
import { systemService } from '@/settings'
import { provideZoneLoader, useStore } from '@/store'
import type { Code, PageConfig, ZoneInfo } from '@/store/types'
import { leavePlaceInZone } from '../device-api/location'
import { latest } from '../loading/latest'
import { unlessEnded } from '../loading/reply'
import { askForLayout, getDiyInfo, plainLayout, showLayout } from './layout'
import {
  askForSettings,
  findZone,
  getSpecialSetting,
  getZoneList,
  keepSettings,
  renewSettings,
} from '../records'
import { askForTabs, getDiyNav } from './tabs'
import { isOne, same } from '../values'

declare module '@/platform/storage' {
  interface Stored {
    /** The zone that this tab is in. It comes back there after a reload. */
    visitedZone: Code
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A zone has been loaded, which may be the same one as before. */
    changeZoneInfo: void
    /** Asks the home screen to reload. */
    refreshIndex: void
    /** Asks for the coupon popups to be checked again. */
    refreshIndexCoupon: void
  }
}

/** The requested zone, unless the customer is restricted to their home zone. */
function chooseZone(requested: Code | undefined): Code {
  const store = useStore()
  const user = store.userInfo
  const zoneId = requested || store.zone_id
  if (isOne(store.settings.open_zone_visit_apply) && user.zone_id) {
    if (!same(zoneId, user.zone_id)) {
      setTimeout(() => {
        events.emit('refreshIndex')
        events.emit('refreshIndexCoupon')
      }, 1000)
    }
    return user.zone_id
  }
  const ownZone = systemService.ownZoneUserIds.includes(String(user.uid))
  return (!store.isHandChangeZone && ownZone && user.zone_id) || zoneId
}

/** The zone's stored settings, or fresh ones if those belong to another zone. */
async function settingsOf(zone_id: Code) {
  // Read from storage: the store's copy includes the customer's contacts, which must not be saved.
  const known = getData('settings')
  if (known && same(known.zone_id, zone_id)) return known
  return askForSettings().catch(() => undefined)
}

const hasOwnLayout = ({ diy_page_style }: Partial<ZoneInfo>) => diy_page_style?.style === 'custom'

/** Whether the zone's record has come. Until then, only the id is known. */
const isKnown = (zone: Partial<ZoneInfo>) => Object.keys(zone).length > 1

/** Undefined if it doesn't come, as for a zone whose record hasn't. */
async function layoutOf(zone: Partial<ZoneInfo>) {
  if (!isKnown(zone)) return undefined
  if (!hasOwnLayout(zone)) return plainLayout
  return askForLayout({ zone_id: zone.zone_id }).catch(() => undefined)
}

function settle(zone: Partial<ZoneInfo>, layout: PageConfig | undefined) {
  useStore().enterZone(zone)
  leavePlaceInZone()
  if (layout) showLayout(layout)
}

/**
 * The zone of the last run, unless the operator has removed that one. A newcomer, whom a link may have
 * sent nowhere, gets the operator's own, even if its record has yet to come.
 */
async function zoneInstead(missing: Code, isGone: boolean): Promise<Partial<ZoneInfo>> {
  const { knownZone } = useStore()
  const last = knownZone.zone_id ? knownZone : undefined
  if (last && !(isGone && same(last.zone_id, missing))) return last
  const usual = getData('defaultZoneId') || missing
  return (!same(usual, missing) && (await findZone(usual))) || last || { zone_id: usual }
}

/** Whether the operator has removed a zone. A server refuses for other reasons, too, so their list has to tell. */
async function isRemoved(zone_id: Code) {
  // There, the list only has the zone that serves the customer's place.
  if (getData('zoneListMode') === 'hand') return false
  const zones = await getZoneList().catch(unlessEnded)
  return Boolean(zones?.length) && !zones!.some(zone => same(zone.zone_id, zone_id))
}

/**
 * Enters the first zone after launch. Whatever fails to load is left out or taken from the last
 * run.
 */
async function begin(zoneId: Code, isNewest: () => boolean) {
  const tabs = askForTabs()
  const found = await findZone(zoneId)
  const isGone = found === null && (await isRemoved(zoneId))
  const zone = found ?? (await zoneInstead(zoneId, isGone))
  if (!isNewest()) return false
  const isOther = !same(zone.zone_id, zoneId)
  if (isOther) useStore().setZoneID(zone.zone_id)
  await getDiyNav(undefined, isOther ? askForTabs() : tabs)
  const layout = await layoutOf(zone)
  if (isNewest()) settle(zone, layout)
  // A zone that only stands in for one whose record is lost is not where the customer wanted to be.
  if (isGone) saveData('visitedZone', zone.zone_id)
  return Boolean(found)
}

/** Changes to another zone only if its record, settings, tabs and layout have all loaded. */
async function move(zoneId: Code, isNewest: () => boolean) {
  const tabs = askForTabs()
  const [zone, settings] = await Promise.all([findZone(zoneId), settingsOf(zoneId)])
  const layout = zone && (await layoutOf(zone))
  if (!(layout && settings && (await tabs)) || !isNewest()) return false
  settle(zone, layout)
  keepSettings(settings)
  await getDiyNav(undefined, tabs)
  return true
}

const asked = latest()

/** The home's layout, set aside while another zone loads and restored if that fails. */
let shownBefore: PageConfig | undefined

/** Enters a zone. A later call wins over one that is still loading, which then ends its action. */
async function loadZone(requested: { zone_id?: Code }) {
  const isNewest = asked()
  const store = useStore()
  const zoneId = chooseZone(requested.zone_id)
  // From here on, requests are sent for the new zone.
  store.setZoneID(zoneId)
  shownBefore ??= store.pageConfig
  store.setIndexPageConfig({})

  const here = store.zoneInfo.zone_id
  const isThere = await (here ? move : begin)(zoneId, isNewest)
  if (!isNewest()) throw new StepEnded('overtaken')
  if (here && !isThere) {
    store.setZoneID(here)
    store.setIndexPageConfig(shownBefore)
  }
  shownBefore = undefined
  if (isThere) saveData('visitedZone', zoneId)
  if (here && isThere && !same(here, zoneId)) renewTabs()
  events.emit('changeZoneInfo')
  return isThere
}

/** The zone on its way. */
let entering: Promise<unknown> = Promise.resolve()

provideZoneLoader(zone => {
  const entered = loadZone(zone)
  entering = entered.catch(() => {})
  return entered
})

/** Brings up to date what the home shows of its zone. Whatever doesn't come stays as it was. */
export async function renewZone() {
  const send = asNow()
  const store = useStore()
  const { zone_id } = store.zoneInfo
  if (!zone_id) return
  const [zone] = await Promise.all([
    findZone(zone_id, { repeats: true }),
    renewSettings().catch(unlessEnded),
    getSpecialSetting().catch(unlessEnded),
    completeTabs(),
  ])
  // The customer may be on the way to another zone.
  if (!same(zone_id, store.zone_id)) return
  if (zone) store.enterZone(zone)
  if (hasOwnLayout(store.zoneInfo)) await send(() => getDiyInfo({ zone_id }))
  else if (isKnown(store.zoneInfo)) showLayout(plainLayout)
}

/** The tabs on their way after the start has missed them. */
let lateTabs: Promise<void> | undefined

/** Asks once more for the tabs if the start has missed them. Undefined if they don't come either. */
export async function completeTabs() {
  const send = asNow()
  await entering
  const ask = () => send(() => getDiyNav(undefined, askForTabs({ repeats: true })))
  if (!useStore().tabNames) await (lateTabs ??= ask().finally(() => (lateTabs = undefined)))
  return useStore().tabNames && true
}

/** The same for all that the home needs. Without the tabs, nobody knows whether the operator has one. */
export async function completeHome() {
  const send = asNow()
  const hasTabs = await completeTabs()
  if (hasTabs && !useStore().pageConfig.isLoad) await send(renewZone)
  return hasTabs && useStore().pageConfig.isLoad
}

/** Points requests back at the customer's current zone after a zone choice that was abandoned. */
export function keepToZone() {
  const { zone_id } = useStore().zoneInfo
  if (zone_id && !shownBefore) useStore().setZoneID(zone_id)
}

/**
 * Changes the current zone. Resolves with true once the customer is in the new zone, or false if
 * part of it failed to load and they are still in the old one. The zone counts as chosen: later
 * start-ups neither replace it with the default nor ask for it.
 */
export function switchZone(zone: { zone_id?: Code }) {
  const switched = useStore().setZoneInfo(zone)
  useStore().setIsHandChangeZone(true)
  return switched
}
