import { computed, ref } from 'vue'
import { runExpressGetPriceRule, runExpressSitesList } from '@/api/api-list'
import { need } from '@/common/action'
import { give, peek } from '@/common/hand-over'
import { asReply, dataOf, unlessEnded, useRecord } from '@/common/loading'
import { picturesThere } from '@/common/pictures'
import { draftOf, parcelFault, withParcel } from './parcel'
import type { ExpressParcel } from './records'

const withPicturesThere = async (parcel: ExpressParcel) => ({
  ...parcel,
  imageList: await picturesThere(parcel.imageList),
})

/** The parcels of the errand's form, with the pictures that a reload has left. */
export const keptParcels = () =>
  Promise.all((peek('cacheExpressList') ?? []).map(withPicturesThere))

/** Edits one parcel of the errand's list, or a new one if there is none at `index`. */
export function useParcel(index: number) {
  let parcels = peek('cacheExpressList') ?? []
  const isNew = !parcels[index]
  const draft = ref(draftOf(parcels[index], {}))

  const choices = useRecord(
    async () => {
      const [sites, rules, kept] = await Promise.all([
        runExpressSitesList({}, { repeats: true }).catch(unlessEnded),
        runExpressGetPriceRule({}, { repeats: true }).catch(unlessEnded),
        keptParcels(),
      ])
      parcels = kept
      return asReply({ sites: dataOf(sites) ?? [], rules: dataOf(rules) ?? {} })
    },
    { onLoad: ({ rules }) => (draft.value = draftOf(parcels[index], rules)) },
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
  }

  return { draft, isNew, choices, sites, rules, save }
}
