/*
 * Builds checkouts for the tests from a state that is complete enough to be ordered. checkoutWith
 * lays a shop, an address and a cart of one line over newCheckout; `query` and `shop` are merged
 * field by field, while any other change replaces the whole property.
 */
import type { CartLine, CartShopEntry } from '../cart'
import type { Storefront } from '../storefront'
import type { CheckoutQuery } from './entry'
import { newCheckout, type Draft } from './state'

/**
 * `more` is spread last, so a test can override the defaults as well as add a deal or a pocket.
 */
export const line = (id: number, more: object = {}) =>
  ({ id, count: 1, specs: [], tastes: {}, dump: 0, ...more }) as unknown as CartLine

/**
 * The lines are keyed by their index, so two lines give the keys 0 and 1 in the order of the
 * arguments.
 */
export const cartOf = (...lines: CartLine[]) =>
  ({ id: 3, goodslist: Object.fromEntries(lines.entries()) }) as unknown as CartShopEntry

export interface Changes extends Partial<Draft> {
  /**
   * Goes into newCheckout, not into the draft itself; a `shop_id` here replaces the default '3'.
   */
  query?: CheckoutQuery
  shop?: Partial<Storefront>
}

/** A bowl of noodles that a runner is to bring. */
export const checkoutWith = ({ query, shop, ...changes }: Changes = {}): Draft => ({
  ...newCheckout({ shop_id: '3', ...query }),
  shopInfo: { id: 3, name: '面馆', site_send: 1, self_send: 0, ...shop },
  cart: cartOf(line(7)),
  addressInfo: {
    name: '林',
    phone: '13800000000',
    area: '长桥路',
    content: '3楼',
    position: '1,2',
  },
  ...changes,
})
