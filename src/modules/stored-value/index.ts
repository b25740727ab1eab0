import { rechargeBalance, rechargeList } from '@/api/api-list'
import { unasked } from '@/api/service'
import { accepted } from '@/common/action'
import { asReply, dataOf, unlessEnded } from '@/common/loading'
import { cents, yuan } from '@/common/values'
import type { Code, ShareTexts } from '@/store/types'
import type { Coupon } from '../coupons'
import { begunSince, usePaymentNews, type AwaitedPayment } from '../payment'

/** What the customer pays, and what comes into the wallet for it. Amounts are in yuan. */
export interface RechargePackage {
  id: Code
  recharge_amount: Code
  get_amount?: Code | null
  /** The bonus on top. */
  give_amount?: Code | null
  give_coupons?: (Coupon & { count?: Code })[] | null
}

interface RechargeConfig extends ShareTexts {
  recharge_config?: RechargePackage[] | null
  protocol_recharge?: string | null
  protocol_active?: string | null
}

interface RechargeRecord {
  /** What a top-up has credited. */
  actual_amount: Code
  created_at: string
}

interface BalanceChange {
  describe: string
  remarks?: string | null
  /** Below 0 for what was spent. */
  amount: Code
  created_at: string
}

declare module '@/api/replies' {
  interface Replies {
    '/market_member_store_value/getConfig': RechargeConfig | null
    '/market_member_store_value/balance': { amount?: Code } | null
    '/market_member_store_value/recharge': { id: Code; amount: Code }
    '/market_member_store_value/rechargeList': RechargeRecord[] | null
    '/market_member_store_value/changeList': BalanceChange[] | null
  }
}

/** All that a package adds to the wallet. */
export const credited = ({ get_amount, give_amount }: RechargePackage) =>
  yuan(cents(get_amount) + cents(give_amount))

/** What a package gives on top, such as "送10元，送优惠券". */
export const giftOf = ({ give_amount, give_coupons }: RechargePackage, unit = '') =>
  [Number(give_amount) > 0 && `送${give_amount}${unit}`, give_coupons?.length && '送优惠券']
    .filter(Boolean)
    .join('，')

interface Payer {
  /** In yuan. */
  readonly rechargeBalance: number
  readonly chosen: { readonly storedValue?: boolean }
}

/** Orders use stored value unless the customer doesn't want that. */
export const checkedRecharge = ({ chosen, rechargeBalance }: Payer) =>
  rechargeBalance > 0 && chosen.storedValue !== false

/**
 * The latest top-ups, each as a text to compare. Unlike the balance, they change with nothing else. Undefined if
 * they don't come: nobody has asked for them.
 */
export async function latestTopUps() {
  const reply = await unasked(() => rechargeList({ page: 1, limit: 20 })).catch(unlessEnded)
  const rows = dataOf(reply)
  return rows === null
    ? []
    : rows?.map(({ created_at, actual_amount }) => `${created_at} ${actual_amount}`)
}

/** The balance, which doesn't wait for the top-ups of which it tells. */
export async function readBalance() {
  const topUps = latestTopUps()
  return asReply({ amount: accepted(await rechargeBalance())?.amount, topUps })
}

/** What a payment adds to, as its `before`. If that isn't known, no top-up is taken for its outcome. */
export const lastOf = (topUps?: string[]) => (topUps ? (topUps[0] ?? '') : 'unknown')

/** Whether a payment is among the latest top-ups. */
export const isToppedUp = (topUps: string[] = [], payment: AwaitedPayment) =>
  [...topUps, ''].indexOf(payment.before!) > begunSince(payment).length

/** Runs once a top-up in the messenger has changed the balance. */
export const useTopUpNews = (reload: () => unknown) =>
  usePaymentNews(
    'market-member_recharge',
    async payment => isToppedUp(await latestTopUps(), payment),
    reload,
  )
