import { serverTime } from '@/api/server-clock'
import { give, peek } from '@/common/hand-over'
import { same } from '@/common/values'
import type { Code } from '@/store/types'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The table whose code the customer has scanned. Whoever comes back to a tab has left it. */
    seat: { shop_id: Code; table_id: Code; since: number }
  }
}

/** Nobody eats for longer, but the shop may still be open on a phone that was put away at noon. */
const longest = 5 * 3600

/** Where the customer sits in this shop, by whatever road they have come to the present screen. */
export function tableAt(shopId: Code) {
  const seat = peek('seat')
  const isThere = seat && same(seat.shop_id, shopId) && serverTime() - seat.since < longest
  return isThere ? seat.table_id : undefined
}

export function sitDown(shop_id: Code, table_id: Code) {
  const seat = peek('seat')
  // After a reload, the shop's screen names the table once more.
  const isSeated = same(seat?.shop_id, shop_id) && same(seat?.table_id, table_id)
  if (!isSeated) give('seat', { shop_id, table_id, since: serverTime() })
}
