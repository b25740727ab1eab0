/*
 * Decides which tabs a shop's screen has and in what order, from the number of deals, the settings
 * and the scene.
 */
import { code } from '@/common/values'
import type { Settings } from '@/store/types'
import type { Shop } from '../goods'

export interface ShopTab {
  name: string
  type: 'order' | 'localGroup' | 'evaluate' | 'info'
}

/** The tabs of a shop's screen. In the "localGroup" scene, the deals replace the menu. */
export function shopTabs(shop: Shop, settings: Settings, scene = ''): ShopTab[] {
  const order: ShopTab = { name: settings.client_goods_list_title || '点餐', type: 'order' }
  const reviews: ShopTab = { name: '评价', type: 'evaluate' }
  const info: ShopTab = { name: '商家', type: 'info' }
  const rest = code(settings.show_order_comment) === 0 ? [info] : [reviews, info]
  // Written as a negated comparison so that a missing count, which becomes NaN, also means no
  // deals; "<= 0" would let it through.
  if (!(Number(shop.local_group_count) > 0)) return [order, ...rest]
  const deals: ShopTab = { name: '团购', type: 'localGroup' }
  return scene === 'localGroup' ? [deals, ...rest] : [order, deals, ...rest]
}
