import { events } from '@/platform/events'
import { getData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { provideZoneLoader, useStore } from '@/store'
import type { Code, PageConfig, ZoneInfo } from '@/store/types'
import { latest } from '../loading/latest'
import { askForLayout, showLayout } from './layout'
import { askForSettings, findZone, keepSettings } from '../records'
import { askForTabs, getDiyNav } from './tabs'
import { isOne, same } from '../values'

declare module '@/platform/events' {
  interface AppEvents {
    /** The app is in another zone, or in the same one anew. */
    changeZoneInfo: void
    /** The home shall load again. */
    refreshIndex: void
    /** The coupon popups shall be checked again. */
    refreshIndexCoupon: void
  }
}

const plainLayout: PageConfig = {
  components: [
    {
      component: 'search',
      value: { show: 1, placeholder: '搜索商品、店铺', list: [], opacity: 1 },
    },
  ],
  isLoad: true,
}

/** The zone asked for, unless the customer belongs to one. */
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

/** The zone's settings, fresh unless they are at hand. */
async function settingsOf(zone_id: Code) {
  // Those of the store hold the customer's contacts, which must not be stored with the settings.
  const known = getData('settings')
  if (known && same(known.zone_id, zone_id)) return known
  return askForSettings().catch(() => undefined)
}

const layoutOf = async ({ zone_id, diy_page_style }: Partial<ZoneInfo>) =>
  diy_page_style?.style === 'custom'
    ? askForLayout({ zone_id }).catch(() => undefined)
    : plainLayout

function settle(zone: Partial<ZoneInfo>, layout: PageConfig | undefined) {
  const store = useStore()
  saveData('zoneInfo', zone)
  store.setZoneID(zone.zone_id)
  store.zoneInfo = zone
  if (layout) showLayout(layout)
}

/** The first zone since the app was started. What can't be had is done without. */
async function begin(zoneId: Code, isNewest: () => boolean) {
  const [found, tabs] = await Promise.all([findZone(zoneId), askForTabs()])
  if (!isNewest()) return false
  const zone = found ?? useStore().knownZone
  const wasHere = !found && zone.zone_id
  // The customer is where they were the last time, with everything that belongs to it.
  if (wasHere) useStore().setZoneID(wasHere)
  await getDiyNav(undefined, wasHere ? askForTabs() : tabs)
  const layout = await layoutOf(zone)
  if (isNewest()) settle(zone, layout)
  return Boolean(found)
}

/** Another zone comes whole or not at all. */
async function move(zoneId: Code, isNewest: () => boolean) {
  const [zone, settings, tabs] = await Promise.all([
    findZone(zoneId),
    settingsOf(zoneId),
    askForTabs(),
  ])
  const layout = zone && (await layoutOf(zone))
  if (!(layout && settings && tabs?.data?.config) || !isNewest()) return false
  keepSettings(settings)
  settle(zone, layout)
  await getDiyNav(undefined, tabs)
  return true
}

const asked = latest()

/** What the home shows, put away while another zone is under way. */
let shownBefore: PageConfig | undefined

/** Brings the app into a zone. A later choice wins over one still under way. */
async function loadZone(requested: { zone_id?: Code }) {
  const isNewest = asked()
  const store = useStore()
  const zoneId = chooseZone(requested.zone_id)
  // Requests name the new zone from now on.
  store.setZoneID(zoneId)
  shownBefore ??= store.pageConfig
  store.setIndexPageConfig({})

  const here = store.zoneInfo.zone_id
  const isThere = await (here ? move : begin)(zoneId, isNewest)
  if (!isNewest()) return false
  if (here && !isThere) {
    store.setZoneID(here)
    store.setIndexPageConfig(shownBefore)
  }
  shownBefore = undefined
  events.emit('changeZoneInfo')
  return isThere
}

provideZoneLoader(loadZone)

/** After a choice that came to nothing requests name the zone again that the customer is in. */
export function keepToZone() {
  const { zone_id } = useStore().zoneInfo
  if (zone_id && !shownBefore) useStore().setZoneID(zone_id)
}

interface SwitchOptions {
  /** Later start-ups leave the choice alone. */
  byHand?: boolean
  /** The present screen stays while the new tabs come in; a tab stays in any case. */
  stays?: boolean
}

/**
 * The one way into another zone. True once the customer is there; false when something of the zone was
 * missing and they are where they were before.
 */
export function switchZone(
  zone: { zone_id?: Code },
  { byHand = true, stays = false }: SwitchOptions = {},
) {
  if (stays) saveData('isShare', true)
  const switched = useStore().setZoneInfo(zone)
  if (byHand) useStore().setIsHandChangeZone(true)
  return switched
}
