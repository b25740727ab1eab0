import { sendEarly } from '@/api/line'
import { runMode } from '@/platform/run-mode'
import { getData, saveData } from '@/platform/storage'
import type { Code, PageConfig } from '@/store/types'
import { getAppId } from '../fun/edition'
import type { MiniInfo } from '../records'
import { zoneOfCode } from '../route/scanned-code'
import type { EntryQuery } from './events'
import { loadFirstPictures } from './first-pictures'

/**
 * The start-up sends its requests one after another, because a reply can change the next request.
 * That rarely happens, so the usual requests are sent ahead together; any that turn out different
 * are sent again.
 */
export async function askOperatorEarly({ is_share, zone_id: linked, q }: EntryQuery) {
  // In debug mode the requests need the preset user's token, which isn't stored yet.
  if (runMode.debug) return
  const edition = { xcx_appid: getAppId() }
  const scanned = zoneOfCode(q)
  const operator = sendEarly('/agency/getMiniInfo', edition, { zone_id: scanned })
  if (!getData('auth_id')) {
    const answer = await operator.catch(() => undefined)
    const info = (answer?.body as { data?: MiniInfo } | undefined)?.data
    if (!info?.mark) return
    keepOperator(info)
  }
  // A link's zone overrides the default zone and the customer's own, so neither is requested.
  if (is_share && linked) {
    sendEarly('/agency/getAuditVersion', edition, { zone_id: scanned })
    return
  }
  const zone_id = getData('defaultZoneId')
  const user = getData('userInfo')
  sendEarly('/agency/getAuditVersion', edition, { zone_id })
  if (user.login) sendEarly('/customer/getMyProfile', {}, { zone_id })
  askZoneEarly(scanned || getData('visitedZone') || (user.login && user.zone_id) || zone_id)
}

/** Stores the fields of the operator's record that the early requests need. */
export function keepOperator({ mark, default_zone_id, diy_config_id, oss_domain }: MiniInfo) {
  saveData('auth_id', mark)
  saveData('ossHost', oss_domain ?? '')
  saveData('defaultZoneId', default_zone_id)
  saveData('diyConfigId', Number(diy_config_id) > 0 ? diy_config_id : '')
}

export function askZoneEarly(zone_id: Code) {
  if (!zone_id) return
  const diy_config_id = getData('diyConfigId')
  const ask = (path: string, fields = {}) => sendEarly(path, fields, { zone_id })
  ask('/customer/getSettings')
  ask('/user/getZoneInfo', { zone_id })
  if (!getData('isAudit')) ask('/agency/getDiyNav', { isAudit: 0, isApp: 1 })
  ask('/user/getDiyInfo', { zone_id, ...(diy_config_id && { diy_config_id }) })
    .then(({ body }) => loadFirstPictures((body as { data: { order: PageConfig } }).data.order))
    // A layout that is missing or malformed is reported when the home asks for it.
    .catch(() => {})
}
