import { complaintAdd } from '@/api/api-list'
import { useCreation } from '@/common/action/creation'
import type { Warning } from '@/common/action/unanswered'
import { goto } from '@/common/fun'
import { peek } from '@/common/hand-over'
import type { Picture } from '@/common/pictures'
import { route } from '@/common/route'
import { onLeft } from '@/common/screen'
import { isOne } from '@/common/values'
import type { ComplaintSubject } from './subject'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** Complaints being written, by the order that they are about. */
    complaintDrafts: Record<string, ComplaintDraft>
  }
}

interface ComplaintDraft {
  phone: string
  /** The type of the chosen target. */
  target: string
  type: string
  contents: string
  pictures: Picture[]
  isFiled?: boolean
}

/**
 * An order may learn of its complaint late, so those of this run of the app are remembered. After a
 * reload of the form, its draft still knows.
 */
const filed = new Set<string>()

const keyOf = ({ kind, id }: ComplaintSubject) => `complaint:${kind}:${id}`

export const statusOf = ({ id, kind }: ComplaintSubject) =>
  route('/pages/user/complaint/complaint-status', { id, kind })

export function isFiled(subject: ComplaintSubject) {
  const key = keyOf(subject)
  return isOne(subject.has_complaint) || filed.has(key) || peek('complaintDrafts')?.[key]?.isFiled
}

export function useComplaint(subject: ComplaintSubject) {
  const of = keyOf(subject)
  const blank = { phone: '', target: '', type: '', contents: '', pictures: [] }
  const warning: Warning = {
    title: '上一次投诉可能已提交',
    again: '仍要提交',
    look: ['查看投诉', () => goto(statusOf(subject))],
  }
  const { draft, confirm, send } = useCreation('complaintDrafts', blank, warning, of)
  onLeft(() => draft.value.isFiled && draft.forget())

  async function file(target: string, images: string[]) {
    const { id: order_id, kind } = subject
    const { contents, phone, type } = draft.value
    const to_user_type = target.toUpperCase()
    const fields = { order_id, kind, contents, phone, to_user_type, images, type }
    await send(() => complaintAdd(fields))
    filed.add(of)
    draft.value.isFiled = true
  }
  return { draft, confirm, file }
}
