import { ref, shallowRef, unref, type MaybeRef } from 'vue'
import { need } from '@/common/action'
import { useDelay } from '@/common/screen'
import { code, isOne, same } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import type { Goods, GoodsRecord, Shop } from '../goods'
import { pocketsOf } from './pockets'
import type { CartProfile, Way } from './profile'
import type { Cart, CartLine, Choice, PickedGoods } from './records'
import { handle_dump, specialOver, type Allowance, type Decision } from './special'
import { cartsOf } from './store'
import { linesOf } from './totals'
import { addPiece, onePieceMore, removePiece, settled } from './units'

/** The screen that a cart belongs to. */
export interface CartHost {
  shop_id: () => Code
  /** The shop's record, once it has been loaded. */
  shop: () => Shop | undefined
  /** The table that the customer sits at. */
  tableId?: Code
  /** Takes the place of the stored carts, for a cart that is filled before it is saved. */
  carts?: Pick<ReturnType<typeof cartsOf>, 'of' | 'keep'>
}

const nothingChosen: Choice = { specs: [], tastes: {} }

/**
 * Adds goods to the cart of a screen's shop and removes them. An addition keeps the shop, goods
 * and pocket that it started with, even if the screen changes while the server is asked.
 */
export function usePurchase(
  kind: MaybeRef<CartProfile>,
  host: CartHost,
  pocketIndex: MaybeRef<number> = 0,
) {
  const profile = () => unref(kind)
  const { shop_id, shop, tableId, carts = cartsOf(profile().storage) } = host
  const terms = () => ({ ...profile(), tableId })
  const inChosenPocket = (choice: Choice) =>
    profile().hasPockets ? { ...choice, pocketIndex: unref(pocketIndex) } : choice
  const delay = useDelay()

  /** The group meal whose quantity the customer is choosing. */
  const groupMeal = shallowRef<Goods>()
  const isCollecting = ref(false)

  /**
   * Clears an unavailable special price on the goods object itself, so that the menu updates too.
   */
  function dropSpecialPrice(goods: Goods) {
    const isShort = code(goods.dump_stocks) < code(goods.dump_starts)
    const isGone = code(goods.dump_stocks) === 0 || isOne(goods.dump_disabled)
    if (!isOne(goods.is_dump) || !(isShort || isGone)) return
    Object.assign(goods, { is_dump: 0, dump_starts: 0 })
    if (isShort || !profile().tellsSpecialOver(goods)) return
    const duration = profile().specialOverDuration
    delay(200, () => showToast(specialOver, { duration }))
  }

  /** Checks the shop and the goods, and returns the shop's cart or a new empty one. */
  function init_shop(goods: Goods): Cart {
    const record = shop()
    need(record && Number(record.id) >= 1, '初始化购物车失败，商铺信息有误')
    need(Number(goods.id) >= 1, '初始化购物车失败，商品信息有误')
    dropSpecialPrice(goods)
    return carts.of(record.id) ?? { ...record, goodslist: {} }
  }

  const decide = (goods: GoodsRecord, cart: Cart, allowance: Allowance) =>
    handle_dump(goods, cart, allowance, profile().shopCap(cart))

  /**
   * Opens the checkout or the group meal's quantity sheet if the change calls for it. Returns false
   * for ordinary goods.
   */
  function leadOn(shopId: Code, changed: GoodsRecord, isAdded = false) {
    if (!profile().collectsPieces(changed)) return profile().handOver(shopId, changed, isAdded)
    isCollecting.value = Boolean(groupMeal.value && carts.of(shopId))
    return true
  }

  function saveAdded(cart: Cart, goods: GoodsRecord, decision: Decision) {
    carts.keep(settled(cart, goods, decision.dump, terms()))
    if (!leadOn(cart.id, goods, true)) profile().tellAdded(decision, goods, cart)
  }

  function inStock(way: Way, goods: PickedGoods, cart?: Cart) {
    const count = profile().quantity[way](goods, cart)
    need(count, '库存不足')
    return count
  }

  async function put(goods: Goods, choice: Choice, way: Way) {
    const begun = init_shop(goods)
    inStock(way, goods, begun)
    const allowance = await profile().askAllowance(goods)
    // Earlier taps may have changed the cart meanwhile.
    let cart: Cart = carts.of(begun.id) ?? { ...begun, goodslist: {} }
    const count = inStock(way, goods, cart)
    if (goods.againOrder) goods.againOrder = 0

    const isJudgedAtOnce = profile().judgedAtOnce.includes(way) && allowance.isCountedByServer
    let decision = decide(goods, cart, allowance)
    for (let left = count; left > 0; left--) {
      cart = addPiece(cart, goods, choice, decision.dump, terms())
      if (left > 1 && !isJudgedAtOnce) decision = decide(goods, cart, allowance)
    }
    if (profile().collectsPieces(goods)) groupMeal.value = goods
    saveAdded(cart, goods, decision)
  }

  function take(shopId: Code, { uuid }: CartLine) {
    const cart = carts.of(shopId)
    const line = cart?.goodslist[uuid]
    if (!cart || !line) return
    carts.keep(settled(removePiece(cart, line), line, 0, terms()))
    leadOn(shopId, line)
  }

  /** The menu counts the goods of all pockets, so its minus button has to reach them all. */
  function inAnotherPocket(cart: Cart, goods: Goods) {
    if (!profile().hasPockets) return
    showToast('该商品未在当前口袋里')
    return pocketsOf(linesOf(cart))
      .flat()
      .find(({ id }) => same(id, goods.id))
  }

  return {
    init_shop,
    decide,
    leadOn,
    groupMeal,
    isCollecting,

    /** Adds goods without choices. */
    add: (goods: Goods) => put(goods, inChosenPocket(nothingChosen), 'plain'),

    /** Adds goods as they were chosen in the picker. */
    add_uuid: (goods: PickedGoods, choice: Choice) => put(goods, inChosenPocket(choice), 'picked'),

    /**
     * Adds a piece from a cart line. Past the special price's limit, the piece goes on a line at
     * the ordinary price.
     */
    async inside_add(line: CartLine) {
      const id = shop_id()
      inStock('line', line, carts.of(id))
      const allowance = await profile().askAllowance(line)
      const cart = carts.of(id)
      if (!cart) return
      inStock('line', line, cart)
      const decision = decide(line, cart, allowance)
      const there = cart.goodslist[line.uuid]
      const isRefused = there?.dump && !decision.dump
      saveAdded(
        there && !isRefused
          ? onePieceMore(cart, there)
          : addPiece(cart, line, line, decision.dump, terms()),
        line,
        decision,
      )
    },

    /** Removes a piece of goods without options, from the line at the ordinary price first. */
    move(goods: Goods) {
      const cart = init_shop(goods)
      const { id, goodslist } = cart
      const chosen = { id: goods.id, ...inChosenPocket(nothingChosen) }
      const lineAt = (dump: 0 | 1) => goodslist[profile().lineKey(goodslist, chosen, dump)]
      const line = lineAt(0) ?? lineAt(1) ?? inAnotherPocket(cart, goods)
      if (line) take(id, line)
    },

    /** Removes a piece from a cart line. */
    move_uuid: (line: CartLine) => take(shop_id(), line),
  }
}
