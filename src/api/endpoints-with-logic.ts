import { busy } from '@/platform/dialog/dialog'
import { is } from '@/platform/shape'
import { getData, removeData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code, ShareTexts } from '@/store/types'
import type { ApiReply, ReplyOf } from './replies'
import { ask, post, unasked, type PostOptions } from './service'
import { maybe, quiet, record, rows } from './reading'
import { isTimeout } from './reports'
import { amount, created, order } from './shapes'
import type { Fields } from './signJiami'

declare module '@/platform/storage' {
  interface Stored {
    /** The zone that the server was told last, by whichever tab. */
    toldZone: Code
    /** The zone that it was told for an order, and may take for the customer's own since. */
    orderZone: Code
  }
}

declare module './replies' {
  interface Replies {
    '/zone/change': { mini_jump?: MiniJump | null } | null
    '/wechat_publisher/setting': { ad_ids?: Record<string, unknown> | null } | null
    '/turntable/config': TurntableConfig | null
  }
}

/** Servers may put an empty list or record where nothing is. */
const filled = <T extends object>(own: T | null | undefined, beside: T | null | undefined) =>
  Object.keys(own ?? {}).length ? own : beside

/** Gives every order a list of shops that hold their goods, even if the server sends a single shop. */
function normaliseOrder(reply: ReplyOf<'/customer2/getOrderDetail'>) {
  if (reply.status !== 1) return reply
  const { order_shop, shop_info, goods, pocket, ...order } = reply.data
  if (!order.shops?.length) {
    const own = {
      goods: filled(order_shop?.goods, goods),
      pocket: filled(order_shop?.pocket, pocket),
    }
    reply.data = { ...order, shops: [{ ...order_shop!, ...own, shop_info: shop_info! }] }
  }
  return reply
}

export const getWithShops = async (fields: Fields, options?: PostOptions) =>
  normaliseOrder(
    await ask('/customer2/getOrderDetail', fields, { ...options, shape: quiet(order) }),
  )

/** Loads an archived order in the shape of a live one. */
export const getHistoryOrderDetails = async (fields: Fields, options?: PostOptions) =>
  normaliseOrder(
    await ask('/customer2/getHistoryOrderDetails', fields, { ...options, shape: order }),
  )

export const orderComplex = (fields: Fields) =>
  busy('创建中...', () => post('/order/complex', fields, { shape: created }))

/** Asks for an order's price. No request is sent for an order without goods. */
export async function calculatePrice(fields: Fields) {
  const goods = fields.goods && JSON.parse(String(fields.goods))
  if (goods && !Object.keys(goods).length) return undefined
  return ask('/order/calculate_price', fields, { shape: record({ sum_order_fee: amount }) })
}

export interface MiniJump {
  notice_content?: string
  force_jump?: Code
  target_app_id?: string
  path?: string
  extra_data?: Record<string, unknown> | null
}

/** The zone that is meant, or else the customer's own. */
const zoneOr = (zoneId?: Code) => (Number(zoneId) ? zoneId : getData('zone_id'))

const isTold = (zoneId?: Code) => Number(getData('toldZone')) === Number(zoneOr(zoneId))

/** Ends once the server has answered all that is on its way. */
let telling: Promise<unknown> | undefined

const hasArrived = (told: PromiseSettledResult<ApiReply>) =>
  told.status === 'fulfilled'
    ? told.value.status === 1
    : // What got no answer for so long has probably arrived.
      isTimeout(Object(told.reason.reason))

/**
 * Tells the server which zone the customer is in now, whatever it was told before. The customer has nothing to
 * do with it, and hears of no failure.
 */
