import { computed } from 'vue'
import { callPagesFun } from '@/common/fun'
import { take } from '@/common/hand-over'
import { useKept, useScreen } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import { learnPhrases } from './phrases'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The remark being written. */
    remarkDraft: Partial<HandOvers['remarkInfo']>
  }
}

/** No voice is recorded here. The fields of a recording are only passed through. */
const blank = { kind: 'text', textRemark: '', recordSrc: '', recordTime: 0, playTime: 0 }

/** The remark that the checkout handed over for editing. `kind` overrides the remark's own. */
export function useRemark(kind?: string) {
  const { canGoBack } = useScreen()
  const draft = useKept('remarkDraft', {}, take('remarkInfo'))

  function handBack() {
    const remark = { ...blank, ...draft.value }
    callPagesFun('setOrderRemark', { ...remark, kind: kind || remark.kind })
  }

  const text = computed({
    get: () => draft.value.textRemark ?? '',
    // The order has it at once, whichever way the customer leaves.
    set(typed) {
      draft.value.textRemark = typed
      handBack()
    },
  })

  function finish() {
    learnPhrases(text.value)
    if (!canGoBack) showToast('设置备注失败！')
  }

  return { text, finish }
}
