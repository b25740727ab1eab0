import {
  getPdbAmount as askPdbAmount,
  orderGetCustomizeFeeCost,
  rechargeBalance,
} from '@/api/api-list'
import { dataOf } from '@/common/loading'
import { useSheet } from '@/common/screen'
import { isOne } from '@/common/values'
import { chosenFee, withFee, type Surcharge, type SurchargeGroup } from '../surcharges'
import type { Context } from './context'
import { offeredFees } from './custom-fees'
import { getMarketingParams } from './entry'
import type { Draft, Earlier } from './state'

/** What the customer can add to the bill or pay with: surcharges, an instant group, stored value. */
export function useFees({ change, optional }: Context) {
  const surcharges = useSheet<SurchargeGroup>()

  return {
    async getCustomizeFeeCost(draft: Draft) {
      const asking = orderGetCustomizeFeeCost({
        promise_time: draft.dateInfo.time,
        shop_id: draft.shopId,
        ...getMarketingParams(draft),
      })
      const reply = await optional(asking)
      draft.areFeesUnknown = !reply
      if (reply?.status !== 1) return
      const groups = reply.data?.customize_fee ?? []
      draft.customizeFeeArr = offeredFees(groups, draft.shopInfo?.self_send)
    },
    async getPdbAmount(draft: Draft) {
      const reply = await optional(askPdbAmount({ promise_time: draft.dateInfo.time }))
      draft.pdbAmount = Number(dataOf(reply)?.pdb_amount) || 0
      if (draft.pdbAmount <= 0) draft.checkedPDB = false
    },
    async getBalance(draft: Draft) {
      if (!isOne(draft.settingsInfo.member_store_value_config?.order_status)) return
      draft.rechargeBalance = Number(dataOf(await optional(rechargeBalance()))?.amount) || 0
      draft.checkedRecharge = draft.rechargeBalance > 0
    },
    /** Takes what was chosen before, as far as it is still offered. */
    takeAgain(draft: Draft, { customizeFeeArr, checkedRecharge, checkedPDB }: Earlier) {
      for (const group of customizeFeeArr) {
        const item = chosenFee(group)
        if (item) draft.customizeFeeArr = withFee(draft.customizeFeeArr, group, item)
      }
      draft.checkedRecharge &&= checkedRecharge
      draft.checkedPDB = checkedPDB && draft.pdbAmount > 0
    },

    surcharges,
    confirmCharge(item: Surcharge) {
      const group = surcharges.about!
      return change(draft => (draft.customizeFeeArr = withFee(draft.customizeFeeArr, group, item)))
    },
    changePDB: (isOn: boolean) => change(draft => (draft.checkedPDB = isOn)),
    changeRecharge: (isOn: boolean) => change(draft => (draft.checkedRecharge = isOn)),
  }
}

export type Fees = ReturnType<typeof useFees>
