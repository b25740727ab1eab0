import { busy } from '@/platform/dialog/dialog'
import { is } from '@/platform/shape'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import type { ReplyOf } from './replies'
import { post, type PostOptions } from './service'
import { created, maybe, quiet, rows } from './shapes'
import type { Fields } from './signJiami'

declare module './replies' {
  interface Replies {
    '/zone/change': { mini_jump?: MiniJump } | null
    '/wechat_publisher/setting': { ad_ids?: Record<string, unknown> } | null
    '/turntable/config': { status?: Code; show_page?: string[] } | null
  }
}

/** An order, with its shops always as a list. */
export async function getWithShops(fields: Fields, options?: PostOptions) {
  const shape = quiet(is.record({ status: is.code, shops: rows }))
  const reply = await post('/customer2/getOrderDetail', fields, { ...options, shape })
  if (reply.status !== 1) return undefined
  const { order_shop, shop_info, ...order } = reply.data
  if (!order.shops?.length) {
    reply.data = { ...order, shops: [{ ...order_shop!, shop_info: shop_info! }] }
  }
  return reply
}

export const orderComplex = (fields: Fields) =>
  busy('创建中...', () => post('/order/complex', fields, { shape: created }))

/** The price of an order; nothing is asked for an order without goods. */
export async function calculatePrice(fields: Fields) {
  const goods = fields.goods && JSON.parse(String(fields.goods))
  if (goods && !Object.keys(goods).length) return undefined
  return post('/order/calculate_price', fields, { shape: is.record({ sum_order_fee: is.code }) })
}

export interface MiniJump {
  notice_content?: string
  force_jump?: Code
  target_app_id?: string
  path?: string
  extra_data?: Record<string, unknown>
}

/** Tells the server where the customer is now. */
export async function apiZoneChange(zoneId?: Code) {
  const zone_id = Number(zoneId) ? zoneId : getData('zone_id')
  if (!zone_id) return undefined
  return post('/zone/change', { zone_id, xcx_appid: getData('appId') }, { shape: maybe() })
}

/** The operator's extra fields of an address. */
export async function getAddition(fields?: Fields, options?: PostOptions) {
  const reply = await post('/address/addition', fields, { ...options, shape: maybe() })
  if (reply.status !== 1) return undefined
  const data = { ...reply.data }
  useStore().setAddressCustomizeAddition(data)
  return { ...reply, data }
}

export async function wechatPublisherSetting(fields?: Fields) {
  const reply = await post('/wechat_publisher/setting', fields, { shape: quiet(maybe()) })
  if (reply.status === 1) useStore().setWechatPublisher(reply.data?.ad_ids ?? {})
}

export function turntableConfig(): Promise<ReplyOf<'/turntable/config'>>
/** Whether a page shows its way to the lucky draw. */
export function turntableConfig(pageKey: string): Promise<boolean>
export async function turntableConfig(pageKey = '') {
  const reply = await post('/turntable/config', {}, { shape: quiet(maybe()) })
  if (!pageKey) return reply
  const { status, show_page } = reply.data ?? {}
  return Number(status) !== 0 && Boolean(show_page?.includes(pageKey))
}

/** Shops of the zone, from where the customer is. */
export function searchShops(fields: Fields = {}) {
  const position = getData('userLocation')
  const location = position.includes(',') ? position : (getData('zoneInfo').coordinate ?? '')
  const question = { location, limit: 10, ...fields, name: fields.name ?? '' }
  return post('/home/searchShops2', question, { shape: rows })
}

/** Every reply carries the server's time; this one is asked for nothing else. */
export const getGuestCommonGettime = (fields?: Fields) =>
  post('/common/gettime', fields, { apiHeader: '/guest', repeats: true })

export const thirdRechargeCreate = (fields: Fields) =>
  post('/recharge/create', fields, { apiHeader: '/index' })

/** Messages by subscription belong to the messenger's mini-program: here nothing is offered. */
export const getMiniTemplates = async (_?: Fields) => false as const
export const requestSubscribeMessage = async (_: unknown) => false as const
