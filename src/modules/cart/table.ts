import { serverTime } from '@/api/server-clock'
import { give, peek } from '@/common/hand-over'
import { same } from '@/common/values'
import type { Code } from '@/store/types'

declare module '@/common/hand-over' {
  interface HandOvers {
    /**
     * The tables whose codes the customer has scanned. In a food court, each shop has its own. Whoever comes
     * back to a tab has left them.
     */
    seats: { shop_id: Code; table_id: Code; since: number }[]
  }
}

/** Nobody eats for longer, but the shop may still be open on a phone that was put away at noon. */
const longest = 5 * 3600

/** Where the customer sits in this shop, by whatever road they have come to the present screen. */
export const seatAt = (shopId: Code) =>
  peek('seats')?.find(
    ({ shop_id, since }) => same(shop_id, shopId) && serverTime() - since < longest,
  )

export const tableAt = (shopId: Code) => seatAt(shopId)?.table_id

export function sitDown(shop_id: Code, table_id: Code) {
  const seats = peek('seats') ?? []
  const own = seats.find(seat => same(seat.shop_id, shop_id))
  // After a reload, the shop's screen names the table once more.
  if (same(own?.table_id, table_id)) return
  const others = seats.filter(seat => seat !== own)
  give('seats', [...others, { shop_id, table_id, since: serverTime() }])
}
