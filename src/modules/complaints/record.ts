import type { Code } from '@/store/types'

/** What a complaint is about: a takeaway order or an errand. */
export type ComplaintKind = 'ORDER' | 'RUN'

/** The complaint about an order. It has no fields while none has been filed. */
interface Complaint {
  id?: Code
  /** 1: handled. */
  status?: Code
  /** What the operator has done about it. */
  dispose_contents?: string
  /** One of the operator's names for what can go wrong. */
  type?: string
  /** "SHOP" or "RIDER". */
  to_user_type?: string
  contents?: string
  /** Paths on the server, as a list or its JSON text. */
  images?: unknown
  phone?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/complaint/detail': Complaint | null
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The complaint that was looked at last. */
    complaintInfo: Complaint
  }
}
