import { shallowReactive } from 'vue'
import { shopBusinessTimeList } from '@/api/api-list'
import { serverDate, serverTime } from '@/api/server-clock'
import { hoursAround } from '@/common/fun'
import { useSheet } from '@/common/screen'
import { code, isOne } from '@/common/values'
import { localSlots, slotAgain, type DateInfo, type ServerSlot, type Slot } from '../time-slots'
import type { Context } from './context'
import { FETCH, SHIPPING, soonest, type Checkout } from './state'

/** For how many days times are offered. */
export const showDay = ({ settingsInfo }: Checkout) =>
  code(settingsInfo.open_today_promise_contact_order) === 1 ? 1 : 3

/** Whether the end of the shop's last hours today is still ahead. */
function isOpenLater({ shopInfo }: Checkout) {
  const { start_at = '', end_at = '' } = shopInfo?.open_hours?.at(-1) ?? {}
  const [, until] = hoursAround(start_at, end_at)
  return until > serverTime() * 1000
}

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

/** The picker of the server's times, and the one of the phone's own for when those fail to load. */
export function useSlots({ checkout, optional }: Context) {
  const server = useSheet<{ dateInfo: DateInfo; isResting: boolean }>()
  const local = useSheet<{ dateInfo: DateInfo; days: Slot[][] }>()
  /** The server's times by day: none before they are loaded. Today goes once the shop has closed. */
  const days = shallowReactive<(ServerSlot[] | undefined)[]>([[], [], []])
  let localDays: Slot[][] | undefined
  let selectOrderDay = 0
  let apiShopBusinessTimeListError = false

  async function getShopBusinessTimeList(day = selectOrderDay): Promise<void> {
    selectOrderDay = day
    const reply = await optional(shopBusinessTimeList({ shop_id: checkout.shopId, day }))
    const slots = reply?.status === 1 ? (reply.data ?? []) : undefined
    if (slots?.length) {
      days[day] = slots
    } else if (!slots || day) {
      apiShopBusinessTimeListError = true
      // An open picker would load for ever.
      if (!server.show) return
      server.show = false
      open()
    } else if (isOpenLater(checkout)) {
      days[0] = [{ hour: soonest().firstDateText ?? '', timestamp: 0 }]
    } else {
      days[0] = undefined
      // By now, the customer's choice may have led to a later day.
      if (selectOrderDay === 0 && showDay(checkout) > 1) await getShopBusinessTimeList(1)
    }
  }

  function open() {
    const dateInfo = { ...checkout.dateInfo, ...pickerTexts(checkout) }
    if (apiShopBusinessTimeListError) {
      const options = { showDay: showDay(checkout) }
      localDays ??= localSlots(serverDate(), checkout.settingsInfo, options)
      return local.open({ dateInfo, days: localDays })
    }
    server.open({
      dateInfo: { ...dateInfo, leftCurIndex: selectOrderDay },
      isResting: isOne(checkout.shopInfo?.status),
    })
  }

  return {
    server,
    local,
    days,
    getShopBusinessTimeList,
    open,
    /** The picker opens on this choice's day the next time, which may not have been asked for yet. */
    remember({ leftCurIndex: day }: DateInfo) {
      if (apiShopBusinessTimeListError || day === selectOrderDay) return
      selectOrderDay = day
      if (!days[day]?.length) getShopBusinessTimeList(day)
    },
    /** What was chosen earlier, perhaps on another day, in the words of today; undefined if it is over. */
    again(time: number) {
      const now = serverDate()
      return slotAgain(localSlots(now, checkout.settingsInfo), time, now)
    },
    forget() {
      days.splice(0, days.length, [], [], [])
      localDays = undefined
      selectOrderDay = 0
      apiShopBusinessTimeListError = false
    },
  }
}
