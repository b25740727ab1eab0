import { complaintAdd } from '@/api/api-list'
import { agreed } from '@/common/action'
import { goto } from '@/common/fun'
import { peek } from '@/common/hand-over'
import { route } from '@/common/route'
import { isOne } from '@/common/values'
import { agreedToRepeat, submitNoted } from '@/common/action/unanswered'
import type { ComplaintSubject } from './subject'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The complaint being written, kept for a reload. `of` tells which order it is about. */
    complaintDraft: ComplaintDraft
  }
}

export interface ComplaintDraft {
  of: string
  phone: string
  /** The type of the chosen target. */
  target: string
  type: string
  contents: string
  isFiled?: boolean
}

/**
 * An order may learn of its complaint late, so those of this run of the app are remembered. After a
 * reload of the form, its draft still knows.
 */
const filed = new Set<string>()

export const keyOf = ({ kind, id }: ComplaintSubject) => `complaint:${kind}:${id}`

export const statusOf = ({ id, kind }: ComplaintSubject) =>
  route('/pages/user/complaint/complaint-status', { id, kind })

export function isFiled(subject: ComplaintSubject) {
  const key = keyOf(subject)
  const draft = peek('complaintDraft')
  return isOne(subject.has_complaint) || filed.has(key) || (draft?.of === key && draft.isFiled)
}

/** Asks before a complaint is filed. After an unanswered one, it warns of that first. */
export async function confirmComplaint(subject: ComplaintSubject) {
  await agreedToRepeat(keyOf(subject), {
    title: '上一次投诉可能已提交',
    again: '仍要提交',
    look: ['查看投诉', () => goto(statusOf(subject))],
  })
  await agreed('确定要提交吗？')
}

/** A failure, or a reply that was lost, ends the action. */
export async function fileComplaint(
  subject: ComplaintSubject,
  { phone, target, type, contents }: ComplaintDraft,
  images: string[],
) {
  const { id: order_id, kind } = subject
  const to_user_type = target.toUpperCase()
  const fields = { order_id, kind, contents, phone, to_user_type, images, type }
  await submitNoted(keyOf(subject), () => complaintAdd(fields))
  filed.add(keyOf(subject))
}
