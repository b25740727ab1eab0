import { computed, ref } from 'vue'
import { getRunTypeRules, runCalculatePrice } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import type { ApiReply } from '@/api/service'
import { dataOf, unlessEnded } from '@/common/loading'
import { showModal, showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { useDraft } from '../placing'
import { isPrint } from './form'
import { weightsOf } from './options'
import { priceRequest } from './request'
import { noteGone, takeWeight, type Errand, type ErrandDraft } from './state'
import { isCouponRefused, useCoupons } from './use-coupons'
import { enteredIn } from './values'

/** What is missing before the server can price the errand. */
function lackOf({ typeInfo, chosen, values }: Errand) {
  if (isPrint(typeInfo)) return chosen.printFile?.serverPath ? '' : '请先上传文件'
  const needsBoth = values.ride_type === 1
  return needsBoth && !(values.ride_position && values.position) ? '请填写地址' : ''
}

function explain({ msg = '' }: ApiReply) {
  const { uid } = useStore().userInfo
  const text = (uid ? `(UID：${uid})  ` : '') + msg
  const lines = text.replaceAll('<br>', '\n').split(/[\r\n]+/)
  showModal({ content: lines.join('\n'), showCancel: false, confirmColor: '#586c94' })
}

/** The errand with its price, which the server gives after every change. */
export function usePricing(initial: ErrandDraft, type_id: Code) {
  const draft = useDraft(initial, {
    price,
    dropPrice: errand => (errand.quote = undefined),
  })
  const coupons = useCoupons(draft)
  /** Whether the form is filled in. */
  const hasBegun = ref(false)
  /** What was priced last, as text. */
  let priced = ''
  let isRefused = false

  /** Nothing is priced while `fill` fills in the form. */
  const begin = (fill: () => Promise<unknown>) =>
    draft.hold(async () => {
      await fill().finally(() => (hasBegun.value = true))
      await draft.change()
    })

  async function price(errand: ErrandDraft, isLast: () => boolean): Promise<void> {
    if (!hasBegun.value) return
    // A form that has only just opened doesn't complain of that, nor one that is being filled in.
    const isSilent = errand.noAddress
    const lack = lackOf(errand)
    if (lack) {
      errand.noAddress = !isPrint(errand.typeInfo)
      errand.quote = undefined
      if (!isSilent) showToast(lack, { duration: 3000 })
      return
    }
    await followPosition(errand)
    if (!isLast()) return

    const { coupon } = errand
    const request = priceRequest(errand)
    priced = JSON.stringify(request)
    const reply = await runCalculatePrice(request, { repeats: true }).catch(unlessEnded)
    if (!isLast()) return
    errand.noAddress = false
    errand.quote = dataOf(reply)
    isRefused = false
    if (errand.quote) {
      errand.template_id = errand.quote.template_id || 0
      coupons.priced(errand, errand.quote, coupon)
      return
    }
    const reason = reply && reasonOf(reply)
    if (reason === 'noPosition') {
      errand.noAddress = true
      if (!isSilent) showToast('请填写地址')
    } else if (reply && isCouponRefused(reply) && coupon) {
      coupons.refuse(errand, coupon)
      return price(errand, isLast)
    } else if (reply) {
      isRefused = true
      explain(reply)
    }
  }

  let weightsFor = ''
  let weights: Promise<unknown> = Promise.resolve()
  let areWeightsLost = false

  /** Which weights there are, and what they cost, depends on where the errand ends. */
  function followPosition(errand: ErrandDraft) {
    const { position } = errand.values
    if (position !== weightsFor || areWeightsLost) weights = loadWeights(errand, position)
    return weights
  }

  async function loadWeights(errand: ErrandDraft, position: string) {
    weightsFor = position
    areWeightsLost = false
    const question = { type_id, diy_area_match_position: position }
    const reply = await getRunTypeRules(question, { repeats: true }).catch(unlessEnded)
    if (position !== weightsFor) return
    areWeightsLost = !reply
    if (!reply) return
    const rules = dataOf(reply)?.weight
    if (rules?.length) errand.delive_weights = weightsOf(rules)
    const { weight, weight_index } = enteredIn(errand)
    if (!weight_index || errand.delive_weights.some(({ title }) => title === weight)) return
    noteGone(errand, '物品重量')
    takeWeight(errand, 0)
  }

  /** Whether the errand could have a price, but has none. */
  const lacksPrice = computed(() => {
    const errand = draft.order
    return !errand.quote && !errand.noAddress && !lackOf(errand)
  })

  /** The errand's addresses can be completed on another screen, too. */
  const hasChanged = () =>
    hasBegun.value && !lackOf(draft.order) && JSON.stringify(priceRequest(draft.order)) !== priced

  const isIncomplete = () =>
    lacksPrice.value || areWeightsLost || coupons.areLost.value || hasChanged()

  /** Waits until no price is on its way, and asks for what is missing. Returns whether there is a price. */
  async function settled() {
    if (hasChanged() || (!draft.isPricing.value && isIncomplete())) draft.change()
    await draft.settled()
    return !lacksPrice.value
  }

  return {
    ...draft,
    coupons,
    begin,
    hasBegun,
    lacksPrice,
    settled,
    /** The same on the way back. A refusal has been told, and holds until the errand has changed. */
    renew: () => (isRefused && !hasChanged() ? undefined : settled()),
  }
}

export type Pricing = ReturnType<typeof usePricing>
