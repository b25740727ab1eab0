import { watch } from 'vue'
import { isCanOrder } from '@/common/fun'
import type { QueryOf } from '@/common/route'
import { onBack, onShow } from '@/common/screen'
import { isOne } from '@/common/values'
import { usePlacing } from '../placing'
import type { Context } from './context'
import { useErrandDraft } from './choices'
import { useAddresses } from './use-addresses'
import { useBill } from './use-bill'
import { useFields } from './use-fields'
import { useFollowing } from './use-following'
import { useLoad } from './use-load'
import { useOptions } from './use-options'
import { useOrder } from './use-order'
import { useParcels } from './use-parcels'
import { usePricing } from './use-pricing'
import { useRider } from './use-rider'
import { useShop } from './use-shop'
import { useSite } from './use-site'
import { useTimes } from './use-times'

/**
 * An errand's form. The operator defines its fields (form.ts); what the customer enters there changes
 * the errand (state.ts), which the server prices after each change (use-pricing.ts) and which is sent
 * in the end (use-order.ts).
 */
export function useErrand(query: QueryOf<'/pages/rider/form'>) {
  const { id: formId = '' } = query
  const kept = useErrandDraft(query)
  const { chosen } = kept.errand
  const { site, places } = useSite({ chosen, fromMerchantCode: isOne(query.fromMerchantCode) })
  Object.assign(kept.errand, site)
  const pricing = usePricing(kept.errand, formId)
  const { order: errand, isPricing, begin } = pricing
  const placing = usePlacing('run', formId)

  /** An errand that has been sent can't be changed. */
  const context: Context = {
    errand,
    formId,
    change: async edit => (placing.isSent.value ? undefined : pricing.change(edit)),
    set: edit => placing.isSent.value || pricing.set(edit),
    hold: pricing.hold,
  }

  // What has been sent stays as it was, wherever the phone is by now.
  watch(
    placing.isSent,
    isSent => (kept.errand.known = isSent ? { ...places.known } : places.known),
    { flush: 'sync' },
  )

  const addresses = useAddresses(context, places)
  const shop = useShop(context)
  const times = useTimes(context, pricing)
  const fields = useFields(context, addresses)
  const parcels = useParcels(context)
  const type = useLoad(context, query, { addresses, places, shop, times, parcels, begin })
  useFollowing(context, pricing.hasBegun, kept.keep)
  onShow(() => isCanOrder('run'))
  onBack(pricing.renew)

  return {
    errand,
    type,
    book: places.book,
    isPricing,
    lacksPrice: pricing.lacksPrice,
    reprice: () => pricing.change(),
    addresses,
    shop,
    times,
    fields,
    options: useOptions(context),
    parcels,
    rider: useRider(context, query),
    bill: useBill(context, pricing),
    set: context.set,
    obtain: pricing.obtain,

    isSent: placing.isSent,
    ...useOrder(context, {
      placing,
      places,
      pricing,
      shop,
      times,
      forgetDraft: kept.forget,
    }),
  }
}

export type ErrandOrder = ReturnType<typeof useErrand>
