import { orderAll, orderComplex } from '@/api/api-list'
import { serverTime } from '@/api/common-params'
import { StepEnded, type ApiReply } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import { accepted, busy } from '@/common/action'
import { getData, removeData, saveData } from '@/common/fun'
import type { Bill } from '@/modules/payment'
import { code, same } from '@/common/values'
import { dialogOpen, showToast } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'

/** An order that was sent but has no reply yet. It is stored, so that it survives a restart. */
interface Unanswered {
  shop_id: Code
  goods: string
  /** Unix seconds of the server's clock. */
  at: number
}

declare module '@/platform/storage' {
  interface Stored {
    unansweredOrder: Unanswered
  }
}

export interface Placed extends Bill {
  ids: Code[]
  total_price: Code
}

declare module '@/api/replies' {
  interface Replies {
    /** Any field may be missing until `send` has checked for the ids. */
    '/order/complex': Placed
  }
}

/** The server's reply or, if the reply was lost, the id of the order that was created anyway. */
type Placing = { reply: ApiReply<Placed> } | { there: Code }

/** From this status on an order is over, delivered or cancelled. */
const OVER = 30
/** Our estimate of the server's time may be off by this many seconds. */
const CLOCK_SLACK = 2
/** After this many seconds, the same goods count as a new order rather than a retry. */
const REMEMBERED = 3600

/** The id of the order, if the server did create it. Throws if the order list can't be loaded. */
async function find({ shop_id, at }: Unanswered) {
  const rows = accepted(await busy('查询订单中...', () => orderAll({ page: 1 })))
  return rows.find(
    order =>
      code(order.status) < OVER &&
      Number(order.created_at) >= at - CLOCK_SLACK &&
      order.shops?.some(shop => same(shop.shop_id, shop_id)),
  )?.id
}

/**
 * Returns undefined if no reply came, or if the reply doesn't say whether the order was created.
 */
async function send(request: Fields) {
  const reply = await orderComplex(request).catch(() => undefined)
  const isClear = reply?.status === 1 ? reply.data?.ids?.length : typeof reply?.status === 'number'
  return isClear ? reply : undefined
}

async function place(shop_id: Code, request: Fields): Promise<Placing> {
  const sent = { shop_id, goods: String(request.goods ?? request.goods_pockets), at: serverTime() }
  const earlier = getData('unansweredOrder')
  const isRepeated = earlier && same(earlier.shop_id, shop_id) && earlier.goods === sent.goods
  if (isRepeated && sent.at - earlier.at < REMEMBERED) {
    const there = await find(earlier)
    if (there) return { there }
  }

  saveData('unansweredOrder', sent)
  const reply = await send(request)
  if (reply) return { reply }
  const there = await find(sent)
  if (there) return { there }
  throw new StepEnded('not placed')
}

/** Places an order without duplicating it, even if the connection drops or the app restarts. */
export async function placeOrder(shop_id: Code, request: Fields) {
  try {
    const placing = await place(shop_id, request)
    removeData('unansweredOrder')
    return placing
  } catch (error) {
    // The request layer shows no message for a timeout.
    if (!dialogOpen.value) showToast('网络不给力，请重新提交')
    throw error
  }
}
