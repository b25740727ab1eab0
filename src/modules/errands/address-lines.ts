import { t } from '@/locales'
import { endItems, ownEnd } from './ends'
import type { RunType } from './records'
import type { MapCenter } from './use-map-center'

/**
 * The addresses that a type of errand asks for. The place under the map's pin stands in one of them, unless
 * it is still being found out.
 */
export function addressLines(type: RunType, { place, isFinding }: MapCenter) {
  const items = endItems(type)
  const own = ownEnd(type.kind, items)
  const known = isFinding.value ? '正在获取位置...' : place.value?.addressTitle
  return items.map(({ form_name, tips_text }) => {
    const text = form_name === own ? known : undefined
    return {
      form_name,
      text: text || tips_text || t('qingShuRuDiZhi'),
      isFilled: Boolean(text) && !isFinding.value,
    }
  })
}

export type AddressLine = ReturnType<typeof addressLines>[number]
