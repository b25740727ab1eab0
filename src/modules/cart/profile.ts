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
  /** The special price of one piece, in yuan; undefined if the goods have none. */
  specialPrice: (goods: GoodsRecord, shop: Shop) => Code | undefined
  /** The packing fee for the whole order, on top of the fees for each piece. */
  shopPacking: (cart: Cart) => number
  /** The hint on a line about its quantity discount. */
  tierTip: (tier: Tier) => string
  /** What the customer would save as a member of the shop. */
  memberSaving: (cart: Cart) => number
}

/** What a customer may put into a cart, and what an order needs. */
export interface Limits {
  /** Throws `StepEnded` if the customer may not buy the goods. */
  askAllowance: (goods: GoodsRecord) => Promise<Allowance>
  /** The most pieces at special prices in one cart; 0 for any number. */
  shopCap: (shop: Shop) => number
  /** How many pieces one tap adds from the menu, the picker or a cart line; 0 when out of stock. */
  quantity: Record<'plain' | 'picked' | 'line', (goods: PickedGoods, cart?: Cart) => number>
  lacks: (cart: Cart) => Lacks
}

/** The cart's messages and navigation. */
export interface Guidance {
  /** The note about fees that the total does not include. */
  note: TextKey
  /** Tells the customer that a special price is no longer available. */
  tellSpecialOver: (goods: GoodsRecord) => void
  tellAdded: (decision: Decision, goods: GoodsRecord) => void
  /** Whether the customer chooses a quantity before the checkout opens. */
  collectsPieces: (goods: GoodsRecord) => boolean
  /** Called after every change to the cart. Returns whether it opens the checkout. */
  handOver: (shop_id: Code, changed: GoodsRecord, isAdded: boolean) => boolean
  openGoods: (id: Code) => void
  /** Opens a list of similar shops when this shop is closed. */
  openSimilar: (shop: Shop) => void
  openCheckout: (shop_id: Code) => void
}

/**
 * Everything that can differ between kinds of cart. A new kind spreads `takeaway` and overrides
 * fields.
 */
export interface CartProfile extends Pricing, Limits, Guidance {
  storage: StorageKey
}
