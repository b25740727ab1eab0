import { isOne, same } from '@/common/values'
import type { Code } from '@/store/types'

/** A review in a shop's list. */
export interface PublishedReview {
  /** The author. */
  uid: Code
  username?: string
  avatar?: string
  anonymous?: Code
  match_score: Code
  created_at?: Code
  /** How many goods were in the order. */
  good_number?: Code
  comment?: string | null
  images?: string[] | null
  /** The shop's answer. */
  comment_reply?: string | null
  /** 1: only its author may see it. */
  only_self?: Code
}

export const reviewFilters = [
  { type: 'all', name: '全部' },
  { type: 'image', name: '带图' },
  { type: 'score_5', name: '好评' },
  { type: 'score_1', name: '差评' },
] as const

/** What a shop's reviews come to. */
interface ReviewSummary {
  match_score?: Code
  service_score?: Code
  /** How many reviews each filter finds. */
  count?: Partial<Record<(typeof reviewFilters)[number]['type'], Code>> | null
}

declare module '@/api/replies' {
  interface Replies {
    '/evaluate_shop/all': PublishedReview[] | null
    '/evaluate_shop/getShopEvaluateInfo': ReviewSummary | null
  }
}

export const isVisibleTo = (uid: Code | undefined, review: PublishedReview) =>
  !isOne(review.only_self) || (!!uid && same(review.uid, uid))
