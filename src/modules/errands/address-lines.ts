import { t } from '@/locales'
import { endItems, ownEnd, ownPlace } from './ends'
import type { RunType } from './records'

/** The addresses that a type of errand asks for. The customer's place stands in one of them. */
export function addressLines(type: RunType) {
  const items = endItems(type)
  const own = ownEnd(type.kind, items)
  const { addressTitle } = ownPlace()
  return items.map(({ form_name, tips_text }) => {
    const isFilled = form_name === own && Boolean(addressTitle)
    const text = isFilled ? addressTitle! : tips_text || t('qingShuRuDiZhi')
    return { form_name, text, isFilled }
  })
}

export type AddressLine = ReturnType<typeof addressLines>[number]
