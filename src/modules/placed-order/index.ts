import { getData, goto, removeData } from '@/common/fun'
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
  run: {
    list: '/pages/rider/order/index',
    detail: id => route('/pages/rider/order/view', { id }),
  },
} satisfies Record<string, { list: Url; detail: (id: Code) => Url }>

export type OrderKind = keyof typeof orderScreens

declare module '@/platform/storage' {
  interface Stored {
    /** An order that the customer has not been led to or told of yet. It outlasts a restart. */
    placedOrder: { kind: OrderKind; id: Code }
  }
}

/** Tells of an order whose screen went away before it could lead the customer there. */
export async function tellOfPlacedOrder() {
  const placed = getData('placedOrder')
  if (!placed || !Object.hasOwn(orderScreens, placed.kind) || !useStore().userInfo.login) return
  const { confirm } = await showModal({
    title: '订单已提交',
    content: '你的订单已经提交，可在订单列表中找到。如果还没有支付，请尽快完成支付。',
    confirmText: '查看订单',
    cancelText: '知道了',
  })
  removeData('placedOrder')
  if (confirm) goto(orderScreens[placed.kind].detail(placed.id))
}
