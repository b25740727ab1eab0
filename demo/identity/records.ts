import { records, type Operator } from '../protocol/operator'
import type { Review } from './review'

interface Identity extends Review {
  realname: string
  phone: string
}

const DAY = 86_400

/** An identity that is approved. */
export function student(operator: Operator, realname: string, phone: string): Identity {
  const created_at = operator.now() - 40 * DAY
  const approved = { status: 1, remark: '', created_at, updated_at: created_at + DAY }
  return { realname, phone, ...approved }
}

/** Who has asked to be recognised as a student, by uid. */
export const identities = records('identities', (operator): Record<number, Identity> => ({
  20001: student(operator, '林小满', '13800002024'),
  20002: student(operator, '周小满', '13900007102'),
}))
