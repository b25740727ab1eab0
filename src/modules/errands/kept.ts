import { reactive, toRefs } from 'vue'
import { give, peek, take } from '@/common/hand-over'
import type { QueryOf } from '@/common/route'
import { useEntry } from '@/common/screen'
import { same } from '@/common/values'
import { isRecord } from '@/platform/shape'
import { useStore } from '@/store'
import type { AgainOrder } from './records'
import { newChoices, newOffers, type Choices, type ErrandDraft } from './state'

declare module '@/common/hand-over' {
  interface HandOvers {
    /**
     * What the customer has chosen, by the zone, the type of errand and what else sets it apart. It goes
     * when the visit ends.
     */
    errandDrafts: Record<string, Choices>
  }
}

/** What an earlier build has stored lacks the values that came later. They stay as in a new errand. */
function withNewer(fresh: unknown, kept: unknown): unknown {
  if (!isRecord(fresh) || !isRecord(kept)) return kept ?? fresh
  const names = Object.keys({ ...fresh, ...kept })
  return Object.fromEntries(names.map(name => [name, withNewer(fresh[name], kept[name])]))
}

type Which = Partial<Pick<QueryOf<'/pages/rider/form'>, 'id' | 'of'>>

const keyOf = ({ id, of }: Which) => [useStore().zone_id, id, of].filter(Boolean).join(':')

const choicesFrom = (kept: object = {}) => withNewer(newChoices(), kept) as Choices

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
  const choices = reactive(choicesFrom(isNew ? { again } : entry.before))
  entry.keep(() => choices)
  return {
    errand: reactive({ ...toRefs(choices), ...newOffers() }) as ErrandDraft,
    forget: entry.forget,
  }
}

/** The same errand for the screen that asks for its addresses before the form does. */
export function useErrandBefore(which: Which) {
  const key = keyOf(which)
  const now = () => {
    const kept = peek('errandDrafts')?.[key]
    return kept && choicesFrom(kept)
  }
  return {
    now,
    change(edit: (errand: Choices) => unknown) {
      const errand = now() ?? newChoices()
      edit(errand)
      give('errandDrafts', { ...peek('errandDrafts'), [key]: errand })
    },
  }
}
