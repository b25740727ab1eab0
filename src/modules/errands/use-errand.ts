import { isCanOrder } from '@/common/fun'
import type { QueryOf } from '@/common/route'
import { onBack, onShow } from '@/common/screen'
import { isOne } from '@/common/values'
import { useStore } from '@/store'
import { usePlacing } from '../placing'
import type { Context } from './context'
import { useErrandDraft } from './choices'
import { useAddresses } from './use-addresses'
import { useBill } from './use-bill'
import { useFields } from './use-fields'
import { useLoad } from './use-load'
import { useOptions } from './use-options'
import { useOrder } from './use-order'
import { useParcels } from './use-parcels'
import { usePricing } from './use-pricing'
import { useRider } from './use-rider'
import { useShop } from './use-shop'
import { useTimes } from './use-times'

/**
 * An errand's form. The operator defines its fields (form.ts); what the customer enters there changes
 * the errand (state.ts), which the server prices after each change (use-pricing.ts) and which is sent
 * in the end (use-order.ts).
 */
export function useErrand(query: QueryOf<'/pages/rider/form'>) {
  const { id: formId = '' } = query
  const kept = useErrandDraft(query)
  Object.assign(kept.errand, {
    settingsInfo: useStore().settings,
    fromMerchantCode: isOne(query.fromMerchantCode),
  })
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

  const addresses = useAddresses(context)
  const shop = useShop(context)
  const times = useTimes(context, pricing)
  const fields = useFields(context, addresses)
  const parcels = useParcels(context)
  const { type, usual } = useLoad(context, query, { addresses, shop, times, parcels, begin })
  onShow(() => isCanOrder('run'))
  onBack(pricing.renew)

  return {
    errand,
    type,
    usual,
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
    hold: context.hold,

    isSent: placing.isSent,
    ...useOrder(context, {
      placing,
      pricing,
      shop,
      fields,
      times,
      forgetDraft: kept.forget,
    }),
  }
}

export type ErrandOrder = ReturnType<typeof useErrand>
