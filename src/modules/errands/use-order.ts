import { getAddition, runCreate } from '@/api/api-list'
import { StepEnded, unasked } from '@/api/service'
import { busy, need, pause, unanswered, useAction } from '@/common/action'
import { offerSubscription } from '@/common/action/subscribe'
import { give } from '@/common/hand-over'
import { unlessEnded, upToDate } from '@/common/loading'
import { storePictures, type Picture } from '@/common/pictures'
import { patience } from '@/common/place'
import { route } from '@/common/route'
import { useVisit } from '@/common/screen'
import { code, same } from '@/common/values'
import { dialogOpen, showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { useOrderPayment } from '../payment'
import { orderScreens } from '../placed-order'
import type { Placing } from '../placing'
import { isListed, refusalOf } from './checks'
import type { Context } from './context'
import { bothEnds } from './ends'
import { missingPlace, picturesOf } from './form'
import type { ExpressParcel } from './records'
import { doubtsOf } from './doubts'
import { createRequest } from './request'
import { isLocated, isOnMap } from './standing'
import { givenIn, timeText } from './state'
import { isCouponRefused } from './use-coupons'
import type { Pricing } from './use-pricing'
import { keepRider } from './use-rider'
import type { ErrandShop } from './use-shop'
import type { Places } from './use-site'
import type { Times } from './use-times'

const { list } = orderScreens.run
const forOrder = 'run.create'

/** What the errand holds as the server has stored it. */
interface Attachments {
  images: string[]
  parcels: ExpressParcel[]
}

interface Steps {
  placing: Placing
  places: Places
  pricing: Pricing
  shop: ErrandShop
  times: Times
  forgetDraft: () => void
}

/** Checks, creates and pays an errand, and opens the next screen. */
export function useOrder({ errand, set }: Context, steps: Steps) {
  const { placing, places, pricing, shop, times } = steps
  const paying = useOrderPayment('run')
  const pictures = new Map<string, Picture>()

  const visit = useVisit()
  /** Whoever leaves meanwhile hears no more of the errand. */
  const waitFor = <T>(work: () => Promise<T>) => busy('计算中...', () => visit(work()))

  /** Nobody waits for a phone that has no say in where the errand goes. */
  const locate = () => bothEnds.some(end => isLocated(errand, end)) && waitFor(places.look)

  /** The lists' own field may be a must since the address was chosen. */
  const learnFields = () =>
    errand.typeInfo!.forms?.some(({ form_name }) => isListed(errand, form_name)) &&
    waitFor(() => Promise.race([unasked(() => getAddition()).catch(unlessEnded), pause(patience)]))

  const submitSelect = useAction(async () => {
    if (placing.orderId.value) return placing.leadOn()
    const isPriced = !pricing.isPricing.value && !shop.lacksPrice()
    const seen = isPriced ? errand.quote?.actual : undefined
    const time = times.shown()
    if (await waitFor(() => times.renew())) return
    await locate()
    await learnFields()
    check()
    await waitFor(() => upToDate({ kind: 'address' })).catch(unanswered)
    await settle()
    // The phone may be elsewhere by now.
    const isDearer = Number(errand.quote?.actual) > Number(seen)
    need(!isDearer, '价格有变动，请确认后重新提交')
    // Until the rounds have come, the form says that it starts at once.
    need(same(time, times.shown()), '时间有变动，请确认后重新提交')
    await pricing.submit({ check, send: submitOrder })
  })

  function check() {
    need(!times.isOver(), '送达时间已过，请重新选择')
    const refusal = refusalOf(errand)
    if (refusal) need(false, refusal.text, refusal.field?.id)
    if (times.isOld())
      throw new StepEnded(
        waitFor(times.renew).then(() => need(dialogOpen.value, '时间有变动，请确认后重新提交')),
      )
  }

  /** The price that the customer is about to confirm must be that of the present errand. */
  async function settle() {
    const isPriced = await waitFor(async () => {
      if (shop.lacksPrice() && !(await shop.priceGoods())) return false
      return pricing.settled()
    })
    need(!errand.noAddress, '请填写地址', missingPlace(errand)?.id)
    // An open dialog tells why there is no price, or no other way to pay, or that the phone has moved.
    if (dialogOpen.value) throw new StepEnded('called off')
    need(isPriced, '价格没有算出来，请重新提交')
  }

  async function storeAll(): Promise<Attachments> {
    const images = await storePictures(picturesOf(errand), forOrder)
    return { images, parcels: await storeParcels(errand.chosen.parcels) }
  }

  async function storeParcels(parcels: readonly ExpressParcel[]) {
    const stored: ExpressParcel[] = []
    for (const parcel of parcels) {
      const { expressSitesItem, priceRuleItem, imageList } = parcel
      const lack = `${expressSitesItem.name}的物品规格未选，请添加物品规格`
      need(priceRuleItem.n, lack, 'parcelSize')
      const paths = await storePictures(imageList.map(pictureOf), forOrder)
      stored.push({ ...parcel, imageList: paths })
    }
    return stored
  }

  /** A parcel's picture that was uploaded already is not sent twice. */
  function pictureOf(shown: string) {
    if (!pictures.has(shown)) pictures.set(shown, { shown })
    return pictures.get(shown)!
  }

  const requestWith = ({ images, parcels }: Attachments) => createRequest(errand, images, parcels)

  /** All that the customer sees and confirms. */
  function asShown() {
    const images = picturesOf(errand).map(({ shown }) => shown)
    return JSON.stringify(requestWith({ images, parcels: errand.chosen.parcels }))
  }

  async function submitOrder(assure: () => void) {
    const shown = asShown()
    const asked = Date.now()
    const doubts = doubtsOf(errand, asked)
    const { tag = '', text = '' } = timeText(errand)
    const reply = await placing.place({
      async prepare() {
        // The question may have been open for long.
        await locate()
        const isTold = doubtsOf(errand, asked).every(doubt => doubts.includes(doubt))
        need(isTold, '您的位置有变化，请确认后重新提交')
        // After a lost reply, it must still be the errand that was sent.
        set(keepRider)
        const stored = await storeAll()
        // A failing request can take away the mask that covers the form meanwhile.
        need(shown === asShown(), '订单有变动，请确认后重新提交')
        assure()
        return requestWith(stored)
      },
      create: runCreate,
      idOf: order => order?.id,
      contents: () => givenIn(errand.chosen),
      time: times.shown() ? tag + text : '',
      doubts,
      clearUp: clearAfterOrder,
    })
    if (reply.status !== 1) {
      if (isCouponRefused(reply)) set(errand => pricing.coupons.refuse(errand))
      // The operator and the shop may have changed their prices since the form was filled in.
      if (errand.quote) shop.renewPrice()
    } else if (code(reply.data.actual) === 0) {
      orderJump()
    } else {
      // If it isn't known to be paid, the errand's own screen follows, where it can be paid as well.
      await payment(reply.data).finally(() => placing.leadOn())
    }
  }

  /** Clears what must not carry over to the next errand. */
  function clearAfterOrder() {
    // It was made for this one, though the place may have been corrected since.
    if (bothEnds.some(end => isOnMap(errand, end))) useStore().setMapPin()
    steps.forgetDraft()
    give('selectRiderInfo', {})
    shop.emptyCart()
  }

  async function payment(order: { id: Code; actual: Code }) {
    const placed = { id: order.id, pay_type: errand.payTypeValue }
    if (await paying.pay('run', order, placed)) orderJump()
    else if (!Number(errand.payTypeValue)) placing.leadOn(list)
  }

  function orderJump() {
    const paid = route('/pagesPay/pay-success', { id: placing.orderId.value, from: 'run' })
    if (!placing.leadOn(paid)) return
    give('paidOrder', placing.orderId.value)
    showToast('支付成功')
    offerSubscription('run')
  }

  return { submitSelect, paying }
}
