import {
  addressAllList,
  getRunPayReturnConfig,
  getRunTypesOne,
  getSendPrintSetting,
  rechargeBalance,
} from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { orHome, pause, signedIn } from '@/common/action'
import { dataOf, unlessEnded, useRecord } from '@/common/loading'
import { storedPicture } from '@/common/pictures'
import { getSettings } from '@/common/records'
import type { QueryOf } from '@/common/route'
import { isOne } from '@/common/values'
import { useStore } from '@/store'
import { newAddress } from '../address'
import { feeText } from '../surcharges'
import { hasPoint, lastPoint, placeAt } from './addresses'
import { tellOfGone } from './checks'
import type { Context } from './context'
import { endItems } from './ends'
import { cardsOf, fieldWith, isPrint, startField } from './form'
import { chargesOf, chosenAgain, toolsOf } from './options'
import type { AgainOrder, RunType } from './records'
import { mayChooseRider, takeTool, type ErrandDraft } from './state'
import { fix } from './submit-data'
import type { Addresses } from './use-addresses'
import type { Parcels } from './use-parcels'
import { takeRider } from './use-rider'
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

/** When the line is down, one dialog is enough. */
const parallel = { repeats: true }

/** For how many milliseconds the form waits for an address, which would push it down later. */
const patience = 800

async function usualAddress() {
  const all = dataOf(await addressAllList({ no_home: 1 }, parallel).catch(unlessEnded))
  return all?.flat().find(({ is_default }) => isOne(is_default))
}

