import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import { stateWord, type Shop } from '../goods'

/** How a shop stands at present, with the colour of the word; nothing for one that has no word for it. */
export function shopState(shop: Shop) {
  if (code(shop.status) === 0) return { word: t('yingYeZhong'), tone: 'open' }
  if (isOne(shop.status) && isOne(shop.is_contract)) return { word: t('keYuYue'), tone: 'later' }
  const word = stateWord(shop)
  return word ? { word, tone: 'shut' } : undefined
}

/** When a resting shop brings the first order placed now; empty unless it takes orders for later. */
export const firstDelivery = ({ status, is_contract, fast_order_delivery_time }: Shop) =>
  (isOne(status) && isOne(is_contract) && fast_order_delivery_time) || ''
