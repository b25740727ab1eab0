/*
 * Compares the zone at the customer's position with the current one and, if they differ, asks what
 * to do. Lookups come first, then the operator's stored settings decide whether to ask at all,
 * which words to use and where a confirmed dialog leads.
 */
import { showModal } from '@/platform/dialog/dialog'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import { getLocationMain } from '../device-api'
import { goZoneList, rgoto } from '../fun'
import { getAddressNew, getGeoKey } from '../place'
import { isOne, same } from '../values'

interface Place {
  zones: number
  closed: boolean
  address: string
}

/** The dialog for a customer who is outside the current zone. */
function question(located: boolean, { zones, closed, address }: Place) {
  const change = { content: '您的位置不在当前区域，是否手动切换区域？' }
  if (located && zones > 1) return change
  if (closed && address) return { content: `当前所在位置：${address}，未开启合作` }
  if (closed) return { content: '你当前所在位置未开启合作' }
  if (zones === 1) {
    return { content: '您的位置不在当前区域', confirmText: '我知道了', showCancel: false }
  }
  return change
}

/** Offers another zone if the current one doesn't serve the customer's position. */
export async function checkLocation() {
  const location = await getLocationMain()
  const found = await getGeoKey({ location })
  if (!found || (Array.isArray(found) && !found.length)) return
  const located = await getAddressNew(location)
  if (same(located, useStore().zone_id)) return

  const zones = Number(getData('zone_count'))
  const closed = isOne(getData('showCooperation'))
  const mode = getData('zoneListMode')
  // Unless cooperation is shown, 'list' asks with any number of zones, but 'hand' needs at least
  // two.
  if (!closed && mode !== 'list' && !(mode === 'hand' && zones > 1)) return

  const address = getData('locationFormattedAddress')
  const { confirm } = await showModal({
    title: '提示',
    ...question(Number(located) !== 0, { zones, closed, address }),
  })
  if (!confirm) return
  if (closed) rgoto('/pages/user/cooperation/cooperation-index')
  else if (zones > 1) goZoneList('reLaunch')
}
