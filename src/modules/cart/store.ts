import { shallowRef } from 'vue'
import { getData, removeData, saveData } from '@/common/fun'
import { isMarketingGoods } from '@/common/fun/marketing-goods'
import { same } from '@/common/values'
import type { Code } from '@/store/types'
import type { Shop } from '../goods'
import type { CartShopEntry } from './records'
import { linesOf } from './totals'

/** The carts kept at once. One more takes the place of the one begun first. */
const most = 5

export type StorageKey = 'shoppingCart'

/**
 * The carts of all shops under one key of the storage, in the order in which they were begun. Every
 * screen works on the same ones. What is in the list is never changed, only replaced.
 */
function createCarts(key: StorageKey) {
  const list = shallowRef<CartShopEntry[]>(getData(key) || [])

  const of = (shopId: Code) => list.value.find(({ id }) => same(id, shopId))

  function write(carts: CartShopEntry[]) {
    list.value = carts
    saveData(key, carts)
  }

  return {
    list,
    of,
    /** Reads the storage anew: other parts of the app clear it. */
    load: () => (list.value = getData(key) || []),
    /** Keeps a shop's cart; one without lines goes. */
    keep(cart: CartShopEntry) {
      const others = list.value.filter(({ id }) => !same(id, cart.id))
      if (!linesOf(cart).length) return write(others)
      if (of(cart.id)) return write(list.value.map(old => (same(old.id, cart.id) ? cart : old)))
      write([...others, cart].slice(-most))
    },
    /** Takes a shop's cart away, as the checkout does. */
    remove: (shopId: Code) => of(shopId) && write(list.value.filter(({ id }) => !same(id, shopId))),
    clear() {
      list.value = []
      removeData(key)
    },
  }
}

const created: Partial<Record<StorageKey, ReturnType<typeof createCarts>>> = {}

export const cartsOf = (key: StorageKey) => (created[key] ??= createCarts(key))

/** Empties a shop's takeaway cart, or all of them. */
export function emptyShoppingCart1(shopId?: Code) {
  const carts = cartsOf('shoppingCart')
  carts.load()
  if (shopId === undefined) carts.clear()
  else carts.remove(shopId)
}

/** Goods of a deal don't wait in a cart: a shop that opens drops one that holds any. Says whether it did. */
export function myMixinDeleteMarketGoods({ id }: Pick<Shop, 'id'>) {
  const carts = cartsOf('shoppingCart')
  carts.load()
  const hasDeal = linesOf(carts.of(id)).some(isMarketingGoods)
  if (hasDeal) carts.remove(id)
  return hasDeal
}
