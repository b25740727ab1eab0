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
  }
}

export interface Placed extends Bill {
  ids: Code[]
  total_price: Code
}

declare module '@/api/replies' {
  interface Replies {
    /** Nothing of it is certain before `send` has found the ids. */
    '/order/complex': Placed
  }
}

/** The server's reply or, where that was lost, the id of the order that it was about. */
type Placing = { reply: ApiReply<Placed> } | { there: Code }

/** From this status on an order is over, delivered or cancelled. */
const OVER = 30
/** The server's time is known to a second or two. */
const CLOCK_SLACK = 2
/** Whoever orders the same after so many seconds wants it again. */
const REMEMBERED = 3600

/** The order, if the server has taken it. Ends the step where that can't be found out. */
async function find({ shop_id, at }: Unanswered) {
  const rows = accepted(await busy('查询订单中...', () => orderAll({ page: 1 })))
  return rows.find(
    order =>
      code(order.status) < OVER &&
      Number(order.created_at) >= at - CLOCK_SLACK &&
      order.shops?.some(shop => same(shop.shop_id, shop_id)),
  )?.id
}

/** Nothing where no reply came, or one that doesn't say what became of the order. */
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

/** Places an order once, whatever happens to the line or the app meanwhile. */
export async function placeOrder(shop_id: Code, request: Fields) {
  try {
    const placing = await place(shop_id, request)
    removeData('unansweredOrder')
    return placing
  } catch (error) {
    // Nobody else tells of a call that has timed out.
    if (!dialogOpen.value) showToast('网络不给力，请重新提交')
    throw error
  }
}
