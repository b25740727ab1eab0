import { saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { firstTab } from '../fun/navigation'
import { mixinMatchingPreAddress } from '../mixin/preset-points'
import type { Url } from '../route'
import { isOne } from '../values'

export const pointChooser = '/pagesCommon/pre-address-list'

/** Some zones deliver only to preset points. True if the customer has chosen one or doesn't need to. */
export function hasPointInUse() {
  const { settings } = useStore()
  if (!isOne(settings.force_choice_order_default_address)) return true
  const point = mixinMatchingPreAddress('wm')
  if (!point?.id) return false
  if (Number(settings.user_position_type) === 2) {
    saveData('userLocation', point.address_pos)
    saveData('isMyAddress', true)
  }
  useStore().setIndexPageAddressName()
  return true
}

/** The screen that a customer sees first in a zone. */
export const landing = (tab = firstTab()): Url => (hasPointInUse() ? tab : pointChooser)
