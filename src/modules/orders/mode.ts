import { mixinMakePhoneCall } from '@/common/mixin'
import type { Settings } from '@/store/types'
import { orderButtons } from './buttons'
import { feeRows } from './fees'
import { pocketsOf } from './goods'
import type { Order, OrderShop } from './record'
import { refundBars } from './refund'
import { orderLine, orderTitle } from './status'
import { deliveryNote, offersChat } from './summary'
import { arrivalTime, promisedTime } from './times'

/** How the screen of an order that is being followed tells of it. The archive has a mode of its own. */
export const live = {
  title: orderTitle,
  line: orderLine,
  buttons: orderButtons,
  /** Stands below the buttons. */
  hint: (settings: Settings) => settings.order_client_text_tips,
  deliveryNote,
  arrivalTime,
  offersChat,
  pockets: pocketsOf,
  fees: feeRows,
  /** Whether the way to the pick-up address is offered. */
  showsWay: (_: Order, { shop_info }: OrderShop) => Boolean(shop_info.address),
  refunds: refundBars,
  promisedTime,
  call: (number: string): unknown => mixinMakePhoneCall(number),
  /** Tells the next screens where to look for the order. */
  from: undefined as 'history' | undefined,
}

export type OrderMode = typeof live
