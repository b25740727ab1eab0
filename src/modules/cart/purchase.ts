import { ref, shallowRef } from 'vue'
import { need } from '@/common/action'
import { useDelay } from '@/common/screen'
import { code, isOne } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import type { Goods, GoodsRecord, Shop } from '../goods'
import { collectsPieces, dumpTips, handOver } from './hand-over'
import { createUuid } from './key'
import type { CartProfile } from './profile'
import { hasStockFor, pickedQuantity, plainQuantity } from './quantity'
import type { Cart, CartLine, Choice, PickedGoods } from './records'
import { askAllowance, handle_dump, shopCap, type Decision } from './special'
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

/** What the server has counted holds for all pieces of a plain addition together. */
const plain = { quantity: plainQuantity, isJudgedAtOnce: true }
const picked = { quantity: pickedQuantity, isJudgedAtOnce: false }

const nothingChosen: Choice = { specs: [], tastes: {} }

/** Why a piece costs the ordinary price; empty where that needs no word. */
export function refusal({ refusedBy, limit }: Decision, cart: Cart, { unit = '' }: GoodsRecord) {
  const most = limit + unit
  if (refusedBy === 'goods') return `当前商品限购${most}，超过${most}恢复原价`
  return refusedBy ? `特价商品限购${shopCap(cart)}份，超出部分按原价购买` : ''
}

/**
 * Puts goods into the cart of a screen's shop and takes them out. A step keeps the shop and the goods that
 * it was begun with, however long the server takes.
 */
export function usePurchase({ storage }: CartProfile, { shop_id, shop, tableId }: CartHost) {
  const carts = cartsOf(storage)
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
    if (!isShort) delay(200, () => showToast('折扣商品库存不足，按原价购买', { duration: 3000 }))
  }

  /** Begins a step with goods: gives the shop's cart, be it an empty one. */
  function init_shop(goods: Goods): Cart {
    const record = shop()
    need(record && Number(record.id) >= 1, '初始化购物车失败，商铺信息有误')
    need(Number(goods.id) >= 1, '初始化购物车失败，商品信息有误')
    dropSpecialPrice(goods)
    return carts.of(record.id) ?? { ...record, goodslist: {} }
  }

  /** Says whether the customer is led on: to the checkout, or to the pieces of a group. */
  function save(cart: Cart, changed: GoodsRecord, dump: 0 | 1 = 0, isAdded = false) {
    carts.keep(settled(cart, changed, dump, tableId))
    if (!collectsPieces(changed)) return handOver(cart.id, changed, isAdded)
    isCollecting.value = Boolean(groupMeal.value)
    return true
  }

  function saveAdded(cart: Cart, goods: GoodsRecord, decision: Decision) {
    if (save(cart, goods, decision.dump, true)) return
    const text = refusal(decision, cart, goods)
    if (text) showToast(text)
    else dumpTips('已加入购物车')
  }

  async function put(goods: Goods, begun: Cart, choice: Choice, way: typeof plain) {
    const allowance = await askAllowance(goods)
    const before = carts.of(begun.id) ?? { ...begun, goodslist: {} }
    const count = way.quantity(goods, before)
    need(count, '库存不足')
    if (goods.againOrder) goods.againOrder = 0

    const isJudgedAtOnce = way.isJudgedAtOnce && allowance.isCountedByServer
    let cart: Cart = before
    let decision = handle_dump(goods, before, allowance)
    for (let left = count; left > 0; left--) {
      cart = addPiece(cart, goods, choice, decision.dump, tableId)
      if (left > 1 && !isJudgedAtOnce) decision = handle_dump(goods, cart, allowance)
    }
    if (collectsPieces(goods)) groupMeal.value = goods
    saveAdded(cart, goods, decision)
  }

  function take(shopId: Code, { uuid }: CartLine) {
    const cart = carts.of(shopId)
    const line = cart?.goodslist[uuid]
    if (cart && line) save(removePiece(cart, line), line)
  }

  return {
    init_shop,
    groupMeal,
    isCollecting,

    /** Adds goods without choices. */
    add: async (goods: Goods) => put(goods, init_shop(goods), nothingChosen, plain),

    /** Adds goods as they were chosen in the picker. */
    add_uuid: async (goods: PickedGoods, choice: Choice) =>
      put(goods, init_shop(goods), choice, picked),

    /** One more of a line. What is refused at its special price goes to a line at the ordinary one. */
    async inside_add(line: CartLine) {
      const id = shop_id()
      need(hasStockFor(line, carts.of(id)), '库存不足')
      const allowance = await askAllowance(line)
      const cart = carts.of(id)
      if (!cart) return
      const decision = handle_dump(line, cart, allowance)
      const there = cart.goodslist[line.uuid]
      const isRefused = there?.dump && !decision.dump
      saveAdded(
        there && !isRefused
          ? onePieceMore(cart, there)
          : addPiece(cart, line, line, decision.dump, tableId),
        line,
        decision,
      )
    },

    /** One less of goods without choices. */
    move(goods: Goods) {
      const { id, goodslist } = init_shop(goods)
      const chosen = { id: goods.id, ...nothingChosen }
      const line =
        goodslist[createUuid(goodslist, chosen)] ?? goodslist[createUuid(goodslist, chosen, 1)]
      if (line) take(id, line)
    },

    /** One less of a line. */
    move_uuid: (line: CartLine) => take(shop_id(), line),
  }
}
