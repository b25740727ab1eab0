import { mixinGetBaseUrl } from '@/common/mixin'
import { getData } from '@/platform/storage'
import type { Code } from '@/store/types'

/** What a code of ours says: whoever scans it comes into this zone, as the customer's guest. */
export function inviteLink(items: Record<string, Code> = {}) {
  const operator =
    getData('qrcodeRule') === 'appid' ? getData('appId') : 'a' + (getData('agency').uid ?? '')
  const query = Object.entries({
    auth_id: getData('auth_id'),
    zone_id: getData('zoneInfo').id ?? '',
    market_invite_uid: getData('userInfo').uid ?? '',
    is_share: true,
    ...items,
  })
  return (
    `${mixinGetBaseUrl()}/rule/buyer/${operator}?` + query.map(pair => pair.join('=')).join('&')
  )
}
