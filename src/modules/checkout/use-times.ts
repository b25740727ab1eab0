import { reserveTimeList } from '@/api/api-list'
import { serverTime, today } from '@/api/server-clock'
import { alert } from '@/common/fun'
import { dataOf } from '@/common/loading'
import { dateOf } from '@/common/mixin'
import { useSheet } from '@/common/screen'
import { code, same } from '@/common/values'
import { showModal, showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import { chosenShift } from '../shop-list'
import type { DateInfo, ReserveShift } from '../time-slots'
import type { Context } from './context'
import { isLocalGroup, isReserveTime, soonest, type Draft } from './state'
import type { AddressChoice } from './use-address'
import { clearCouponInfo } from './use-coupons'
import type { Fees } from './use-fees'
import { useSlots } from './use-slots'
import { getSubmitTypeScope } from './ways'

const labelOf = ({ time_range, text }: ReserveShift) => time_range || text || ''

function takeShift(draft: Draft, shift: ReserveShift) {
  draft.dateInfo = {
    ...draft.dateInfo,
    time: shift.value,
    limit: shift.limit,
    text: labelOf(shift),
  }
}

interface Dependent {
  address: AddressChoice
  fees: Fees
  getShopInfoFun: (draft: Draft) => Promise<void>
}

const tellOfTime = (fault: string) =>
  showModal({ title: '提示', content: `您选择的时间${fault}，请重新选择`, showCancel: false })

/** When the order is to arrive: in one of the shop's delivery rounds, or else at a time of the day. */
export function useTimes(context: Context, { address, fees, getShopInfoFun }: Dependent) {
  const { checkout, change, optional } = context
  const slots = useSlots(context)
  const shifts = useSheet<{ labels: string[]; chosen: number }>()
  /** The way for which the held delivery rounds were loaded. */
  let scope = ''
  /** The day for which the times have their names. */
  let day = ''
  let isRequestedShopBusinessTimeList = false
  /** The deadline of the round that the home shows as chosen, if it is today's. The first load can replace it there. */
  const { limit_timestamp: offered } = chosenShift(useStore().settings) ?? {}
  let offeredLimit = dateOf(offered) === dateOf(serverTime()) ? offered : undefined

  const isHeld = (draft: Draft) => isReserveTime(draft) && scope === getSubmitTypeScope(draft)

  /** If the request fails, rounds that are held for this way stay, and the answer is false. */
  async function loadShifts(draft: Draft, isNewWay = false) {
    const hadShifts = isReserveTime(draft)
    const staysHeld = isHeld(draft)
    scope = getSubmitTypeScope(draft)
    const answer = dataOf(await optional(reserveTimeList({ shop_id: draft.shopId, scope })))
    if (answer === undefined && staysHeld) return false
    // Otherwise, a failed request counts as a shop without delivery rounds.
    const list = answer ?? []
    draft.reserveTimeList = list
    if (list.length) {
      const { limit_timestamp, order = '' } = chosenShift(draft.settingsInfo) ?? {}
      const due = list.filter(({ limit }) => same(limit, limit_timestamp))
      takeShift(draft, due.find(shift => labelOf(shift).includes(order)) ?? due[0] ?? list[0])
    } else if (isNewWay || hadShifts || !isRequestedShopBusinessTimeList) {
      isRequestedShopBusinessTimeList = true
      draft.dateInfo = soonest()
      // The price need not wait for these: they only fill the picker.
      slots.getShopBusinessTimeList()
    }
    return true
  }

  async function renewShifts(draft: Draft) {
    const present = today()
    if (await loadShifts(draft)) day = present
  }

  async function getReserveTimeList(draft: Draft, { isNewWay = false } = {}) {
    // A voucher can be used at any time of its days.
    if (!isLocalGroup(draft) && !isHeld(draft)) await loadShifts(draft, isNewWay)
  }

  /** Delivery points, opening hours, surcharges and coupons can all depend on the time. */
  async function followTime(draft: Draft) {
    address.takeAddress(draft)
    if (draft.shopInfo?.platform_open_hours?.length) {
      await getShopInfoFun(draft)
      await getReserveTimeList(draft)
    }
    if (draft.pdbAmount > 0) await fees.getPdbAmount(draft)
    await fees.getCustomizeFeeCost(draft)
    clearCouponInfo(draft)
  }

  const changeTime = (take: (draft: Draft) => unknown) =>
    change(async draft => {
      await take(draft)
      draft.chosen.surcharges = undefined
      draft.chosen.times = { [scope]: draft.dateInfo }
      return followTime(draft)
    })

  return {
    getReserveTimeList,
    /** The same for each load. Since midnight, "tomorrow" is another day. */
    load: (draft: Draft) =>
      day === today() || isLocalGroup(draft) ? getReserveTimeList(draft) : renewShifts(draft),
    isOld: () => day !== '' && day !== today(),
    /** The times of an earlier load may be over by now. Delivery rounds tell that by themselves. */
    forget(draft: Draft) {
      // From a list that is replaced, another time would be taken than the one that was tapped.
      for (const list of [shifts, slots.server, slots.local]) list.show = false
      if (isReserveTime(draft)) return
      isRequestedShopBusinessTimeList = false
      slots.forget()
      draft.dateInfo = soonest()
    },
    /** Takes the time that the customer has chosen, in whatever way, unless it is over. */
    async takeAgain(draft: Draft) {
      // A guest at a table has other delivery rounds than one who takes the meal away.
      if (scope !== getSubmitTypeScope(draft)) await getReserveTimeList(draft, { isNewWay: true })
      const { times = {}, shownLimit = isReserveTime(draft) ? offeredLimit : undefined } =
        draft.chosen
      offeredLimit = undefined
      const chosen = Object.values(times).find(({ time }) => Number(time))
      // An order may have been for today until now, though nobody has chosen that.
      draft.chosen.shownLimit = isReserveTime(draft) ? draft.dateInfo.limit : undefined
      const hasClosed = Number(shownLimit) > 0 && Number(shownLimit) <= serverTime()
      if (!chosen && hasClosed && !same(shownLimit, draft.dateInfo.limit)) tellOfTime('已过')
      const time = Number(chosen?.time)
      if (!chosen || same(time, draft.dateInfo.time) || !draft.isCanChangeAddress) return
      const shift = draft.reserveTimeList.find(({ value }) => same(value, time))
      const slot = isReserveTime(draft) ? undefined : slots.again(time)
      if (!shift && !slot) {
        // The customer knows that this way lacks it.
        if (scope in times && times[scope] !== chosen) return
        const isOver = Number(chosen.limit || time) <= serverTime()
        draft.chosen.times = isOver ? {} : { ...times, [scope]: soonest() }
        tellOfTime(isOver ? '已过' : '不可选')
        return
      }
      if (shift) takeShift(draft, shift)
      if (slot) {
        slots.remember(slot)
        draft.dateInfo = slot
      }
      await followTime(draft)
    },
    /** Loads the delivery rounds again, once the chosen one has closed. */
    takeNextShift: () => changeTime(renewShifts),

    shifts,
    slots,
    selectTime() {
      const { cart, reserveTimeList: list, dateInfo } = checkout
      if (!checkout.isCanChangeAddress) return showToast('共用团长地址不允许自行预约时间')
      if (isReserveTime(checkout)) {
        const chosen = list.findIndex(({ value }) => same(value, dateInfo.time))
        return shifts.open({ labels: list.map(labelOf), chosen })
      }
      if (isLocalGroup(checkout)) return
      if (code(cart?.is_contract) === 0) return alert(`「${cart?.name}」商铺不支持「预约下单」`)
      slots.open()
    },
    reserveDateConfirm(index: number) {
      const shift = checkout.reserveTimeList[index]
      return changeTime(draft => takeShift(draft, shift))
    },
    newDateConfirm(choice: DateInfo) {
      if (same(choice.time, checkout.dateInfo.time)) return
      slots.remember(choice)
      return changeTime(draft => (draft.dateInfo = choice))
    },
  }
}

export type Times = ReturnType<typeof useTimes>
