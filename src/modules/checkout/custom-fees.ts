import { isOne, same } from '@/common/values'
import type { Code } from '@/store/types'

export interface CustomizeFeeItem {
  i: Code
  n: string
  /** In yuan. */
  p: Code
  checked?: boolean
}

/** A surcharge of the operator's or the shop's own, of which the customer picks one item. */
export interface CustomizeFeeGroup {
  id: Code
  name: string
  open: Code
  type: 'merchant' | 'platform'
  subs?: CustomizeFeeItem[]
}

declare module '@/api/replies' {
  interface Replies {
    '/order/getCustomizeFeeCost': { customize_fee?: CustomizeFeeGroup[] } | null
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

export const chosenFee = ({ subs = [] }: CustomizeFeeGroup) => subs.find(({ checked }) => checked)

/** The groups with `chosen` as the one checked item of `group`. */
export const withFee = (
  groups: readonly CustomizeFeeGroup[],
  { id }: CustomizeFeeGroup,
  chosen: CustomizeFeeItem,
) =>
  groups.map(group =>
    same(group.id, id)
      ? { ...group, subs: group.subs?.map(item => ({ ...item, checked: same(item.i, chosen.i) })) }
      : group,
  )

/** The chosen items in the form that the order request takes: "group-item,group-item". */
export const feeText = (groups: readonly CustomizeFeeGroup[]) =>
  groups
    .flatMap(group => {
      const item = chosenFee(group)
      return item ? `${group.id}-${item.i}` : []
    })
    .join()
