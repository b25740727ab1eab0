/*
 * Words the state of an order on its card. Unpaid and lapsed orders go to unpaidWord; the others
 * are looked up in a table whose order matters, since several rows share a status.
 */
import { t, type TextKey } from '@/locales'
import { LAPSED, unpaidWord } from '../payment'
import { isDelivered, isShipped, isUnpaid, type Order } from './record'

const isRefunding = ({ shops }: Order) => shops[0].refund_status === 10
/**
 * Its row stands before the refund row, so at status 25 a type 2 order that the shop has not
 * accepted reads as waiting even during a refund.
 */
const waitsForShop = ({ order_type, shops }: Order) => order_type === 2 && shops[0].status === 0

/** The first row whose statuses and condition match wins. */
const states: [statuses: number[], key: TextKey, holds?: (order: Order) => boolean][] = [
  [[5], 'daiChengTuan'],
  [[10], 'dingDanZhengZaiTuiKuan', order => isDelivered(order) && isRefunding(order)],
  [[10], 'daiShangJiaFaHuo', isShipped],
  [[10], 'daiQiShouJieDan'],
  [[20, 25], 'shangJiaWeiJieDan', waitsForShop],
  [[20, 25], 'dingDanZhengZaiTuiKuan', isRefunding],
  [[20, 25], 'jinXingZhong'],
  [[26, 27, 28], 'qiShouZhengZaiPaiSong', order => isDelivered(order) || isShipped(order)],
  [[30], 'yiWanCheng'],
  [[40], 'yiPingJia'],
  [[100], 'yiQuXiao'],
  [[101, 102], 'yiTuiKuan'],
]

/** An order's state in the few words of its card. Some states have none. */
export function cardState(order: Order) {
  if (isUnpaid(order)) return unpaidWord('order', order.id)
  if (order.status === LAPSED) return unpaidWord('order', order.id, t('yiQuXiao'))
  const found = states.find(
    ([statuses, , holds]) => statuses.includes(order.status) && (!holds || holds(order)),
  )
  // Status 15 has no row, and 26 to 28 match only delivered or shipped orders; those left over get
  // an empty string.
  return found ? t(found[1]) : ''
}
