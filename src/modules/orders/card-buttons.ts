import { mixinIsTrue } from '@/common/mixin'
import { isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import { isShowAgainOrder } from './card-reorder'
import type { ListedOrder } from './listed'
import { isUnpaid } from './record'

export type CardAction =
  'pickCode' | 'contact' | 'evaluate' | 'againOrder' | 'payment' | 'appShare' | 'cancel'

export interface CardButton<Action = CardAction> {
  action: Action
  caption: string
  /** The order waits for this step, so its button stands out. */
  isMain: boolean
}

const mayReview = (status: number) => (order: ListedOrder) =>
  order.status === status && !isOne(order.has_refund)

/** From left to right. */
const buttons: [CardAction, TextKey, isShown: (order: ListedOrder) => boolean, isMain?: true][] = [
  ['pickCode', 'quCan', ({ shops }) => isOne(shops[0].show_buyer_can_receive), true],
  ['contact', 'lianXiKeFu', ({ show_link_btn }) => mixinIsTrue(show_link_btn)],
  ['evaluate', 'pingJiaShaiDan', mayReview(30), true],
  ['evaluate', 'chaKanPingJia', mayReview(40)],
  ['againOrder', 'zaiLaiYiDan', order => !isUnpaid(order) && isShowAgainOrder(order)],
  ['payment', 'liJiZhiFu', isUnpaid, true],
  ['appShare', 'yaoQingHaoYouPinTuan', ({ status }) => status === 5, true],
  ['cancel', 'quXiaoDingDan', isUnpaid],
]

export const cardButtons = (order: ListedOrder): CardButton[] =>
  buttons
    .filter(([, , isShown]) => isShown(order))
    .map(([action, key, , isMain = false]) => ({ action, caption: t(key), isMain }))
