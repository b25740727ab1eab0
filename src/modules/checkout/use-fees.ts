/*
 * Fills a draft with the offered surcharges, the instant group's amount and the stored balance,
 * and turns the customer's picks into changes. Picks live in draft.chosen, apart from what the
 * server sent, so that a later load of the surcharges can take them into account.
 */
import {
  getPdbAmount as askPdbAmount,
  orderGetCustomizeFeeCost,
  rechargeBalance,
} from '@/api/api-list'
import { dataOf, useLatest } from '@/common/loading'
import { useSheet } from '@/common/screen'
import { isOne } from '@/common/values'
import { withFee, type Surcharge, type SurchargeGroup } from '../surcharges'
import type { Context } from './context'
import { offeredFees } from './custom-fees'
import { getMarketingParams } from './entry'
import type { Draft } from './state'

/** What the customer can add to the bill or pay with: surcharges, an instant group, stored value. */
export function useFees({ change, optional }: Context) {
  const surcharges = useSheet<SurchargeGroup>()
  const asked = useLatest()

  return {
    async getCustomizeFeeCost(draft: Draft) {
      // Taken before the request, so that a slow reply to an earlier time can't overwrite the
      // surcharges of a newer one.
      const isNewest = asked()
      const asking = orderGetCustomizeFeeCost({
        promise_time: draft.dateInfo.time,
        shop_id: draft.shopId,
        ...getMarketingParams(draft),
      })
      const reply = await optional(asking)
      if (!isNewest()) return
      // A refusal is an answer, too: there are none. A gateway's error page has no status.
      draft.areFeesUnknown = reply?.status === undefined
      // The earlier surcharges stay in the draft, but a delivery order gets no price while this
      // flag is set.
      if (draft.areFeesUnknown) return
      const groups = dataOf(reply)?.customize_fee ?? []
      draft.customizeFeeArr = offeredFees(
        groups,
        draft.shopInfo?.self_send,
        draft.chosen.surcharges,
      )
    },
    async getPdbAmount(draft: Draft) {
      const reply = await optional(askPdbAmount({ promise_time: draft.dateInfo.time }))
      // A failed request or a missing amount gives 0, after which a change of time no longer asks
      // for it.
      draft.pdbAmount = Number(dataOf(reply)?.pdb_amount) || 0
    },
    async getBalance(draft: Draft) {
      if (!isOne(draft.settingsInfo.member_store_value_config?.order_status)) return
      draft.rechargeBalance = Number(dataOf(await optional(rechargeBalance()))?.amount) || 0
    },

    surcharges,
    confirmCharge(item: Surcharge) {
      const group = surcharges.about!
      return change(draft => {
        // One pick per group: with { 3: 0 } chosen, an item whose i is 1 in group 5 gives { 3: 0,
        // 5: 1 }, and another pick in group 5 replaces the 1.
        draft.chosen.surcharges = { ...draft.chosen.surcharges, [group.id]: item.i }
        draft.customizeFeeArr = withFee(draft.customizeFeeArr, group, item)
      })
    },
    changePDB: (isOn: boolean) => change(({ chosen }) => (chosen.instantGroup = isOn)),
    changeRecharge: (isOn: boolean) => change(({ chosen }) => (chosen.storedValue = isOn)),
  }
}

export type Fees = ReturnType<typeof useFees>
