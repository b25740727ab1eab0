import type { Incomplete, Replies } from '@/api/replies'
import type { Code } from '@/store/types'
import { readOrder, type Order, type OrderLine, type OrderReply } from './record'

/** What a row of the customer's list has beside the order's own fields. */
interface Listing {
  /** The goods of all the order's shops. */
  goods: OrderLine[]
  has_refund?: Code
  /** Whether customer service is offered for this order. */
  show_link_btn?: boolean | Code
  local_group_good_id?: Code
}

type ListedReply = OrderReply & Listing

export type ListedOrder = Order & Listing

/** The server also lists orders whose shops or goods it no longer knows. */
export type OrderRow = Omit<ListedReply, 'shops' | 'goods'> &
  Incomplete<Pick<ListedReply, 'shops' | 'goods'>>

/** The archive gives each order its shop beside it. The goods in pockets are found there alone. */
type ArchivedRow = Omit<OrderRow, 'shops'> &
  Pick<Replies['/customer2/getHistoryOrderDetails'], 'order_shop' | 'shop_info' | 'pocket'>

declare module '@/api/replies' {
  interface Replies {
    '/order/all': OrderRow[] | null
    '/customer2/getHistoryOrderList': ArchivedRow[] | null
  }
}

declare module '@/store/types' {
  interface Settings {
    client_order_list_title?: string
  }
}

const isWhole = (row: OrderRow): row is ListedReply => Boolean(row.shops?.length && row.goods)

function readListed(row: ListedReply): ListedOrder {
  const order = readOrder(row)
  for (const [index, { shop_info }] of order.shops.entries()) {
    // Unlike on the order's own screen, a private number only stands in for one that the shop has.
    const phone = row.shops[index].shop_info?.phone
    shop_info.phone = phone && (row.business_private_phone || phone)
  }
  return { ...row, ...order }
}

/** The rows that can be drawn as cards. */
export const listedOrders = (rows: OrderRow[]) => rows.filter(isWhole).map(readListed)

/** Unlike the list of recent orders, the archive also shows those whose shop is gone. */
export const archivedOrders = (rows: ArchivedRow[]) =>
  rows.map(({ order_shop, shop_info, pocket, goods, ...order }) => {
    const shop = { ...order_shop, shop_id: shop_info?.id, shop_info: { ...shop_info } }
    return readListed({
      ...order,
      goods: goods?.length ? goods : (pocket?.pockets?.flatMap(({ goods }) => goods ?? []) ?? []),
      shops: [shop as ListedReply['shops'][number]],
    })
  })
