import type { Code } from '@/store/types'

/** The complaint about an order. It has no fields while none has been filed. */
export interface Complaint {
  id?: Code
  /** 1: handled. */
  status?: Code
  /** What the operator has done about it. */
  dispose_contents?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/complaint/detail': Complaint | null
  }
}
