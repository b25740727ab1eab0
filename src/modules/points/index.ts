import { exchangeUserDetail } from '@/api/api-list'
import { asCustomer } from '@/common/action'
import { useRecord } from '@/common/loading'
import type { GateOptions } from '@/common/session'
import type { Code } from '@/store/types'

export { taskGroups } from './tasks'

interface PointsChange {
  remark: string
  /** "INC" for points that came, any other value for points that went. */
  kind: string
  /** In thousandths, without a sign. */
  amount: Code
  date: string
}

declare module '@/api/replies' {
  interface Replies {
    '/market_exchange_store/userDetail': { balance?: Code } | null
    '/market_invite/userBalanceChange': { data?: PointsChange[] | null } | null
  }
}

/** The customer's points, in thousandths. */
export const usePoints = (options?: GateOptions) =>
  useRecord(
    asCustomer(() => exchangeUserDetail(), options),
    { read: data => Number(data?.balance ?? 0), of: { kind: 'account' } },
  )
