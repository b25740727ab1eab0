import { saveData } from '@/platform/storage'
import { routes } from '@/platform/stack/routes'
import { top } from '@/platform/stack/stack'
import { parseUrl } from '@/platform/stack/url'
import { useStore } from '@/store'
import type { DeliveryPoint } from '@/store/types'
import { placeInZone } from '../device-api/location'
import { firstTab } from '../fun/navigation'
import { mixinMatchingPreAddress } from '../mixin/preset-points'
import { outsideUrl, route, type Url } from '../route'
import { isOne } from '../values'

/** Some zones deliver only to preset points. True if the customer has chosen one or doesn't need to. */
export function hasPointInUse() {
  const { settings } = useStore()
  if (!isOne(settings.force_choice_order_default_address)) return true
  const point = mixinMatchingPreAddress('wm')
  if (!point?.id) return false
  standAt(point)
  useStore().setIndexPageAddressName()
  return true
}

/** In some zones, the customer's position is that of their delivery point. */
export function standAt({ address_pos }: DeliveryPoint) {
  const { settings, zone_id } = useStore()
  if (Number(settings.user_position_type) !== 2) return false
  placeInZone(zone_id, address_pos)
  saveData('isMyAddress', true)
  return true
}

export const pointChooser = (then?: string) => route('/pagesCommon/pre-address-list', { then })

/**
 * The screen that a customer sees first in a zone: what they came for, if a choice had to come
 * first, or else a tab.
 */
export function landing(tab = firstTab()): Url {
  const { then } = top.value?.query ?? {}
  if (!hasPointInUse()) return pointChooser(then)
  return then && routes.has(parseUrl(then).path) ? outsideUrl(then) : tab
}
