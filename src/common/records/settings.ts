import { ask, type PostOptions } from '@/api/service'
import { quiet } from '@/api/reading'
import type { Fields } from '@/api/signJiami'
import { is } from '@/platform/shape'
import { storedShapes } from '@/platform/stored-shapes'
import { getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code, Settings } from '@/store/types'
import { updateUserLocation } from '../place'
import { isOne, same } from '../values'
import { complete } from './defaults'

declare module '@/api/replies' {
  interface Replies {
    '/customer/getSettings': Settings
  }
}

declare module '@/platform/storage' {
  interface Stored {
    /** When the settings were last asked for. */
    changeZoneTime: number
  }
}

/** Defaults for settings that are missing, 0 or an empty string. */
const whenEmpty: Settings = {
  platform_delivery_name: '平台配送',
  shop_self_send_name: '商家配送',
  platform_fetch_name: '堂食自取',
  platform_package_name: '打包带走',
  platform_dinner_name: '在店堂食',
  platform_fetch_type_name: '就餐方式',
  platform_fetch_time_name: '就餐时间',
  platform_now_dinner_name: '立即就餐',
  area_index_style: 'area_name',
  custom_near_shop_name: '附近店铺',
}

/** Defaults only for settings that are null or undefined. */
const whenMissing: Settings = {
  sales_show_type: 0,
  show_index_shop_cate: 1,
  open_group_chat_order_index: 0,
  open_group_chat_order_detail: 0,
  open_group_chat_my: 0,
  open_group_chat_tag: 0,
  group_chat_tags: '',
  group_chat_name: '',
  group_chat_avatar: '',
  group_chat_qrcode: '',
  open_popup_wm: '1',
  open_popup_run: '0',
  open_popup_campus: '0',
  open_popup_info: '0',
  open_user_order_assign_rider: '0',
  user_position_type: '1',
  vip_config_status: 0,
  show_rider_num: 0,
  shop_sale_type: 0,
  mp_splan: 'qrcode',
  is_show_history_list: true,
  door_number_hint: '门牌号，例：5巷2楼206室',
  contact_phone_hint: '请填写联系电话',
  address_contact_hint: '请填写联系人',
  open_shopping_cart: 0,
}

/** Fetches the zone's settings and fills in the defaults. Returns undefined if the server refuses. */
export async function askForSettings(params: Fields = {}, options: PostOptions = {}) {
  saveData('changeZoneTime', Date.now())
  const reply = await ask('/customer/getSettings', params, {
    ...options,
    zone_id: params.zone_id as Code | undefined,
    shape: quiet(storedShapes.settings),
  })
  if (reply.status !== 1 || !reply.data) return undefined
  return complete(
    complete(reply.data, whenEmpty, value => !value),
    whenMissing,
    is.nothing,
  )
}

export function keepSettings(settings: Settings, updateLocation = true) {
  useStore().setSettings(settings)
  if (!isOne(getData('agency').open_mini_app_location)) updateUserLocation(updateLocation)
}

/** Brings the zone's settings up to date. */
export async function getSettings(
  params: Fields = {},
  updateLocation = true,
  source = '',
  options?: PostOptions,
) {
  console.debug('settings: asked by', source)
  const zone = useStore().zone_id
  const settings = await askForSettings(params, options)
  // The customer may have moved to another zone meanwhile.
  if (settings && same(zone, useStore().zone_id)) keepSettings(settings, updateLocation)
  return settings
}

/** The same for screens that can do without: if it times out, the app isn't restarted under them. */
export const renewSettings = () => getSettings({}, true, 'renewal', { repeats: true })
