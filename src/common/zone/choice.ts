import { useStore } from '@/store'
import { goZoneList } from '../fun/navigation'
import { isOne } from '../values'

/**
 * The zones as chips need a list that only the zone screens load. Until then a button names the
 * zone, and opens them.
 */
export const hasZoneChips = () =>
  isOne(useStore().settings.area_index_style_mode) && useStore().zoneList.length > 0

/** The customer's zone, or the place where they are if the operator prefers that. */
export function whereabouts() {
  const { settings, locationTitle, zoneInfo } = useStore()
  const isPlace = settings.area_index_style === 'location' && locationTitle
  return isPlace ? locationTitle : zoneInfo.site_name || zoneInfo.name
}

/** Some operators keep customers where they are. */
export const mayLeaveZone = () => !isOne(useStore().settings.zone_jmp_limit)

export function leaveZone() {
  if (mayLeaveZone()) goZoneList()
}
