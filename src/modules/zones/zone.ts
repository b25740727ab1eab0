import { isOne, same } from '@/common/values'
import { useStore } from '@/store'
import type { ZoneListItem } from '@/store/types'

export const zoneName = ({ site_name, name }: Partial<ZoneListItem>) => site_name || name || ''

/** If the operator requires an application to visit other zones, only the home zone needs none. */
export const needsApplication = ({ zone_id }: ZoneListItem) =>
  isOne(useStore().settings.open_zone_visit_apply) && !same(zone_id, useStore().userInfo.zone_id)
