import { isOne } from '@/common/values'
import type { Club } from './records'

/** Whom a club takes, as a form holds it. */
export interface Terms {
  limit_count: string
  join_condition: readonly string[]
  isOpen: boolean
}

export const termsOf = ({ limit_count, join_condition, status }: Partial<Club>): Terms => ({
  limit_count: String(limit_count ?? ''),
  join_condition: join_condition ?? [],
  isOpen: isOne(status),
})

/** The fields of the club that the terms fill. */
export const termFields = ({ limit_count, join_condition, isOpen }: Terms) => ({
  limit_count,
  join_condition: [...join_condition],
  status: isOpen ? 1 : 0,
})
