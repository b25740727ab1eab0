import { getData } from '@/platform/storage'
import { push } from '@/platform/stack/stack'
import { useStore } from '@/store'
import type { Settings } from '@/store/types'
import { getSettings } from '../records'
import { route } from '../route'
import { isOne } from '../values'

interface LoginOptions {
  /** What the login screen does when it is done. */
  type?: string
  api_status?: number
}

/** Whether the operator prefers login by phone number. */
export const isPhoneFirst = (settings: Settings = useStore().settings) =>
  isOne(settings.prior_mobile_login ?? getData('agency').prior_mobile_login)

/** Opens the login screen that the operator prefers. */
export async function goLogin({ type, api_status }: LoginOptions = {}) {
  const known = useStore().settings
  const settings = Object.keys(known).length ? known : await getSettings().catch(() => undefined)
  const bySms = isPhoneFirst(settings) && settings?.get_phone_mode === 'sms' && !useStore().isAudit
  push(
    route(bySms ? '/pagesLogin/mobile-login/mobile-login' : '/pagesLogin/login/login', {
      type: type || undefined,
      api_status: api_status || undefined,
    }),
  )
}
