import { give, peek, take } from '@/common/hand-over'
import type { QueryOf } from '@/common/route'
import { useEntered } from '@/common/screen'
import { same } from '@/common/values'
import { fitted } from '@/platform/shape'
import { useStore } from '@/store'
import type { Code, RiderLocationInfo } from '@/store/types'
import { tapOn, type AddressTap } from './addresses'
import { pinAt } from './completion'
import { endItems, ownEnd } from './ends'
import type { AgainOrder, RunType } from './records'
import { newChoices, newErrand, type Choices } from './state'

declare module '@/common/hand-over' {
  interface HandOvers {
    /**
     * What the customer has chosen, by the zone, the type of errand and what else sets it apart. It goes
     * when the visit ends.
     */
    errandDrafts: Record<string, Choices>
  }
}

type Which = Partial<Pick<QueryOf<'/pages/rider/form'>, 'id' | 'of'>>

const nameOf = ({ id, of }: { id?: Code; of?: string }) =>
  [useStore().zone_id, id, of].filter(Boolean).join(':')

/** What the customer has chosen for an errand, on its form and where its addresses are completed before. */
export const useErrandChoices = (which: Which) =>
  useEntered('errandDrafts', newChoices(), { of: nameOf(which) })

/** What is chosen from the operator's lists, and not on the map. */
const listed: AddressTap[] = ['points', 'presets', 'fetch-presets']

/** Takes the place under the map's pin to the customer's own end of an errand. */
export function takePin(type: RunType, place?: Partial<RiderLocationInfo>) {
  const { settings, mapPin } = useStore()
  const end = ownEnd(type.kind, endItems(type))
  const field = type.forms?.find(({ form_name }) => end && form_name.includes(end))
  const isListed =
    field && listed.includes(tapOn(field.form_name, false, { settings, kind: type.kind }))
  const name = nameOf({ id: type.id })
  const drafts = peek('errandDrafts')
  if (!end || isListed || !(mapPin.pointedAt || drafts?.[name])) return
  const chosen = fitted(drafts?.[name], newChoices()) as Choices
  pinAt(chosen, end, place ?? {}, mapPin.pointedAt)
  give('errandDrafts', { ...drafts, [name]: chosen })
}

/** What can be corrected on an errand that has been ordered, before the customer repeats it. */
const correctable = ({ id, fields, content, images }: Partial<AgainOrder> = {}) =>
  JSON.stringify([id, fields, content, images])

/** The errand as the customer has left it. Once it is sent, the form still shows what was. */
export function useErrandDraft(which: Which) {
  const entered = useErrandChoices(which)
  const again = take('again_order')
  const isNew = correctable(again) !== correctable(entered.value.again)
  if (again && same(again.id, which.of) && isNew) entered.value = { ...newChoices(), again }
  return { errand: newErrand(entered.value), forget: entered.forget }
}
