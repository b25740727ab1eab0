import { inject, provide, type InjectionKey } from 'vue'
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

/** By these rules the blocks of an order's screen show a live order; the archive has its own. */
export const liveRules = {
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

export type OrderRules = typeof liveRules

const key: InjectionKey<OrderRules> = Symbol('order rules')

/** Sets the rules for all blocks inside the calling component. */
export const provideOrderRules = (rules: OrderRules) => provide(key, rules)
export const useOrderRules = () => inject(key, liveRules)
