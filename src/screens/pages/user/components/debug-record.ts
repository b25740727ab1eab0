import { getData } from '@/common/fun'
import { mixinDate } from '@/common/mixin'
import { runMode } from '@/platform/run-mode'
import { systemService } from '@/settings'
import { useStore } from '@/store'

const stored = ['appId', 'auth_id', 'zone_id', 'userLocation', 'market_invite_uid'] as const

/**
 * What a developer needs to see the app as this customer does. It holds the customer's login: the
 * debug screen signs in with it.
 */
export function debugRecord() {
  const { token, zone_id, uid, openid } = useStore().userInfo
  return {
    ...Object.fromEntries(
      stored.map(key => [key, getData(key)]).filter(([, value]) => value !== ''),
    ),
    userInfo: { token, login: true, zone_id, uid, test: openid },
    zoneName: useStore().knownZone.site_name,
    IS_BETA: runMode.IS_BETA,
    version: systemService.appVersion,
    copyTime: mixinDate(Date.now() / 1000),
  }
}
