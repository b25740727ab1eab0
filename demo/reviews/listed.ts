/*
 * Merges the stored reviews of the demo's customers with the made-up ones of other buyers into one
 * list for a shop. `ownReviews` first brings the stored ones into the same shape; then age and
 * privacy are checked and the rest sorted. The filtered list and the summary both start from that
 * result, so their counts agree for the same visitor.
 */
import { allOrders } from '../orders/past'
import type { Call } from '../protocol/call'
import { shopById } from '../shops/storefront'
import { users, visitor } from '../users/records'
import { buyersReviews, LISTED, type ListedReview } from './buyers'
import { reviews } from './records'

/**
 * A score of 3 fits neither score filter: scores 5, 4, 3 and 1 count as 4 for `all`, 2 for
 * `score_5` and 1 for `score_1`.
 */
const filters: Record<string, (review: ListedReview) => boolean> = {
  all: () => true,
  image: ({ images }) => images.length > 0,
  score_5: ({ match_score }) => match_score >= 4,
  score_1: ({ match_score }) => match_score <= 2,
}

/** The reviews by the demo's own customers. */
const ownReviews = ({ operator }: Call, shop: number) =>
  reviews(operator)
    .filter(({ of, shop_id }) => of === 'shop' && shop_id === shop)
    .map(review => {
      const author = users(operator).find(({ uid }) => uid === review.uid)!
      const { priced } = allOrders(operator).find(({ id }) => id === review.order_id)!
      const good_number = priced.lines.reduce((sum, { quantity }) => sum + quantity, 0)
      // The defaults stand before the spread, so that a review's own reply or privacy mark
      // replaces them.
      return {
        comment_reply: '',
        only_self: 0,
        ...review,
        username: author.nick_name,
        avatar: author.avatar_url,
        good_number,
      }
    })

/** A shop's reviews of the last days, newest first. A private one is for its author only. */
export function listedReviews(call: Call): ListedReview[] {
  const { operator, fields } = call
  const shop = shopById(call, fields.shop_id)
  const isListed = ({ created_at, only_self, uid }: ListedReview) =>
    created_at > operator.now() - LISTED && (!only_self || uid === visitor(call)?.uid)
  return [...ownReviews(call, shop.id), ...buyersReviews(operator, shop)]
    .filter(isListed)
    .toSorted((one, other) => other.created_at - one.created_at)
}

export const filtered = (call: Call) =>
  listedReviews(call).filter(filters[call.fields.type ?? ''] ?? filters.all)

export function summary(call: Call) {
  const all = listedReviews(call)
  // Without reviews this is 0 / 0, NaN, which is why the reply checks the length before using it.
  const service = all.reduce((sum, { service_score }) => sum + service_score, 0) / all.length
  return {
    match_score: shopById(call, call.fields.shop_id).match_score,
    service_score: all.length ? service.toFixed(1) : '5.0',
    count: Object.fromEntries(
      Object.entries(filters).map(([type, fits]) => [type, all.filter(fits).length]),
    ),
  }
}
