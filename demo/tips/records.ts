/*
 * Decides whether an order can be tipped and builds the tip fields shown with it. The payment of
 * tips uses the same checks and limits, so what is offered and what is accepted agree.
 */
import { sum, yuan } from '../orders/basket'
import { progress, wayOf } from '../orders/progress'
import type { Order } from '../orders/records'

const DAYS_TO_TIP = 3

export const tipConfig = {
  reward_rules: [
    { money: '2', name: '送瓶水', image: '/goods/mineral-water.png' },
    { money: '5', name: '加个鸡腿', image: '/goods/drumstick.png' },
    { money: '8.8', name: '请喝奶茶', image: '/goods/bubble-tea.png' },
  ],
  open_custom_money: 1,
  max_custom_money: '50',
}

/** The operator's own runners can be tipped, from the moment that they take an order. */
export const offersTip = (order: Order, now: number) =>
  wayOf(order) === 'runner' && progress(order, now).part > 0

/**
 * Counted from the creation of the order, not its delivery. Exactly 259,200 seconds is still in
 * time.
 */
export const isTooOld = ({ created_at }: Order, now: number) =>
  now - created_at > DAYS_TO_TIP * 86_400

/**
 * Tips are kept in cents, and an order without any counts as 0.
 */
export const tipsShown = (order: Order, now: number) => ({
  show_rider_give_reward: offersTip(order, now) ? 1 : 0,
  pay_amount: yuan(sum((order.tips ?? []).map(({ amount }) => amount))),
  config: tipConfig,
  is_over_day_limit: isTooOld(order, now) ? 1 : 0,
  order_day_limit: DAYS_TO_TIP,
})
