import { campusInfoUserAuthDetail } from '@/api/api-list'
import { dataOf } from '@/common/loading'

/** Where customers prove that they belong to the campus: a record of an earlier attempt comes first. */
export const identityRoute = (identity: object | null | undefined) =>
  identity && Object.keys(identity).length
    ? '/pagesCampusInfo/id-auth-status'
    : '/pagesCampusInfo/id-auth-add'

export const findIdentityRoute = async () =>
  identityRoute(dataOf(await campusInfoUserAuthDetail().catch(() => undefined)))
