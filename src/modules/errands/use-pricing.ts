import { computed, ref } from 'vue'
import { getRunTypeRules, runCalculatePrice } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import type { ApiReply } from '@/api/service'
import { dataOf, unlessEnded, useLatest } from '@/common/loading'
import { showModal, showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import type { OrderCoupon } from '../coupons'
import { isPrint } from './form'
import { weightsOf } from './options'
import { priceRequest } from './request'
import type { Errand } from './state'
import { useCoupons } from './use-coupons'

/** What is missing before the server can price the errand. */
function lackOf({ typeInfo, submit_data: { fields } }: Errand) {
  if (isPrint(typeInfo)) return useStore().printFileInfo.serverPath ? '' : '请先上传文件'
  const needsBoth = fields.ride_type === 1
  return needsBoth && !(fields.ride_position && fields.position) ? '请填写地址' : ''
}

function explain(message: string) {
  const { uid } = useStore().userInfo
  const text = (uid ? `(UID：${uid})  ` : '') + message
  const lines = text.replaceAll('<br>', '\n').split(/[\r\n]+/)
  showModal({ content: lines.join('\n'), showCancel: false, confirmColor: '#586c94' })
}

/**
 * The server prices an errand after every change. Requests overtake each other freely, but only the
 * reply to the newest one counts. `showWeight` gets the place of the chosen weight.
 */
export function usePricing(errand: Errand, type_id: Code, showWeight: (index: number) => void) {
  const sent = useLatest()
  const coupons = useCoupons(errand, () => calculate(true))
  const running = ref(0)
  let idle: (() => void)[] = []
  /** The last request got no answer, so there is neither a price nor a refusal. */
  let isUnanswered = false

  /** Runs something that ends in a price, so that the order waits for it. */
  async function run(work: () => unknown) {
    running.value++
    try {
      await work()
    } finally {
      if (!--running.value) {
        idle.forEach(resolve => resolve())
        idle = []
      }
    }
  }

  /** `isSilent` is for a form that has only just opened, where an address may well be missing. */
  const priceTotal = (isSilent = false) => run(() => calculate(isSilent))

  async function calculate(isSilent: boolean): Promise<void> {
    if (!errand.typeInfo) return
    const lack = lackOf(errand)
    if (lack) {
      sent()
      isUnanswered = false
      errand.noAddress = !isPrint(errand.typeInfo)
      errand.quote = undefined
      if (!isSilent) showToast(lack, { duration: 3000 })
      return
    }
    await followPosition()
    const isNewest = sent()
    const { coupon } = errand
    const request = priceRequest(errand, useStore().printFileInfo)
    const reply = await runCalculatePrice(request, { repeats: true }).catch(unlessEnded)
    if (!isNewest()) return
    isUnanswered = !reply
    errand.noAddress = false
    errand.quote = dataOf(reply)
    if (errand.quote) {
      errand.submit_data.template_id = errand.quote.template_id || 0
      await coupons.priced(errand.quote, coupon)
    } else if (reply) {
      await refused(reply, coupon, isSilent)
    }
  }

  async function refused(reply: ApiReply, coupon: OrderCoupon | undefined, isSilent: boolean) {
    const reason = reasonOf(reply)
    if (reason === 'noPosition') {
      errand.noAddress = true
      if (!isSilent) showToast('请填写地址')
    } else if (reason === 'belowCouponMinimum' && errand.form.coupon && coupon) {
      coupons.refuse(coupon)
      await calculate(true)
    } else {
      explain(reply.msg ?? '')
    }
  }

  let weightsFor = ''
  let weights: Promise<unknown> = Promise.resolve()
  let areWeightsLost = false

  /** What a weight costs depends on where the errand ends. */
  function followPosition() {
    const { position } = errand.submit_data.fields
    const isNew = position !== weightsFor
    weightsFor = position
    if (isNew) chooseWeight(0)
    if (isNew || areWeightsLost) weights = loadWeights(position)
    return weights
  }

  async function loadWeights(position: string) {
    areWeightsLost = false
    const question = { type_id, diy_area_match_position: position }
    const reply = await getRunTypeRules(question, { repeats: true }).catch(unlessEnded)
    if (position !== weightsFor) return
    areWeightsLost = !reply
    const rules = dataOf(reply)?.weight
    if (!rules?.length) return
    errand.delive_weights = weightsOf(rules)
    // The customer may have chosen from the old list meanwhile.
    const { weight } = errand.submit_data.fields
    const chosen = errand.delive_weights.findIndex(({ title }) => title === weight)
    chooseWeight(Math.max(chosen, 0))
  }

  function chooseWeight(index: number) {
    const { fields, indexes } = errand.submit_data
    indexes.weight = index
    fields.weight = errand.delive_weights[index]?.title ?? ''
    showWeight(index)
  }

  return {
    priceTotal,
    chooseWeight,
    coupons,
    run,
    isPricing: computed(() => running.value > 0),
    /**
     * Waits until no price is on its way, and asks again for what got lost. Returns whether the server
     * has answered.
     */
    async settled() {
      if (!running.value && (isUnanswered || areWeightsLost)) priceTotal()
      if (running.value) await new Promise<void>(resolve => idle.push(resolve))
      return !isUnanswered
    },
  }
}

export type Pricing = ReturnType<typeof usePricing>
