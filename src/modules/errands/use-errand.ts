import { busy } from '@/common/action'
import { isCanOrder, goto } from '@/common/fun'
import { give, peek } from '@/common/hand-over'
import { route, type QueryOf } from '@/common/route'
import { onShow, useEvent, useScreen } from '@/common/screen'
import { isOne } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import type { OrderCoupon } from '../coupons'
import type { Context } from './context'
import { useKeptErrand } from './kept'
import { chargeLines, feeLines } from './price'
import { mayChooseRider, type Errand } from './state'
import { useAddresses } from './use-addresses'
import { useFields } from './use-fields'
import { useLoad } from './use-load'
import { useOptions } from './use-options'
import { useOrder } from './use-order'
import { keptParcels } from './use-parcel'
import { usePricing } from './use-pricing'
import { usePrint } from './use-print'
import { useShop } from './use-shop'
import { useTimes } from './use-times'
import type { ErrandWidgets } from './widgets'

/** The state and the actions of an errand's form, from its first field to paying. */
export function useErrand(query: QueryOf<'/pages/rider/form'>, widgets: () => ErrandWidgets) {
  const formId = query.id ?? ''
  const { errand, forget } = useKeptErrand(formId)
  errand.settingsInfo = useStore().settings
  errand.shopId = query.shop_id ?? ''
  errand.fromMerchantCode = isOne(query.fromMerchantCode)
  // The parcels of an earlier form. A parcel may also have been saved above this one after a reload.
  if (!useScreen().isReopened) give('cacheExpressList', [])

  const pricing = usePricing(errand, formId, index => widgets().weights.resetIndex(index))
  let hasBegun = false

  function set(edit: (errand: Errand) => unknown) {
    if (!order.isSent.value) edit(errand)
  }

  const context: Context = {
    errand,
    formId,
    widgets,
    set,
    async change(edit = () => {}) {
      set(edit)
      if (hasBegun) await pricing.priceTotal()
    },
  }
  const { change } = context

  const addresses = useAddresses(context)
  const options = useOptions(context, pricing)
  const shop = useShop(context)
  const order = useOrder(context, {
    pricing,
    shop,
    forgetDraft: forget,
    forgetRider: () => errand.selectRiderInfo.uid && options.takeRider(errand, {}),
  })
  const type = useLoad(context, query, {
    addresses,
    shop,
    begin: fill =>
      pricing.run(async () => {
        await fill().finally(() => (hasBegun = true))
        await pricing.priceTotal(true)
      }),
  })

  useEvent('updateSubmit', () => pricing.run(pricing.coupons.renewForExpansion))

  onShow(async () => {
    isCanOrder('run')
    const rider = peek('selectRiderInfo')
    // Before the form is there, nobody knows whether it offers a choice.
    const isOffered = !errand.typeInfo || mayChooseRider(errand)
    if (rider?.uid && isOffered) options.initSelectRiderInfo(rider)
    const parcels = await keptParcels()
    if (parcels.length) await options.initCacheExpressList(parcels)
  })

  return {
    ...addresses,
    ...useFields(context, addresses, options.fixedFee),
    ...useTimes(context, pricing),
    ...options,
    ...shop,
    ...usePrint(context),
    ...order,
    errand: errand as Readonly<Errand>,
    type,
    isPricing: pricing.isPricing,
    set,

    changeRecharge: (isOn: boolean) => change(errand => (errand.checkedRecharge = isOn)),
    async useCoupon() {
      const { ride_type, ride_position, position } = errand.submit_data.fields
      if (ride_type && !(ride_position && position)) return showToast('请填写地址')
      await busy('计算中...', pricing.settled)
      widgets().coupons.show(errand.handleCouponList, errand.coupon?.id ?? 0)
    },
    selectMyCoupon(coupon: Partial<OrderCoupon>) {
      if (pricing.coupons.choose(coupon)) return change()
    },
    gotoExpansionList: () => goto(route('/pagesCoupon/swell-coupon', { from: 'run' })),
    gotoDetailed() {
      if (errand.noAddress) return showToast('请填写地址')
      const { quote, typeInfo } = errand
      give('rider_detail_list', quote ? feeLines(quote, useStore().specialSetting) : [])
      give('rider_detail_list1', quote ? chargeLines(quote, typeInfo) : [])
      give('fee_rules', (quote ?? typeInfo)?.fee_rules?.rules ?? {})
      give('rider_costs', typeInfo?.costs ?? {})
      goto('/pages/rider/detailed')
    },
  }
}

export type ErrandOrder = ReturnType<typeof useErrand>