export function apiZoneChange(zoneId?: Code): Promise<ReplyOf<'/zone/change'> | undefined> {
  const zone_id = zoneOr(zoneId)
  if (!zone_id) return Promise.resolve(undefined)
  const isOwn = Number(zone_id) === Number(getData('zone_id'))
  if (!isOwn) saveData('orderZone', zone_id)
  else if (Number(getData('orderZone')) === Number(zone_id)) removeData('orderZone')
  if (!isTold(zone_id)) removeData('toldZone')
  const fields = { zone_id, xcx_appid: getData('appId') }
  const told = unasked(() => ask('/zone/change', fields, { shape: maybe() }))
  const before = telling
  const own = Promise.allSettled([told, before]).then(([outcome]) => {
    if (telling !== own) return
    telling = undefined
    // The server goes by what arrives last, which may have been the one before.
    if (before) return apiZoneChange(zone_id)
    if (hasArrived(outcome)) saveData('toldZone', zone_id)
  })
  telling = own
  return told.catch(({ reason }) =>
    // An error of the server's is an answer, too, and a refusal.
    Object(reason).statusCode ? { status: 0, msg: '', data: null } : undefined,
  )
}

/** The zone that the server has refused for the open order. */
let refused: number | undefined

/**
 * Has the server go by a zone, unless it does. Gives whether it does so only now. Orders are priced by it,
 * but can do without.
 */
export async function assureZone(zoneId?: Code) {
  if (!Number(zoneId)) refused = undefined
  while (telling && !isTold(zoneId)) await telling
  if (isTold(zoneId) || Number(zoneId) === refused) return false
  const reply = await apiZoneChange(zoneId)
  if (reply && reply.status !== 1) refused = Number(zoneId)
  return reply?.status === 1
}

/** Loads the extra address fields that the operator has defined into the store. */
export async function getAddition(fields?: Fields, options?: PostOptions) {
  const reply = await ask('/address/addition', fields, { ...options, shape: maybe() })
  if (reply.status !== 1) return undefined
  const data = { ...reply.data }
  useStore().setAddressCustomizeAddition(data)
  return { ...reply, data }
}

export async function wechatPublisherSetting(fields?: Fields) {
  const reply = await ask('/wechat_publisher/setting', fields, { shape: quiet(maybe()) })
  if (reply.status === 1) useStore().setWechatPublisher(reply.data?.ad_ids ?? {})
}

/** The operator's lucky draw. */
export interface TurntableConfig extends ShareTexts {
  /** 0 while it is closed. */
  status?: Code
  /** The pages that show an entry to it. */
  show_page?: string[] | null
  background_image?: string
  /** "BALANCE" if a draw costs points once the free ones are used up. */
  qualifies_type?: string
  /** What it then costs, in whole points. */
  expend_balance?: Code
  /** Where prizes are picked up. */
  receive_address?: string
  /** Longitude and latitude, joined by a comma. */
  receive_position?: string
  receive_link?: Code
}

export const turntableConfig = () =>
  ask('/turntable/config', {}, { repeats: true, shape: quiet(maybe()) })

/** Searches the zone's shops from the customer's position, or else from the zone's centre. */
export function searchShops(fields: Fields = {}) {
  const position = getData('userLocation')
  const { zone_id, coordinate } = getData('zoneInfo')
  // A shared link may search its zone before that zone's record has replaced the last one's.
  const centre = Number(zone_id) === Number(getData('zone_id')) && coordinate
  const location = position.includes(',') ? position : centre || ''
  const question = { location, limit: 10, ...fields, name: fields.name ?? '' }
  return ask('/home/searchShops2', question, { shape: rows })
}

/** Syncs the clock, as every reply carries the server's time in a header, and tells whether the server answers. */
export const getGuestCommonGettime = (fields?: Fields) =>
  unasked(() => post('/common/gettime', fields, { apiHeader: '/guest' }))

export const thirdRechargeCreate = (fields: Fields) =>
  post('/recharge/create', fields, {
    apiHeader: '/index',
    shape: record({ out_trade_no: is.code, money: amount }),
  })

/** Subscription messages exist only in the messenger's mini-program, so the app offers none. */
export const getMiniTemplates = async (_?: Fields) => false as const
/** In the mini-program the answer is "accept" for each template that the customer agrees to. */
export const requestSubscribeMessage = async (_: unknown): Promise<false | Fields> => false
