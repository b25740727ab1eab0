import { computed, watch } from 'vue'
import { campusInfoCampusApply } from '@/api/api-list'
import { need, useAction } from '@/common/action'
import { useEntered } from '@/common/screen'
import { fileWithdrawal } from '../withdrawal'
import { atMost, blank, faultOf, trimmed, type CashOut } from './cash-out'
import { useCampusBalance } from './records'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The cash-out being filled in. */
    cashOutDrafts: Record<string, CashOut>
  }
}

export const cashOutList = '/pagesCampusInfo/cashing-record'

/** The form of a cash-out, and the balance that the money comes from. */
export function useCashOut() {
  const draft = useEntered('cashOutDrafts', blank)
  const balance = useCampusBalance()
  const withdrawable = computed(() => balance.value?.amount ?? 0)

  watch(
    [() => draft.value.amount, () => balance.value],
    ([typed]) => {
      if (balance.value) draft.value.amount = atMost(withdrawable.value, typed)
    },
    // The field must have taken in what was typed, or it won't notice that the amount is back.
    { flush: 'post' },
  )

  const submit = useAction(async () => {
    const fields = trimmed(draft.value)
    const fault = faultOf(fields)
    if (fault) need(...fault)
    await fileWithdrawal({
      entered: draft,
      records: cashOutList,
      send: () => campusInfoCampusApply(fields),
    })
  })

  return { draft, balance, withdrawable, submit }
}
