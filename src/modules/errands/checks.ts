import { isOne } from '@/common/values'
import { showModal } from '@/platform/dialog/dialog'
import { fieldWith, isPrint, missingField } from './form'
import type { Errand } from './state'

/** Why an errand can't be sent yet. */
export interface Refusal {
  text: string
  /** The description is missing, so its field gets the keyboard. */
  isContent?: boolean
}

/** The first thing that is missing. */
export function refusalOf(errand: Errand): Refusal | undefined {
  const { typeInfo, values, chosen } = errand
  const content = typeInfo?.forms?.find(({ form_name }) => form_name === 'content')
  if (isOne(content?.is_required) && !values.content) {
    return { text: `请填写${content!.label_name}`, isContent: true }
  }
  if (isPrint(typeInfo) && !chosen.printFile?.serverPath) return { text: '请先上传文件' }
  if (fieldWith(errand, 'shop') && !chosen.proxyShoppingShopInfo)
    return { text: '请先添加代购店铺' }
  const missing = missingField(errand)
  return missing && { text: missing.tips_text || `请填写${missing.label_name}` }
}

/** Tells which of the customer's choices have been dropped, because they no longer hold. */
export function tellOfGone(...choices: (string | false | undefined)[]) {
  const gone = choices.filter(Boolean)
  if (!gone.length) return
  const content = `您选择的${gone.join('、')}已失效，请重新选择`
  showModal({ title: '提示', content, showCancel: false })
}
