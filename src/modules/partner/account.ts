import { partnerUserDetail } from '@/api/api-list'
import { asCustomer } from '@/common/action'
import { useRecord } from '@/common/loading'
import { mixinSizeOf } from '@/common/mixin'
import type { Code } from '@/store/types'

/** What a partner has earned. All amounts are in thousandths. */
export interface PartnerAccount {
  /** What can be withdrawn now. */
  balance?: Code
  total_income_money?: Code
  withdraw_money?: Code
  /** In withdrawals that are still being checked. */
  withdrawing_money?: Code
  self_buy_money?: Code
  /** The smallest withdrawal. */
  min_withdraw?: Code
  /** The payee of the last withdrawal. */
  real_name?: string | null
  alipay_account?: Code | null
  pay_image?: string | null
}

/** How the programme presents itself. */
interface PartnerConfig {
  share_title?: string
  share_img?: string
  /** The picture behind the poster's code. */
  poster?: string
  background_img?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/market_partner/getConfig': PartnerConfig | null
    '/market_partner/userDetail': PartnerAccount | null
  }
}

/** An empty reply leaves the account as it was. */
export function usePartnerAccount() {
  const account = useRecord(
    asCustomer(() => partnerUserDetail()),
    {
      read: (data): PartnerAccount => ({ ...(mixinSizeOf(data) ? data : account.value) }),
      of: { kind: 'account' },
    },
  )
  return account
}
