import { computed, ref, watch, watchEffect } from 'vue'
import { campusInfoIndex } from '@/api/api-list'
import { pause } from '@/common/action'
import { getData } from '@/common/fun'
import { asReply, unlessEnded, useRecord, type Loaded } from '@/common/loading'
import { getSpecialSetting } from '@/common/records'
import { isOne } from '@/common/values'
import { completeTabs } from '@/common/zone'
import { getDiyNav } from '@/common/zone/tabs'
import { useStore } from '@/store'
import { useWheelEntry } from '../lucky-draw'
import type { Facts } from './services'

/** How long a slow reply may hold back what depends on it, in milliseconds. */
const patience = 800

/** A store's reviewers see no tabs but the errands. */
const closedToReview = { isDelivery: false, isDrive: false, isSchool: false, isPartner: false }

/** What the operator offers the customer in their own tab. */
export function useOffers() {
  const store = useStore()
  const agency = getData('agency') || {}
  const seeksPartners = isOne(getData('showCooperation'))

  const wheel = useWheelEntry('MY')
  const checksIdentity = useRecord(() => campusInfoIndex({}, { repeats: true }), {
    read: campus => isOne(campus?.setting?.open_task_auth),
  })
  const switches = useRecord(async () => {
    await getSpecialSetting()
    return asReply(true)
  })
  const tabs = useRecord(async () => {
    // Where the start has missed them, the tab bar needs them, too.
    await (store.tabNames ? getDiyNav('userIndex') : completeTabs())
    return asReply(store.tabNames)
  })
  /** Until then the services would jump, as replies add some in their midst. */
  const isSettled = ref(false)

  /** Each reply is taken by itself, so that a missing one costs nothing else. */
  async function load() {
    const records = [wheel, checksIdentity, switches, tabs]
    const all = Promise.all(records.map(record => record.load().catch(unlessEnded)))
    await Promise.race([all, pause(patience)])
    isSettled.value = true
  }
  // A review sees only what needs no request.
  watch(
    () => store.isAudit,
    isAudit => isAudit || load(),
    { immediate: true },
  )

  /** The balance stays for the rest of the visit, even if the next zone doesn't offer it. */
  const hasStoredValue = ref(false)
  watchEffect(() => {
    const isOffered = isOne(store.settings.member_store_value_config?.my_show_status)
    if (isOffered && !store.isAudit) hasStoredValue.value = true
  })

  const facts = computed((): Facts => ({
    offers: store.isAudit ? { ...store.offers, ...closedToReview } : store.offers,
    settings: store.settings,
    specialSetting: store.specialSetting,
    zone: store.knownZone,
    agency,
    hasWheel: wheel.value ?? false,
    seeksPartners,
  }))
  const hasIdentities = computed(
    () => facts.value.offers.isSchool && (checksIdentity.value ?? true),
  )

  /** What a service may be missing for. */
  const failed = computed((): Loaded<unknown> | undefined =>
    // The tab bar may have got the tabs meanwhile.
    [wheel, switches, ...(store.tabNames ? [] : [tabs])].find(({ state }) => state === 'failed'),
  )

  return { facts, failed, load, isSettled, hasIdentities, hasStoredValue }
}
