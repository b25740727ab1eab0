import { t } from '@/locales'
import { placeName, withDetail } from '../address'
import { endItems, ownEnd } from './ends'
import { endAt } from './standing'
import type { ErrandMap } from './use-errand-map'

/** The addresses that the type of errand asks for which is shown on the map. The customer's own says where that is. */
export function addressLines({ site, isFinding }: ErrandMap) {
  const items = endItems(site.typeInfo ?? {})
  const own = site.typeInfo && ownEnd(site.typeInfo)
  return items.map(({ form_name, tips_text }) => {
    const { addressTitle, area, content, phone, position } = endAt(site, form_name)
    const isOwn = form_name === own
    const text = isOwn && isFinding.value ? '正在获取位置...' : ''
    const isFilled = isOwn && !text && Boolean(position)
    const place = withDetail(addressTitle || placeName(area), content)
    return {
      form_name,
      text: text || (isFilled ? place : tips_text || t('qingShuRuDiZhi')),
      isFilled,
      phone,
    }
  })
}

export type AddressLine = ReturnType<typeof addressLines>[number]
