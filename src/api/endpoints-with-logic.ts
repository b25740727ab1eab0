import { busy } from '@/platform/dialog/dialog'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { post, type ApiReply, type PostOptions } from './service'
import type { Fields } from './signJiami'

interface OrderDetail {
  shops?: { shop_info?: unknown }[]
  order_shop?: object
  shop_info?: unknown
}

/** An order, with its shops always as a list. */
export async function getWithShops<T extends OrderDetail>(fields: Fields, options?: PostOptions) {
  const reply = await post<T>('/customer2/getOrderDetail', fields, options)
  if (reply.status !== 1 || !reply.data) return undefined
  const { order_shop, shop_info, ...order } = reply.data
  if (!order.shops?.length)
    reply.data = { ...order, shops: [{ ...order_shop, shop_info }] } as unknown as T
  return reply
}

export const orderComplex = <T>(fields: Fields) =>
  busy('创建中...', () => post<T>('/order/complex', fields))

/** The price of an order; nothing is asked for an order without goods. */
export async function calculatePrice<T>(fields: Fields): Promise<ApiReply<T> | undefined> {
  const goods = fields.goods && JSON.parse(String(fields.goods))
  if (goods && !Object.keys(goods).length) return undefined
  return post<T>('/order/calculate_price', fields)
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
  return post<{ mini_jump?: MiniJump }>('/zone/change', { zone_id, xcx_appid: getData('appId') })
}

/** The operator's extra fields of an address. */
export async function getAddition(fields?: Fields, options?: PostOptions) {
  const reply = await post<Record<string, unknown>>('/address/addition', fields, options)
  if (reply.status !== 1) return undefined
  useStore().setAddressCustomizeAddition(reply.data ?? {})
  return reply
}

export async function wechatPublisherSetting(fields?: Fields) {
  const reply = await post<{ ad_ids: Record<string, unknown> }>('/wechat_publisher/setting', fields)
  if (reply.status === 1) useStore().setWechatPublisher(reply.data?.ad_ids ?? {})
}

interface TurntableConfig {
  status?: Code
  show_page?: string[]
}

export function turntableConfig(): Promise<ApiReply<TurntableConfig>>
/** Whether a page shows its way to the lucky draw. */
export function turntableConfig(pageKey: string): Promise<boolean>
export async function turntableConfig(pageKey = '') {
  const reply = await post<TurntableConfig>('/turntable/config')
  if (!pageKey) return reply
  const { status, show_page } = reply.data ?? {}
  return Number(status) !== 0 && Boolean(show_page?.includes(pageKey))
}

/** Shops of the zone, from where the customer is. */
export function searchShops<T>(fields: Fields = {}) {
  const position = getData('userLocation')
  const location = position.includes(',') ? position : (getData('zoneInfo').coordinate ?? '')
  return post<T>('/home/searchShops2', {
    location,
    limit: 10,
    ...fields,
    name: fields.name ?? '',
  })
}

/** Every reply carries the server's time; this one is asked for nothing else. */
export const getGuestCommonGettime = (fields?: Fields) =>
  post('/common/gettime', fields, { apiHeader: '/guest', repeats: true })

export const thirdRechargeCreate = <T>(fields: Fields) =>
  post<T>('/recharge/create', fields, { apiHeader: '/index' })

/** Messages by subscription belong to the messenger's mini-program: here nothing is offered. */
export const getMiniTemplates = async (_?: Fields) => false as const
export const requestSubscribeMessage = async (_: unknown) => false as const
