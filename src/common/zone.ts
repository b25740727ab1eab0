import { events } from '@/platform/events'
import { getData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { provideZoneLoader, useStore } from '@/store'
import type { Code, PageConfig, ZoneInfo } from '@/store/types'
import { handleIndexPageNavbar } from './fun/navbar-style'
import { latest } from './latest'
import { getDiyInfo } from './layout'
import { findZone } from './records'
import { askForTabs, getDiyNav } from './tabs'
import { isOne, same } from './values'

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
  const user = getData('userInfo')
  const zoneId = requested || getData('zone_id')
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

const asked = latest()

/** Brings a zone with its tabs and its layout in. A later choice wins over one still under way. */
async function loadZone(requested: { zone_id?: Code }) {
  const isNewest = asked()
  const store = useStore()
  store.setIndexPageConfig({})

  const former = getData('zoneInfo')
  const zoneId = chooseZone(requested.zone_id)
  saveData('zone_id', zoneId)
  let tabs = askForTabs()
  let zone: Partial<ZoneInfo> | undefined = await findZone(zoneId)
  if (!isNewest()) return
  if (!zone && former && former.zone_id) {
    // The customer stays where they were, with everything that belongs to it.
    zone = former
    saveData('zone_id', former.zone_id)
    tabs = askForTabs()
  }
  zone ??= {}
  saveData('zoneInfo', zone as ZoneInfo)
  await getDiyNav(undefined, tabs)
  if (!isNewest()) return

  if (zone.diy_page_style?.style === 'custom') {
    await getDiyInfo({ zone_id: zone.zone_id }).catch(() => {})
    if (!isNewest()) return
  } else {
    store.setTopNavbarStyle(handleIndexPageNavbar({}))
    store.setIndexPageConfig(plainLayout)
  }

  saveData('zone_id', zone.zone_id ?? '')
  store.setZoneID(zone.zone_id ?? '')
  store.zoneInfo = zone
  events.emit('changeZoneInfo')
}

provideZoneLoader(loadZone)
