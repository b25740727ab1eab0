import { shallowRef } from 'vue'
import { serverDate } from '@/api/server-clock'
import { useSheet } from '@/common/screen'
import { isOne } from '@/common/values'
import { chooseSlot, localSlots, slotAgain, type DateInfo, type Slot } from '../time-slots'
import type { Context } from './context'
import { fieldWith } from './form'
import type { RunFormItem } from './records'
import type { ErrandDraft } from './state'
import type { Pricing } from './use-pricing'
import { openWindows, type ErrandWindow } from './windows'

/** When the errand is to be done. Another time may bring other coupons. */
export function useTimes({ errand, change, set }: Context, { coupons }: Pricing) {
  const picker = useSheet<DateInfo>()
  const windows = useSheet()
  const rounds = useSheet()
  const days = shallowRef<Slot[][]>([])

  function calculateSlots() {
    if (days.value.length) return
    const isTodayFirstZero = !isOne(fieldWith(errand, 'time')?.is_required)
    days.value = localSlots(serverDate(), errand.settingsInfo, { isTodayFirstZero })
  }

  const changeTime = (edit: (errand: ErrandDraft) => unknown) =>
    change(errand => {
      edit(errand)
      coupons.renewForTime(errand)
    })

  function takeTime(errand: ErrandDraft, info: DateInfo) {
    errand.submit_data.delivery_time = info.time
    errand.dateInfo = info
  }

  function takeWindow(errand: ErrandDraft, window: ErrandWindow) {
    errand.submit_data.delivery_time = window.time
    errand.dateSimpleInfo = window
  }

  /** Takes the first time where the customer must choose one. Returns whether a chosen one is over. */
  function beginTime() {
    const { time, leftCurIndex, rightCurIndex } = errand.dateInfo
    // Today's first entry is the present, also after a reload.
    const isNow = leftCurIndex === 0 && rightCurIndex === 0
    if (isNow && !isOne(fieldWith(errand, 'time')?.is_required)) return false
    calculateSlots()
    const chosen = isNow ? undefined : slotAgain(days.value, Number(time), serverDate())
    const first = chooseSlot(days.value, { leftCurIndex: 0, rightCurIndex: 0 })!
    set(errand => takeTime(errand, chosen ?? first))
    return !isNow && !chosen
  }

  /** The same for a part of a day. */
  function beginWindow() {
    if (!fieldWith(errand, 'window')) return false
    const { time } = errand.dateSimpleInfo
    const windows = openWindows(serverDate())
    const chosen = windows.find(window => window.time === time)
    set(errand => takeWindow(errand, chosen ?? windows[0]))
    return Boolean(time) && !chosen
  }

  return {
    picker,
    windows,
    rounds,
    days,
    beginTimes: () => [beginTime(), beginWindow()].includes(true),
    openTime({ first_text, label_name }: RunFormItem) {
      if (errand.reserveTimeList.length) return rounds.open()
      calculateSlots()
      picker.open({
        ...errand.dateInfo,
        firstDateText: first_text || '立即送达',
        dateTitle: `请选择${label_name}`,
      })
    },
    newDateConfirm: (info: DateInfo) =>
      info.time === errand.dateInfo.time || changeTime(errand => takeTime(errand, info)),
    confirmDiyDate: (window: ErrandWindow) => changeTime(errand => takeWindow(errand, window)),
    reserveDateConfirm: (index: number) =>
      changeTime(errand => (errand.reserveTime = errand.reserveTimeList[index].value)),
  }
}

export type Times = ReturnType<typeof useTimes>
