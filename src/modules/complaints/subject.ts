import { getHistoryOrderDetails, getHistoryRunDetails, getWithShops, runGet } from '@/api/api-list'
import { asReply, dataOf } from '@/common/loading'
import { mixinSizeOf } from '@/common/mixin'
import type { QueryOf } from '@/common/route'
import { isOne, parseJson } from '@/common/values'
import type { Code } from '@/store/types'
import type { RunOrder } from '../errand-orders'
import type { OrderReply } from '../orders'
import type { ComplaintKind } from './record'

/** Who a complaint is against. */
export interface ComplaintTarget {
  type: 'shop' | 'rider'
  name: string
}

/** The order or errand that a complaint is about. */
export interface ComplaintSubject {
  id: Code
  kind: ComplaintKind
  /** The number under which it was paid. */
  number: Code
  targets: ComplaintTarget[]
  has_complaint?: Code
}

const shop: ComplaintTarget = { type: 'shop', name: '商家' }
const rider: ComplaintTarget = { type: 'rider', name: '骑手' }

/** The name of a filed complaint's target. */
export const targetName = (userType?: string) => (userType === 'SHOP' ? shop : rider).name

export function subjectOfOrder(order: OrderReply): ComplaintSubject {
  const { id, order_id, self_send, has_complaint } = order
  const hasRunner = !isOne(self_send) && mixinSizeOf(order.rider)
  const targets = hasRunner ? [shop, rider] : [shop]
  return { id, kind: 'ORDER', number: order_id, targets, has_complaint }
}

type Errand = Pick<RunOrder, 'id' | 'long_id' | 'has_complaint'>

const subjectOfErrand = ({ id, long_id, has_complaint }: Errand): ComplaintSubject => ({
  id,
  kind: 'RUN',
  number: long_id,
  targets: [rider],
  has_complaint,
})

type Asked = QueryOf<'/pages/user/complaint/complaint-add'>

export async function loadSubject({ id = '', type, from }: Asked) {
  const isArchived = from === 'history'
  if (type === 'delivery') {
    const order = isArchived
      ? getHistoryOrderDetails({ order_id: id })
      : getWithShops({ _id: id, hasRoads: 0 })
    const data = dataOf(await order)
    return asReply(data && subjectOfOrder(data))
  }
  const errand = isArchived ? getHistoryRunDetails({ run_id: id }) : runGet({ order_id: id })
  const data = dataOf(await errand)
  return asReply(data && subjectOfErrand(data))
}

declare module '@/api/replies' {
  interface Replies {
    /** By target, the names of what can go wrong. */
    '/complaint/config': { complaint_type?: unknown } | null
  }
}

/** The operator's complaint types for a target. A list with gaps in it arrives as a record. */
export function complaintTypes(complaint_type: unknown, { type }: ComplaintTarget) {
  const lists = parseJson<Record<string, unknown>>(complaint_type, {})
  const names = Object.values(parseJson<object>(lists[type], []))
  return names.filter((name): name is string => typeof name === 'string' && name !== '')
}
