import { campusInfoUserAuthDetail } from '@/api/api-list'
import { dataOf } from '@/common/loading'
import type { Code } from '@/store/types'

/** The proof that a customer belongs to the campus. */
export interface Identity {
  /** 0 under review, 1 approved, 2 refused. */
  status?: Code
  /** Why it was refused. */
  remark?: string | null
  realname?: string
  phone?: Code
  created_at?: string
  updated_at?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/campusInfo/userAuthDetail': Identity | null
  }
}

/** Where customers prove that they belong to the campus: a record of an earlier attempt comes first. */
export const identityRoute = (identity: object | null | undefined) =>
  identity && Object.keys(identity).length
    ? '/pagesCampusInfo/id-auth-status'
    : '/pagesCampusInfo/id-auth-add'

export const findIdentityRoute = async () =>
  identityRoute(dataOf(await campusInfoUserAuthDetail().catch(() => undefined)))
