import { t } from '@/locales'
import { endItems, ownEnd, ownPlace } from './ends'
import type { RunType } from './records'

/**
 * The addresses that a type of errand asks for. The customer's place stands in one of them, unless it is
 * still being found out.
 */
export function addressLines(type: RunType, isFinding: boolean) {
  const items = endItems(type)
  const own = ownEnd(type.kind, items)
  const { addressTitle } = ownPlace()
  const place = isFinding ? '正在获取位置...' : addressTitle
  return items.map(({ form_name, tips_text }) => {
    const known = form_name === own ? place : undefined
    const text = known || tips_text || t('qingShuRuDiZhi')
    return { form_name, text, isFilled: Boolean(known) && !isFinding }
  })
}

export type AddressLine = ReturnType<typeof addressLines>[number]
