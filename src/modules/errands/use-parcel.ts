import { computed, toRef } from 'vue'
import { runExpressGetPriceRule, runExpressSitesList } from '@/api/api-list'
import { need } from '@/common/action'
import { callPagesFun } from '@/common/fun'
import { give, peek } from '@/common/hand-over'
import { asReply, dataOf, unlessEnded, useRecord } from '@/common/loading'
import { picturesThere } from '@/common/pictures'
import { useKept } from '@/common/screen'
import { draftOf, parcelFault, withParcel } from './parcel'
import type { ExpressParcel } from './records'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** A parcel that is being entered. `of` tells which one of the list it began with. */
    parcelDraft: { of: string; parcel: ExpressParcel }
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
  const isNew = !parcels[index]
  const of = JSON.stringify(parcels[index] ?? '')
  const entries = useKept('parcelDraft', { of, parcel: draftOf(parcels[index], {}) })
  const draft = toRef(entries.value, 'parcel')

  const choices = useRecord(
    async () => {
      const [sites, rules, kept, [parcel]] = await Promise.all([
        runExpressSitesList({}, { repeats: true }).catch(unlessEnded),
        runExpressGetPriceRule({}, { repeats: true }).catch(unlessEnded),
        withPicturesThere(parcels),
        withPicturesThere([draft.value]),
      ])
      parcels = kept
      return asReply({ sites: dataOf(sites) ?? [], rules: dataOf(rules) ?? {}, parcel })
    },
    { onLoad: ({ rules, parcel }) => (draft.value = draftOf(parcel, rules)) },
  )

  /** A parcel can be entered without these, so a failure leaves them empty. */
  const sites = computed(() => choices.value?.sites ?? [])
  const rules = computed(() => choices.value?.rules ?? {})

  function save() {
    const fault = parcelFault(draft.value, rules.value)
    need(!fault, fault!)
    const { id, name, address, position } = draft.value.expressSitesItem
    const parcel = {
      ...draft.value,
      expressSitesItem: { id, name, address, position },
      mobileNumber: draft.value.mobileNumber.trim(),
    }
    parcels = withParcel(parcels, parcel, index)
    // A second tap saves the same parcel again, not another one.
    if (isNew) index = 0
    give('cacheExpressList', parcels)
    callPagesFun('setParcels', parcels)
  }

  return { draft, isNew, choices, sites, rules, save }
}
