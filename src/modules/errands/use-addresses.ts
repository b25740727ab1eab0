import { runExpressSitesList } from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { busy, useAction } from '@/common/action'
import { getChooseLocation } from '@/common/device-api'
import { goto } from '@/common/fun'
import { give } from '@/common/hand-over'
import { dataOf, unlessEnded } from '@/common/loading'
import { route } from '@/common/route'
import { useOnTop, useSheet } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import { readPoint, writePoint } from '@/platform/map-view/point'
import type { PresetAddress } from '@/store/types'
import { areaOf, type Address, type ChosenAddress, type PresetType } from '../address'
import { endOf, isForm, isSimple, tapOn, type AddressTap, type ErrandAddress } from './addresses'
import type { Context } from './context'
import type { End } from './ends'
import { startField } from './form'
import type { ExpressSite, RunFormItem } from './records'
import { chooseAt, endAt, enterAt } from './standing'
import type { Places } from './use-site'

/** Without a name, a place on the map is its address. */
const placeArea = (place: { address: string; name: string }) =>
  place.name ? areaOf(place) : place.address

/** Fills in the two ends of an errand, from wherever their addresses come. */
export function useAddresses({ errand, formId, change, set }: Context, places: Places) {
  const presets = useSheet<{ presetType: PresetType; formName: string; labelName: string }>()
  /** It opens for an address field. */
  const stationSheet = useSheet<string>()

  /** An address of a form that no errand has is kept nowhere. */
  const setAddress = (address: ErrandAddress | ChosenAddress | undefined, form = '') =>
    address &&
    isForm(form) &&
    change(errand => {
      const { id, name: _name, phone: _phone, ...place } = address as Address
      if (Number(id)) places.learn(address as Address)
      // A simple address has a contact of its own.
      if (isSimple(form)) enterAt(errand, endOf(form), place)
      else chooseAt(errand, endOf(form), address as ErrandAddress)
    })

  const chooseLocation = useAction(async (form: string) => {
    const position = () => endAt(errand, endOf(form)).position
    const point = readPoint(position())
    const place = await getChooseLocation(point?.longitude, point?.latitude, position)
    const found = place && { addressTitle: '', area: placeArea(place), position: writePoint(place) }
    if (found) await change(errand => enterAt(errand, endOf(form), found))
  })

  const openBook = (addressType: string) =>
    goto(route('/pages/user/address/new-address', { from: 'runOrder', addressType }))

  /** It shows what stands on the form, also if that was never saved. */
  const openEditor = (form: string) => {
    const type = endOf(form)
    const { id = 0, position, addressTitle, ...place } = endAt(errand, type)
    const area = addressTitle ? areaOf({ address: place.area, name: addressTitle }) : place.area
    const { content, addition_text, name, phone } = place
    const isSaved = Number(id) > 0
    // What was entered for this errand alone doesn't belong into the book.
    give('shownAddress', isSaved ? {} : { area, position, content, addition_text, name, phone })
    // Another address begins anew.
    const of = isSaved ? undefined : [formId, position, content, name, phone].join()
    return goto(route('/pages/user/address/new-add', { type, is_rider: true, id, of }))
  }

  const isOnTop = useOnTop()
  let stations: Promise<unknown> = Promise.resolve()

  /** Where there are stations, a tap opens them. It waits for them if they are still on their way. */
  async function hasStations() {
    await busy('加载中...', () => stations)
    if (!isOnTop()) throw new StepEnded('left')
    return errand.runExpressSitesList.length > 0
  }

  const steps: Record<AddressTap, (form: string, label: string) => unknown> = {
    points: addressType =>
      goto(route('/pages/user/address/pre-address', { from: 'run', addressType })),
    presets: (formName, labelName) => presets.open({ presetType: 'run', formName, labelName }),
    'fetch-presets': (formName, labelName) =>
      presets.open({ presetType: 'fetch', formName, labelName }),
    stations: stationSheet.open,
    locked: () => showToast('商家码下单，不可修改地址'),
    map: chooseLocation,
    saved: openBook,
    editor: openEditor,
  }

  return {
    presets,
    stationSheet,
    setAddress,
    openBook,
    openStations: () => stationSheet.open(startField(errand)?.form_name ?? 'rider'),
    hasStations,
    /** A tap on an address, or on its button for saved ones. */
    async used({ form_name, label_name }: RunFormItem, isUsual = false) {
      const tap = tapOn(form_name, isUsual, {
        settings: errand.settingsInfo,
        kind: errand.typeInfo!.kind,
        hasStations: endOf(form_name) === 'rider' && (await hasStations()),
        // After a new start, nobody knows the shop any more.
        isLocked: errand.fromMerchantCode && !!endAt(errand, endOf(form_name)).position,
      })
      return steps[tap](form_name, label_name)
    },
    confirmAddress: (entry: PresetAddress) => setAddress(entry, presets.about?.formName),
    /** A contact or a detail, typed beside the address. */
    inputAddressDetail: (end: End, part: 'name' | 'phone' | 'content', text: string) =>
      set(errand => enterAt(errand, end, { [part]: text })),
    checkedExpressItem: ({ name: area, address: content, position = '' }: ExpressSite) =>
      setAddress({ area, content, position }, stationSheet.about),
    /** 0: bought near the customer; 1: fetched from an address. */
    changeRiderType: (type: 0 | 1) => change(({ chosen }) => (chosen.values.ride_type = type)),
    getRunExpressSitesList() {
      stations = runExpressSitesList()
        .catch(unlessEnded)
        .then(reply => set(errand => (errand.runExpressSitesList = dataOf(reply) ?? [])))
    },
  }
}

export type Addresses = ReturnType<typeof useAddresses>
