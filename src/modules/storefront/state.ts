import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import { stateWord, type Shop } from '../goods'

/** The label and colour of a shop's status; undefined for a status without a label. */
export function shopState(shop: Shop) {
  if (code(shop.status) === 0) return { word: t('yingYeZhong'), tone: 'open' }
  if (isOne(shop.status) && isOne(shop.is_contract)) return { word: t('keYuYue'), tone: 'later' }
  const word = stateWord(shop)
  return word ? { word, tone: 'shut' } : undefined
}

/** The earliest delivery time of a resting shop; empty unless it takes orders for later. */
export const firstDelivery = ({ status, is_contract, fast_order_delivery_time }: Shop) =>
  (isOne(status) && isOne(is_contract) && fast_order_delivery_time) || ''
