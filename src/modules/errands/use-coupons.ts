import { computed, ref } from 'vue'
import { showUserRunCoupons } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import { unasked, type ApiReply } from '@/api/service'
import { dataOf, unlessEnded, useLatest } from '@/common/loading'
import { same } from '@/common/values'
import type { Code } from '@/store/types'
import { chooseCoupon, everyCoupon, type OrderCoupon } from '../coupons'
import type { useDraft } from '../placing'
import { fieldWith } from './form'
import type { RunPriceQuote } from './records'
import { chosenTime, type ErrandDraft } from './state'

/** Whether the errand can only do without its coupon. */
export const isCouponRefused = (reply: ApiReply) =>
  ['belowCouponMinimum', 'couponExpired'].includes(reasonOf(reply) ?? '')

/**
 * The form takes the first usable coupon by itself, once for each price and time, unless the customer
 * has chosen one, or none.
 */
export function useCoupons(draft: ReturnType<typeof useDraft<ErrandDraft>>) {
  const { order: errand, change, set, hold } = draft
  const asked = useLatest()
  const isListDue = ref(true)
  /** The coupon of the last price; undefined if that price counts for none. */
  let pricedWith: Code | undefined
  /** Coupons that the server has refused for the present price and time. */
  const refused = new Set<string>()

  function renew(errand: ErrandDraft) {
    errand.coupon = undefined
    isListDue.value = true
    // A list that is still on its way is for the old price or time.
    asked()
  }

  /** Asks for another price, unless the last one counts for the chosen coupon. */
  function priceWithCoupon() {
    if (!same(errand.coupon?.id ?? 0, pricedWith)) change()
  }

  async function getNewCouponList() {
    const wasDue = isListDue.value
    isListDue.value = false
    const isNewest = asked()
    const question = { money: errand.noUseCouponPrice, delivery_time: chosenTime(errand) }
    const data = dataOf(await showUserRunCoupons(question, { repeats: true }).catch(unlessEnded))
    if (!isNewest()) return
    if (data === undefined) isListDue.value = wasDue
    else {
      const usable = data?.usable ?? []
      set(errand => {
        errand.handleCouponList = everyCoupon(data)
        errand.isAvailableCoupon = usable.length > 0
        const left = usable.filter(({ id }) => !refused.has(String(id)))
        const present = left.find(({ id }) => same(id, errand.coupon?.id))
        errand.coupon = present ?? chooseCoupon(errand.chosen, left)
      })
    }
    // Without a price there is none to renew, and the next one takes the coupon along.
    if (errand.quote) priceWithCoupon()
  }

  return {
    /** Whether the coupons for the present price haven't come. */
    areLost: computed(
      () =>
        isListDue.value &&
        Boolean(errand.quote && fieldWith(errand, 'coupon')) &&
        !draft.isPricing.value,
    ),
    /** The server has priced the errand with this coupon, or without one. */
    priced(errand: ErrandDraft, { prefee }: RunPriceQuote, coupon?: OrderCoupon) {
      pricedWith = coupon?.id ?? 0
      if (!fieldWith(errand, 'coupon')) return
      const price = Number(prefee) || 0
      if (price !== errand.noUseCouponPrice) {
        errand.noUseCouponPrice = price
        refused.clear()
        renew(errand)
      }
      if (errand.coupon) isListDue.value = false
      // It may have been taken from a list that came after the question.
      if (errand.coupon) priceWithCoupon()
      else if (isListDue.value) hold(getNewCouponList)
    },
    /** Some may have been claimed on another phone, and the errand's own may have expired. */
    look: () => errand.quote && unasked(getNewCouponList),
    /** The server doesn't take this coupon. */
    refuse(errand: ErrandDraft, coupon = errand.coupon) {
      refused.add(String(coupon?.id))
      renew(errand)
    },
    /** At another time, other coupons may hold. */
    renewForTime(errand: ErrandDraft) {
      refused.clear()
      renew(errand)
    },
    /** An expanded coupon is worth more than in the last price, and whoever expands one wants the best. */
    renewForExpansion() {
      if (!fieldWith(errand, 'coupon')) return
      set(errand => {
        renew(errand)
        errand.chosen.ownCoupon = undefined
      })
      pricedWith = undefined
      return hold(getNewCouponList)
    },
    choose(coupon: Partial<OrderCoupon>) {
      set(errand => (errand.chosen.ownCoupon = coupon.id ?? 0))
      if (same(coupon.id ?? 0, errand.coupon?.id ?? 0)) return
      return change(
        errand => (errand.coupon = Number(coupon.id) > 0 ? (coupon as OrderCoupon) : undefined),
      )
    },
  }
}
