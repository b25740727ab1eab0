import { isOne, same } from '@/common/values'
import type { SurchargeGroup } from '../surcharges'
import type { Choices } from './state'

export interface CustomizeFeeGroup extends SurchargeGroup {
  type: 'merchant' | 'platform'
}

declare module '@/api/replies' {
  interface Replies {
    '/order/getCustomizeFeeCost': { customize_fee?: CustomizeFeeGroup[] | null } | null
  }
}

/**
 * The surcharges that apply to whoever delivers, with the `chosen` item of each group. If there is only one,
 * it is preselected.
 */
export function offeredFees(
  groups: readonly CustomizeFeeGroup[],
  selfSend: unknown,
  chosen: Choices['surcharges'] = {},
) {
  const type = isOne(selfSend) ? 'merchant' : 'platform'
  return groups
    .filter(group => isOne(group.open) && group.type === type && group.subs?.length)
    .map(group => ({
      ...group,
      subs: group.subs!.map((item, _, { length }) => ({
        ...item,
        checked: length === 1 || same(item.i, chosen[group.id]),
      })),
    }))
}
