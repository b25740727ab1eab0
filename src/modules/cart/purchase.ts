import { ref, shallowRef, type Ref } from 'vue'
import { need } from '@/common/action'
import { useDelay } from '@/common/screen'
import { same } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import type { Goods, GoodsRecord, Shop } from '../goods'
import {
  dropSpecialPrice,
  flawOf,
  outOfStock,
  withAddition,
  withLineAddition,
  type Added,
} from './addition'
import { decidedAnew, removePiece, recounted } from './pieces'
import { pocketsOf } from './pockets'
import type { CartProfile, Way } from './profile'
import type { Cart, CartLine, Choice, PickedGoods } from './records'
import { specialOver } from './special'
import { cartsOf } from './store'
import { tableAt } from './table'
import { linesOf } from './totals'

/** The screen that a cart belongs to. */
export interface CartHost {
  shop_id: () => Code
  /** The shop's record, once it has been loaded. */
  shop: () => Shop | undefined
}

const nothingChosen: Choice = { specs: [], tastes: {} }

/**
 * Adds goods to the cart of a screen's shop and removes them. An addition keeps the shop, goods
 * and pocket that it started with, even if the screen changes while the server is asked.
 */
export function usePurchase(
  profile: Ref<CartProfile>,
  { shop_id, shop }: CartHost,
  pocketIndex: Ref<number>,
) {
  const carts = cartsOf(profile.value.storage)
  const terms = () => ({ ...profile.value, tableId: tableAt(shop_id()) })
  const inChosenPocket = (choice: Choice) =>
    profile.value.hasPockets ? { ...choice, pocketIndex: pocketIndex.value } : choice
  const delay = useDelay()

  /** The group meal whose quantity the customer is choosing. */
  const groupMeal = shallowRef<Goods>()
  const isCollecting = ref(false)

  /** Checks the shop and the goods, and returns the shop's cart or a new empty one. */
  function init_shop(goods: Goods): Cart {
    const record = shop()
    const flaw = flawOf(record, goods)
    need(record && !flaw, flaw!)
    if (dropSpecialPrice(goods, profile.value)) {
      const duration = profile.value.specialOverDuration
      delay(200, () => showToast(specialOver, { duration }))
    }
    return carts.of(record.id) ?? { ...record, goodslist: {} }
  }

  /**
   * Goods of a deal lead on to the checkout after every change, or to the group meal's quantity
   * sheet. Returns false for ordinary goods.
   */
  function leadOn(shopId: Code, changed: GoodsRecord, isAdded = false) {
    if (!profile.value.collectsPieces(changed))
      return profile.value.orderDeal(shopId, changed, isAdded)
    isCollecting.value = Boolean(groupMeal.value && carts.of(shopId))
    return true
  }

  function saveAdded({ cart, decision }: Added, goods: GoodsRecord) {
    carts.keep(cart)
    if (!leadOn(cart.id, goods, true)) profile.value.tellAdded(decision, goods, cart)
  }

  /** The pieces that a tap adds. */
  function inStock(way: Way, goods: PickedGoods, cart?: Cart) {
    const pieces = profile.value.quantity[way](goods, cart)
    need(pieces, outOfStock)
    return pieces
  }

  async function put(goods: Goods, choice: Choice, way: Way) {
    const begun = init_shop(goods)
    const pieces = inStock(way, goods, begun)
    const asking = profile.value.askAllowance(goods)
    await carts.follow({ shopId: begun.id, tapped: goods, pieces }, asking, allowance => {
      // Earlier taps may have changed the cart meanwhile.
      const cart = carts.of(begun.id) ?? { ...begun, goodslist: {} }
      const added = withAddition(cart, { goods, choice, way, allowance }, terms())
      need(added, outOfStock)
      if (profile.value.collectsPieces(goods)) groupMeal.value = goods
      saveAdded(added, goods)
    })
  }

  function take(shopId: Code, { uuid }: CartLine) {
    const cart = carts.of(shopId)
    const line = cart?.goodslist[uuid]
    if (!cart || !line) return
    carts.keep(recounted(decidedAnew(removePiece(cart, line), terms()), line, terms()))
    leadOn(shopId, line)
  }

  /** The menu counts the goods of all pockets, so its minus button has to reach them all. */
  function inAnotherPocket(cart: Cart, goods: Goods) {
    if (!profile.value.hasPockets) return
    showToast('该商品未在当前口袋里')
    return pocketsOf(linesOf(cart))
      .flat()
      .find(({ id }) => same(id, goods.id))
  }

  return {
    init_shop,
    groupMeal,
    isCollecting,

    /** Adds goods without choices. */
    add: (goods: Goods) => put(goods, inChosenPocket(nothingChosen), 'plain'),

    /** Adds goods as they were chosen in the picker. */
    add_uuid: (goods: PickedGoods, choice: Choice) => put(goods, inChosenPocket(choice), 'picked'),

    /** Adds a piece from a cart line. */
    async inside_add(line: CartLine) {
      const id = shop_id()
      const pieces = inStock('line', line, carts.of(id))
      const asking = profile.value.askAllowance(line)
      await carts.follow({ shopId: id, tapped: line, pieces }, asking, allowance => {
        const cart = carts.of(id)
        if (!cart) return
        const added = withLineAddition(cart, line, allowance, terms())
        need(added, outOfStock)
        saveAdded(added, line)
      })
    },

    /** The pieces of some goods, or of a line, that wait for the server. */
    coming: (tapped: GoodsRecord | CartLine) => carts.coming(shop_id(), tapped),

    /** Removes a piece of goods without options, from the line at the ordinary price first. */
    move(goods: Goods) {
      const cart = init_shop(goods)
      const { id, goodslist } = cart
      const chosen = { id: goods.id, ...inChosenPocket(nothingChosen) }
      const lineAt = (dump: 0 | 1) => goodslist[profile.value.lineKey(goodslist, chosen, dump)]
      const line = lineAt(0) ?? lineAt(1) ?? inAnotherPocket(cart, goods)
      if (line) take(id, line)
    },

    /** Removes a piece from a cart line. */
    move_uuid: (line: CartLine) => take(shop_id(), line),
  }
}
