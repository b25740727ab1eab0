import {
  getPdbAmount as askPdbAmount,
  orderGetCustomizeFeeCost,
  reserveTimeList,
  shopBusinessTimeList,
} from '@/api/api-list'
import { alert } from '@/common/fun'
import { peek } from '@/common/hand-over'
import { dataOf, latest } from '@/common/loading'
import { useVisit } from '@/common/screen'
import { code, same } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { DateInfo } from '../time-slots'
import { offeredFees } from './custom-fees'
import { getMarketingParams } from './entry'
import {
  FETCH,
  isLocalGroup,
  isReserveTime,
  SHIPPING,
  soonest,
  type Checkout,
  type ReserveShift,
} from './state'
import type { Pricing } from './use-pricing'
import { optional } from './optional'
import { getSubmitTypeScope } from './ways'
import type { CheckoutWidgets } from './widgets'

const labelOf = ({ time_range, text = '' }: ReserveShift) => time_range || text

/** The choice of delivery time, and the fees that depend on it. */
export function useTimes(
  checkout: Checkout,
  widgets: () => CheckoutWidgets,
  { calculationDeliveryPrice }: Pricing,
  loadShop: () => Promise<void>,
) {
  const during = useVisit()
  const newestScope = latest()

  async function getReserveTimeList({ isForced = false } = {}) {
    const isNewest = newestScope()
    const scope = getSubmitTypeScope(checkout)
    if (!isForced && scope === checkout.scope && checkout.reserveTimeList.length) return
    const reply = await during(optional(reserveTimeList({ shop_id: checkout.shopId, scope })))
    if (!isNewest()) return
    const hadShifts = isReserveTime(checkout)
    checkout.scope = scope
    // A failed request counts as a shop without delivery rounds.
    checkout.reserveTimeList = dataOf(reply) ?? []
    if (isReserveTime(checkout)) return takeDefaultShift()
    if (checkout.isRequestedShopBusinessTimeList && !hadShifts) return
    checkout.dateInfo = soonest()
    await getShopBusinessTimeList()
  }

  function takeDefaultShift() {
    const shifts = checkout.reserveTimeList
    const wanted = shifts.findIndex(({ limit }) => same(limit, peek('limitTimestamp')))
    const index = Math.max(wanted, 0)
    takeShift(index)
    widgets().shifts.initDate(shifts.map(labelOf), index)
  }

  function takeShift(index: number) {
    const shift = checkout.reserveTimeList[index]
    const { value: time, limit } = shift
    checkout.dateInfo = { ...checkout.dateInfo, time, limit, text: labelOf(shift) }
  }

  /** Whether the shop's last closing time today is still ahead. */
  function isOpenLater() {
    const [hours, minutes, seconds = 0] = (checkout.shopInfo?.open_hours?.at(-1)?.end_at ?? '')
      .split(':')
      .map(Number)
    return new Date().setHours(hours, minutes, seconds) > Date.now()
  }

  async function getShopBusinessTimeList(day = checkout.selectOrderDay): Promise<void> {
    const request = { shop_id: checkout.shopId, day }
    const reply = await during(optional(shopBusinessTimeList(request)))
    const slots = reply?.status === 1 ? (reply.data ?? []) : undefined
    const { serverSlots } = widgets()
    // Set after a failure too: asking again would reset a time chosen in the fallback picker.
    checkout.isRequestedShopBusinessTimeList = true
    if (slots?.length) {
      serverSlots.initDate(slots, day)
    } else if (!slots || day) {
      checkout.apiShopBusinessTimeListError = true
    } else if (isOpenLater()) {
      serverSlots.initDate([{ hour: checkout.dateInfo.firstDateText ?? '', timestamp: 0 }], 0)
    } else {
      serverSlots.hideToday()
      if (showDay(checkout) === 1) return
      checkout.selectOrderDay = 1
      await getShopBusinessTimeList()
    }
  }

  function pickerTexts() {
    const { platform_now_dinner_name, platform_fetch_time_name } = checkout.settingsInfo
    if (checkout.TabCur === FETCH) {
      return {
        firstDateText: platform_now_dinner_name,
        dateTitle: `请选择${platform_fetch_time_name}`,
      }
    }
    const dateTitle = checkout.TabCur === SHIPPING ? '请选择送出时间' : '请选择送达时间'
    return { firstDateText: '立即送出', dateTitle }
  }

  function selectTime() {
    const { cart, shopInfo } = checkout
    if (!checkout.isCanChangeAddress) return showToast('共用团长地址不允许自行预约时间')
    if (isReserveTime(checkout)) return widgets().shifts.showModal()
    if (isLocalGroup(checkout)) return
    if (code(cart?.is_contract) === 0) return alert(`「${cart?.name}」商铺不支持「预约下单」`)
    Object.assign(checkout.dateInfo, pickerTexts())
    if (checkout.apiShopBusinessTimeListError) return widgets().localSlots.show(checkout.dateInfo)
    checkout.dateInfo.leftCurIndex = checkout.selectOrderDay
    widgets().serverSlots.show(checkout.dateInfo, shopInfo?.status ?? 0)
  }

  async function getCustomizeFeeCost() {
    const asking = orderGetCustomizeFeeCost({
      promise_time: checkout.dateInfo.time,
      shop_id: checkout.shopId,
      ...getMarketingParams(checkout),
    })
    const reply = await during(optional(asking))
    if (reply?.status !== 1) return
    const groups = reply.data?.customize_fee ?? []
    checkout.customizeFeeArr = offeredFees(groups, checkout.shopInfo?.self_send)
  }

  async function getPdbAmount() {
    const asking = askPdbAmount({ promise_time: checkout.dateInfo.time })
    const reply = await during(optional(asking))
    checkout.pdbAmount = Number(dataOf(reply)?.pdb_amount) || 0
    if (checkout.pdbAmount <= 0) checkout.checkedPDB = false
  }

  /** Opening hours, surcharges and the price can all depend on the time. */
  async function timeChosen() {
    if (checkout.shopInfo?.platform_open_hours?.length) await loadShop()
    if (checkout.pdbAmount > 0) await getPdbAmount()
    await getCustomizeFeeCost()
    await calculationDeliveryPrice('selectTime')
  }

  return {
    getReserveTimeList,
    getShopBusinessTimeList,
    selectTime,
    getCustomizeFeeCost,
    getPdbAmount,

    async getDateTime(day: number) {
      checkout.selectOrderDay = day
      await getShopBusinessTimeList()
      // After a failure the server's picker would load for ever, so the fallback picker replaces
      // it.
      const { serverSlots } = widgets()
      if (!checkout.apiShopBusinessTimeListError || !serverSlots.showModal) return
      serverSlots.hideModal()
      selectTime()
    },
    async newDateConfirm(choice: DateInfo) {
      if (same(choice.time, checkout.dateInfo.time)) return
      if (!checkout.apiShopBusinessTimeListError) checkout.selectOrderDay = choice.leftCurIndex
      checkout.dateInfo = choice
      await timeChosen()
    },
    async reserveDateConfirm(index: number) {
      takeShift(index)
      await timeChosen()
    },
  }
}

/** For how many days times are offered. */
export const showDay = ({ settingsInfo }: Checkout) =>
  code(settingsInfo.open_today_promise_contact_order) === 1 ? 1 : 3

export type Times = ReturnType<typeof useTimes>
