import type { Code } from '@/store/types'
import type { PayReturn } from './record'

/** An order for a runner. */
export interface Errand {
  id: Code
  /** The order number shown to the customer. */
  long_id: Code
  status: Code
  kind: string
  type_name?: string
  /** What it costs, in yuan. */
  actual: Code
  /** In Unix seconds. */
  pay_time?: Code
  pay_type?: Code
  pay_return_coupon?: PayReturn
  has_complaint?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getRunOrderDetail': Errand
    /** Keyed by the errand's kind. */
    '/home/getRunTypesName': Partial<Record<string, { name?: string }>> | null
  }
}
