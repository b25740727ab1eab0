import { isOne } from '@/common/values'
import { isPrint } from './form'
import type { PrintFile } from '@/store/types'
import type { RunFormItem } from './records'
import type { Errand } from './state'
import { valueOf } from './submit-data'

/** Why an errand can't be sent yet. */
export interface Refusal {
  text: string
  /** The description is missing, so its field gets the keyboard. */
  isContent?: boolean
}

/** Whether a required field has a value. The description is checked before all other fields. */
function isFilled({ submit_data, imageList, runExpressSitesList }: Errand, item: RunFormItem) {
  const { form_name: name } = item
  if (name === 'image') return imageList.length > 0
  if (name === 'content') return true
  if (name === 'pick_dealer' && runExpressSitesList.length) return true
  const value = valueOf(submit_data, name)
  if (value === undefined) return true
  if (name === 'price' || name === 'tips') return Number(value) > 0
  // A switch that is off has been answered, but a time of 0 has not been chosen.
  return name in submit_data && typeof value === 'number' ? value !== 0 : String(value) !== ''
}

function passes(errand: Errand, item: RunFormItem) {
  const { fields } = errand.submit_data
  const { type, form_name: name } = item
  if (name === 'receive') return fields.position !== ''
  if (type === 'address_kit' && name.includes('rider') && !isOne(fields.ride_type)) return true
  if (name === 'rider') return fields.ride_position !== ''
  return !isOne(item.is_required) || isFilled(errand, item)
}

/** The first thing that is missing. */
export function refusalOf(errand: Errand, { serverPath }: Partial<PrintFile>): Refusal | undefined {
  const { typeInfo, form, submit_data } = errand
  const items = typeInfo?.forms ?? []
  const content = items.find(({ form_name }) => form_name === 'content')
  if (isOne(content?.is_required) && !submit_data.content) {
    return { text: `请填写${content!.label_name}`, isContent: true }
  }
  if (isPrint(typeInfo) && !serverPath) return { text: '请先上传文件' }
  if (form.shop && !errand.proxyShoppingShopInfo) return { text: '请先添加代购店铺' }
  const missing = items.find(item => !passes(errand, item))
  return missing && { text: missing.tips_text || `请填写${missing.label_name}` }
}
