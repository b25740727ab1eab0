/*
 * Picks the buttons on an order's card in the lists. buttonsFrom turns a table of rows into a
 * function that filters them by the order and translates the captions of those left. The live
 * table spreads the archived rows into its own, so a change to these shows in both lists.
 */
import { mixinIsTrue } from '@/common/mixin'
import { isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Code } from '@/store/types'
import { isShowAgainOrder } from './card-reorder'
import type { ListedOrder } from './listed'
import { isUnpaid } from './record'

export type ArchivedAction = 'contact' | 'evaluate'
export type CardAction =
  ArchivedAction | 'pickCode' | 'againOrder' | 'payment' | 'appShare' | 'cancel'

export interface CardButton<Action = CardAction> {
  action: Action
  caption: string
  /** The order waits for this step, so its button stands out. */
  isMain: boolean
}

/**
 * The position in the tuple gives the meaning; a row without the fourth entry gets isMain false.
 */
export type ButtonRow<Order, Action> = [
  action: Action,
  caption: TextKey,
  isShown: (order: Order) => boolean,
  isMain?: true,
]

/** Returns a function that picks the buttons of an order's card from a table. */
export const buttonsFrom =
  <Order, Action>(table: ButtonRow<Order, Action>[]) =>
  (order: Order): CardButton<Action>[] =>
    table
      .filter(([, , isShown]) => isShown(order))
      .map(([action, key, , isMain = false]) => ({ action, caption: t(key), isMain }))

interface Reviewed {
  status: number
  has_refund?: Code
}

/**
 * Takes the status first and returns the condition, so that it can stand in a table row. A
 * has_refund of 1 rules out reviewing at either status.
 */
export const mayReview = (status: number) => (order: Reviewed) =>
  order.status === status && !isOne(order.has_refund)

export const offersContact = ({ show_link_btn }: { show_link_btn?: Code | boolean }) =>
  mixinIsTrue(show_link_btn)

/**
 * Both evaluate rows share one action, but an order has one status, so at most one of them shows.
 * It must be defined before cardButtons, which spreads it while the module loads.
 */
const archived: ButtonRow<ListedOrder, ArchivedAction>[] = [
  ['contact', 'lianXiKeFu', offersContact],
  ['evaluate', 'pingJiaShaiDan', mayReview(30), true],
  ['evaluate', 'chaKanPingJia', mayReview(40)],
]

export const archivedCardButtons = buttonsFrom(archived)

/** From left to right. */
export const cardButtons = buttonsFrom<ListedOrder, CardAction>([
  ['pickCode', 'quCan', ({ shops }) => isOne(shops[0].show_buyer_can_receive), true],
  ...archived,
  ['againOrder', 'zaiLaiYiDan', order => !isUnpaid(order) && isShowAgainOrder(order)],
  ['payment', 'liJiZhiFu', isUnpaid, true],
  ['appShare', 'yaoQingHaoYouPinTuan', ({ status }) => status === 5, true],
  ['cancel', 'quXiaoDingDan', isUnpaid],
])
