import {
  addressAllList,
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
import { useEvent } from '@/common/screen'
import { isOne, same } from '@/common/values'
import { useStore } from '@/store'
import { emptyEnd, endAt, hasPoint, lastPoint, placeAt, type ErrandAddress } from './addresses'
import { tellOfGone } from './checks'
import type { Context } from './context'
import { bothEnds, endItems } from './ends'
import { cardsOf, fieldWith, isPrint } from './form'
import { chargesOf, toolsOf } from './options'
import type { RunType } from './records'
import type { ErrandDraft } from './state'
import type { Addresses } from './use-addresses'
import type { Parcels } from './use-parcels'
import { initSelectRiderInfo } from './use-rider'
import type { ErrandShop } from './use-shop'
import type { Times } from './use-times'

interface Steps {
  addresses: Addresses
  shop: ErrandShop
  times: Times
  parcels: Parcels
  /** Prices the errand once it has begun. */
  begin: (fill: () => Promise<unknown>) => unknown
}

/** Which parts of an end are there, whoever has filled them in. A place that the map doesn't know is blank. */
const partsOf = ({ position, name }: Partial<ErrandAddress> = {}) => ({
  hasPlace: position !== undefined,
  hasContact: name !== undefined,
})

/** When the line is down, one dialog is enough. */
const parallel = { repeats: true }

/** For how many milliseconds the form waits for an address, which would push it down later. */
const patience = 800

/** Loads the form of an errand and fills in what is known. */
export function useLoad(
  { errand, formId, change, set }: Context,
  query: QueryOf<'/pages/rider/form'>,
  { addresses, shop, times, parcels, begin }: Steps,
) {
  /** The customer's default address. */
  const usual = useRecord(() => addressAllList({ no_home: 1 }, parallel), {
    read: all => all?.flat().find(({ is_default }) => isOne(is_default)),
    onLoad: () => errand.typeInfo && change(takeUsual),
  })

  // What was asked before the address book has changed is old.
  useEvent('changed', ({ kind }) => {
    if (kind === 'address' && usual.asking) usual.retry().catch(unlessEnded)
  })

  async function askUsual() {
    const { again, ends } = errand.chosen
    const { hasPlace, hasContact } = partsOf(ends.receive)
    const isFilled = again || (hasPlace && hasContact)
    const usesPoints = isOne(useStore().settings.open_run_default_address)
    if (!isFilled && !usesPoints) await usual.load().catch(unlessEnded)
  }
  let asked: Promise<void> | undefined

  const type = useRecord(
    asCustomer(async () => {
      const usesValue = isOne(useStore().settings.member_store_value_config?.run_status)
      asked = askUsual()
      const [settings, reply, returns, balance] = await Promise.all([
        getSettings(),
        getRunTypesOne({ type_id: formId }),
        getRunPayReturnConfig({}, parallel).catch(unlessEnded),
        usesValue ? rechargeBalance({}, parallel).catch(unlessEnded) : undefined,
        Promise.race([asked, pause(patience)]),
      ])
      if (!settings) throw new StepEnded('no settings')
      if (reply.status !== 1) return reply
      set(errand => {
        errand.settingsInfo = settings
        errand.agencyRunPayReturnConfig = dataOf(returns) ?? {}
        errand.rechargeBalance = Number(dataOf(balance)?.amount) || 0
      })
      return reply
    }, orHome),
    { onLoad: type => begin(() => start(type!)) },
  )

  async function start(type: RunType) {
    const gone: string[] = []
    set(errand => {
      Object.assign(errand, { typeInfo: type, cards: cardsOf(type) })
      initSelectRiderInfo(errand)
      gone.push(...dropGone(errand))
      if (followPoint(errand)) gone.push('地址')
    })
    const hasStations = ['fetch', 'send'].includes(type.kind)
    if (hasStations && fieldWith(errand, 'menu', 'pick_dealer')) addresses.getRunExpressSitesList()
    if (isPrint(type)) loadPrints()

    const [isTimeOver, areGoodsGone, isAddressGone] = await Promise.all([
      times.begin(),
      shop.takeGoods(query.shop_id),
      addresses.followBook(),
      asked?.then(() => set(takeUsual)),
      parcels.leaveOutLost(),
    ])
    tellOfGone(isTimeOver && '时间', areGoodsGone && '商品', isAddressGone && '地址', ...gone)
  }

  async function loadPrints() {
    const prints = dataOf(
      await getSendPrintSetting({ type_id: formId }, parallel).catch(unlessEnded),
    )
    set(errand => (errand.sendPrintSetting = prints?.print ?? []))
  }

  /** The customer may have set the place or the contact by now, or both. */
  function takeUsual(errand: ErrandDraft) {
    const isAsked = fieldWith(errand, 'address', 'receive') && errand.typeInfo?.kind !== 'drive'
    const { again, ends } = errand.chosen
    const { hasPlace, hasContact } = partsOf(ends.receive)
    if (usual.value && isAsked && !again && !(hasPlace && hasContact)) {
      const isUsual = !hasPlace && !hasContact
      const place = hasPlace ? ends.receive : { ...usual.value, id: isUsual ? usual.value.id : 0 }
      const { name, phone } = hasContact ? ends.receive! : usual.value
      placeAt(errand.chosen, { ...place, name, phone, isUsual } as ErrandAddress, 'receive')
      ends.receive!.isLent = hasPlace
    }
    // Whoever has only pointed at a place can be called themselves.
    for (const end of bothEnds) {
      const { hasPlace, hasContact } = partsOf(ends[end])
      const phone = String(useStore().userInfo.mobile ?? '')
      if (hasPlace && !hasContact) Object.assign(ends[end]!, { name: '', phone, isLent: true })
    }
  }

  return { type, usual }
}

/** Drops the surcharges and the vehicle that are no longer offered. Returns what they were. */
function dropGone({ chosen: { surcharges, values }, typeInfo }: ErrandDraft) {
  const gone: string[] = []
  const charges = chargesOf(typeInfo)
  for (const [id, chosen] of Object.entries(surcharges)) {
    const offered = charges.find(group => same(group.id, id))?.subs
    if (offered?.some(({ i }) => same(i, chosen!.i))) continue
    delete surcharges[id]
    gone.push(chosen!.name)
  }
  const tools = toolsOf(typeInfo).filter(({ show }) => show)
  if (values.ride_device && !tools.some(({ title }) => title === values.ride_device)) {
    delete values.ride_device
    if (tools.length) gone.push('配送工具')
  }
  return gone
}

/** Goes to the last delivery point, unless the customer has chosen one. Returns whether that has closed. */
function followPoint(errand: ErrandDraft) {
  const { settingsInfo: settings, chosen } = errand
  const { preinstallAddressId: id, isUsual } = endAt(chosen, 'receive')
  const usesPoints = isOne(settings.open_run_default_address)
  const isChosen = Number(id) > 0 && !isUsual
  if (isChosen && usesPoints && hasPoint(settings, id!)) return false
  if (Number(id)) emptyEnd(chosen, 'receive')
  const isFilled = isChosen || chosen.again || errand.values.position
  const isAsked = endItems(errand.typeInfo!).some(({ form_name }) => form_name === 'receive')
  const last = usesPoints && isAsked && !isFilled && lastPoint(settings)
  if (last) placeAt(chosen, last, 'receive')
  return isChosen
}
