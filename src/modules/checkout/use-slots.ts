import { shopBusinessTimeList } from '@/api/api-list'
import { todayAt } from '@/common/fun'
import { code } from '@/common/values'
import type { DateInfo } from '../time-slots'
import type { Context } from './context'
import { FETCH, SHIPPING, type Checkout } from './state'

/** For how many days times are offered. */
export const showDay = ({ settingsInfo }: Checkout) =>
  code(settingsInfo.open_today_promise_contact_order) === 1 ? 1 : 3

/** Whether the shop's last closing time today is still ahead. */
const isOpenLater = ({ shopInfo }: Checkout) =>
  todayAt(shopInfo?.open_hours?.at(-1)?.end_at ?? '') > Date.now()

function pickerTexts({ settingsInfo, TabCur }: Checkout) {
  const { platform_now_dinner_name, platform_fetch_time_name } = settingsInfo
  if (TabCur === FETCH) {
    return {
      firstDateText: platform_now_dinner_name,
      dateTitle: `请选择${platform_fetch_time_name}`,
    }
  }
  const dateTitle = TabCur === SHIPPING ? '请选择送出时间' : '请选择送达时间'
  return { firstDateText: '立即送出', dateTitle }
}

/** Fills and opens the picker of the server's times, or the phone's own if those fail to load. */
export function useSlots({ checkout, optional, widgets }: Context) {
  let selectOrderDay = 0
  let apiShopBusinessTimeListError = false

  async function getShopBusinessTimeList(day = selectOrderDay): Promise<void> {
    selectOrderDay = day
    const reply = await optional(shopBusinessTimeList({ shop_id: checkout.shopId, day }))
    const slots = reply?.status === 1 ? (reply.data ?? []) : undefined
    const { serverSlots } = widgets()
    if (slots?.length) {
      serverSlots.initDate(slots, day)
    } else if (!slots || day) {
      apiShopBusinessTimeListError = true
      // An open picker would load for ever.
      if (!serverSlots.showModal) return
      serverSlots.hideModal()
      show()
    } else if (isOpenLater(checkout)) {
      serverSlots.initDate([{ hour: checkout.dateInfo.firstDateText ?? '', timestamp: 0 }], 0)
    } else {
      serverSlots.hideToday()
      if (showDay(checkout) > 1) await getShopBusinessTimeList(1)
    }
  }

  function show() {
    const dateInfo = { ...checkout.dateInfo, ...pickerTexts(checkout) }
    const { localSlots, serverSlots } = widgets()
    if (apiShopBusinessTimeListError) return localSlots.show(dateInfo)
    serverSlots.show({ ...dateInfo, leftCurIndex: selectOrderDay }, checkout.shopInfo?.status ?? 0)
  }

  return {
    getShopBusinessTimeList,
    show,
    /** The picker opens on this choice's day the next time. */
    remember({ leftCurIndex }: DateInfo) {
      if (!apiShopBusinessTimeListError) selectOrderDay = leftCurIndex
    },
  }
}
