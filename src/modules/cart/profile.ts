import type { TextKey } from '@/locales'
import type { Code } from '@/store/types'
import type { GoodsRecord, Shop } from '../goods'
import type { Chosen } from './key'
import type { Cart, PickedGoods } from './records'
import type { Lacks } from './required'
import type { Allowance, Decision } from './special'
import type { StorageKey } from './store'
import type { Tier } from './tiers'

/** How a cart keeps and prices its lines. Sums are in cents. */
export interface Pricing {
  /** The key of the line that a piece belongs on. */
  lineKey: (lines: Cart['goodslist'], chosen: Chosen, dump: 0 | 1) => string
  /** What a piece costs that is granted the special price; nothing where the goods name none. */
  specialPrice: (goods: GoodsRecord, shop: Shop) => Code | undefined
  /** Packing that the shop charges beside that of the pieces. */
  shopPacking: (cart: Cart) => number
  /** What a line says of prices that fall with the number of pieces. */
  tierTip: (tier: Tier) => string
  /** What the customer would save as a member of the shop. */
  memberSaving: (cart: Cart) => number
}

/** What a customer may put into a cart, and what an order needs. */
export interface Limits {
  /** Ends the step where the goods can't be had. */
  askAllowance: (goods: GoodsRecord) => Promise<Allowance>
  /** The most pieces at special prices in one cart; 0 for any number. */
  shopCap: (shop: Shop) => number
  /** The pieces that come by the plus in a menu, the picker and the plus of a line; 0 refuses. */
  quantity: Record<'plain' | 'picked' | 'line', (goods: PickedGoods, cart?: Cart) => number>
  lacks: (cart: Cart) => Lacks
}

/** What the customer is told, and where they are led. */
export interface Guidance {
  /** What is still to come on top of the total. */
  note: TextKey
  /** A special price has turned out to be over. */
  tellSpecialOver: (goods: GoodsRecord) => void
  tellAdded: (decision: Decision, goods: GoodsRecord) => void
  /** Goods of which the customer collects pieces before going on. */
  collectsPieces: (goods: GoodsRecord) => boolean
  /** After a change. Says whether it leads to the checkout at once. */
  handOver: (shop_id: Code, changed: GoodsRecord, isAdded: boolean) => boolean
  openGoods: (id: Code) => void
  /** Where a closed shop sends its customers. */
  openSimilar: (shop: Shop) => void
  openCheckout: (shop_id: Code) => void
}

/** All that may differ between the carts of the app. Another one takes `takeaway` and replaces rows. */
export interface CartProfile extends Pricing, Limits, Guidance {
  storage: StorageKey
}
