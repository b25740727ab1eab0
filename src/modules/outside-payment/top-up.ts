import { decode } from '@/platform/stack/url'
import type { Code } from '@/store/types'
import { priceOf } from './order'

/** An amount that a shop sells, in yuan. */
interface PayMoneyPackage {
  money: Code
  name?: string
  /** What comes on top. */
  give?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/open/getPayMoney': PayMoneyPackage[] | null
    '/recharge/create': { out_trade_no: Code; money: Code }
    '/recharge/getOpenId': { openid?: string } | null
    '/offline_code/scan': Code
  }
}

/** An amount to choose from. The server takes `money` back as it gave it, in cents or in yuan. */
export interface TopUp extends PayMoneyPackage {
  /** Yuan. */
  price: string
}

const escaped = ['platform_name', 'moneys', 'body']

/** What a code says. Its texts may have been escaped once more than the address itself. */
export const readTopUp = <Q extends object>(query: Q) =>
  Object.fromEntries(
    Object.entries(query).map(([key, value]) => [
      key,
      escaped.includes(key) ? decode(value) : value,
    ]),
  ) as Q

/** The amounts that a code names, in cents. */
export const namedTopUps = (moneys: string): TopUp[] =>
  moneys.split(',').flatMap(money => {
    const price = priceOf(money)
    return price ? { money, price } : []
  })

export const soldTopUps = (packages: PayMoneyPackage[]): TopUp[] =>
  packages
    .filter(({ money }) => Number(money) > 0)
    .map(offer => ({ ...offer, price: String(offer.money) }))
