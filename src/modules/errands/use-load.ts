import {
  addressAllList,
  getRunPayReturnConfig,
  getRunTypesOne,
  getSendPrintSetting,
  rechargeBalance,
  reserveTimeListRun,
} from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { orHome, pause, signedIn } from '@/common/action'
import { peek } from '@/common/hand-over'
import { dataOf, unlessEnded, useRecord } from '@/common/loading'
import { storedPicture } from '@/common/pictures'
import { getSettings } from '@/common/records'
import type { QueryOf } from '@/common/route'
import { useForgetQuery } from '@/common/screen'
import { isOne, same } from '@/common/values'
import { showModal } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import { feeText } from '../surcharges'
import { completedAt, lastPoint } from './addresses'
import type { Context } from './context'
import type { End } from './ends'
import { cardsOf, fieldWith, isPrint, startField } from './form'
import { chargesOf, chosenAgain, toolsOf } from './options'
import type { AgainOrder, PerfectAddress, RunType } from './records'
import { chosenRound, mayChooseRider, takeTool, type ErrandDraft } from './state'
import { fix } from './submit-data'
import { placeAt, type Addresses } from './use-addresses'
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
  /** The addresses that the customer has just completed. Whatever is changed on the form is newer. */
  let completed = query.from === 'perfect' ? peek('runPerfectAddress')?.[formId] : undefined
  const forgetCompleted = useForgetQuery('from')

  function askUsual() {
    const isFilled = completed || errand.again || errand.submit_data.fields.position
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
      fix(errand.submit_data, type.fields_parsed)
      // One may be left from another order.
      if (errand.selectRiderInfo.uid && !mayChooseRider(errand)) takeRider(errand, {})
      if (errand.again) repeat(errand, errand.again)
      if (completed) takeCompleted(errand, completed)
      Object.assign(errand, { isBegun: true, again: undefined })
    })
    completed = undefined
    forgetCompleted()
    const hasStations = ['fetch', 'send'].includes(type.kind)
    if (hasStations && fieldWith(errand, 'menu', 'pick_dealer')) addresses.getRunExpressSitesList()
    if (isPrint(type)) loadPrints()

    const isTimeOver = times.beginTimes()
    const [isRoundOver, areGoodsGone, isAddressGone] = await Promise.all([
      fieldWith(errand, 'time') && isOne(errand.settingsInfo.reserve_run_open) && loadRounds(),
      shop.takeGoods(query.shop_id),
      addresses.followBook(),
      fillAddresses(),
      parcels.leaveOutLost(),
    ])
    tellOfGone(
      (isTimeOver || isRoundOver) && '时间',
      areGoodsGone && '商品',
      isAddressGone && '地址',
      ...gone,
    )
  }

  async function loadPrints() {
    const prints = dataOf(
      await getSendPrintSetting({ type_id: formId }, parallel).catch(unlessEnded),
    )
    set(errand => (errand.sendPrintSetting = prints?.print ?? []))
  }

  /** Returns whether the chosen round is over. */
  async function loadRounds() {
    const run_kind = errand.typeInfo!.kind
    const rounds = dataOf(await reserveTimeListRun({ run_kind }, parallel).catch(unlessEnded))
    set(errand => (errand.reserveTimeList = rounds ?? []))
    const { reserveTime } = errand
    const isOver = Boolean(reserveTime && rounds) && !same(chosenRound(errand)?.value, reserveTime)
    if (isOver) set(errand => (errand.reserveTime = ''))
    return isOver
  }

  async function fillAddresses() {
    if (errand.againOrderId) return
    const { settingsInfo: settings, typeInfo } = errand
    const usesPoints = isOne(settings.open_run_default_address)
    const point = usesPoints && !errand.submit_data.fields.position && lastPoint(settings)
    if (point) set(errand => placeAt(errand, point, 'receive'))
    if (fieldWith(errand, 'address', 'receive') && typeInfo?.kind !== 'drive') {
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

/** Tells which of the customer's choices have been dropped, because they no longer hold. */
function tellOfGone(...choices: (string | false | undefined)[]) {
  const gone = choices.filter(Boolean)
  if (!gone.length) return
  const content = `您选择的${gone.join('、')}已失效，请重新选择`
  showModal({ title: '提示', content, showCancel: false })
}

/** Fills in what the operator has provided for a new errand. */
function preset(errand: ErrandDraft, { forms, kind }: RunType) {
  const { submit_data: data } = errand
  const on = forms?.filter(({ type, is_required }) => type === 'checkbox' && isOne(is_required))
  fix(
    data,
    on?.map(({ form_name }) => ({ key: form_name, value: 1 })),
  )
  if (kind === 'drive' || startField(errand)) data.fields.ride_type = 1
  data.content ||= text(forms?.find(({ type }) => type === 'textarea')?.value)
  errand.checkedRecharge = errand.rechargeBalance > 0
}

/** Offers vehicles and surcharges. What was chosen before stays, and what is gone is named. */
function takeCosts(errand: ErrandDraft, costs: RunType['costs']) {
  const { fields } = errand.submit_data
  const charges = chosenAgain(chargesOf(costs?.customize_fee), errand.customize_fee)
  errand.customize_fee = charges.groups
  fields.customize_fee = feeText(charges.groups)

  const before = fields.ride_device
  fields.ride_device = ''
  errand.tool_cars = toolsOf(costs?.tool_cars)
  const offered = errand.tool_cars.filter(({ show }) => show)
  const tool = offered.find(({ title }) => title === before) ?? offered.at(0)
  if (tool) takeTool(errand, tool)
  const isGone = tool && before && before !== fields.ride_device
  return isGone ? [...charges.gone, '配送工具'] : charges.gone
}

function takeCompleted(errand: ErrandDraft, addresses: PerfectAddress) {
  const ends: End[] = ['receive', 'rider']
  ends.forEach(end => placeAt(errand, completedAt(addresses, end), end))
  // Otherwise the runner would buy near the customer, not where the customer has said.
  if (addresses.rider.position) errand.submit_data.fields.ride_type = 1
}

/** Takes over what an earlier errand was made of. Its tip, time and coupon are not repeated. */
function repeat(errand: ErrandDraft, again: AgainOrder) {
  const { submit_data: data, ends } = errand
  const old = again.fields ?? {}
  const isFetched = isOne(old.ride_type)
  errand.againOrderId = again.id
  errand.imageList = (again.images ?? []).map(storedPicture)
  errand.preinstallAddressId = again.preinstall_address_id || 0
  data.content = text(again.content)
  // Nobody pays a budget that the form doesn't show.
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
  fix(data, errand.typeInfo?.fields_parsed)
}
