import { shallowRef } from 'vue'
import { reserveTimeListRun } from '@/api/api-list'
import { serverDate, serverTime, today } from '@/api/server-clock'
import { busy, pause } from '@/common/action'
import { dataOf, unlessEnded } from '@/common/loading'
import { patience } from '@/common/place'
import { onShow, useSheet } from '@/common/screen'
import { isOne, same } from '@/common/values'
import type { Code } from '@/store/types'
import { chooseSlot, localSlots, slotAgain, type DateInfo, type Slot } from '../time-slots'
import type { Context } from './context'
import { fieldWith } from './form'
import type { RunFormItem } from './records'
import { chosenRound, chosenTime, heldTime, noteGone, type ErrandDraft } from './state'
import type { Pricing } from './use-pricing'
import { openWindows, type ErrandWindow } from './windows'

/** When the errand is to be done. Another time may bring other coupons. */
export function useTimes({ errand, change, set }: Context, { coupons }: Pricing) {
  const picker = useSheet<DateInfo>()
  const windows = useSheet()
  const rounds = useSheet()
  const days = shallowRef<Slot[][]>([])
  /** The day for which the rounds were listed, if there are any. */
  let day = ''
  /** The day on which the time on the form got its name. */
  let named = ''

  function calculateSlots() {
    const isTodayFirstZero = !isOne(fieldWith(errand, 'time')?.is_required)
    days.value = localSlots(serverDate(), errand.settingsInfo, { isTodayFirstZero })
  }

  /**
   * Takes the time that the errand has, or the first one if that is over. Then the customer hears of it. Returns
   * whether it is.
   */
  function takeTime(errand: ErrandDraft) {
    const { chosen } = errand
    const time = heldTime(chosen)
    if (fieldWith(errand, 'time')) {
      calculateSlots()
      const slot = slotAgain(days.value, Number(chosen.time ?? 0), serverDate())
      errand.dateInfo = slot ?? chooseSlot(days.value, { leftCurIndex: 0, rightCurIndex: 0 })!
    }
    if (fieldWith(errand, 'window')) {
      const open = openWindows(serverDate())
      errand.dateSimpleInfo = open.find(window => same(window.time, time)) ?? open[0]
    }
    const isOver = Number(time) > 0 && !same(chosenTime(errand), time)
    if (isOver) {
      delete chosen.time
      noteGone(errand, '时间')
    }
    chosen.shownTime = chosenRound(errand)?.value ?? errand.dateSimpleInfo.time
    named = errand.reserveTimeList.length ? day : today()
    return isOver
  }

  function renewTime(errand: ErrandDraft) {
    const isGone = takeTime(errand)
    coupons.renewForTime(errand)
    return isGone
  }

  const choose = (time?: Code) =>
    change(errand => {
      errand.chosen.time = time
      renewTime(errand)
    })

  async function loadRounds() {
    const present = today()
    if (fieldWith(errand, 'time') && isOne(errand.settingsInfo.reserve_run_open)) {
      const question = { run_kind: errand.typeInfo!.kind }
      const reply = await reserveTimeListRun(question, { repeats: true }).catch(unlessEnded)
      const list = dataOf(reply)
      if (list === undefined) return
      set(errand => (errand.reserveTimeList = list ?? []))
    }
    day = present
  }

  /** The present minute, which stands for "as soon as possible" where the operator wants a time. */
  const isNow = () =>
    !Number(errand.chosen.time) && !chosenRound(errand) && Boolean(fieldWith(errand, 'time'))

  /** Whether the time on the form is over, or the deadline for its round. */
  function hasPassed() {
    const end = Number(chosenRound(errand)?.limit ?? errand.values.delivery_time)
    return end > 0 && end + (isNow() ? 60 : 0) <= serverTime()
  }

  async function replace() {
    const isOld = day !== today() || named !== today()
    if (!hasPassed() && !isOld) return false
    await loadRounds()
    // From a list that is replaced, another time would be taken than the one that was tapped.
    if (isOld && day === today()) for (const list of [picker, windows, rounds]) list.show = false
    let isGone = false
    await change(errand => void (isGone = renewTime(errand)))
    return isGone
  }

  let renewal: Promise<boolean> | undefined

  /** Replaces a time that has passed on the form. Returns whether the customer hears of it, which they do once. */
  const renew = () => (renewal ??= replace().finally(() => (renewal = undefined)))

  onShow(() => errand.typeInfo && renew())

  /** The time that stands on the form; empty for as soon as possible. */
  const shown = () => (isNow() ? '' : chosenTime(errand))

  return {
    picker,
    windows,
    rounds,
    days,
    async begin() {
      await loadRounds()
      set(takeTime)
    },
    renew,
    isOver: () => hasPassed() && !isNow(),
    shown,
    /** Whether the time on the form has its name from another day: since midnight, "tomorrow" is today. */
    isOld: () => Boolean(shown()) && named !== today(),
    async openTime({ first_text, label_name }: RunFormItem) {
      await busy('加载中...', () => Promise.race([renew(), pause(patience)]))
      if (errand.reserveTimeList.length) return rounds.open()
      calculateSlots()
      picker.open({
        ...errand.dateInfo,
        firstDateText: first_text || '立即送达',
        dateTitle: `请选择${label_name}`,
      })
    },
    /** Today's first entry is no time of its own. */
    newDateConfirm({ time, leftCurIndex, rightCurIndex }: DateInfo) {
      const chosen = leftCurIndex || rightCurIndex ? time : 0
      if (!same(chosen, errand.chosen.time ?? 0)) return choose(chosen)
    },
    confirmDiyDate: ({ time }: ErrandWindow) => choose(time),
    reserveDateConfirm: (index: number) => choose(errand.reserveTimeList[index].value),
  }
}

export type Times = ReturnType<typeof useTimes>
