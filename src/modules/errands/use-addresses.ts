import { runExpressSitesList } from '@/api/api-list'
import { busy } from '@/common/action'
import { getChooseLocation } from '@/common/device-api'
import { goto } from '@/common/fun'
import { dataOf, unlessEnded, useLatest } from '@/common/loading'
import { route } from '@/common/route'
import { useSheet } from '@/common/screen'
import { same } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { writePoint } from '@/platform/map-view/point'
import type { PresetAddress } from '@/store/types'
import {
  addressNow,
  areaOf,
  readBook,
  useAddressBook,
  type ChosenAddress,
  type PresetType,
} from '../address'
import {
  emptyEnd,
  endAt,
  endOf,
  placeAt,
  tapOn,
  type AddressTap,
  type ErrandAddress,
} from './addresses'
import type { Context } from './context'
import { bothEnds, type End } from './ends'
import { startField } from './form'
import type { ExpressSite, RunFormItem } from './records'

/** Without a name, a place on the map is its address. */
const placeArea = (place: { address: string; name: string }) =>
  place.name ? areaOf(place) : place.address

/** Fills in the two ends of an errand, from wherever their addresses come. */
export function useAddresses({ errand, formId, change, set, hold }: Context) {
  const presets = useSheet<{ presetType: PresetType; formName: string; labelName: string }>()
  /** It opens for an address field. */
  const stationSheet = useSheet<string>()

  const setAddress = (address: ErrandAddress | ChosenAddress | undefined, form = '') =>
    address &&
    change(({ chosen }) =>
      placeAt(chosen, { ...(address as ErrandAddress), pointedAt: Date.now() }, form),
    )

  const asked = useLatest()
  /** Follows what has become of the addresses in the book. Returns whether one is gone, if that is known. */
  async function followBook() {
    const { ends } = errand.chosen
    const ids = bothEnds.map(end => ends[end]?.id)
    const isNewest = asked()
    const book = ids.some(Number) ? await readBook() : []
    if (!book) followLater()
    if (!book || !isNewest()) return undefined
    // The customer may have chosen another address meanwhile.
    const saved = bothEnds.filter((end, at) => Number(ids[at]) && same(ends[end]?.id, ids[at]))
    const found = saved.map(end => addressNow(ends[end]!, book))
    set(({ chosen }) =>
      saved.forEach((end, index) =>
        found[index] ? placeAt(chosen, found[index], end) : emptyEnd(chosen, end),
      ),
    )
    return found.includes(undefined)
  }
  const followLater = useAddressBook(hold, () =>
    hold(async () => (await followBook()) !== undefined && change()),
  )

  async function chooseLocation(form: string) {
    const place = await getChooseLocation()
    if (place) await setAddress({ area: placeArea(place), position: writePoint(place) }, form)
  }

  const openBook = (addressType: string) =>
    goto(route('/pages/user/address/new-address', { from: 'runOrder', addressType }))

  const openEditor = (form: string) => {
    const type = endOf(form)
    const { id = 0 } = endAt(errand.chosen, type)
    const of = Number(id) ? undefined : formId
    return goto(route('/pages/user/address/new-add', { type, is_rider: true, id, of }))
  }

  let stations: Promise<unknown> = Promise.resolve()

  /** Where there are stations, a tap opens them. It waits for them if they are still on their way. */
  async function hasStations() {
    await busy('加载中...', () => stations)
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
    followBook,
    openBook,
    openStations: () => stationSheet.open(startField(errand)?.form_name ?? 'rider'),
    hasStations,
    /** A tap on an address, or on its button for saved ones. */
    async used({ form_name, label_name }: RunFormItem, isUsual = false) {
      const tap = tapOn(form_name, isUsual, {
        settings: errand.settingsInfo,
        kind: errand.typeInfo!.kind,
        hasStations: endOf(form_name) === 'rider' && (await hasStations()),
        isLocked: errand.fromMerchantCode,
      })
      return steps[tap](form_name, label_name)
    },
    confirmAddress: (entry: PresetAddress) => setAddress(entry, presets.about?.formName),
    /** A contact or a detail, typed beside the address. */
    inputAddressDetail: (end: End, part: 'name' | 'phone' | 'content', text: string) =>
      set(({ chosen }) => {
        const pointed = part === 'content' && { pointedAt: Date.now() }
        const own = { ...endAt(chosen, end), isUsual: false, isLent: false }
        chosen.ends[end] = { ...own, [part]: text, ...pointed }
      }),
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
