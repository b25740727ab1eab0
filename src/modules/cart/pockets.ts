import { computed, ref, watch, type Ref } from 'vue'
import { cents, isOne } from '@/common/values'
import type { Shop } from '../goods'
import { createUuid } from './key'
import { withCount } from './price'
import type { Cart, CartLine } from './records'
import { linePacking, linesOf, shopPacking } from './totals'

/** A bag that the shop packs on its own. It exists only as long as it holds lines. */
export interface CartPocket {
  /** Emptied pockets leave gaps, so the customer sees positions and never this number. */
  pocketIndex: number
  /** Whether it receives the goods that are added next. */
  checked: boolean
  list: CartLine[]
  /** In yuan. */
  packfee: number
}

const pocketOf = ({ pocketIndex }: CartLine) => Number(pocketIndex) || 0

/** Groups the lines by pocket, in pocket order. */
export function pocketsOf(lines: CartLine[]) {
  const pockets = [...new Set(lines.map(pocketOf))].sort((one, other) => one - other)
  return pockets.map(pocket => lines.filter(line => pocketOf(line) === pocket))
}

/** The shop charges its packing fee for every pocket, not once for the order. */
export const isPocketIncrease = (shop: Shop) =>
  isOne(shop.open_car_pocket) && isOne(shop.open_car_pocket_addition_raise)

export const pocketPacking = (cart: Cart) =>
  shopPacking(cart) * (isPocketIncrease(cart) ? pocketsOf(linesOf(cart)).length : 1)

/** The fee of one pocket, in cents. */
const calcPocketPackfee = (cart: Cart, lines: CartLine[]) =>
  isPocketIncrease(cart) && cart.is_packfee
    ? cents(cart.packfee)
    : lines.reduce((sum, line) => sum + linePacking(line), 0)

/**
 * Fits a cart to a shop that has begun or ceased to use pockets since it was filled: loose lines go
 * into the first pocket, or all pockets are poured together. A cart that fits gives undefined.
 */
export function repacked(cart: Cart, shop: Shop, hasPockets: boolean): Cart | undefined {
  const lines = linesOf(cart)
  const placeOf = (line: CartLine) => (hasPockets ? pocketOf(line) : undefined)
  if (lines.every(line => line.pocketIndex === placeOf(line))) return
  const goodslist: Cart['goodslist'] = {}
  for (const old of lines) {
    const line = { ...old, pocketIndex: placeOf(old) }
    const uuid = createUuid(goodslist, line, line.dump)
    goodslist[uuid] = withCount({ ...line, uuid }, line.count + (goodslist[uuid]?.count ?? 0))
  }
  const { open_car_pocket, open_car_pocket_addition_raise } = shop
  return { ...cart, open_car_pocket, open_car_pocket_addition_raise, goodslist }
}

/** The pockets of a screen's cart, and the one that is being filled. */
export function usePockets(cart: Ref<Cart | undefined>) {
  const pocketIndex = ref(0)
  const filled = computed(() => pocketsOf(linesOf(cart.value)))

  // A pocket that is empty after a change gives way to the first one.
  watch(
    filled,
    now => {
      const numbers = now.map(([line]) => pocketOf(line))
      if (!numbers.includes(pocketIndex.value)) pocketIndex.value = numbers[0] ?? 0
    },
    { immediate: true, flush: 'sync' },
  )

  /** Ends with an empty pocket, which the customer chooses to begin another. */
  const pocketGoodList = computed<CartPocket[]>(() => {
    const pockets = filled.value.map(list => ({
      pocketIndex: pocketOf(list[0]),
      list,
      packfee: calcPocketPackfee(cart.value!, list) / 100,
    }))
    const last = pockets.at(-1)
    if (last) pockets.push({ pocketIndex: last.pocketIndex + 1, list: [], packfee: 0 })
    return pockets.map(pocket => ({ ...pocket, checked: pocket.pocketIndex === pocketIndex.value }))
  })

  return {
    pocketIndex,
    pocketGoodList,
    changePocket: (pocket: CartPocket) => (pocketIndex.value = pocket.pocketIndex),
  }
}
