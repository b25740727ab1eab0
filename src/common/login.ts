import { getData } from '@/platform/storage'
import { push } from '@/platform/stack/stack'
import { getSettings } from './records'
import { route } from './route'
import { isOne } from './values'

interface LoginOptions {
  /** What the login screen does when it is done. */
  type?: string
  api_status?: number
}

/** Opens the login screen that the operator prefers. */
export async function goLogin({ type, api_status }: LoginOptions = {}) {
  const stored = getData('settings')
  const settings = stored && Object.keys(stored).length ? stored : await getSettings()
  const preference = settings?.prior_mobile_login ?? getData('agency').prior_mobile_login
  const bySms = isOne(preference) && settings?.get_phone_mode === 'sms' && !getData('isAudit')
  push(
    route(bySms ? '/pagesLogin/mobile-login/mobile-login' : '/pagesLogin/login/login', {
      type: type || undefined,
      api_status: api_status || undefined,
    }),
  )
}
