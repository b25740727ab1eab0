/*
 * Holds the rules for what an errand's screen shows and lets the customer do, by its status and
 * origin. The two modes, live and archive, share one interface, so a screen can take either and
 * ask it the same questions. Buttons come from tables of an action, a caption key and a condition,
 * turned into functions by buttonsFrom. The tests for own and repeatable errands are also used by
 * the cards in the lists.
 */
import { mixinIsTrue } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import type { Code } from '@/store/types'
import { isDriving } from '../errands'
import { buttonsFrom, mayReview, type ButtonRow, type CardButton } from '../orders'
import { boughtGoods, type RunOrder } from './record'

/** What the customer can do on an errand's screen. */
export type ErrandAction =
  | 'paymentGo'
  | 'cancel'
  | 'price_add_tips'
  | 'price_add_price'
  | 'reimburse'
  | 'get_reason'
  | 'evaluate'
  | 'againOrder'
  | 'addComplaint'
  | 'deleteOrder'
  | 'showChangeAddress'
  | 'editImage'

type ErrandButton = CardButton<ErrandAction>
type Button = ButtonRow<RunOrder, ErrandAction>

/**
 * open_source may be a number or text, hence `code` before the comparison.
 */
export const isOwn = ({ open_source }: RunOrder) => code(open_source) === 0
const isPrint = ({ run_kind }: RunOrder) => isOne(run_kind)

/** A runner can still be paid more, through the messenger or Alipay. */
const takesMore = (order: RunOrder) => isOwn(order) && [0, 5].includes(code(order.pay_type))

/**
 * Shared by both modes.
 */
const refunds: Button = ['get_reason', 'CKTK', ({ status }) => status === 102 || status === 103]
const mayComplain = ({ show_complaint_btn }: RunOrder) => mixinIsTrue(show_complaint_btn)

/** Whether the same errand can be ordered again. */
export const isRepeatable = (order: RunOrder) => !isPrint(order) && !boughtGoods(order)

/**
 * Paying and cancelling are offered only at 0. The tip at 10 also needs time left for a runner to
 * take the errand: a remain_takeout of 0 or -1 hides it.
 */
const liveButtons: Button[] = [
  ['paymentGo', 'XZZF', ({ status }) => status === 0, true],
  ['cancel', 'quXiaoDingDan', ({ status }) => status === 0],
  [
    'price_add_tips',
    'ZJXFGKBJ',
    order => order.status === 10 && Number(order.remain_takeout) > 0 && takesMore(order),
    true,
  ],
  ['evaluate', 'pingJiaShaiDan', order => mayReview(30)(order) && isOwn(order), true],
  ['evaluate', 'chaKanPingJia', mayReview(40)],
  refunds,
  ['againOrder', 'zaiLaiYiDan', isRepeatable],
  ['addComplaint', 'DDTS', mayComplain],
]

/**
 * The archive takes no new complaints: the button needs one that was already made.
 */
const archiveButtons: Button[] = [
  refunds,
  ['addComplaint', 'DDTS', order => mayComplain(order) && isOne(order.has_complaint)],
]

/**
 * These rows don't look at the status or the payment; `live.adding` does so before it asks them.
 * Money for goods is further ruled out for prints, drives and goods with a shop_id.
 */
const addingButtons = buttonsFrom<RunOrder, ErrandAction>([
  ['price_add_tips', 'ZJXF', () => true],
  ['price_add_price', 'ZJYSFY', order => isRepeatable(order) && !isDriving(order.kind)],
])

/** How an errand that is being followed and one from the archive differ on their screens. */
export interface ErrandMode {
  isArchive: boolean
  /** Below the headline. */
  buttons: (order: RunOrder) => ErrandButton[]
  /** Below the fees. */
  adding: (order: RunOrder) => ErrandButton[]
  hasHeadline: (order: RunOrder) => boolean
  showsDelivery: (order: RunOrder) => boolean
  /** What can be done with the customer's own pictures. */
  pictures: (order: RunOrder) => 'seen' | 'changed' | undefined
  /**
   * What the goods may cost, as the line in the fees shows it.
   */
  budget: (order: RunOrder) => Code | undefined
}

export const live: ErrandMode = {
  isArchive: false,
  buttons: buttonsFrom(liveButtons),
  // A runner is still being sought or at work in these states. Elsewhere, or if the payment can't
  // take more, the list is empty.
  adding: order =>
    [10, 20, 25].includes(order.status) && takesMore(order) ? addingButtons(order) : [],
  hasHeadline: () => true,
  // From 11 to 98, so neither while waiting for a runner nor once the errand is called off.
  showsDelivery: ({ status }) => status > 10 && status < 99,
  pictures(order) {
    if (!isOwn(order)) return undefined
    // This must come before the test for prints: from 25 on even a print's pictures can be seen,
    // but earlier they can't be changed.
    if (order.status >= 25) return 'seen'
    return isPrint(order) ? undefined : 'changed'
  },
  // Only a missing total falls back to the price; a total of "0.00" is kept.
  budget: order => boughtGoods(order)?.total ?? order.price,
}

export const archive: ErrandMode = {
  isArchive: true,
  buttons: buttonsFrom(archiveButtons),
  adding: () => [],
  hasHeadline: ({ status }) => status >= 30,
  // Unlike the live screen, this lets 102 and above through.
  showsDelivery: ({ status }) => status > 10 && ![99, 100, 101].includes(status),
  pictures: order => (order.status > 25 && isOwn(order) ? 'seen' : undefined),
  // The order's own price, even if goods with a total were bought.
  budget: ({ price }) => price,
}
