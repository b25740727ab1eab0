import { shallowRef } from 'vue'
import { useSheet } from '@/common/screen'
import { isOne } from '@/common/values'
import { chooseSlot, localSlots, type DateInfo, type Slot } from '../time-slots'
import type { Context } from './context'
import { fieldWith } from './form'
import type { RunFormItem } from './records'
import type { ErrandDraft } from './state'
import type { Pricing } from './use-pricing'
import { openWindows, type ErrandWindow } from './windows'

/** When the errand is to be done. Another time may bring other coupons. */
export function useTimes({ errand, change }: Context, { coupons }: Pricing) {
  const picker = useSheet<DateInfo>()
  const windows = useSheet()
  const rounds = useSheet()
  const days = shallowRef<Slot[][]>([])

  function calculateSlots() {
    if (days.value.length) return
    const isTodayFirstZero = !isOne(fieldWith(errand, 'time')?.is_required)
    days.value = localSlots(new Date(), errand.settingsInfo, { isTodayFirstZero })
  }

  const changeTime = (edit: (errand: ErrandDraft) => unknown) =>
    change(errand => {
      edit(errand)
      coupons.renewForTime(errand)
    })

  function newDateConfirm(info: DateInfo) {
    if (info.time === errand.dateInfo.time) return
    return changeTime(errand => {
      errand.submit_data.delivery_time = info.time
      errand.dateInfo = info
    })
  }

  const confirmDiyDate = (window: ErrandWindow) =>
    changeTime(errand => {
      errand.submit_data.delivery_time = window.time
      errand.dateSimpleInfo = window
    })

  return {
    picker,
    windows,
    rounds,
    days,
    /** Takes the first time that is offered, where the customer must choose one. */
    beginTimes() {
      if (isOne(fieldWith(errand, 'time')?.is_required)) {
        calculateSlots()
        const first = chooseSlot(days.value, errand.dateInfo)
        if (first) newDateConfirm(first)
      }
      if (fieldWith(errand, 'window')) confirmDiyDate(openWindows(new Date())[0])
    },
    openTime({ first_text, label_name }: RunFormItem) {
      if (errand.reserveTimeList.length) return rounds.open()
      calculateSlots()
      picker.open({
        ...errand.dateInfo,
        firstDateText: first_text || '立即送达',
        dateTitle: `请选择${label_name}`,
      })
    },
    newDateConfirm,
    confirmDiyDate,
    reserveDateConfirm: (index: number) => changeTime(errand => (errand.reserveTimeIndex = index)),
  }
}

export type Times = ReturnType<typeof useTimes>
