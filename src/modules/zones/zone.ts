import { isOne, same } from '@/common/values'
import { useStore } from '@/store'
import type { ZoneListItem } from '@/store/types'

export const zoneName = ({ site_name, name }: ZoneListItem) => site_name || name

/** Where other zones are visited on application, a customer switches to the home zone only. */
export const needsApplication = ({ zone_id }: ZoneListItem) =>
  isOne(useStore().settings.open_zone_visit_apply) && !same(zone_id, useStore().userInfo.zone_id)
