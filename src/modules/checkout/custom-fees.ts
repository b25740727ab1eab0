import { isOne } from '@/common/values'
import type { SurchargeGroup } from '../surcharges'

export interface CustomizeFeeGroup extends SurchargeGroup {
  type: 'merchant' | 'platform'
}

declare module '@/api/replies' {
  interface Replies {
    '/order/getCustomizeFeeCost': { customize_fee?: CustomizeFeeGroup[] | null } | null
  }
}

/** The surcharges that apply to whoever delivers. A group with only one item has it preselected. */
export function offeredFees(groups: readonly CustomizeFeeGroup[], selfSend: unknown) {
  const type = isOne(selfSend) ? 'merchant' : 'platform'
  return groups
    .filter(group => isOne(group.open) && group.type === type && group.subs?.length)
    .map(group => ({
      ...group,
      subs: group.subs!.map((item, _, { length }) => ({ ...item, checked: length === 1 })),
    }))
}
