import { reactive, toRef, toRefs } from 'vue'
import { peek } from '@/common/hand-over'
import { isReloaded, useKept, useScreen } from '@/common/screen'
import { isRecord } from '@/platform/shape'
import { screens } from '@/platform/stack/stack'
import { useStore } from '@/store'
import type { Code, PrintFile } from '@/store/types'
import { newChoices, newOffers, type Choices, type ErrandDraft } from './state'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What has been chosen in the form of which type of errand. */
    errandDraft: { of: Code; choices: Choices; printFile: Partial<PrintFile> }
  }
}

/** What an earlier build has stored lacks the values that came later. They stay as in a new errand. */
function withNewer(fresh: unknown, kept: unknown): unknown {
  if (!isRecord(fresh) || !isRecord(kept)) return kept ?? fresh
  const names = Object.keys({ ...fresh, ...kept })
  return Object.fromEntries(names.map(name => [name, withNewer(fresh[name], kept[name])]))
}

/** Whether the customer had gone from this form to the shop, which opens it anew over the first one. */
function isBackFromShop(shopId: Code) {
  const { route } = useScreen()
  return Boolean(shopId) && screens.value.filter(screen => screen.route === route).length > 1
}

/** A new errand or, after a reload of its form or a visit to a shop, the one of before. */
export function useKeptErrand(formId: Code, shopId: Code) {
  const kept = peek('errandDraft')
  const isResumed = kept?.of === formId && (isReloaded() || isBackFromShop(shopId))
  const choices = reactive(newChoices())
  if (isResumed) {
    Object.assign(choices, withNewer(choices, kept.choices))
    useStore().setPrintFileInfo(kept.printFile)
  }
  const chosen = {
    of: isResumed ? formId : '',
    choices,
    printFile: toRef(useStore(), 'printFileInfo'),
  }
  const draft = useKept('errandDraft', reactive(chosen), reactive(chosen))
  return {
    errand: reactive({ ...toRefs(choices), ...newOffers() }) as ErrandDraft,
    isResumed,
    /** From now on, a reload goes on with the errand. */
    keep: () => (draft.value.of = formId),
    /** Once the errand is ordered, neither a reload nor a shop must offer it again. */
    forget() {
      draft.value.of = ''
      draft.forget()
    },
  }
}
