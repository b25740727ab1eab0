/*
 * Serves reviews of shops, of the runners of orders and of errands with one set of steps. A route
 * finds the order or errand, `create` checks that it is finished and not yet reviewed, and
 * `publish` stores the verdict. Changes go by the review's own id through `ownReview` instead. The
 * runner calls share one path, where the field `_` picks the operation and `kind` tells errands
 * from orders.
 */
import { ownErrand } from '../errands/own'
import { statusOf } from '../errands/progress'
import type { Errand } from '../errands/records'
import { runnerOf } from '../errands/runners'
import { progress } from '../orders/progress'
import type { Order } from '../orders/records'
import { own } from '../orders/routes'
import { shownOrder } from '../orders/shown'
import { page, refuse, type Call, type Endpoints } from '../protocol/call'
import { sentPictures } from '../uploads/records'
import { signedIn } from '../users/records'
import { filtered, listedReviews, summary } from './listed'
import { publish, reviewOf, reviews, type Review, type Verdict } from './records'

/**
 * Takes a single digit: '4' gives 4, while '6', '4.5' and a missing field are refused.
 */
const score = (text = '') => (/^[1-5]$/.test(text) ? Number(text) : refuse('请打 1 到 5 分'))

function verdict(call: Call, kept: string[] = []): Verdict {
  const { fields } = call
  return {
    match_score: score(fields.match_score),
    service_score: score(fields.service_score),
    comment: fields.comment ?? '',
    anonymous: fields.anonymous === '1' ? 1 : 0,
    images: sentPictures(call, kept),
  }
}

function create(call: Call, of: Review['of'], order: Order | Errand) {
  const { operator } = call
  const now = operator.now()
  // Only errands are told by `taken_at`; the two kinds have separate status functions, whose
  // results are checked alike below.
  const status = 'taken_at' in order ? statusOf(order, now) : progress(order, now).status
  if (![30, 40].includes(status)) refuse('订单完成后才能评价')
  if (reviewOf(operator, of, order)) refuse('已经评价过了')
  // The verdict is read before `publish` runs, so a bad score or picture stores nothing.
  publish(operator, of, order, verdict(call))
}

function ownReview(call: Call, of: Review['of']) {
  const { uid } = signedIn(call)
  const review = reviews(call.operator).find(({ id }) => String(id) === call.fields._id)
  // Another author's review and one of another kind get the same answer as an unknown id.
  return review?.of === of && review.uid === uid ? review : refuse('评价不存在')
}

function change(call: Call, of: Review['of']) {
  const review = ownReview(call, of)
  // A changed review has 0 here, which any present time exceeds, so it is refused like an expired
  // one.
  if (call.operator.now() > review.effec_at) refuse('这条评价已不能更改')
  // The verdict is complete before anything is assigned, so a refused change leaves the old review
  // and its right to a change.
  Object.assign(review, verdict(call, review.images), { effec_at: 0 })
}

/** The order or errand that `target_id` names, its last runner and their review. */
function delivery(call: Call) {
  const { operator, fields } = call
  // A missing or '0' `kind` means an order, any other number an errand.
  if (Number(fields.kind)) {
    const order = ownErrand(call, fields.target_id)
    // The time of taking can lie ahead, and until then the errand has no runner to show.
    const rider = order.taken_at <= operator.now() ? runnerOf(order) : undefined
    return { of: 'errand', order, rider, review: reviewOf(operator, 'errand', order) } as const
  }
  const order = own(call, fields.target_id)
  const { third_rider, sec_rider, rider } = shownOrder(operator, order)
  // Looks from the third runner back to the first; an entry without `uid` holds no runner.
  const last = [third_rider, sec_rider, rider].find(one => 'uid' in one)
  return {
    of: 'rider',
    order,
    rider: last as { uid: number } | undefined,
    review: reviewOf(operator, 'rider', order),
  } as const
}

const riderOperations: Endpoints = {
  getOrderRider(call) {
    const { rider, review } = delivery(call)
    return rider && review ? { [rider.uid]: review.id } : []
  },
  getInfo(call) {
    const { rider, review } = delivery(call)
    // Without a review the spread adds nothing, and the reply holds the runner alone.
    return { ...review, rider }
  },
  create(call) {
    const { of, order, rider } = delivery(call)
    if (!rider) refuse('这个订单没有骑手')
    // Calls the function above, not this method, whose name is not in scope here.
    create(call, of, order)
  },
  update: call => change(call, Number(call.fields.kind) ? 'errand' : 'rider'),
}

export default {
  '/evaluate_shop/getOrderShops': call => {
    const review = reviewOf(call.operator, 'shop', own(call))
    return review ? { [review.shop_id]: review.id } : []
  },
  '/evaluate_shop/get': call => ownReview(call, 'shop'),
  '/evaluate_shop/create': call => {
    const order = own(call)
    if (String(order.priced.shop.id) !== call.fields.shop_id) refuse('订单里没有这家店铺')
    create(call, 'shop', order)
  },
  '/evaluate_shop/save': call => change(call, 'shop'),
  '/evaluate_shop/all': call => page(filtered(call), call),
  '/evaluate_shop/getShopEvaluateInfo': summary,
  '/evaluate_shop/getShopEvaluateCount': call => listedReviews(call).length,
  '/evaluate/rider': call => (riderOperations[call.fields._ ?? ''] ?? refuse('未知的操作'))(call),
} satisfies Endpoints
