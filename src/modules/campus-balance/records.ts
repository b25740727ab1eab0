import { campusInfoCampusApply, campusInfoUserBalance } from '@/api/api-list'
import { asCustomer } from '@/common/action'
import { useRecord } from '@/common/loading'
import type { Code } from '@/store/types'

/** What a student has earned on the campus board. All amounts are in yuan. */
interface CampusBalance {
  /** What can be cashed out now. */
  amount?: Code
  /** What has been cashed out so far. */
  out_amounts?: Code
}

interface CampusChange {
  id: Code
  describe: string
  /** Below 0 for what was spent. */
  amount: Code
  created_at: string
}

export interface CampusChangeSummary {
  total_ins?: Code
  /** Of the month that was asked for, as is `outs`. */
  ins?: Code
  outs?: Code
  ins_today?: Code
  outs_today?: Code
  ins_yesterday?: Code
  outs_yesterday?: Code
}

interface CashOutRecord {
  created_at: string
  amount: Code
  status: Code
  /** Why it was refused. */
  message?: string | null
  realname: string
}

declare module '@/api/replies' {
  interface Replies {
    '/campusInfo/userBalance': CampusBalance | null
    '/campusInfo/campusChanges': CampusChange[] | null
    /** The list, unless the call has filed a cash-out. */
    '/campusInfo/campusApply': CashOutRecord[] | null
  }
  interface BesideData {
    '/campusInfo/campusChanges': { summary?: CampusChangeSummary | null }
  }
}

export const useCampusBalance = () =>
  useRecord(
    asCustomer(() => campusInfoUserBalance()),
    { read: (data): CampusBalance => data ?? {}, of: { kind: 'account' } },
  )

export const cashOutRecords = asCustomer((page: number) =>
  campusInfoCampusApply({ page, _: 'all' }),
)
