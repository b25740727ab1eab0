import { reactive, toRefs } from 'vue'
import { take } from '@/common/hand-over'
import { useEntry } from '@/common/screen'
import { isRecord } from '@/platform/shape'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { newChoices, newOffers, type Choices, type ErrandDraft } from './state'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What the customer has chosen, by the zone and the type of errand. It goes when the visit ends. */
    errandDrafts: Record<string, Choices>
  }
}

/** What an earlier build has stored lacks the values that came later. They stay as in a new errand. */
function withNewer(fresh: unknown, kept: unknown): unknown {
  if (!isRecord(fresh) || !isRecord(kept)) return kept ?? fresh
  const names = Object.keys({ ...fresh, ...kept })
  return Object.fromEntries(names.map(name => [name, withNewer(fresh[name], kept[name])]))
}

/** The errand as the customer has left it, unless an earlier one is to be ordered again. */
export function useKeptErrand(formId: Code) {
  const entry = useEntry('errandDrafts', `${useStore().zone_id}:${formId}`)
  const again = take('again_order')
  const kept = again ? { again } : entry.before
  const choices = reactive(withNewer(newChoices(), kept) as Choices)
  entry.keep(() => choices)
  return {
    errand: reactive({ ...toRefs(choices), ...newOffers() }) as ErrandDraft,
    forget: entry.forget,
  }
}
