import { pastErrands } from '../errands/past'
import type { Errand } from '../errands/records'
import { earn } from '../membership/records'
import { pastOrders } from '../orders/past'
import type { Order } from '../orders/records'
import { rewardTask } from '../points/tasks'
import { records, type Operator } from '../protocol/operator'

const FIRST_ID = 61_001
const DAY = 86_400

/** What the customer says, about a shop or a runner alike. */
export interface Verdict {
  match_score: number
  service_score: number
  comment: string
  anonymous: number
  images: string[]
}

export interface Review extends Verdict {
  id: number
  /** What it is about: the shop or the runner of an order, or the runner of an errand. */
  of: 'shop' | 'rider' | 'errand'
  /** The author. */
  uid: number
  order_id: number
  shop_id: number
  created_at: number
  /** The review can be changed until then; 0 once it has been changed. */
  effec_at: number
  /** The shop's answer. */
  comment_reply?: string
  /** 1: the operator shows the review to its author only. */
  only_self?: number
}

function add(all: Review[], of: Review['of'], order: Order | Errand, verdict: Seed, now: number) {
  all.push({
    id: FIRST_ID + all.length,
    of,
    uid: order.uid,
    order_id: order.id,
    shop_id: 'shop' in order.priced ? order.priced.shop.id : 0,
    ...verdict,
    created_at: now,
    effec_at: now + 3 * DAY,
  })
}

const praise = { match_score: 5, service_score: 5, anonymous: 0, images: [] }

type Seed = Verdict & Pick<Review, 'comment_reply' | 'only_self'>

const seeds: [order: number, of: Review['of'], daysAgo: number, Seed][] = [
  [
    870_010,
    'shop',
    1,
    {
      ...praise,
      service_score: 4,
      comment: '三文鱼很新鲜，饭团到手还是温的。下次酱油可以多给一包。',
      images: ['/goods/salmon-sushi.png', '/goods/rice-ball.png'],
      comment_reply: '谢谢支持！酱油下次给您多放两包。',
    },
  ],
  [870_010, 'rider', 1, { ...praise, comment: '快速准时，礼貌热情，' }],
  [
    870_011,
    'shop',
    5,
    {
      ...praise,
      match_score: 3,
      comment: '鸡胸肉不柴，就是牛油果比图片上少了些。',
      anonymous: 1,
      images: ['/goods/avocado-salad.png'],
      only_self: 1,
    },
  ],
]

export const reviews = records('reviews', operator => {
  const all: Review[] = []
  for (const [id, of, daysAgo, verdict] of seeds) {
    const order = pastOrders(operator).find(order => order.id === id)!
    add(all, of, order, verdict, operator.now() - daysAgo * DAY)
  }
  const comment = '办事利落，到之前还打了电话，'
  for (const errand of pastErrands(operator).filter(({ isReviewed }) => isReviewed))
    add(all, 'errand', errand, { ...praise, comment }, errand.completed_at + 600)
  return all
})

export const reviewOf = (operator: Operator, of: Review['of'], order: Order | Errand) =>
  reviews(operator).find(review => review.of === of && review.order_id === order.id)

export function publish(
  operator: Operator,
  of: Review['of'],
  order: Order | Errand,
  verdict: Verdict,
) {
  add(reviews(operator), of, order, verdict, operator.now())
  if (of === 'rider') return
  // A reviewed order takes no shop review any more, so the runner's review alone leaves it open.
  order.isReviewed = true
  rewardTask(operator, order.uid, 'ORDER_EVAL')
  if ('shop' in order.priced && verdict.match_score >= 4)
    earn(operator, order.priced.shop, order.uid, 'praise')
}
