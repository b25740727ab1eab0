import { getData, goto, removeData, saveData } from '@/common/fun'
import { route, type Url } from '@/common/route'
import { showModal } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

/** Where the customer finds each kind of order. */
export const orderScreens = {
  order: {
    list: '/pages/orders/orders',
    detail: id => route('/pages/orders/viewOrder', { id }),
  },
} satisfies Record<string, { list: Url; detail: (id: Code) => Url }>

export type OrderKind = keyof typeof orderScreens

// Both notes are stored, because the app may be reloaded or killed in the middle of an order.
declare module '@/platform/storage' {
  interface Stored {
    /** When orders and refund requests were sent that got no clear reply, in Unix seconds. */
    unansweredOrders: Record<string, number>
    /** An order that exists, until the customer has been led to it or told of it. */
    placedOrder: { kind: OrderKind; id: Code }
  }
}

export const unansweredAt = (key: string): number | undefined =>
  (getData('unansweredOrders') || {})[key]

/** Without a time, the note is removed. */
export function noteUnanswered(key: string, at?: number) {
  const others = Object.entries(getData('unansweredOrders') || {}).filter(([name]) => name !== key)
  saveData('unansweredOrders', Object.fromEntries(at ? [...others, [key, at]] : others))
}

/** Tells of an order whose screen went away before it could lead the customer there. */
export async function tellOfPlacedOrder() {
  const placed = getData('placedOrder')
  if (!placed || !useStore().userInfo.login) return
  const { confirm } = await showModal({
    title: '订单已提交',
    content: '你的订单已经提交，可在订单列表中找到。如果还没有支付，请尽快完成支付。',
    confirmText: '查看订单',
    cancelText: '知道了',
  })
  removeData('placedOrder')
  if (confirm) goto(orderScreens[placed.kind].detail(placed.id))
}
