import { same } from '@/common/values'
import type { Code } from '@/store/types'

export interface Surcharge {
  i: Code
  n: string
  /** In yuan. */
  p: Code
  icon?: string
  checked?: boolean
}

/** A surcharge of the operator's or the shop's own, of which the customer picks one item. */
export interface SurchargeGroup {
  id: Code
  name: string
  /** 1: offered. */
  open: Code
  /** The customer may do without. */
  isOptional?: boolean
  subs?: Surcharge[] | null
}

export const chosenFee = ({ subs }: SurchargeGroup) => subs?.find(({ checked }) => checked)

/** The groups with `chosen` as the one checked item of `group`. */
export const withFee = <Group extends SurchargeGroup>(
  groups: readonly Group[],
  { id }: SurchargeGroup,
  chosen: Surcharge,
): Group[] =>
  groups.map(group =>
    same(group.id, id)
      ? {
          ...group,
          subs: group.subs?.map(item => ({ ...item, checked: same(item.i, chosen.i) })),
        }
      : group,
  )

/** The chosen items in the form that requests take: "group-item,group-item". */
export const feeText = (groups: readonly SurchargeGroup[]) =>
  groups
    .flatMap(group => {
      const item = chosenFee(group)
      return item ? `${group.id}-${item.i}` : []
    })
    .join()
