import { goto, goto_good } from '@/common/fun'
import { route } from '@/common/route'
import type { Code } from '@/store/types'
import type { Shop } from '../goods'
import { checkout } from './hand-over'

/** What differs between the carts of the app. */
export interface CartProfile {
  storage: 'shoppingCart'
  /** What is still to come on top of the total. A key of the texts. */
  note: string
  openGoods: (id: Code) => void
  /** Where a closed shop sends its customers. */
  openSimilar: (shop: Shop) => void
  openCheckout: (shop_id: Code) => void
}

export const takeaway: CartProfile = {
  storage: 'shoppingCart',
  note: 'peiSongFeiLingSuan',
  openGoods: id => goto_good(id),
  openSimilar({ tags }) {
    const [tag] = tags ?? []
    if (tag) goto(route('/pages/shop/type_list', { tag_id: tag.id, title: tag.name }))
  },
  openCheckout: shop_id => goto(route(checkout, { shop_id })),
}
