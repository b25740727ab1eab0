import { computed, shallowRef, watch } from 'vue'
import { take } from '@/common/hand-over'
import type { QueryOf } from '@/common/route'
import { enteredFor, useEntered } from '@/common/screen'
import { same } from '@/common/values'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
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

const draftName = ({ id, of }: { id?: Code; of?: string }) =>
  [useStore().zone_id, id, of].filter(Boolean).join(':')

/** What the customer has chosen for an errand, on its form and where its addresses are completed before. */
export const useErrandChoices = (which: Which) =>
  useEntered('errandDrafts', newChoices(), { of: draftName(which) })

const choicesFor = (of: string) => enteredFor('errandDrafts', newChoices(), of)

/** The same for a screen that shows one type after another. */
export function useChoicesOf(type: () => RunType | undefined) {
  const name = () => draftName({ id: type()?.id })
  const entry = shallowRef(choicesFor(name()))
  watch(name, of => (entry.value = choicesFor(of)), { flush: 'sync' })
  return computed(() => entry.value.state.value)
}

export function changeChoices({ id }: RunType, edit: (chosen: Choices) => void) {
  const { state, keep } = choicesFor(draftName({ id }))
  edit(state.value)
  keep()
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
  return { errand: newErrand(entered.value), forget: entered.forget, keep: entered.keep }
}
