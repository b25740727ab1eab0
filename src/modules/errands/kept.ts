import { reactive } from 'vue'
import { give, peek, take } from '@/common/hand-over'
import type { QueryOf } from '@/common/route'
import { useEntry } from '@/common/screen'
import { same } from '@/common/values'
import { useStore } from '@/store'
import type { AgainOrder } from './records'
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

const keyOf = ({ id, of }: Which) => [useStore().zone_id, id, of].filter(Boolean).join(':')

/** What can be corrected on an errand that has been ordered, before the customer repeats it. */
const correctable = ({ fields, content, images }: Partial<AgainOrder> = {}) =>
  JSON.stringify([fields, content, images])

/** The errand as the customer has left it. */
export function useKeptErrand(which: Which) {
  const entry = useEntry('errandDrafts', keyOf(which))
  const again = take('again_order')
  const isNew =
    same(again?.id, which.of) &&
    (!entry.before || correctable(again) !== correctable(entry.before.again))
  const chosen = reactive(isNew ? { ...newChoices(), again } : (entry.before ?? newChoices()))
  entry.keep(() => chosen)
  return { errand: newErrand(chosen), forget: entry.forget }
}

/** The same errand for the screen that asks for its addresses before the form does. */
export function useErrandBefore(which: Which) {
  const key = keyOf(which)
  const now = () => peek('errandDrafts')?.[key]
  return {
    now,
    change(edit: (chosen: Choices) => unknown) {
      const chosen = now() ?? newChoices()
      edit(chosen)
      give('errandDrafts', { ...peek('errandDrafts'), [key]: chosen })
    },
  }
}
