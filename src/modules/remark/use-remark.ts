import { computed, reactive } from 'vue'
import { callPagesFun } from '@/common/fun'
import { give } from '@/common/hand-over'
import { useHanded, useScreen } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import { learnPhrases } from './phrases'

/** No voice is recorded here. The fields of a recording are only passed through. */
const blank = { kind: 'text', textRemark: '', recordSrc: '', recordTime: 0, playTime: 0 }

/** The remark that the checkout handed over for editing. `kind` overrides the remark's own. */
export function useRemark(kind?: string) {
  const { canGoBack } = useScreen()
  const remark = reactive({ ...blank, ...useHanded('remarkInfo'), ...(kind && { kind }) })

  const text = computed({
    get: () => remark.textRemark,
    // The order has it at once, whichever way the customer leaves, and so has this screen after a reload.
    set(typed) {
      remark.textRemark = typed
      give('remarkInfo', remark)
      callPagesFun('setOrderRemark', { ...remark })
    },
  })

  function finish() {
    learnPhrases(text.value)
    if (!canGoBack) showToast('设置备注失败！')
  }

  return { text, finish }
}
