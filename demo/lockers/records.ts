import type { Order } from '../orders/records'

/** The shops that put pick-up orders into a locker. */
const lockerShops = [1013]

export const isInLocker = ({ priced, sent }: Order) =>
  lockerShops.includes(priced.shop.id) && sent.kind === '1' && sent.fetch_type !== '0'
