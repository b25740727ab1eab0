import { getData } from '@/common/fun'
import { mixinGetBaseUrl } from '@/common/mixin'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

/** The link in our QR codes. It opens this zone and credits the customer with the invitation. */
export function inviteLink(items: Record<string, Code> = {}) {
  const operator =
    getData('qrcodeRule') === 'appid' ? getData('appId') : 'a' + (getData('agency').uid ?? '')
  const query = Object.entries({
    auth_id: getData('auth_id'),
    zone_id: useStore().knownZone.id ?? '',
    market_invite_uid: useStore().userInfo.uid ?? '',
    is_share: true,
    ...items,
  })
  return (
    `${mixinGetBaseUrl()}/rule/buyer/${operator}?` + query.map(pair => pair.join('=')).join('&')
  )
}
