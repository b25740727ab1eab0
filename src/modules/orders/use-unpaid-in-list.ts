import type { ApiReply } from '@/api/service'
import type { PagedList } from '@/common/loading'
import { useRepeat } from '@/common/screen'
import { code } from '@/common/values'
import type { Code } from '@/store/types'

/**
 * An unpaid order is paid in the messenger or on its own screen, or runs out of time, and nobody
 * tells the list. So the list is read again from time to time while it shows one.
 */
export function useUnpaidInList(list: PagedList<ApiReply, { status: Code }>) {
  const isUnpaid = ({ status }: { status: Code }) => code(status) === 0
  async function renewUnpaid() {
    if (list.rows.some(isUnpaid)) await list.renewRows(isUnpaid, { repeats: 'silently' })
  }
  useRepeat(20_000, renewUnpaid).start()
  return { renewUnpaid }
}
