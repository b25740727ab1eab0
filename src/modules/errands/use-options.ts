import { useSheet } from '@/common/screen'
import type { Surcharge, SurchargeGroup } from '../surcharges'
import type { Context } from './context'
import type { ToolOption } from './options'
import { takeWeight } from './state'

/** Weight, vehicle and surcharges. */
export const useOptions = ({ change }: Context) => ({
  weights: useSheet(),
  tools: useSheet(),
  chooseWeight: (index: number) => change(errand => takeWeight(errand, index)),
  chooseTool: (tool: ToolOption) =>
    change(({ chosen }) => (chosen.values.ride_device = tool.title)),
  /** A second tap takes a surcharge off, unless one is always due. */
  checkedDiyItem({ id, name, isOptional }: SurchargeGroup, { i, checked }: Surcharge) {
    if (!checked) return change(({ chosen }) => (chosen.surcharges[id] = { name, i }))
    if (isOptional) return change(({ chosen }) => delete chosen.surcharges[id])
  },
})
