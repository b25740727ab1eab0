import { ref, shallowRef } from 'vue'
import { need } from '@/common/action'
import { useDelay } from '@/common/screen'
import { code, isOne } from '@/common/values'
import type { Code } from '@/store/types'
import type { Goods, GoodsRecord, Shop } from '../goods'
import type { CartProfile } from './profile'
import type { Cart, CartLine, Choice, PickedGoods } from './records'
import { handle_dump, type Allowance, type Decision } from './special'
import { cartsOf } from './store'
import { addPiece, onePieceMore, removePiece, settled } from './units'

/** The screen that a cart belongs to. */
export interface CartHost {
  shop_id: () => Code
  /** The shop's record, once it has been loaded. */
  shop: () => Shop | undefined
  /** The table that the customer sits at. */
  tableId?: Code
}

type Way = keyof CartProfile['quantity']

const nothingChosen: Choice = { specs: [], tastes: {} }

/**
 * Puts goods into the cart of a screen's shop and takes them out. A step keeps the shop and the goods that
 * it was begun with, however long the server takes.
 */
export function usePurchase(profile: CartProfile, { shop_id, shop, tableId }: CartHost) {
  const carts = cartsOf(profile.storage)
  const terms = { ...profile, tableId }
  const delay = useDelay()

  /** The group meal of which the customer collects pieces. */
  const groupMeal = shallowRef<Goods>()
  const isCollecting = ref(false)

  /** Takes a special price that can't be had at present off the goods, wherever they are shown. */
  function dropSpecialPrice(goods: Goods) {
    const isShort = code(goods.dump_stocks) < code(goods.dump_starts)
    const isGone = code(goods.dump_stocks) === 0 || isOne(goods.dump_disabled)
    if (!isOne(goods.is_dump) || !(isShort || isGone)) return
    Object.assign(goods, { is_dump: 0, dump_starts: 0 })
    if (!isShort) delay(200, () => profile.tellSpecialOver(goods))
  }

  /** Begins a step with goods: gives the shop's cart, be it an empty one. */
  function init_shop(goods: Goods): Cart {
    const record = shop()
    need(record && Number(record.id) >= 1, '初始化购物车失败，商铺信息有误')
    need(Number(goods.id) >= 1, '初始化购物车失败，商品信息有误')
    dropSpecialPrice(goods)
    return carts.of(record.id) ?? { ...record, goodslist: {} }
  }

  const decide = (goods: GoodsRecord, cart: Cart, allowance: Allowance) =>
    handle_dump(goods, cart, allowance, profile.shopCap(cart))

  /** After a change. Says whether the customer goes on: to the checkout, or to the pieces of a group. */
  function leadOn(shopId: Code, changed: GoodsRecord, isAdded = false) {
    if (!profile.collectsPieces(changed)) return profile.handOver(shopId, changed, isAdded)
    isCollecting.value = Boolean(groupMeal.value && carts.of(shopId))
    return true
  }

  function saveAdded(cart: Cart, goods: GoodsRecord, decision: Decision) {
    carts.keep(settled(cart, goods, decision.dump, terms))
    if (!leadOn(cart.id, goods, true)) profile.tellAdded(decision, goods)
  }

  function inStock(way: Way, goods: PickedGoods, cart?: Cart) {
    const count = profile.quantity[way](goods, cart)
    need(count, '库存不足')
    return count
  }

  async function put(goods: Goods, choice: Choice, way: Way) {
    const begun = init_shop(goods)
    inStock(way, goods, begun)
    const allowance = await profile.askAllowance(goods)
    // Earlier taps may have changed the cart meanwhile.
    let cart: Cart = carts.of(begun.id) ?? { ...begun, goodslist: {} }
    const count = inStock(way, goods, cart)
    if (goods.againOrder) goods.againOrder = 0

    // What the server has counted holds for all pieces of a plain addition together.
    const isJudgedAtOnce = way === 'plain' && allowance.isCountedByServer
    let decision = decide(goods, cart, allowance)
    for (let left = count; left > 0; left--) {
      cart = addPiece(cart, goods, choice, decision.dump, terms)
      if (left > 1 && !isJudgedAtOnce) decision = decide(goods, cart, allowance)
    }
    if (profile.collectsPieces(goods)) groupMeal.value = goods
    saveAdded(cart, goods, decision)
  }

  function take(shopId: Code, { uuid }: CartLine) {
    const cart = carts.of(shopId)
    const line = cart?.goodslist[uuid]
    if (!cart || !line) return
    carts.keep(settled(removePiece(cart, line), line, 0, terms))
    leadOn(shopId, line)
  }

  return {
    init_shop,
    decide,
    leadOn,
    groupMeal,
    isCollecting,

    /** Adds goods without choices. */
    add: (goods: Goods) => put(goods, nothingChosen, 'plain'),

    /** Adds goods as they were chosen in the picker. */
    add_uuid: (goods: PickedGoods, choice: Choice) => put(goods, choice, 'picked'),

    /** One more of a line. What is refused at its special price goes to a line at the ordinary one. */
    async inside_add(line: CartLine) {
      const id = shop_id()
      inStock('line', line, carts.of(id))
      const allowance = await profile.askAllowance(line)
      const cart = carts.of(id)
      if (!cart) return
      inStock('line', line, cart)
      const decision = decide(line, cart, allowance)
      const there = cart.goodslist[line.uuid]
      const isRefused = there?.dump && !decision.dump
      saveAdded(
        there && !isRefused
          ? onePieceMore(cart, there)
          : addPiece(cart, line, line, decision.dump, terms),
        line,
        decision,
      )
    },

    /** One less of goods without choices. */
    move(goods: Goods) {
      const { id, goodslist } = init_shop(goods)
      const chosen = { id: goods.id, ...nothingChosen }
      const lineAt = (dump: 0 | 1) => goodslist[profile.lineKey(goodslist, chosen, dump)]
      const line = lineAt(0) ?? lineAt(1)
      if (line) take(id, line)
    },

    /** One less of a line. */
    move_uuid: (line: CartLine) => take(shop_id(), line),
  }
}
