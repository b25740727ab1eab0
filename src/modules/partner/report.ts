/*
 * Loads a partner's earnings for several periods and merges each reply into the figures already
 * held. The period names also form the keys of the report's type, so a name added to the list
 * widens it.
 */
import { partnerUserReport } from '@/api/api-list'
import { asCustomer } from '@/common/action'
import { useRecord } from '@/common/loading'
import { mixinSizeOf } from '@/common/mixin'
import type { Code } from '@/store/types'

export const periods = [
  { name: 'today', title: '今日' },
  { name: 'yesterday', title: '昨日' },
  { name: 'week', title: '本周' },
  { name: 'month', title: '本月' },
  { name: 'all', title: '累计' },
] as const

interface Figures {
  /** In thousandths. */
  amount?: Code
  order_count?: Code
  /** Members of the partner's team. */
  child_count?: Code
}

export type PartnerReport = Partial<Record<(typeof periods)[number]['name'], Figures | null>>

declare module '@/api/replies' {
  interface Replies {
    '/market_partner/userReport': { data?: PartnerReport | null } | null
  }
}

/** What a partner has earned by period. One that a reply leaves out keeps its figures. */
export function usePartnerReport() {
  const report = useRecord(
    asCustomer(() => partnerUserReport()),
    {
      read(reply): PartnerReport {
        // Empty periods are dropped before the spread, or they would overwrite known figures: with
        // today held, a reply that fills only week leaves both.
        const known = Object.entries(reply?.data ?? {}).filter(([, period]) => mixinSizeOf(period))
        return { ...report.value, ...Object.fromEntries(known) }
      },
      of: { kind: 'account' },
    },
  )
  return report
}
