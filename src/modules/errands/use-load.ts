/*
 * Loads the type of errand with its settings, then fits the customer's kept choices to what is
 * offered now. Loading and filling in are two phases: the record's `onLoad` hands `start` to
 * `begin`, so pricing waits until the choices are in order. Both phases share the reading of the
 * address book. Choices that no longer hold are dropped and noted in `errand`, where the form
 * finds them to tell the customer.
 */
import {
  getRunPayReturnConfig,
  getRunTypesOne,
  getSendPrintSetting,
  rechargeBalance,
} from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { asCustomer, orHome, pause } from '@/common/action'
import { dataOf, unlessEnded, useRecord } from '@/common/loading'
import { getSettings } from '@/common/records'
import type { QueryOf } from '@/common/route'
import { isOne, same } from '@/common/values'
import { useStore } from '@/store'
import { hasPoint } from './addresses'
import type { Context } from './context'
import { bothEnds, type End } from './ends'
import { cardsOf, fieldWith, isPrint } from './form'
import { chargesOf, toolsOf } from './options'
import type { RunType } from './records'
import { endAt } from './standing'
import { noteGone, type ErrandDraft } from './state'
import type { Addresses } from './use-addresses'
import type { Parcels } from './use-parcels'
import { initSelectRiderInfo } from './use-rider'
import type { ErrandShop } from './use-shop'
import type { Places } from './use-site'
import type { Times } from './use-times'

interface Steps {
  addresses: Addresses
  places: Places
  shop: ErrandShop
  times: Times
  parcels: Parcels
  /** Prices the errand once it has begun. */
  begin: (fill: () => Promise<unknown>) => unknown
}

/** When the line is down, one dialog is enough. */
const parallel = { repeats: true }

/** For how many milliseconds the form waits for an address, which would push it down later. */
const patience = 800

/** Loads the form of an errand and fills in what is known. */
export function useLoad(
  { errand, formId, set }: Context,
  query: QueryOf<'/pages/rider/form'>,
  { addresses, places, shop, times, parcels, begin }: Steps,
) {
  // The load waits for this no longer than `patience`; `start` waits for it to the end if an end
  // of the errand has no position yet.
  let read: unknown

  const type = useRecord(
    asCustomer(async () => {
      const usesValue = isOne(useStore().settings.member_store_value_config?.run_status)
      read = places.readBook()
      // Not awaited: finding the phone may take long, and the form can be shown without it.
      places.look()
      const [settings, reply, returns, balance] = await Promise.all([
        getSettings(),
        getRunTypesOne({ type_id: formId }),
        getRunPayReturnConfig({}, parallel).catch(unlessEnded),
        usesValue ? rechargeBalance({}, parallel).catch(unlessEnded) : undefined,
        Promise.race([read, pause(patience)]),
      ])
      if (!settings) throw new StepEnded('no settings')
      // Leaves before `set`, so a refused type changes nothing in the errand.
      if (reply.status !== 1) return reply
      set(errand => {
        errand.settingsInfo = settings
        errand.agencyRunPayReturnConfig = dataOf(returns) ?? {}
        // A balance that wasn't asked for, or didn't come, counts as 0.
        errand.rechargeBalance = Number(dataOf(balance)?.amount) || 0
      })
      return reply
    }, orHome),
    { onLoad: type => begin(() => start(type!)) },
  )

  async function start(type: RunType) {
    // The type goes in first, because `dropGone` compares the choices with `errand.typeInfo`.
    set(errand => {
      Object.assign(errand, { typeInfo: type, cards: cardsOf(type) })
      initSelectRiderInfo(errand)
      noteGone(errand, ...dropGone(errand))
    })
    const hasStations = ['fetch', 'send'].includes(type.kind)
    // Neither the stations nor the print settings are awaited, so they don't hold up the first
    // price.
    if (hasStations && fieldWith(errand, 'menu', 'pick_dealer')) addresses.getRunExpressSitesList()
    if (isPrint(type)) loadPrints()

    await Promise.all([
      times.begin(),
      shop.begin(query.shop_id),
      bothEnds.some(end => !endAt(errand, end).position) && read,
      parcels.leaveOutLost(),
    ])
    // Comes after the wait, since `isGone` can't judge a saved address before the book is there.
    // If the book is still missing, the address stays.
    set(errand => dropGoneAddress(errand) && noteGone(errand, '地址'))
  }

  async function loadPrints() {
    const prints = dataOf(
      await getSendPrintSetting({ type_id: formId }, parallel).catch(unlessEnded),
    )
    set(errand => (errand.sendPrintSetting = prints?.print ?? []))
  }

  return type
}

/** Drops the surcharges and the vehicle that are no longer offered. Returns what they were. */
function dropGone({ chosen: { surcharges, values }, typeInfo }: ErrandDraft) {
  const gone: string[] = []
  const charges = chargesOf(typeInfo)
  // `Object.entries` has made its own list, so deleting within the loop skips nothing. A choice
  // with `i` 2 in group 7 stays only if group 7 still offers a sub with `i` 2.
  for (const [id, chosen] of Object.entries(surcharges)) {
    const offered = charges.find(group => same(group.id, id))?.subs
    if (offered?.some(({ i }) => same(i, chosen!.i))) continue
    delete surcharges[id]
    gone.push(chosen!.name)
  }
  const tools = toolsOf(typeInfo).filter(({ show }) => show)
  if (values.ride_device && !tools.some(({ title }) => title === values.ride_device)) {
    delete values.ride_device
    // If no vehicle is offered any more, there is nothing to choose again, so the old one goes
    // without a word.
    if (tools.length) gone.push('配送工具')
  }
  return gone
}

/** Whether a chosen address has left the customer's book, or a delivery point the operator's list. */
function isGone(errand: ErrandDraft, end: End) {
  const { settingsInfo: settings, known, chosen } = errand
  const { source, id, preinstallAddressId: point } = endAt(errand, end)
  if (source !== 'given') return false
  // The left side is the id as it was chosen, `id` is what `endAt` still finds for it. Only with
  // the book there does a missing `id` mean that the address is gone.
  if (Number(chosen.ends[end]?.place?.id)) return known.book && !id
  const usesPoints = isOne(settings.open_run_default_address)
  // A delivery point is gone, too, when the operator has switched the points off altogether.
  return Number(point) > 0 && !(usesPoints && hasPoint(settings, point!))
}

/** Nothing takes the place of an address that the customer has chosen. Returns whether one is gone. */
function dropGoneAddress(errand: ErrandDraft) {
  const { ends } = errand.chosen
  // Both ends are judged before either is replaced, as `endAt` reads the same choices that the
  // loop overwrites.
  const gone = bothEnds.filter(end => isGone(errand, end))
  // The whole end is replaced, and its empty position makes the customer choose again.
  for (const end of gone) ends[end] = { place: { position: '' } }
  return gone.length > 0
}
