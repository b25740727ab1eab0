import type { Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { settingsOf } from '../zones/settings'

export default {
  /** Customers who have signed in get a line of their own; the others see the zone's settings. */
  '/my/getContact': call => {
    const { uid } = signedIn(call)
    const { contact_addr, contact_gps } = settingsOf(call)
    return {
      contact_addr,
      contact_gps,
      contact_weixin: 'yunlan-vip',
      online_time: '人工客服&nbsp;&nbsp;每天 8:00 - 24:00\\n售后专线&nbsp;&nbsp;每天 9:00 - 21:00',
      contact_phone: '09908602025',
      contact_phone2: '13900008602',
      contact_phone3: '',
      log_id: `YL${uid}-${call.operator.now()}`,
    }
  },
} satisfies Endpoints
