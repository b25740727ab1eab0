import type { Review } from '../identity/review'
import { records, type Operator } from '../protocol/operator'
import { seed } from './seed'

export interface Enterprise {
  name: string
  logo: string
  license: string
  company_intro: string
  company_trade: string
  company_address: string
  company_position: string
  /** 0 for fewer than 30 people, up to 5 for more than 10,000. */
  size: number
  sub_industry_ids: string
}

/** The enterprises of those who write on the town's board, by uid. */
export const enterprises = records('enterprises', (operator): Record<number, Enterprise & Review> =>
  seed(operator),
)

export function approved(operator: Operator, uid: number) {
  const enterprise = enterprises(operator)[uid]
  return enterprise?.status === 1 ? enterprise : undefined
}

/** The mark beside the posts of somebody whose enterprise is approved. */
export const markOf = (operator: Operator, uid: number) =>
  approved(operator, uid) ? { id: uid, user_id: uid } : []
