import { useSheet } from '@/common/screen'
import { feeText, withFee, type Surcharge, type SurchargeGroup } from '../surcharges'
import type { Context } from './context'
import type { ToolOption } from './options'
import { takeTool, takeWeight } from './state'

/** Weight, vehicle and surcharges. */
export const useOptions = ({ change }: Context) => ({
  weights: useSheet(),
  tools: useSheet(),
  chooseWeight: (index: number) => change(errand => takeWeight(errand, index)),
  chooseTool: (tool: ToolOption) => change(errand => takeTool(errand, tool)),
  checkedDiyItem(group: SurchargeGroup, item: Surcharge) {
    if (item.checked) return
    return change(errand => {
      errand.customize_fee = withFee(errand.customize_fee, group, item)
      errand.submit_data.fields.customize_fee = feeText(errand.customize_fee)
    })
  },
})
