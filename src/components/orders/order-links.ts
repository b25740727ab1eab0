/** The ways from an order to other screens, with what each of them is handed. */
import { need } from '@/common/action'
import { alert, goto, goto_good } from '@/common/fun'
import { give } from '@/common/hand-over'
import { mixinHandleAppShare } from '@/common/mixin'
import { route } from '@/common/route'
import { isOne } from '@/common/values'
import { handleSharePath } from '@/modules/handleSharePath'
import {
  isPocketOrder,
  refundedAmount,
  refundListParams,
  type Order,
  type OrderLine,
} from '@/modules/orders'

export const evaluate = ({ id, status }: Order, from?: 'history') =>
  goto(route('/pages/orders/evaluate/shopList', { from, id, status }))

/**
 * An order has either a complaint to look at or a form to fill in. `from` is passed on only to the
 * first.
 */
export const addComplaint = ({ id, has_complaint }: Order, from?: 'history') =>
  goto(
    isOne(has_complaint)
      ? route('/pages/user/complaint/complaint-status', { from, id, kind: 'ORDER' })
      : route('/pages/user/complaint/complaint-add', { id, type: 'delivery' }),
  )

/**
 * The refunded amount is added last, so it wins over a field of the same name. The data is handed
 * over before the navigation, for the next screen to find.
 */
export function refundList(order: Order, from?: 'history') {
  const refundDetailsPrice = refundedAmount(order)
  give('refundListParams', { ...refundListParams(order), refundDetailsPrice })
  goto(route('/pages/orders/refundList', { from }))
}

/**
 * Uses the same hand-over key as `refundList`, but without adding `refundDetailsPrice`, so the two
 * screens can't count on the same fields.
 */
export function clickRebates(order: Order) {
  give('refundListParams', refundListParams(order))
  goto(route('/pages/orders/rebates', { order_id: order.id, isPocketOrder: isPocketOrder(order) }))
}

/**
 * Removed goods get a message instead of a screen. A `good_id` that is missing, empty or 0 gives
 * way to the line's own `id`.
 */
export function viewGoods({ good_id, id, is_removed }: OrderLine) {
  if (isOne(is_removed)) alert('当前商品已删除，无法查看！')
  else goto_good(good_id || id)
}

/** The card that invites a friend into the order's group. */
export const groupCard = ({ groupon_open }: Order, to?: string) =>
  handleSharePath.init(
    'groupon-goods',
    groupon_open ?? {},
    to === 'timeline' ? 'friendsCircle' : 'friend',
  )

/**
 * `groupCard` also accepts an order without a group and then builds its card from an empty object,
 * so the group's id is demanded here first.
 */
export function appShare(order: Order) {
  need(order.groupon_open?.id, '暂时无法邀请，请刷新后重试')
  return mixinHandleAppShare(groupCard(order))
}
