/*
 * Loads the records of the operator and the zone from the server and spreads them over storage,
 * the store and `systemService`. getMiniInfo lays the ground for the others: it stores the zone,
 * the agency and the zone list mode that getSettings, keepSettings and getZoneList read. Settings
 * are completed with defaults before they are kept. A refused operator record, settings request or
 * zone list leaves the kept values alone, whereas a refusal turns the marketing switches off.
 */
import { getZoneInfo } from '@/api/api-list'
import { post } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import { events } from '@/platform/events'
import { getData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import type {
  AgencyInfo,
  Code,
  Settings,
  SpecialSetting,
  ZoneInfo,
  ZoneListItem,
} from '@/store/types'
import { getAppId } from './fun/edition'
import { updateUserLocation } from './place'
import { keepOperator } from './start-up/early'
import { isOne, same } from './values'

/** What the operator's server tells an app that starts. */
export interface MiniInfo {
  /** 2: the operator's service is not open. */
  status?: Code
  agency?: AgencyInfo
  mark?: string
  default_zone_id?: Code
  show_mode?: 'list' | 'hand'
  zone_count?: Code
  show_cooperation?: Code
  qrcode_rule?: 'uid' | 'appid'
  diy_config_id?: Code
  oss_domain?: string
  oss_down_domain?: string
  imgs?: Record<string, string>
}

declare module '@/platform/storage' {
  interface Stored {
    zoneListMode: 'list' | 'hand'
    zone_count: Code
    showCooperation: Code
    qrcodeRule: 'uid' | 'appid'
    diyConfigId: Code
    /** Where the operator let the last start begin. */
    defaultZoneId: Code
    ossDownDomain: string
    miniInfoImgs: Record<string, string>
    changeZoneTime: number
    share_title: string
    share_img: string
  }
}

/**
 * Spreads the operator's record over storage and `systemService`. The reply is returned even when
 * it was refused and nothing was saved, so the caller can look at its status.
 */
export async function getMiniInfo() {
  const reply = await post<MiniInfo | undefined>('/agency/getMiniInfo', { xcx_appid: getAppId() })
  const info = reply.data
  if (reply.status === 1 && info) {
    // A missing or empty picture domain falls back to the file host.
    systemService.ossHost = info.oss_domain || systemService.fileHost
    keepOperator(info)
    saveData('ossDownDomain', info.oss_down_domain ?? '')
    // `||` also replaces an empty text, while `??` lets 0 and '' through: a `show_mode` of ''
    // becomes 'list', but a `zone_count` of 0 stays 0.
    saveData('zoneListMode', info.show_mode || 'list')
    saveData('agency', info.agency ?? {})
    saveData('showCooperation', info.show_cooperation ?? '')
    saveData('qrcodeRule', info.qrcode_rule || 'uid')
    saveData('zone_count', info.zone_count ?? '')
    // A zone chosen by hand must outlast a reload of this record. Otherwise the operator's default
    // zone replaces the stored one, even with '' if there is none.
    if (!useStore().isHandChangeZone) saveData('zone_id', info.default_zone_id ?? '')
    saveData('miniInfoImgs', info.imgs ?? {})
  }
  return reply
}

/** Review mode: the store is looking at this very version. When nobody can tell, it is off. */
export async function getAuditVersion() {
  const fields = { xcx_appid: getAppId() }
  // Catching the failure here makes it null, which then compares as not under review instead of
  // reaching the caller as an error.
  const reply = await post<Code>('/agency/getAuditVersion', fields).catch(() => null)
  // The conversion lets a version that comes as a number match the text in `appVersion`.
  const isAudit = reply?.status === 1 && String(reply.data) === systemService.appVersion
  events.emit('isAudit', isAudit)
  saveData('isAudit', isAudit)
  useStore().setIsAudit(isAudit)
}

/** In place of anything empty: missing, 0 or no text. */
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

/** In place of what is missing only. */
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

/**
 * Returns a copy in which defaults stand in for the fields that `lacks` reports. Fields without a
 * default pass through, and the given record is not changed.
 */
function complete<T extends object>(
  record: T,
  defaults: Partial<T>,
  lacks: (value: unknown) => boolean,
) {
  const missing = Object.entries(defaults).filter(([key]) => lacks(record[key as keyof T]))
  // The defaults must come last in the spread, or the null and empty values of the record would
  // win over them.
  return { ...record, ...Object.fromEntries(missing) } as T
}

/**
 * 0, false and '' count as present, so a switch that the server has set to 0 stays off.
 */
const isMissing = (value: unknown) => value === undefined || value === null

/** The zone's settings, completed; nothing when the server refuses. */
export async function askForSettings(params: Fields = {}) {
  // Set before the request, so it holds the time of asking, even if the server then refuses.
  saveData('changeZoneTime', Date.now())
  const reply = await post<Settings>('/customer/getSettings', params, {
    zone_id: params.zone_id as Code | undefined,
  })
  if (reply.status !== 1 || !reply.data) return undefined
  // The two lists of defaults share no field, so the order of the passes does not matter. An empty
  // `platform_fetch_name` becomes '堂食自取', while an empty `open_popup_wm` stays empty.
  return complete(
    complete(reply.data, whenEmpty, value => !value),
    whenMissing,
    isMissing,
  )
}

export function keepSettings(settings: Settings, updateLocation = true) {
  saveData('settings', settings)
  useStore().setSettings(settings)
  // Goes by the agency that getMiniInfo stored. The location is left alone if
  // `open_mini_app_location` is 1 there.
  if (!isOne(getData('agency').open_mini_app_location)) updateUserLocation(updateLocation)
}

/** Brings the zone's settings up to date. */
export async function getSettings(params: Fields = {}, updateLocation = true, source = '') {
  console.debug('settings: asked by', source)
  // Has to be read before the wait; read afterwards, it would already be the new zone and the
  // comparison would find no change.
  const zone = getData('zone_id')
  const settings = await askForSettings(params)
  // The customer may have moved to another zone meanwhile.
  if (settings && same(zone, getData('zone_id'))) keepSettings(settings, updateLocation)
  // Returned even if the zone has changed and nothing was kept, so a result does not mean that the
  // store holds these settings.
  return settings
}

/**
 * On the left the flags in `systemService`, on the right the reply's fields. getSpecialSetting
 * sets just the flags listed here.
 */
const switches = {
  isInvite: 'open_market_invite',
  isPartner: 'open_market_partner',
  isSign: 'open_market_sign_in',
  isMonthCard: 'open_market_month_card',
  isRecharge: 'open_market_member_store_value',
  isExchange: 'open_market_exchange',
  isRedPacket: 'open_market_red_packet',
  isCollectZan: 'open_market_collect_zan',
  isBargain: 'open_bargain',
} as const

/** The operator's marketing switches. A refusal turns everything off. */
export async function getSpecialSetting() {
  const reply = await post<SpecialSetting>('/home/getSpecialSetting', { diy_type: 'mod_open' })
  const setting = reply.data || {}
  for (const [flag, field] of Object.entries(switches)) {
    // The text '0' is truthy, so Boolean alone would take it for on; the comparison with 0 is
    // there for that case.
    const isOn = Boolean(setting[field]) && !same(setting[field], 0)
    systemService[flag as keyof typeof switches] = reply.status === 1 && isOn
  }
  // Only a missing name gets its default; an empty one is kept.
  useStore().setSpecialSetting(
    complete(setting, { custom_recharge_name: '储值', custom_recharge_unit: '元' }, isMissing),
  )
  // Reads the flag that the loop has just set, so it must follow it. Without invitations the share
  // texts are emptied, or those of an earlier campaign would remain.
  if (systemService.isInvite) await getMarketInviteConfig()
  else saveShareTexts()
}

/**
 * Called without arguments, it clears both texts. An undefined title or picture is saved as empty
 * too.
 */
const saveShareTexts = (title = '', image = '') => {
  saveData('share_title', title)
  saveData('share_img', image)
}

interface InviteConfig {
  status?: Code
  share_title?: string
  share_img?: string
}

/** The running invitation campaign gives the home's share card its title and picture. */
export async function getMarketInviteConfig(params?: Fields) {
  const reply = await post<InviteConfig | undefined>('/market_invite/getConfig', params)
  // This is the campaign's own status inside the data, not the status of the reply. Anything but
  // 1, or no data at all, clears the share texts.
  if (isOne(reply.data?.status)) saveShareTexts(reply.data?.share_title, reply.data?.share_img)
  else saveShareTexts()
  return reply
}

/** What the server finds around a position. */
export interface ZonesByPosition {
  /**
   * The one zone that getZoneList puts into the store in 'hand' mode.
   */
  zone_info?: ZoneListItem
  near_zone_info?: ZoneListItem[]
  first_zone_info?: ZoneListItem
}

/** The operator's zones, kept in the store. The second kind of zone screen wants the whole answer. */
export async function getZoneList(
  params: Fields,
  mode: 'zone-list-2',
): Promise<ZonesByPosition | undefined>
export async function getZoneList(params?: Fields): Promise<ZoneListItem[] | undefined>
export async function getZoneList(
  params: Fields = {},
  mode?: 'zone-list-2',
): Promise<ZonesByPosition | ZoneListItem[] | undefined> {
  const store = useStore()
  const byPosition = getData('zoneListMode') === 'hand'
  // The zone in the customer's own record goes before the stored one. If both are empty or 0, the
  // request carries no zone.
  const zone_id = getData('userInfo').zone_id || getData('zone_id')
  const path = byPosition
    ? '/customer2/getPositioning'
    : store.isAudit
      ? '/customer2/getZoneListA'
      : '/user/getZoneList'
  // The type joins two shapes that do not come together: a plain array of zones, or an object with
  // `zone_info`. `byPosition` tells which one to expect.
  const reply = await post<ZoneListItem[] & ZonesByPosition>(path, {
    ...params,
    position: getData('userLocation'),
    isAudit: store.isAudit ? 1 : 0,
    isApp: 1,
    ...(zone_id && { zone_id }),
  })
  if (reply.status !== 1 || !reply.data) return undefined
  const { zone_info } = reply.data
  // A `zone_info` without a `zone_id` counts as no zone and gives an empty list.
  const list = byPosition ? (zone_info?.zone_id ? [zone_info] : []) : reply.data
  store.setZoneList(list)
  // The store has the plain list in either case; the mode changes only what the caller gets.
  return mode === 'zone-list-2' ? reply.data : list
}

interface ZoneReply {
  zones?: ZoneInfo
  diy_page_style?: ZoneInfo['diy_page_style']
}

/** A zone's own record, or nothing where the server has none. */
export async function findZone(zone_id: Code): Promise<ZoneInfo | undefined> {
  // A failed request reads like a refusal or a record without an id, so callers cannot tell these
  // apart.
  const reply = await getZoneInfo<ZoneReply | undefined>({ zone_id }).catch(() => null)
  if (reply?.status !== 1 || !reply.data?.zones?.zone_id) return undefined
  // The page style arrives beside the zone and is moved into it. It replaces a field of that name
  // in the zone, even when it is undefined.
  return { ...reply.data.zones, diy_page_style: reply.data.diy_page_style }
}
