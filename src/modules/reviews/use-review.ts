import { computed, onUnmounted } from 'vue'
import { serverTime } from '@/api/server-clock'
import { accepted, agreed, answered, busy, need, useAction } from '@/common/action'
import { changing } from '@/common/changes'
import { alert } from '@/common/fun'
import type { useRecord } from '@/common/loading'
import { useEntered, useLeave, useVisit } from '@/common/screen'
import { same } from '@/common/values'
import { hideLoading } from '@/platform/dialog/dialog'
import {
  draftOf,
  holds,
  isFixed,
  isPublished,
  reviewFields,
  type Draft,
  type Review,
  type ReviewKind,
} from './review'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** Reviews being written, by the kind and the order. */
    reviewDrafts: Record<string, Draft>
  }
}

/** The loader of a review that is there. */
export type LoadedReview = ReturnType<typeof useRecord<Review>>

export interface ReviewSource {
  kind: ReviewKind
  /** Tells the reviewed order from all others. */
  order: string
  load: () => Promise<Review>
}

/** Holds what the customer makes of a review, and publishes that. */
export function useReview({ kind, order, load, review }: ReviewSource & { review: LoadedReview }) {
  const leave = useLeave()
  const visit = useVisit()
  const stored = computed(() => draftOf(review.value!))
  const draft = useEntered('reviewDrafts', stored.value, { of: [kind.name, order].join() })
  const isEditable = computed(() => !isFixed(review.value!, serverTime()))
  const shown = computed(() => (isEditable.value ? draft.value : stored.value))
  /** What the customer wrote for a review that can't be changed any more. */
  const unpublished = computed(() =>
    shown.value.comment.trim() === draft.value.comment.trim() ? undefined : draft.value,
  )

  /** The review on the server, if it was published or changed since this screen loaded it. */
  async function newerThan(before: Review) {
    const now = await busy('发布中...', () => visit(load()))
    const isSame = same(now.id, before.id) && same(now.effec_at, before.effec_at)
    return isPublished(now) && !isSame ? now : undefined
  }

  const publish = useAction(async () => {
    const isComplete = !kind.needsComment?.(draft.value) || draft.value.comment.trim()
    need(isComplete, '请输入评价内容！', 'comment')
    await agreed(kind.question)
    const loaded = review.value!
    const { isSent: wasSent } = draft.value
    const newer = wasSent && (await newerThan(loaded))
    if (newer) {
      // It may be an earlier text than the form's, or one that was written on another phone.
      const isMine = holds(newer, draft.value)
      await busy('发布中...', review.load)
      draft.value.isSent = false
      return alert(isMine ? '刚才的评价已经发布成功了' : '已有一条评价，你现在写的内容还没有发布')
    }

    const fields = reviewFields(draft.value, await visit(kind.upload(draft.value.pictures)))
    draft.value.isSent = true
    const reply = await answered(
      () => changing({ kind: 'account' }, loaded.send(fields)),
      '发布中...',
    )
    // A gateway's error page has no status, and doesn't tell whether the server got the review.
    draft.value.isSent = wasSent || reply.status === 1 || reply.status === undefined
    accepted(reply)
    await alert(isPublished(loaded) ? kind.changed : '评价发布成功！')
    draft.forget()
    leave()
  })

  onUnmounted(() => {
    if (publish.running.value) hideLoading()
    // What says no more than the review itself would hide a later change of it.
    if (holds(review.value!, draft.value)) draft.forget()
  })

  return { draft: shown, unpublished, isEditable, publish }
}
