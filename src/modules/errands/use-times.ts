import type { DateInfo } from '../time-slots'
import type { Context } from './context'
import type { RunFormItem } from './records'
import type { Errand } from './state'
import type { Pricing } from './use-pricing'

/** When the errand is to be done. Another time may bring other coupons. */
export function useTimes({ errand, change, widgets }: Context, { coupons }: Pricing) {
  const changeTime = (edit: (errand: Errand) => unknown) =>
    change(errand => {
      edit(errand)
      coupons.renewForTime()
    })

  return {
    openTime({ first_text, label_name }: RunFormItem) {
      const { reserveTimeList: rounds, reserveTimeIndex } = errand
      if (rounds.length) {
        widgets().rounds.initDate(
          rounds.map(({ text = '' }) => text),
          reserveTimeIndex,
        )
        widgets().rounds.showModal()
        return
      }
      widgets().times.show({
        ...errand.dateInfo,
        firstDateText: first_text || '立即送达',
        dateTitle: `请选择${label_name}`,
      })
    },
    newDateConfirm(info: DateInfo) {
      if (info.time === errand.dateInfo.time) return
      return changeTime(errand => {
        errand.submit_data.delivery_time = info.time
        errand.dateInfo = info
      })
    },
    openWindow: () =>
      widgets().windows.show(
        errand.dateSimpleInfo.leftCurIndex,
        errand.dateSimpleInfo.rightCurIndex,
      ),
    confirmDiyDate: (info: Errand['dateSimpleInfo']) =>
      changeTime(errand => {
        errand.submit_data.delivery_time = info.time || 0
        errand.dateSimpleInfo = info
      }),
    reserveDateConfirm: (index: number) => changeTime(errand => (errand.reserveTimeIndex = index)),
  }
}
