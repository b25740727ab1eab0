import { sendEarly } from '@/api/service'
import { getData } from '@/platform/storage'
import { getAppId } from '../fun'

/**
 * The start-up asks one thing after the other, because an answer can change the next question. It
 * rarely does: so the questions of a usual start leave together, and one that changes is asked anew.
 */
export function askEarly() {
  const zone_id = getData('zone_id')
  if (!zone_id) return
  const diy_config_id = getData('diyConfigId')
  sendEarly('/customer/getSettings')
  sendEarly('/user/getZoneInfo', { zone_id })
  sendEarly('/agency/getDiyNav', { isAudit: 0, isApp: 1 })
  sendEarly('/user/getDiyInfo', { zone_id, ...(diy_config_id && { diy_config_id }) })
  sendEarly('/user/getShoppingLogs')
}

/** The first questions of every start travel while the first screen is built. */
export function askOperatorEarly() {
  const fields = { xcx_appid: getAppId() }
  sendEarly('/agency/getMiniInfo', fields)
  sendEarly('/agency/getAuditVersion', fields)
}
