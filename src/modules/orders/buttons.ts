/*
 * Decides which actions an order's own screen offers, from a table in display order. orderButtons
 * keeps the rows whose condition holds for the order and the settings, and only then words their
 * captions, so a caption may rely on its row's condition. The caller gets plain action, icon and
 * caption, and carries out the action itself.
 */
import { mixinIsTrue } from '@/common/mixin'
import { isOne } from '@/common/values'
import { t } from '@/locales'
import type { Settings } from '@/store/types'
import { isAgainOrder } from './again'
import type { Order } from './record'

/**
 * Merges into the module that declares Code, so the type needs no import here.
 */
declare module '@/store/types' {
  interface Settings {
    /** 1: customers can't ask for a refund in the app. */
    is_hide_refund_btn?: Code
    /** A hint shown below the order's buttons. */
    order_client_text_tips?: string
    platform_fetch_address_name?: string
  }
}

export type OrderAction =
  | 'clickRiderGiveReward'
  | 'cancel'
  | 'payment'
  | 'evaluate'
  | 'againOrder'
  | 'showPickCode'
  | 'reimburse'
  | 'addComplaint'
  | 'appShare'

interface Button {
  action: OrderAction
  icon: number
  /**
   * A function, so that the text is translated on each call and can depend on the order.
   */
  caption: (order: Order) => string
  isShown: (order: Order, settings: Settings) => boolean
}

/** What can be done with an order, from left to right. */
const buttons: Button[] = [
  {
    action: 'clickRiderGiveReward',
    icon: 1,
    caption: () => '打赏骑手',
    isShown: ({ rider_give_reward }) => isOne(rider_give_reward?.show_rider_give_reward),
  },
  {
    action: 'cancel',
    icon: 6,
    caption: () => t('quXiaoDingDan'),
    isShown: ({ status }) => status === 0,
  },
  {
    action: 'payment',
    icon: 8,
    caption: () => t('liJiZhiFu'),
    isShown: ({ status }) => status === 0,
  },
  {
    action: 'evaluate',
    icon: 2,
    // The condition below admits 30 and 40 only, so whatever is not 30 here has been reviewed.
    caption: ({ status }) => t(status === 30 ? 'pingJiaShaiDan' : 'chaKanPingJia'),
    isShown: ({ status }) => status === 30 || status === 40,
  },
  {
    action: 'againOrder',
    icon: 3,
    caption: () => t('zaiLaiYiDan'),
    // Cancelled and refunded orders, from 99 up, can be repeated too. A groupon_good_id that is
    // missing or '0' does not stand in the way.
    isShown: order => order.status >= 10 && !Number(order.groupon_good_id) && isAgainOrder(order),
  },
  {
    action: 'showPickCode',
    icon: 5,
    caption: () => t('quCan'),
    isShown: ({ shops }) => isOne(shops[0].show_buyer_can_receive),
  },
  {
    action: 'reimburse',
    icon: 6,
    // At status 15 the button is worded as a cancellation, but it still triggers reimburse and not
    // cancel.
    caption: ({ status }) => t(status === 15 ? 'quXiaoDingDan' : 'SQTK'),
    // The setting overrules the server: with is_hide_refund_btn at 1 the button stays away even if
    // the shop's part allows a refund.
    isShown: ({ shops }, { is_hide_refund_btn }) =>
      mixinIsTrue(shops[0].show_refund_btn) && !isOne(is_hide_refund_btn),
  },
  {
    action: 'addComplaint',
    icon: 4,
    caption: () => t('DDTS'),
    isShown: ({ show_complaint_btn }) => mixinIsTrue(show_complaint_btn),
  },
  {
    action: 'appShare',
    icon: 7,
    caption: () => t('yaoQingHaoYouPinTuan'),
    isShown: ({ status, show_complaint_btn }) => status === 5 && mixinIsTrue(show_complaint_btn),
  },
]

export const orderButtons = (order: Order, settings: Settings) =>
  buttons
    .filter(({ isShown }) => isShown(order, settings))
    .map(({ action, icon, caption }) => ({ action, icon, caption: caption(order) }))
