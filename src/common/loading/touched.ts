import type { ApiReply } from '@/api/service'
import type { Code } from '@/store/types'
import { same } from '../values'
import type { PagedList } from './paged-list'

/**
 * For a list that is renewed whenever the customer comes back to it: `renew` concerns the row that
 * they touched last, which may have changed on its own screen or been paid for in the messenger.
 */
export function followTouched<Row extends { id: Code }>(list: PagedList<ApiReply, Row>) {
  let touched: Code | undefined
  return {
    touch: ({ id }: { id: Code }) => void (touched = id),
    renew() {
      const changed = touched
      return list.renewRows(row => same(row.id, changed))
    },
  }
}
