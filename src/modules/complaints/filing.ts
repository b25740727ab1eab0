/*
 * Keeps a complaint's draft for each order or errand, sends it and remembers that it was filed.
 * The draft lives in the `complaintDrafts` hand-over under one key, which `isFiled` reads as well,
 * so a complaint just sent counts before the subject itself says so.
 */
import { complaintAdd } from '@/api/api-list'
import { accepted } from '@/common/action'
import { sendOnce, type Warning } from '@/common/action/send-once'
import { peek } from '@/common/hand-over'
import type { Picture } from '@/common/pictures'
import { route } from '@/common/route'
import { useEntered, useReadable } from '@/common/screen'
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
  /** An order may learn of its complaint late. */
  isFiled?: boolean
}

/**
 * The kind is part of the key because an order and an errand might share an id:
 * `complaint:ORDER:7` and `complaint:RUN:7` stay apart.
 */
const keyOf = ({ kind, id }: ComplaintSubject) => `complaint:${kind}:${id}`

export const statusOf = ({ id, kind }: ComplaintSubject) =>
  route('/pages/user/complaint/complaint-status', { id, kind })

export const isFiled = (subject: ComplaintSubject) =>
  isOne(subject.has_complaint) || peek('complaintDrafts')?.[keyOf(subject)]?.isFiled

export function useComplaint(subject: ComplaintSubject) {
  const blank = { phone: '', target: '', type: '', contents: '', pictures: [] }
  const warning: Warning = {
    title: '上一次投诉可能已提交',
    again: '仍要提交',
    look: '查看投诉',
    open: go => go(statusOf(subject)),
  }
  const draft = useEntered('complaintDrafts', blank, { of: keyOf(subject) })
  const { shown, showSent } = useReadable(draft)

  async function file(target: string, upload: () => Promise<string[]>) {
    const { id: order_id, kind } = subject
    // Held from before the send, so that `showSent` gets the very draft that the fields were read
    // from, whatever `draft.value` is by then.
    const filled = draft.value
    const { contents, phone, type } = filled
    // Targets are lower case in the form, while the record has "SHOP", which is also what
    // `targetName` compares with.
    const to_user_type = target.toUpperCase()
    const fields = { order_id, kind, contents, phone, to_user_type, type }
    const sending = sendOnce({
      entered: draft,
      warning,
      question: ['确定要提交吗？'],
      prepare: upload,
      send: images => complaintAdd({ ...fields, images }),
    })
    // Has to come before the mark below, so that a failure thrown here leaves the complaint
    // unfiled.
    accepted(await sending)
    draft.value.isFiled = true
    showSent(filled)
  }
  return { draft: shown, file }
}
