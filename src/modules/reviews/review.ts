import type { ApiReply } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import { storedPicture, type Picture } from '@/common/pictures'
import { code, isOne } from '@/common/values'
import type { Code } from '@/store/types'
import { tagsIn, type Comment } from './tags'

/** A review as the server sends it. One that isn't written yet may lack every field. */
export interface ReviewReply {
  id?: Code
  match_score?: Code
  service_score?: Code
  comment?: string | null
  anonymous?: Code
  images?: string[] | string | null
  /** The review can be changed until then, in Unix seconds; 0 once it has been changed. */
  effec_at?: Code
}

/** What the customer fills in. */
export interface Draft extends Comment {
  match_score: number
  service_score: number
  anonymous: boolean
  pictures: Picture[]
  /** A try to publish was not refused, so the server may have it even if no answer came. */
  isSent?: boolean
}

/** A loaded review, with whom it is about and the way to publish it. */
export interface Review extends ReviewReply {
  about: { picture?: string; name?: string }
  send: (fields: Fields) => Promise<ApiReply>
}

/** The points in which the review of a shop and that of a runner differ. */
export interface ReviewKind {
  name: 'shop' | 'rider'
  firstScore: 'miaoShuXiangFu' | 'songHuoSuDu' | 'jiaShiPingWen'
  wordColour: string
  placeholder: string
  tags?: (draft: Draft) => string[]
  /** Whether the anonymous row and the tip stay on a review that can't be changed. */
  keepsFoot: boolean
  needsComment?: (draft: Draft) => boolean
  question: string
  upload: (pictures: Picture[]) => Promise<string[]>
  changed: string
}

export const scoreWords = ['', '非常差', '差', '一般', '好', '非常好']

const score = (value?: Code) => (scoreWords[code(value)] ? code(value) : 5)

export function draftOf({ match_score, service_score, anonymous, ...review }: ReviewReply): Draft {
  const comment = String(review.comment ?? '')
  const paths = Array.isArray(review.images)
    ? review.images
    : String(review.images ?? '').split(',')
  return {
    match_score: score(match_score),
    service_score: score(service_score),
    comment,
    shown: comment,
    tags: tagsIn(comment),
    anonymous: isOne(anonymous),
    pictures: paths.filter(Boolean).map(storedPicture),
  }
}

export const isPublished = ({ id }: ReviewReply) => code(id) > 0

/** A review without `effec_at` is not fixed: comparing with NaN is false. */
export const isFixed = ({ effec_at }: ReviewReply, now: number) => now > code(effec_at)

/** Whether the review says all that the draft does. A server may trim the text or add a picture's host. */
export function holds(review: ReviewReply, draft: Draft) {
  const there = draftOf(review)
  const isThere = ({ stored }: Picture) =>
    stored && there.pictures.some(({ shown }) => shown.endsWith(stored))
  return (
    there.match_score === draft.match_score &&
    there.service_score === draft.service_score &&
    there.anonymous === draft.anonymous &&
    there.comment.trim() === draft.comment.trim() &&
    there.pictures.length === draft.pictures.length &&
    draft.pictures.every(isThere)
  )
}

export const reviewFields = (draft: Draft, paths: string[]) => ({
  match_score: draft.match_score,
  service_score: draft.service_score,
  comment: draft.comment,
  anonymous: Number(draft.anonymous),
  images: paths.join(','),
})
