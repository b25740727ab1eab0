import type { Code } from '@/store/types'
import type { GoodsRecord, Shop } from '../goods'
import type { Chosen } from './key'
import type { LineLook } from './looks'
import type { Cart, CartLine, PickedGoods } from './records'
import type { Lacks } from './required'
import type { Allowance, Decision } from './special'
import type { StorageKey } from './store'
import type { Tier } from './tiers'

/** Where a piece is added: in the menu, in the picker or on a cart line. */
export type Way = 'plain' | 'picked' | 'line'

/** How a cart keeps and prices its lines. Sums are in cents. */
export interface Pricing {
  /** The key of the line that a piece belongs on. */
  lineKey: (lines: Cart['goodslist'], chosen: Chosen, dump: 0 | 1) => string
  /** The special price of one piece, in yuan; undefined if the goods have none. */
  specialPrice: (goods: GoodsRecord, shop: Shop) => Code | undefined
  /** The packing fee for the whole order, on top of the fees for each piece. */
  shopPacking: (cart: Cart) => number
  /** Whether that fee is left out of the sums, and no packing fee is named in the list. */
  hidesPacking: (shop: Shop) => boolean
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
  /** How many pieces one tap adds; 0 when out of stock. */
  quantity: Record<Way, (goods: PickedGoods, cart?: Cart) => number>
  /** With a limit that the server counts, all pieces of such a tap cost what the first one does. */
  judgedAtOnce: Way[]
  lacks: (cart: Cart) => Lacks
}

/** The cart's messages and navigation. */
interface Guidance {
  /** The note about fees that the total does not include. */
  note: () => string
  /** Whether the customer is told that these goods have lost their special price. */
  tellsSpecialOver: (goods: GoodsRecord) => boolean
  /** How long that toast stays, in milliseconds. */
  specialOverDuration: number
  tellAdded: (decision: Decision, goods: GoodsRecord | CartLine, shop: Shop) => void
  /** Whether the customer chooses a quantity before the checkout opens. */
  collectsPieces: (goods: GoodsRecord) => boolean
  /** Called after every change to the cart. Returns whether it opens the checkout. */
  orderDeal: (shop_id: Code, changed: GoodsRecord, isAdded: boolean) => boolean
  /** The buy button leads to a missing category even while it asks for missing goods. */
  showsAllLacks: boolean
  /** The cart list stays open beneath the checkout. */
  keepsListOpen: boolean
  openShop: (id: Code, cate_id?: Code) => void
  openGoods: (id: Code) => void
  /** Opens a list of similar shops when this shop is closed. */
  openSimilar: (shop: Shop) => void
  openCheckout: (shop: Shop) => void
}

/** What the cart's widgets show. */
interface Looks {
  line: LineLook
  /** Whether the list's header names the shop's packing fee, if that is charged and not hidden. */
  namesShopPacking: (cart: Cart) => boolean
  /** The text before the shop's full reductions, naming the kinds of order that they hold for. */
  orderTypes: (reduction: Shop['break']) => string
}

/**
 * Everything that can differ between kinds of cart. A new kind spreads `takeaway` and overrides
 * fields.
 */
export interface CartProfile extends Pricing, Limits, Guidance, Looks {
  storage: StorageKey
  /** Every line lies in a pocket. */
  hasPockets: boolean
  /** Whether it has pockets in shops that pack orders into them. */
  mayHavePockets: boolean
}
