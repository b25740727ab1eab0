import { reactive } from 'vue'
import { peek } from '@/common/hand-over'
import { useKept } from '@/common/screen'
import { below } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import type { EndState } from './addresses'
import type { End } from './ends'
import { newErrand } from './state'
import type { SubmitData } from './submit-data'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What has been filled in, in the form of which type of errand. */
    errandDraft: { of: Code; submit_data: SubmitData; ends: Record<End, EndState> }
  }
}

/** A new errand or, after a reload of its form, one with the texts and addresses of before. */
export function useKeptErrand(formId: Code) {
  const errand = reactive(newErrand())
  const { submit_data, ends } = errand
  const kept = peek('errandDraft')
  // Nothing lies below a screen that was reloaded.
  if (kept?.of === formId && !below()) {
    const { content, price, fields } = kept.submit_data
    Object.assign(submit_data, { content, price })
    Object.assign(submit_data.fields, fields, { weight: '', ride_device: '', express_info: [] })
    Object.assign(ends, kept.ends)
  }
  const filledIn = { of: formId, submit_data, ends }
  const draft = useKept('errandDraft', filledIn, filledIn)
  return {
    errand,
    /** Once the errand is ordered, a reload must not offer it again. */
    forget: () => (draft.value = { ...filledIn, of: '' }),
  }
}
