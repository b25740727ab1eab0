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
  const draft = useKept('remarkDraft', take('remarkInfo'), {})

  const text = computed({
    get: () => draft.value.textRemark ?? '',
    set: typed => (draft.value.textRemark = typed),
  })

  function handBack() {
    learnPhrases(text.value)
    if (!canGoBack) return showToast('设置备注失败！')
    const remark = { ...blank, ...draft.value, textRemark: text.value }
    callPagesFun('setOrderRemark', { ...remark, kind: kind || remark.kind })
  }

  return { text, handBack }
}
