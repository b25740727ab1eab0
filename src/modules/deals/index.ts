import { mixinCalcDistance, mixinNumFloorAdd } from '@/common/mixin'
import { code } from '@/common/values'
import { t } from '@/locales'
import type { Code, Position, Settings } from '@/store/types'

/** The words that the lists of deals share. Each is empty when it doesn't apply. */

/** A shop as it comes with goods on offer. */
export interface DealShop {
  id?: Code
  name?: string
  image_url?: string
  coordinate?: Position
  /** Minutes until an order arrives, at least and at most. */
  min_send_limit?: Code
  send_limit?: Code
}

/** A deal's price in tenths of the full one, such as "8.0折". Goods for next to nothing have none. */
export function rate(price: Code | undefined, full: Code | undefined) {
  const tenths = ((Number(price) / Number(full)) * 10).toFixed(1)
  return Number(tenths) > 0 && Number.isFinite(Number(tenths)) ? tenths + t('discount') : ''
}

export function arrival(shop?: DealShop | null) {
  const minutes = [shop?.min_send_limit, shop?.send_limit].find(limit => Number(limit) > 0)
  return minutes ? `${minutes}分钟内送达` : ''
}

/** How far the shop is from where the customer was last seen. */
export const shopDistance = (shop?: DealShop | null) =>
  mixinCalcDistance('', shop?.coordinate) || ''

interface Sales {
  total_sales?: Code
  monthly_sales?: Code
}

const countsAll = ({ shop_sale_type }: Settings) => code(shop_sale_type) === 0

/** How many were sold, in all or this month, as the operator prefers. */
export const sold = ({ total_sales, monthly_sales }: Sales, settings: Settings) =>
  mixinNumFloorAdd(countsAll(settings) ? total_sales : monthly_sales)

/** The same with a word that tells which. */
export const salesText = (sales: Sales, settings: Settings) =>
  (countsAll(settings) ? '已售' : '月售') + sold(sales, settings)
