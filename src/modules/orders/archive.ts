import { makePhoneCall } from '@/common/fun'
import { mixinDate, mixinIsTrue } from '@/common/mixin'
import { isOne } from '@/common/values'
import { t } from '@/locales'
import { statusTables } from '@/store/status-tables'
import { feeRows } from './fees'
import { noGoodsPicture, pocketsOf } from './goods'
import type { OrderMode } from './mode'
import { readOrder, type Order, type OrderReply } from './record'
import { partRefund, wholeRefund } from './refund'
import { orderLine, welcome } from './status'

/** What the archive leaves out of an order, whatever the server still sends. */
const gone = {
  remain_time: 0,
  can_change_address: 0,
  is_show_remind: 0,
  show_delete: 0,
  rider_give_reward: undefined,
  pay_return_coupon: undefined,
  order_refund_money: undefined,
  // Private numbers end with their order, and the archive names one runner.
  business_private_phone: '',
  rider_private_phone: '',
  sec_rider: undefined,
  third_rider: undefined,
}

/** In the archive the refund stands beside the shop's part, and not in it. */
export function readArchived(reply: OrderReply): Order {
  const { refund_status, refund } = reply
  const shops = reply.shops.map(shop => ({ ...shop, refund_status, refund }))
  return readOrder({ ...reply, ...gone, shops })
}

/** How the archive tells of an order where that differs from a live one. */
export const archive: OrderMode = {
  title: ({ status }) => statusTables.orderStatus[status] ?? '',
  line(order, zone) {
    if (order.status >= 99) return orderLine(order, zone)
    return order.status >= 30 ? `${welcome(zone)}，${t('QDXCGL')}！` : ''
  },
  buttons: ({ show_complaint_btn, has_complaint }) =>
    mixinIsTrue(show_complaint_btn) && isOne(has_complaint)
      ? [{ action: 'addComplaint', icon: 4, caption: '投诉详情' }]
      : [],
  hint: () => '',
  deliveryNote: () => '',
  arrivalTime: () => '',
  offersChat: () => false,
  pockets: (order, shop) =>
    pocketsOf(order, shop).map(({ name, lines }) => ({
      name,
      lines: lines.map(line => ({
        ...line,
        image: line.image || noGoodsPicture,
        good_info: undefined,
      })),
    })),
  fees: (order, shop, special) => feeRows(order, shop, special, '总配送费用'),
  showsWay: ({ position }) => Boolean(position),
  refunds: (order, shop) => [...wholeRefund(shop), ...partRefund(order)],
  promisedTime: ({ promise_time }) => mixinDate(promise_time),
  call: makePhoneCall,
  from: 'history',
}
