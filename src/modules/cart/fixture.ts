/*
 * Sets up carts for tests. `open` runs `useCart` inside a mounted component, `add` puts goods into
 * the cart that it returns, and `lines` turns the entry into short strings to compare.
 */
import { mount } from '@vue/test-utils'
import { screenKey } from '@/platform/stack/hooks'
import { top } from '@/platform/stack/stack'
import type { Goods, Shop } from '../goods'
import { useCart, type CartScreen, type ShoppingCart } from './cart'
import { takeaway } from './takeaway'

export const noodles: Goods = { id: 7, cate_id: 1, title: '面', price: '10.00', unit: '碗' }
export const special = { ...noodles, is_dump: 1, dump_money: '8.00' }
export const shop: Shop = { id: 3, name: '面馆', status: 0 }

/** Mounts a screen for the shop and returns its cart. */
export const open = (record: Shop = shop, screen: Partial<CartScreen> = {}, profile = takeaway) => {
  let cart!: ShoppingCart
  // `mount` runs `setup` at once, so `cart` is assigned by the time `open` returns it.
  mount(
    {
      setup() {
        cart = useCart(profile, { shop_id: () => record.id, shop: () => record, ...screen })
        return () => null
      },
    },
    { global: { provide: { [screenKey as symbol]: { screen: top.value ?? {} } } } },
  )
  return cart
}

export const lines = (cart: ShoppingCart) =>
  Object.entries(cart.entry.value?.goodslist ?? {}).map(
    ([key, { count, cuPrice }]) => `${key}: ${count} × ${cuPrice}`,
  )

export async function add(cart: ShoppingCart, goods: Goods, times = 1) {
  // Each addition is awaited before the next begins, and a rejected one is swallowed, so that a
  // test can go past a limit and then look at the lines.
  for (let time = 0; time < times; time++) await cart.add(goods).catch(() => {})
}
