import { t } from '@/locales'
import { statusTables } from '@/store/status-tables'
import type { ZoneInfo } from '@/store/types'
import { isDelivered, isFetched, type Order } from './record'

const { orderStatus, refundStatus } = statusTables

const isOnItsWay = ({ status }: Order) => status >= 26 && status <= 28
const isShipped = ({ order_type }: Order) => order_type === 5

/** What an accepted order is waiting for: the first that holds. */
const accepted: [key: string, holds: (order: Order, part: number) => boolean][] = [
  ['qiShouZhengZaiGanWangShangJia', ({ order_type }, part) => order_type === 1 && part <= 10],
  ['qiShouZhengZaiPaiSong', ({ order_type }, part) => order_type === 1 && part >= 20],
  ['SJZZZPS', order => !isFetched(order) && order.order_type !== 1 && order.od_mode === 2],
  ['SJYJD', (order, part) => (isFetched(order) ? part >= 10 : part === 10)],
  ['SJZZPS', (order, part) => !isFetched(order) && order.order_type !== 1 && part > 0],
  ['shangJiaWeiJieDan', (_, part) => part === 0],
]

function acceptedWords(order: Order) {
  const [{ status, refund_status }] = order.shops
  if (refund_status > 0) return refundStatus[refund_status] ?? ''
  const found = accepted.find(([, holds]) => holds(order, status))
  return found ? t(found[0]) : ''
}

function waitingWords(order: Order) {
  if (isShipped(order)) return t('daiShangJiaFaHuo')
  if (!isDelivered(order)) return ''
  const isRefunding = order.shops[0].refund_status === 10
  return t(isRefunding ? 'dingDanZhengZaiTuiKuan' : 'daiQiShouJieDan')
}

export function orderTitle(order: Order) {
  if (order.status === 10) return waitingWords(order)
  if (order.status === 25) return acceptedWords(order)
  if (isOnItsWay(order) && !isFetched(order)) return t('qiShouZhengZaiPaiSong')
  return orderStatus[order.status] ?? ''
}

/** The line below the title. */
export function orderLine(order: Order, zone: Partial<ZoneInfo>) {
  const welcome = t('HYSY') + (zone.site_name || zone.name || '') + t('fuWu')
  const { status, groupon_open, shops } = order
  if (isOnItsWay(order)) return isFetched(order) ? '' : welcome + t('DDZZPSZ')
  switch (status) {
    case 0:
      return t('DDWZF')
    case 5: {
      const missing = Number(groupon_open?.people_count) - Number(groupon_open?.good_quantity)
      return t('haiCha') + missing + t('RPTCG')
    }
    case 10:
    case 15:
      return welcome
    case 25: {
      const isWaiting = isShipped(order) && shops[0].status === 0
      return `${welcome} ${isWaiting ? t('DDSJJDZ') : acceptedWords(order)}`.trim()
    }
    case 30:
    case 40:
      return welcome + t('QDXCGL')
    case 99:
    case 100:
      return t('DDCSZDQX')
    case 101:
    case 102:
      return t('RYYWLXKF')
    default:
      return ''
  }
}

/** The way of an order that is brought, from the shop's yes on, and which of its steps are done. */
export function orderSteps({ status, shops }: Order) {
  const steps = Object.entries(statusTables.orderShopsStatus).slice(1)
  const part = status >= 30 ? 25 : shops[0].status
  return steps.map(([code, name]) => ({ name, isDone: Number(code) <= part }))
}
