import { computed } from 'vue'
import { callPagesFun } from '@/common/fun'
import { take } from '@/common/hand-over'
import { useKept } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import { below } from '@/platform/stack/stack'
import { cartsOf } from '../cart'
import { learnPhrases } from './phrases'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The remark being written, and the shop that it is for. */
    remarkDraft: { shop_id?: string; remark: Partial<HandOvers['remarkInfo']> }
  }
}

/** No voice is recorded here. The fields of a recording are only passed through. */
const blank = { kind: 'text', textRemark: '', recordSrc: '', recordTime: 0, playTime: 0 }

/** The remark that the checkout handed over for editing. `kind` overrides the remark's own. */
export function useRemark(kind?: string) {
  const checkout = below()
  const given = take('remarkInfo')
  const fresh = (checkout || given) && { shop_id: checkout?.query.shop_id, remark: given ?? {} }
  const draft = useKept('remarkDraft', fresh, { remark: {} })

  const text = computed({
    get: () => draft.value.remark.textRemark ?? '',
    set: typed => (draft.value.remark.textRemark = typed),
  })

  /** A reload closes the checkout. When it opens again, it finds the remark on the cart. */
  function leaveOnCart() {
    const carts = cartsOf('shoppingCart')
    const cart = carts.of(draft.value.shop_id ?? '')
    if (cart) carts.keep({ ...cart, orderRemark: text.value })
    else showToast('设置备注失败！')
  }

  function handBack() {
    learnPhrases(text.value)
    if (!checkout) return leaveOnCart()
    const remark = { ...blank, ...draft.value.remark, textRemark: text.value }
    callPagesFun('setOrderRemark', { ...remark, kind: kind || remark.kind })
  }

  return { text, handBack }
}
