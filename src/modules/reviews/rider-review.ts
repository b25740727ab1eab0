import { evaluateRider } from '@/api/api-list'
import { maybe } from '@/api/reading'
import { StepEnded, type ApiReply } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import { changing, type OrderKey } from '@/common/changes'
import { alert } from '@/common/fun'
import { dataOf } from '@/common/loading'
import { storePicturesTogether } from '@/common/pictures'
import { isOne } from '@/common/values'
import { readable } from '@/platform/shape'
import type { Code } from '@/store/types'
import { noRiderPicture, type Rider } from '../orders'
import type { ReviewIds } from './hub'
import { isPublished, type Review, type ReviewKind, type ReviewReply } from './review'
import { tagsFor } from './tags'

export const riderReview: ReviewKind = {
  name: 'rider',
  firstScore: 'songHuoSuDu',
  wordColour: 'var(--good)',
  placeholder: '说说你对骑手的印象(送货速度,服务态度)',
  tags: draft => tagsFor(draft.service_score),
  keepsFoot: false,
  question: '确定要发布对骑手的评价吗？',
  upload: pictures => storePicturesTogether(pictures, 'rider.evaluate'),
  changed: '更改评价成功！',
}

/** A driver brings the customer, and no goods. */
export const driverReview: ReviewKind = {
  ...riderReview,
  firstScore: 'jiaShiPingWen',
  placeholder: '说说你对司机的印象(驾驶平稳,服务态度)',
  tags: draft => tagsFor(draft.service_score).filter(tag => !/[餐货]品/.test(tag)),
  question: '确定要发布对司机的评价吗？',
}

/** The one endpoint answers each operation with other data, so it has no type in `Replies`. */
async function read<T>(fields: Fields) {
  const reply = await evaluateRider(fields, { repeats: true })
  if (reply.status !== 1) return reply as ApiReply<T | null>
  const data = readable(reply.data ?? null, maybe())
  if (data === undefined) throw new StepEnded(reply)
  return { ...reply, data: data as T | null }
}

export const riderReviewIds = (target_id: Code) =>
  read<ReviewIds>({ _: 'getOrderRider', target_id })

/** The request layer reports no refusal of this endpoint. */
function report({ status, msg }: ApiReply) {
  if (status !== 1) alert(msg || '发布失败，请稍后重试')
}

/** `kind` is 0 for a takeaway order and 1 for an errand. */
export async function loadRiderReview(target_id: Code, kind: Code): Promise<Review> {
  const reply = await read<ReviewReply & { rider?: Rider }>({ _: 'getInfo', kind, target_id })
  // A server may say "no review yet" with a plain refusal, so that gives an empty form.
  if (reply.status !== 1 && reply.status !== 0) throw new StepEnded(reply)
  const review = dataOf(reply) || {}
  const operation = isPublished(review) ? { _: 'update', _id: review.id } : { _: 'create' }
  return {
    ...review,
    about: { picture: review.rider?.avatar_url || noRiderPicture },
    async send(fields) {
      const order: OrderKey = { kind: isOne(kind) ? 'run' : 'order', id: target_id }
      const request = evaluateRider({ ...operation, kind, target_id, ...fields })
      const answer = await changing(order, request)
      report(answer)
      return answer
    },
  }
}
