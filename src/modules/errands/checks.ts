import { isOne } from '@/common/values'
import { useStore } from '@/store'
import { missingAddition } from '../address'
import { addressAt, endOf, isFromList, isSimple } from './addresses'
import { addressesOf } from './completion'
import { fieldWith, isPrint, missingField, type Field } from './form'
import type { Errand } from './state'

/** Why an errand can't be sent yet. */
export interface Refusal {
  text: string
  /** Where it is missing. */
  field?: Field
}

/** The first thing that is missing. */
export function refusalOf(errand: Errand): Refusal | undefined {
  const { typeInfo, values, chosen } = errand
  const content = typeInfo?.forms?.find(({ form_name }) => form_name === 'content')
  if (isOne(content?.is_required) && !values.content) {
    return { text: `请填写${content!.label_name}`, field: fieldWith(errand, 'textarea') }
  }
  if (isPrint(typeInfo) && !chosen.printFile?.serverPath) {
    return { text: '请先上传文件', field: fieldWith(errand, 'file') }
  }
  const shop = fieldWith(errand, 'shop')
  if (shop && !chosen.proxyShoppingShopInfo) return { text: '请先添加代购店铺', field: shop }
  const field = missingField(errand)
  return field
    ? { text: field.tips_text || `请填写${field.label_name}`, field }
    : missingDetail(errand)
}

/** Whether an address comes from one of the operator's lists, which ask for a field of the operator's own. */
export const isListed = (errand: Errand, form: string) => {
  const { settingsInfo: settings, typeInfo, fromMerchantCode } = errand
  // There, both addresses were completed on the map.
  return !fromMerchantCode && isFromList(form, { settings, kind: typeInfo!.kind })
}

/** Whoever comes to an address must be able to call somebody there, and may need what the operator asks for. */
function missingDetail(errand: Errand): Refusal | undefined {
  for (const field of errand.cards.flat()) {
    const { look, form_name, label_name } = field
    const end = endOf(form_name)
    const isAsked = look.endsWith('address') || (look === 'kit' && errand.values.ride_type === 1)
    const isStart = end === 'rider'
    // Nobody is called at a station.
    if (!isAsked || (isStart && fieldWith(errand, 'menu', 'pick_dealer'))) continue
    const { isRequiredName, isRequiredPhone } = addressesOf(errand)[end]
    const { name, phone, position, addition: addition_text } = addressAt(errand.values, end)
    const lack = isRequiredName && !name ? '联系人' : isRequiredPhone && !phone && '联系电话'
    // An earlier errand may have begun at a station, and a simple address may do without a contact.
    const isCalled = !(isStart && errand.chosen.again) && !isSimple(form_name)
    if (lack && isCalled) return { text: `请填写${label_name}的${lack}`, field }
    const text = missingAddition({ addition_text }, useStore().addressCustomizeAddition)
    if (text && position && isListed(errand, form_name)) return { text, field }
  }
}
