import { goZoneList } from '@/common/fun'
import { isOne, same } from '@/common/values'
import { useStore } from '@/store'
import type { ZoneListItem } from '@/store/types'

export const zoneName = ({ site_name, name }: ZoneListItem) => site_name || name

/** If the operator requires an application to visit other zones, only the home zone needs none. */
export const needsApplication = ({ zone_id }: ZoneListItem) =>
  isOne(useStore().settings.open_zone_visit_apply) && !same(zone_id, useStore().userInfo.zone_id)

/**
 * The zones as chips need a list that only the zone screens load. Until then a button names the
 * zone, and opens them.
 */
export const hasZoneChips = () =>
  isOne(useStore().settings.area_index_style_mode) && useStore().zoneList.length > 0

/** Opens the zone screens, unless the operator keeps customers where they are. */
export function leaveZone() {
  if (!isOne(useStore().settings.zone_jmp_limit)) goZoneList()
}
