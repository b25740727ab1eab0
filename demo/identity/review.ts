import { written, type Operator } from '../protocol/operator'

/** What becomes of an application. Times are in Unix seconds. */
export interface Review {
  /** 0 under review, 1 approved, 2 refused. */
  status: number
  remark: string
  created_at: number
  updated_at: number
}

/** Seconds until an application has been decided on. */
const REVIEW = 20

interface Terms {
  /** A name with "测试" in it is refused, for this reason. */
  name: string
  reason: string
  /** The application that this one replaces. */
  earlier?: Review
}

export function review<T extends object>(
  operator: Operator,
  told: T,
  { name, reason, earlier }: Terms,
): T & Review {
  const now = operator.now()
  const times = { created_at: earlier?.created_at ?? now, updated_at: now }
  const application = { ...told, ...times, status: 0, remark: '' }
  operator.after(REVIEW, () => {
    const decision = name.includes('测试') ? { status: 2, remark: reason } : { status: 1 }
    Object.assign(application, decision, { updated_at: operator.now() })
  })
  return application
}

export const timesOf = ({ created_at, updated_at }: Review) => ({
  created_at: written(created_at),
  updated_at: written(updated_at),
})
