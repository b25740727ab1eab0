import { orderAll, orderComplex } from '@/api/api-list'
import type { ApiReply } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import type { Bill } from '@/common/pay'
import { code, same } from '@/common/values'
import { getData, removeData, saveData } from '@/platform/storage'
import type { Code } from '@/store/types'

/** An order on its way to the server. It stays noted until there is an answer, even if the app ends. */
interface Unanswered {
  shop_id: Code
  goods: string
  /** Unix seconds of the server's clock. */
  at: number
}

declare module '@/platform/storage' {
  interface Stored {
    unansweredOrder: Unanswered
    /** Seconds by which the server's clock is ahead of the phone's. */
    differenceTime: number
  }
}

export interface Placed extends Bill {
  ids: Code[]
  total_price: Code
}

interface Row {
  id: Code
  status: Code
  created_at: Code
  shops?: { shop_id: Code }[]
}

const CANCELLED = 99

/** The order that a lost answer was about, if the server has taken it. */
async function find({ shop_id, at }: Unanswered) {
  const { status, data } = await orderAll<Row[]>({ page: 1 })
  if (status !== 1) return undefined
  return data.find(
    order =>
      code(order.status) < CANCELLED &&
      Number(order.created_at) >= at &&
      order.shops?.some(shop => same(shop.shop_id, shop_id)),
  )?.id
}

/**
 * Places an order once. Where an answer was lost, the same order may be there already: then its id is
 * given in place of the server's reply.
 */
export async function placeOrder(
  shop_id: Code,
  request: Fields,
): Promise<{ there: Code } | ApiReply<Placed>> {
  const goods = String(request.goods ?? request.goods_pockets)
  const earlier = getData('unansweredOrder')
  if (earlier && same(earlier.shop_id, shop_id) && earlier.goods === goods) {
    const there = await find(earlier)
    if (there) return answered({ there })
  }

  const at = Math.floor(Date.now() / 1000) + Number(getData('differenceTime') || 0)
  const sent = { shop_id, goods, at }
  saveData('unansweredOrder', sent)
  try {
    return answered(await orderComplex<Placed>(request))
  } catch (error) {
    const there = await find(sent)
    if (there) return answered({ there })
    throw error
  }
}

function answered<T>(answer: T) {
  removeData('unansweredOrder')
  return answer
}
