import { sendEarly } from '@/api/line'
import type { Query } from '@/platform/stack/url'
import { getData, saveData } from '@/platform/storage'
import type { Code } from '@/store/types'
import { getAppId } from '../fun/edition'
import type { MiniInfo } from '../records'

/**
 * The start-up asks one thing after the other, because an answer can change the next question. It
 * rarely does: so the questions of a usual start leave together, and one that changes is asked anew.
 */
export function askEarly(
  zone_id: Code | undefined = getData('zone_id'),
  diy_config_id: Code | undefined = getData('diyConfigId'),
) {
  if (!zone_id) return
  const layout = Number(diy_config_id) > 0 && { diy_config_id }
  sendEarly('/customer/getSettings', {}, { zone_id })
  sendEarly('/user/getZoneInfo', { zone_id }, { zone_id })
  sendEarly('/agency/getDiyNav', { isAudit: 0, isApp: 1 }, { zone_id })
  sendEarly('/user/getDiyInfo', { zone_id, ...layout }, { zone_id })
  sendEarly('/user/getShoppingLogs', {}, { zone_id })
}

/** The first questions of every start. A link or a code may lead into another zone than the usual one. */
export async function askOperatorEarly({ is_share, q }: Query) {
  const fields = { xcx_appid: getAppId() }
  const operator = sendEarly('/agency/getMiniInfo', fields)
  if (getData('auth_id')) sendEarly('/agency/getAuditVersion', fields)
  if (is_share || q) return
  if (getData('zone_id')) return askEarly()

  const answer = await operator.catch(() => undefined)
  const info = (answer?.body as { data?: MiniInfo } | undefined)?.data
  // A start-up that has got there first goes on by itself.
  if (!info?.default_zone_id || getData('zone_id')) return
  saveData('auth_id', info.mark ?? '')
  sendEarly('/agency/getAuditVersion', fields, { zone_id: info.default_zone_id })
  askEarly(info.default_zone_id, info.diy_config_id)
}
