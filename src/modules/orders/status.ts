/*
 * Puts the state of an order into words, as a title and a line below it. Both start from the
 * order's status; at 25 both turn to `acceptedWords`, which looks at the first shop's part. Codes
 * are compared strictly, so the order has to come from `readOrder`, which turns them into numbers.
 */
import { t, type TextKey } from '@/locales'
import { statusTables } from '@/store/status-tables'
import type { ZoneInfo } from '@/store/types'
import { isAwaited, LAPSED, unpaidWord } from '../payment'
import { isDelivered, isFetched, isShipped, isUnpaid, type Order } from './record'

const { orderStatus, refundStatus } = statusTables

const isOnItsWay = (order: Order) =>
  order.status >= 26 && order.status <= 28 && (isDelivered(order) || isShipped(order))
const byRunner = ({ order_type }: Order) => order_type === 1
const byShop = ({ order_type }: Order) => order_type === 2 || order_type === 5

/**
 * The status texts of an accepted order. `part` is the status of the shop's part; the first match
 * wins.
 */
const accepted: [key: TextKey, holds: (order: Order, part: number) => boolean][] = [
  ['qiShouZhengZaiGanWangShangJia', (order, part) => byRunner(order) && part <= 10],
  ['qiShouZhengZaiPaiSong', (order, part) => byRunner(order) && part >= 20],
  ['SJZZZPS', order => byShop(order) && order.od_mode === 2],
  ['SJYJD', (order, part) => byShop(order) && part === 10],
  ['SJZZPS', (order, part) => byShop(order) && part > 0],
  ['SJYJD', (order, part) => isFetched(order) && part >= 10],
  ['shangJiaWeiJieDan', (order, part) => (byShop(order) || isFetched(order)) && part === 0],
]

function acceptedWords(order: Order) {
  const [{ status, refund_status }] = order.shops
  // Any refund status hides the progress, even a refused one (12).
  if (refund_status > 0) return refundStatus[refund_status] ?? ''
  const found = accepted.find(([, holds]) => holds(order, status))
  return found ? t(found[0]) : ''
}

function waitingWords(order: Order) {
  if (isShipped(order)) return t('daiShangJiaFaHuo')
  if (!isDelivered(order)) return ''
  // Once the request is answered, the title goes back to waiting for a rider.
  const isRefunding = order.shops[0].refund_status === 10
  return t(isRefunding ? 'dingDanZhengZaiTuiKuan' : 'daiQiShouJieDan')
}

export function orderTitle(order: Order) {
  if (isUnpaid(order)) return unpaidWord('order', order.id)
  if (order.status === LAPSED) return unpaidWord('order', order.id, orderStatus[LAPSED])
  if (order.status === 10) return waitingWords(order)
  if (order.status === 25) return acceptedWords(order)
  if (isOnItsWay(order)) return t('qiShouZhengZaiPaiSong')
  return orderStatus[order.status] ?? ''
}

export const welcome = ({ site_name, name }: Partial<ZoneInfo>) =>
  t('HYSY') + (site_name || name || '') + t('fuWu')

/** The line below the title. */
export function orderLine(order: Order, zone: Partial<ZoneInfo>) {
  const { status, groupon_open, shops } = order
  // Has to come before the switch, which has no case for 26 to 28 and would return an empty text.
  if (isOnItsWay(order)) return welcome(zone) + t('DDZZPSZ')
  switch (status) {
    case 0:
    case LAPSED:
      if (isAwaited('order', order.id)) return '如果已经付款，请稍等'
      // Status 0 is falsy and gets the text for an unpaid order, LAPSED the other.
      return t(status ? 'DDCSZDQX' : 'DDWZF')
    case 5: {
      // Either count may come as text. With 3 needed and 1 present, 2 are missing; without a group
      // the result is 0.
      const missing =
        Number(groupon_open?.people_count ?? 0) - Number(groupon_open?.good_quantity ?? 0)
      return t('haiCha') + missing + t('RPTCG')
    }
    case 10:
    case 15:
      return welcome(zone)
    case 25: {
      const isWaiting = isShipped(order) && shops[0].status === 0
      // `trim` removes the space that is left when `acceptedWords` finds nothing.
      return `${welcome(zone)} ${isWaiting ? t('DDSJJDZ') : acceptedWords(order)}`.trim()
    }
    case 30:
    case 40:
      return welcome(zone) + t('QDXCGL')
    case 100:
      return '如有需要，请重新下单'
    case 101:
    case 102:
      return t('RYYWLXKF')
    default:
      return ''
  }
}
