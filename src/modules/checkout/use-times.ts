import {
  getPdbAmount as askPdbAmount,
  orderGetCustomizeFeeCost,
  reserveTimeList,
} from '@/api/api-list'
import { alert } from '@/common/fun'
import { peek } from '@/common/hand-over'
import { dataOf } from '@/common/loading'
import { code, same } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { DateInfo, ReserveShift } from '../time-slots'
import type { Context } from './context'
import { offeredFees } from './custom-fees'
import { getMarketingParams } from './entry'
import { isLocalGroup, isReserveTime, soonest, type Draft } from './state'
import { clearCouponInfo } from './use-pricing'
import { useSlots } from './use-slots'
import { getSubmitTypeScope } from './ways'

const labelOf = ({ time_range, text = '' }: ReserveShift) => time_range || text

function takeShift(draft: Draft, shift: ReserveShift) {
  draft.dateInfo = {
    ...draft.dateInfo,
    time: shift.value,
    limit: shift.limit,
    text: labelOf(shift),
  }
}

/** The choice of delivery time, and the fees that depend on it. */
export function useTimes(context: Context, loadShop: (draft: Draft) => Promise<void>) {
  const { checkout, change, optional, widgets } = context
  const slots = useSlots(context)
  /** The way for which the held delivery rounds were loaded. */
  let scope = ''
  let isRequestedShopBusinessTimeList = false

  async function getReserveTimeList(draft: Draft, { isNewTab = false } = {}) {
    const hadShifts = isReserveTime(draft)
    if (hadShifts && scope === getSubmitTypeScope(draft)) return
    scope = getSubmitTypeScope(draft)
    // A failed request counts as a shop without delivery rounds.
    const shifts = dataOf(await optional(reserveTimeList({ shop_id: draft.shopId, scope }))) ?? []
    draft.reserveTimeList = shifts
    if (shifts.length) {
      const wanted = shifts.findIndex(({ limit }) => same(limit, peek('limitTimestamp')))
      const index = Math.max(wanted, 0)
      takeShift(draft, shifts[index])
      widgets().shifts.initDate(shifts.map(labelOf), index)
    } else if (isNewTab || hadShifts || !isRequestedShopBusinessTimeList) {
      isRequestedShopBusinessTimeList = true
      draft.dateInfo = soonest()
      // The price need not wait for these: they only fill the picker.
      slots.getShopBusinessTimeList()
    }
  }

  async function getCustomizeFeeCost(draft: Draft) {
    const asking = orderGetCustomizeFeeCost({
      promise_time: draft.dateInfo.time,
      shop_id: draft.shopId,
      ...getMarketingParams(draft),
    })
    const reply = await optional(asking)
    draft.areFeesUnknown = !reply || reply.status === -1
    if (reply?.status !== 1) return
    draft.customizeFeeArr = offeredFees(reply.data?.customize_fee ?? [], draft.shopInfo?.self_send)
  }

  async function getPdbAmount(draft: Draft) {
    const reply = await optional(askPdbAmount({ promise_time: draft.dateInfo.time }))
    draft.pdbAmount = Number(dataOf(reply)?.pdb_amount) || 0
    if (draft.pdbAmount <= 0) draft.checkedPDB = false
  }

  /** Opening hours, surcharges and coupons can all depend on the time. */
  const changeTime = (take: (draft: Draft) => unknown) =>
    change(async draft => {
      take(draft)
      if (draft.shopInfo?.platform_open_hours?.length) await loadShop(draft)
      if (draft.pdbAmount > 0) await getPdbAmount(draft)
      await getCustomizeFeeCost(draft)
      clearCouponInfo(draft)
    })

  return {
    getReserveTimeList,
    getCustomizeFeeCost,
    getPdbAmount,

    /** Loads the delivery rounds again, once the chosen one has closed. */
    takeNextShift: () =>
      change(draft => {
        scope = ''
        return getReserveTimeList(draft)
      }),

    actions: {
      selectTime() {
        const { cart } = checkout
        if (!checkout.isCanChangeAddress) return showToast('共用团长地址不允许自行预约时间')
        if (isReserveTime(checkout)) return widgets().shifts.showModal()
        if (isLocalGroup(checkout)) return
        if (code(cart?.is_contract) === 0) return alert(`「${cart?.name}」商铺不支持「预约下单」`)
        slots.show()
      },
      getDateTime: slots.getShopBusinessTimeList,
      newDateConfirm(choice: DateInfo) {
        if (same(choice.time, checkout.dateInfo.time)) return
        slots.remember(choice)
        return changeTime(draft => (draft.dateInfo = choice))
      },
      reserveDateConfirm(index: number) {
        const shift = checkout.reserveTimeList[index]
        return changeTime(draft => takeShift(draft, shift))
      },
    },
  }
}

export type Times = ReturnType<typeof useTimes>
