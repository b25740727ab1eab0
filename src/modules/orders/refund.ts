import { mixinSizeOf } from '@/common/mixin'
import { cents, code } from '@/common/values'
import { t, type TextKey } from '@/locales'
import { statusTables } from '@/store/status-tables'
import type { Code } from '@/store/types'
import type { Order, OrderShop } from './record'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The whole order, for the refund request. */
    orderInfo: Order
    refundListParams: RefundListParams
  }
}

/** What the refund records show of their order. */
export interface RefundListParams {
  orderNumber: string
  id: Code
  shopName: string
  shopId: Code
  payMoney: Code
  orderStatus: number
  refundDetailsPrice?: number
}

export function refundListParams(order: Order): RefundListParams {
  const [{ shop_info, shop_id, pay_money }] = order.shops
  return {
    orderNumber: order.order_id,
    id: order.id,
    shopName: shop_info.name,
    shopId: shop_id,
    payMoney: pay_money,
    orderStatus: order.status,
  }
}

export function refundedAmount({ order_refund_money: money }: Order) {
  if (!money || !mixinSizeOf(money)) return undefined
  return (cents(money.total_refund_additional) + cents(money.total_refund_price)) / 100
}

export interface RefundBar {
  tone: 'asked' | 'granted' | 'refused'
  text: string
  more: string
  reason?: string
  isPart?: boolean
}

/** The bar of a refund that was asked for. */
export function wholeRefund({ refund_status, refund, pay_money }: OrderShop): RefundBar[] {
  const more = t('chaKanXiangQing')
  const named = (key: TextKey) => `${t(key)} ¥${pay_money}`
  switch (refund_status) {
    case 10:
      return [{ tone: 'asked', text: named('tuiKuangZhong'), more }]
    case 11: {
      const reason = statusTables.reasonTitle[String(refund?.reason)] ?? '进行中'
      const text = named('tuiKuangChengGong')
      return [{ tone: 'granted', text, more, reason: `${t('tuiKuanYuanYin')}：${reason}` }]
    }
    case 12: {
      const reason = `${t('juJueYuanYin')}：${refund?.message ?? ''}`
      return [{ tone: 'refused', text: named('tuiKuanBeiJuJue'), more, reason }]
    }
    default:
      return []
  }
}

/** The bar of what the shop has refunded on its own. */
export const partRefund = ({ show_refund_details }: Order): RefundBar[] =>
  code(show_refund_details) === 2
    ? [{ tone: 'granted', text: '部分退款成功', more: '查看退款详情', isPart: true }]
    : []

/** The refund bar below one shop's part. The refund of the whole part goes first. */
export function refundBars(order: Order, shop: OrderShop) {
  const whole = wholeRefund(shop)
  return whole.length ? whole : partRefund(order)
}