/** Loads the form of an errand and fills in what is known. */
export function useLoad(
  { errand, formId, set }: Context,
  query: QueryOf<'/pages/rider/form'>,
  { addresses, shop, times, parcels, begin }: Steps,
) {
  let usual: ReturnType<typeof usualAddress> | undefined

  function askUsual() {
    const { position, name } = errand.submit_data.fields
    const isFilled = errand.again || position || name
    const usesPoints = isOne(useStore().settings.open_run_default_address)
    usual = isFilled || usesPoints ? undefined : usualAddress()
  }

  const type = useRecord(
    async () => {
      await signedIn(orHome)
      const usesValue = isOne(useStore().settings.member_store_value_config?.run_status)
      askUsual()
      const [settings, reply, returns, balance] = await Promise.all([
        getSettings(),
        getRunTypesOne({ type_id: formId }),
        getRunPayReturnConfig({}, parallel).catch(unlessEnded),
        usesValue ? rechargeBalance({}, parallel).catch(unlessEnded) : undefined,
        Promise.race([usual, pause(patience)]),
      ])
      if (!settings) throw new StepEnded('no settings')
      if (reply.status !== 1) return reply
      set(errand => {
        errand.settingsInfo = settings
        errand.agencyRunPayReturnConfig = dataOf(returns) ?? {}
        errand.rechargeBalance = Number(dataOf(balance)?.amount) || 0
      })
      return reply
    },
    { onLoad: type => begin(() => start(type!)) },
  )

  async function start(type: RunType) {
    const gone: string[] = []
    set(errand => {
      Object.assign(errand, { typeInfo: type, cards: cardsOf(type) })
      if (!errand.isBegun) preset(errand, type)
      gone.push(...takeCosts(errand, type.costs))
      // One may be left from another order.
      if (errand.selectRiderInfo.uid && !mayChooseRider(errand)) takeRider(errand, {})
      if (errand.again && !errand.isBegun) repeat(errand, errand.again)
      if (type.kind === 'drive' || startField(errand)) errand.submit_data.fields.ride_type = 1
      fix(errand.submit_data, type.fields_parsed)
      if (followPoint(errand)) gone.push('地址')
      errand.isBegun = true
    })
    const hasStations = ['fetch', 'send'].includes(type.kind)
    if (hasStations && fieldWith(errand, 'menu', 'pick_dealer')) addresses.getRunExpressSitesList()
    if (isPrint(type)) loadPrints()

    const [isTimeOver, areGoodsGone, isAddressGone] = await Promise.all([
      times.begin(),
      shop.takeGoods(query.shop_id),
      addresses.followBook(),
      fillAddresses(),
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

  async function fillAddresses() {
    if (errand.again) return
    if (fieldWith(errand, 'address', 'receive') && errand.typeInfo?.kind !== 'drive') {
      const address = await usual
      // The customer may have filled in another one meanwhile.
      if (address && !errand.submit_data.fields.position) {
        set(errand => placeAt(errand, { ...address, isUsual: true }, 'receive'))
      }
    }
  }

  return type
}

const text = (value: unknown) => (typeof value === 'object' ? '' : String(value ?? ''))

/** Fills in what the operator has provided for a new errand. */
function preset(errand: ErrandDraft, { forms }: RunType) {
  const { submit_data: data } = errand
  const on = forms?.filter(({ type, is_required }) => type === 'checkbox' && isOne(is_required))
  fix(
    data,
    on?.map(({ form_name }) => ({ key: form_name, value: 1 })),
  )
  data.content ||= text(forms?.find(({ type }) => type === 'textarea')?.value)
}

/** Offers vehicles and surcharges. What was chosen before stays, and what is gone is named. */
function takeCosts(errand: ErrandDraft, costs: RunType['costs']) {
  const { fields } = errand.submit_data
  const charges = chosenAgain(chargesOf(costs?.customize_fee), errand.customize_fee)
  errand.customize_fee = charges.groups
  fields.customize_fee = feeText(charges.groups)

  const before = errand.isOwnTool && fields.ride_device
  fields.ride_device = ''
  errand.tool_cars = toolsOf(costs?.tool_cars)
  const offered = errand.tool_cars.filter(({ show }) => show)
  const own = offered.find(({ title }) => title === before)
  const tool = own ?? offered.at(0)
  if (tool) takeTool(errand, tool, Boolean(own))
  const isGone = tool && before && !own
  return isGone ? [...charges.gone, '配送工具'] : charges.gone
}

/** Goes to the last delivery point, unless the customer has chosen one. Returns whether that has closed. */
function followPoint(errand: ErrandDraft) {
  const { settingsInfo: settings, preinstallAddressId: id, ends, submit_data } = errand
  const usesPoints = isOne(settings.open_run_default_address)
  const isChosen = Number(id) > 0 && !ends.receive.isUsual
  if (isChosen && usesPoints && hasPoint(settings, id)) return false
  if (Number(id)) placeAt(errand, newAddress(), 'receive')
  const isFilled = isChosen || errand.again || submit_data.fields.position
  const isAsked = endItems(errand.typeInfo!).some(({ form_name }) => form_name === 'receive')
  const last = usesPoints && isAsked && !isFilled && lastPoint(settings)
  if (last) placeAt(errand, last, 'receive')
  return isChosen
}

/** Takes over what an earlier errand was made of. Its tip, time and coupon are not repeated. */
function repeat(errand: ErrandDraft, again: AgainOrder) {
  const { submit_data: data, ends } = errand
  const old = again.fields ?? {}
  const isFetched = isOne(old.ride_type)
  // Nothing is sent that the form doesn't show, and nobody pays for it.
  const images = fieldWith(errand, 'pictures') ? again.images : undefined
  errand.imageList = (images ?? []).map(storedPicture)
  errand.preinstallAddressId = again.preinstall_address_id || 0
  data.content = fieldWith(errand, 'textarea') ? text(again.content) : ''
  data.price = fieldWith(errand, 'input', 'price') ? Number(again.price) || 0 : 0
  Object.assign(data.fields, {
    ride_type: isFetched ? 1 : 0,
    goodcode: Number(again.goodcode) ? 1 : 0,
    ride_box: old.ride_box ?? 0,
  })
  const names = [
    ...(['weight', 'name', 'phone', 'address', 'position'] as const),
    ...(['pick_dealer', 'pick_name', 'pick_tail'] as const),
    ...(isFetched ? (['ride_name', 'ride_phone', 'ride_address', 'ride_position'] as const) : []),
  ]
  for (const name of names) data.fields[name] = text(old[name])
  ends.receive.area = data.fields.address
  ends.rider.area = data.fields.ride_address
  data.indexes.weight = Number(old.weight_index) || 0
  // The operator may have changed the vehicles since.
  const tool = errand.tool_cars.find(({ show, title }) => show && title === old.ride_device)
  if (tool) takeTool(errand, tool)
}
