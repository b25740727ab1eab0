import { computed, ref, watch, watchEffect } from 'vue'
import { campusInfoIndex, turntableConfig } from '@/api/api-list'
import { pause } from '@/common/action'
import { getData } from '@/common/fun'
import { unlessEnded } from '@/common/loading'
import { getSpecialSetting } from '@/common/records'
import { isOne } from '@/common/values'
import { getDiyNav } from '@/common/zone/tabs'
import { useStore } from '@/store'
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

  const hasWheel = ref(false)
  const checksIdentity = ref(true)
  /** Until then the services would jump, as replies add some in their midst. */
  const isSettled = ref(false)

  async function askForWheel() {
    hasWheel.value = await turntableConfig('MY')
  }

  async function askForCampus() {
    const { status, data } = await campusInfoIndex({}, { repeats: true })
    checksIdentity.value = status !== 1 || isOne(data?.setting?.open_task_auth)
  }

  /** Each reply is taken by itself, so that a missing one costs nothing else. */
  async function load() {
    const requests = [askForWheel(), askForCampus(), getSpecialSetting(), getDiyNav('userIndex')]
    const all = Promise.all(requests.map(request => request.catch(unlessEnded)))
    await Promise.race([all, pause(patience)]).finally(() => (isSettled.value = true))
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
    hasWheel: hasWheel.value,
    seeksPartners,
  }))
  const hasIdentities = computed(() => facts.value.offers.isSchool && checksIdentity.value)

  return { facts, isSettled, hasIdentities, hasStoredValue }
}
