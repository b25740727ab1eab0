import { give, peek } from '@/common/hand-over'
import { fitted } from '@/platform/shape'
import { useStore } from '@/store'
import type { RiderLocationInfo } from '@/store/types'
import { tapOn, type AddressTap } from './addresses'
import { draftName } from './choices'
import { contactAt, enterAt } from './completion'
import { endItems, ownEnd } from './ends'
import type { RunType } from './records'
import { newChoices, type Choices } from './state'

/** What is chosen from the operator's lists, and not on the map. */
const listed: AddressTap[] = ['points', 'presets', 'fetch-presets']

/** The end of an errand that the customer can point at on the map. */
function endOnMap(type: RunType) {
  const end = ownEnd(type.kind, endItems(type))
  const field = type.forms?.find(({ form_name }) => end && form_name.includes(end))
  const terms = { settings: useStore().settings, kind: type.kind }
  return field && !listed.includes(tapOn(field.form_name, false, terms)) ? end : undefined
}

/**
 * Takes the place under the map's pin to an errand, unless its customer has pointed elsewhere since. A place
 * without a name is blank there.
 */
export function takePin(type: RunType, place: Partial<RiderLocationInfo> = {}) {
  const { pointedAt = 0 } = useStore().mapPin
  const name = draftName({ id: type.id })
  const drafts = peek('errandDrafts')
  const end = endOnMap(type)
  if (!end || !(pointedAt || drafts?.[name])) return
  const chosen = fitted(drafts?.[name], newChoices()) as Choices
  const { pin } = chosen.ends[end] ?? {}
  // The pin that gave the former place has moved on, or is gone.
  if (pin && pin !== pointedAt) chosen.ends[end] = contactAt(chosen, end)
  if (pointedAt && pointedAt >= (chosen.ends[end]?.pointedAt ?? 0)) {
    const { location: position = '', formattedAddress: area = '', addressTitle = '' } = place
    enterAt(chosen, end, {}, { addressTitle, area, position })
    Object.assign(chosen.ends[end]!, { pointedAt, pin: pointedAt })
  }
  give('errandDrafts', { ...drafts, [name]: chosen })
}
