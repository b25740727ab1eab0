import { getRunTypesName, getWithShops, runGet } from '@/api/api-list'
import { dataOf, unlessEnded, useRecord } from '@/common/loading'
import type { PayReturn } from '@/modules/orders'
import type { Code } from '@/store/types'

/** The facts shown after paying for a takeaway order or an errand. */
export interface Receipt {
  id: Code
  status: Code
  /** In Unix seconds. */
  pay_time?: Code
  pay_type?: Code
  pay_return_coupon?: PayReturn | null
  money: Code
  label_title?: string
  title?: string
  long_id: Code
}

export async function takeawayReceipt(id: Code): Promise<Receipt | undefined> {
  const order = dataOf(await getWithShops({ _id: id, hasRoads: 1 }))
  if (!order) return undefined
  const [{ pay_money, shop_info }] = order.shops
  const title = shop_info?.name
  return { ...order, money: pay_money, label_title: '店铺名称', title, long_id: order.order_id }
}

/** Returns a loader for errand receipts. The names of the errand kinds may come after them. */
export function errandReceipts() {
  const kinds = useRecord(() => getRunTypesName())
  kinds.load().catch(unlessEnded)
  return async (id: Code): Promise<Receipt | undefined> => {
    const data = dataOf(await runGet({ order_id: id }))
    return (
      data && {
        ...data,
        money: data.actual,
        title: data.type_name,
        get label_title() {
          return kinds.value?.[data.kind]?.name
        },
      }
    )
  }
}

/**
 * The text about reward coupons, and whether any have been issued yet; undefined if there are none.
 */
export function couponReward(coupons?: PayReturn | null) {
  if (!coupons || ![coupons.agency, coupons.shop].some(part => Object.keys(part ?? {}).length)) {
    return undefined
  }
  const types = [coupons.agency_order_pay_return_type, coupons.shop_order_pay_return_type]
  return {
    text: types.includes('done') ? '获得优惠券奖励，完成后发放' : '恭喜获得优惠券奖励',
    isGiven: types.includes('pay'),
  }
}
