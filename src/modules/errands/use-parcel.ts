import { computed } from 'vue'
import { runExpressGetPriceRule, runExpressSitesList } from '@/api/api-list'
import { accepted, need } from '@/common/action'
import { callPagesFun } from '@/common/fun'
import { give, peek } from '@/common/hand-over'
import { asReply, dataOf, unlessEnded, useRecord } from '@/common/loading'
import { picturesThere } from '@/common/pictures'
import { useEntered } from '@/common/screen'
import { useStore } from '@/store'
import { newParcel, parcelFault, sizeOf, withParcel } from './parcel'
import type { ExpressParcel } from './records'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** Parcels that are being entered, by the zone and what each was before. */
    parcelDrafts: Record<string, ExpressParcel>
  }
}

declare module '@/platform/stack/methods' {
  interface ScreenMethods {
    /** Gives an errand's form its parcels. */
    setParcels: (parcels: ExpressParcel[]) => unknown
  }
}

/** Parcels with the pictures that a reload has left. */
export const withPicturesThere = (parcels: readonly ExpressParcel[]) =>
  Promise.all(
    parcels.map(async parcel => ({
      ...parcel,
      imageList: await picturesThere(parcel.imageList),
    })),
  )

/** Edits one parcel of the errand's list, or a new one if there is none at `index`. */
export function useParcel(index: number) {
  let parcels = peek('cacheExpressList') ?? []
  const saved = parcels[index] as ExpressParcel | undefined
  const entered = useEntered('parcelDrafts', saved ?? newParcel(), {
    of: [useStore().zone_id, JSON.stringify(saved)].join(),
    until: saved ? 'closed' : 'sent',
  })
  // The screen still shows it while it closes.
  const draft = entered.value

  /** Without the rules, a parcel would be saved without its price. */
  const choices = useRecord(async () => {
    const [sites, rules, kept, pictures] = await Promise.all([
      runExpressSitesList({}, { repeats: true }).catch(unlessEnded),
      runExpressGetPriceRule({}, { repeats: true }).then(accepted),
      withPicturesThere(parcels),
      picturesThere(draft.imageList),
    ])
    parcels = kept
    draft.imageList = pictures
    return asReply({ sites: dataOf(sites) ?? [], rules: rules ?? {} })
  })
  const sites = computed(() => choices.value?.sites ?? [])
  const rules = computed(() => choices.value?.rules ?? {})
  const size = computed(() => sizeOf(draft, rules.value))

  function save() {
    const parcel = { ...draft, priceRuleItem: size.value }
    const fault = parcelFault(parcel, rules.value)
    if (fault) need(...fault)
    const { id, name, address, position } = draft.expressSitesItem
    parcel.expressSitesItem = { id, name, address, position }
    parcel.mobileNumber = draft.mobileNumber.trim()
    parcels = withParcel(parcels, parcel, index)
    // A second tap saves the same parcel again, not another one.
    if (!saved) index = 0
    entered.forget()
    give('cacheExpressList', parcels)
    callPagesFun('setParcels', parcels)
  }

  return { draft, isNew: !saved, choices, sites, rules, size, save }
}
