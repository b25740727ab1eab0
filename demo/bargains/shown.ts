/*
 * Builds the replies that show goods on offer and running or ended price cuts. taskShown settles
 * on one moment, has progressOf and priceOf work from it, and passes the helpers on to
 * memberShown. Both replies share the same cut-down goods and shop.
 */
import { offerNow } from '../deals/left'
import { written, type Operator } from '../protocol/operator'
import type { Good } from '../shops/catalogue'
import { sellerOf } from '../shops/search'
import { shopById } from '../shops/storefront'
import { endOf, isRunning, priceOf, type Cut } from './records'
import { progressOf } from './helpers'

/**
 * Whole cents become a string with two decimals, so 1250 gives "12.50".
 */
const yuan = (cents: number) => (cents / 100).toFixed(2)

const lines = [
  '手起刀落，干净利落！',
  '这一刀，砍在了心坎上',
  '刀不大，心意到了',
  '够朋友吧，下次请我吃饭',
  '还有谁？一起来砍！',
]

const shopShown = (operator: Operator, { shop_id }: Good) =>
  sellerOf(shopById({ operator }, String(shop_id)))

const goodShown = ({ id, title, image, price, total_sales, monthly_sales }: Good) => ({
  id,
  title,
  image,
  price,
  total_sales,
  monthly_sales,
})

/** Goods as the list of bargains has them. */
export function offerShown(operator: Operator, good: Good) {
  // The `!` takes for granted that these goods have a bargain offer; `kind` is taken out so that
  // it stays out of the reply.
  const { kind: _, ...offer } = offerNow(operator, good, 'bargain')!
  return { ...offer, good: goodShown(good), shop: shopShown(operator, good) }
}

type Member = ReturnType<typeof progressOf>['members'][number]

/**
 * `place` counts from the earliest helper, so a helper keeps the same line when others join: place
 * 6 gives 6 % 5 = 1, the second line.
 */
export const memberShown = ({ good }: Cut, { user, isNew, amount }: Member, place: number) => ({
  user_nickname: user.nick_name,
  user_avatar: user.avatar_url,
  is_new_user_critical: isNew && good.bargain!.is_new_user_critical ? 1 : 0,
  bargain_price: yuan(amount),
  text: lines[place % lines.length],
})

/** A price cut with all that its screen shows, the latest helper first. */
export function taskShown(operator: Operator, cut: Cut) {
  const { good } = cut
  // Time stops at the cut's end, so ended_at_timer comes down to 0 and no further.
  const now = Math.min(operator.now(), endOf(cut))
  const { members } = progressOf(cut, now)
  const { min_price, open_zone_limit } = good.bargain!
  return {
    id: cut.id,
    user_id: cut.uid,
    user_nickname: cut.nick_name,
    good: goodShown(good),
    shop: shopShown(operator, good),
    price: priceOf(cut, now),
    min_price,
    bargain_price: yuan(members.reduce((sum, { amount }) => sum + amount, 0)),
    status: isRunning(operator, cut) ? 1 : 0,
    open_zone_limit,
    created_at: written(cut.started_at),
    ended_at_text: written(endOf(cut)),
    ended_at_timer: endOf(cut) - now,
    members: members.map((member, place) => memberShown(cut, member, place)).toReversed(),
  }
}
