import { getData, removeData } from '@/common/fun'
import { same } from '@/common/values'
import { stored } from '@/store/stored'
import type { Code } from '@/store/types'
import type { CartShopEntry } from './records'
import { linesOf } from './totals'
import { createUnderWay } from './under-way'

/** At most this many carts are kept; a new one pushes out the oldest. */
const most = 5

export type StorageKey = 'shoppingCart' | 'shoppingCartProxy' | 'dealCart'

/**
 * The carts of all shops under one storage key, oldest first, shared by all screens. The list is
 * shallow, so a cart must be replaced and never mutated.
 */
function createCarts(key: StorageKey) {
  const list = stored(key, [])

  const of = (shopId: Code) => list.value.find(({ id }) => same(id, shopId))

  const write = (carts: CartShopEntry[]) => (list.value = carts)

  const underWay = createUnderWay()

  function remove(shopId: Code) {
    underWay.callOff(shopId)
    if (of(shopId)) write(list.value.filter(({ id }) => !same(id, shopId)))
  }

  return {
    list,
    of,
    /** Saves a shop's cart, or removes it if it is empty. */
    keep(cart: CartShopEntry) {
      const others = list.value.filter(({ id }) => !same(id, cart.id))
      if (!linesOf(cart).length) return write(others)
      if (of(cart.id)) return write(list.value.map(old => (same(old.id, cart.id) ? cart : old)))
      write([...others, cart].slice(-most))
    },
    remove,
    /** Takes what other tabs have stored. A phone that wakes up may hear of that late. */
    renew: () => void write(getData(key) || []),
    clear() {
      underWay.callAllOff()
      removeData(key)
    },
    ...underWay,
  }
}

export type Carts = ReturnType<typeof createCarts>

const created: Partial<Record<StorageKey, Carts>> = {}

export const cartsOf = (key: StorageKey) => (created[key] ??= createCarts(key))

/** Empties a shop's takeaway cart, or all of them. */
export function emptyShoppingCart1(shopId?: Code) {
  const carts = cartsOf('shoppingCart')
  if (shopId === undefined) carts.clear()
  else carts.remove(shopId)
}
