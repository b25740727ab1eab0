/** The server sends codes and switches as either numbers or strings. */
export type Code = number | string

/** "longitude,latitude" in the map services' coordinates. */
export type Position = string

export interface UserInfo {
  uid?: number
  token: string
  login: boolean
  openid?: string
  mobile?: string
  mobile_verify?: Code
  nick_name?: string
  avatar_url?: string
  gender?: Code
  /** The customer's home zone. */
  zone_id?: Code
  is_first?: Code
  isr_token?: Code
}

export interface ZoneInfo {
  zone_id: Code
  id: Code
  name: string
  site_name?: string
  site_logo?: string
  loading_logo?: string
  province?: string
  city?: string
  district?: string
  coordinate?: Position
  diy_page_style?: { style?: string; run_style?: string } | null
  show_rider_enter?: Code
  show_business_enter?: Code
}

export interface ZoneListItem {
  zone_id: Code
  id: Code
  name: string
  site_name?: string
  site_banner?: string
  is_master?: Code
}

/** The operator's record. */
export interface AgencyInfo {
  uid?: Code
  force_choose_zone?: Code
  open_mini_app_location?: Code
  force_location?: Code
  prior_mobile_login?: Code | null
  certs_content?: string
  show_platofrm_logo?: Code
  about_logo?: string
  about_qrcode?: string
  about_title?: string
  about_desc?: string
}

/** A place that the operator delivers to, with the customer's contact there. */
export interface PresetAddress {
  name: string
  phone: string
  area: string
  position: Position
  content: string
  addition_text: string
  is_default: boolean
}

export interface OpenHours {
  start_at: string
  end_at: string
}

/** A point of the operator's tree of delivery points. */
export interface DeliveryPoint {
  id: Code
  name: string
  title?: string
  address_pos: Position
  son?: DeliveryPoint[] | null
  /** Shops that don't deliver here. */
  shops?: Code[] | string | null
  open_hours?: OpenHours[] | null
}

interface ShopSort {
  title: string
  value: string
}

/** What the operator has set for sharing a campaign. */
export interface ShareTexts {
  share_title?: string
  share_image?: string
  /** The picture behind the poster's code. */
  share_poster?: string
}

/** The zone's settings. The modules that read further keys add them here. */
export interface Settings {
  zone_id?: Code
  od_allow?: Code
  od_allow_tips?: string
  od_order_stop?: Code
  od_run_stop?: Code
  prior_mobile_login?: Code | null
  get_phone_mode?: string
  open_bind_user_phone?: Code
  /** 0 turns off the prompt for a nickname and an avatar. */
  open_set_user_info?: Code
  open_zone_visit_apply?: Code
  zone_jmp_limit?: Code

  area_index_style?: string
  area_index_style_mode?: Code
  user_position_type?: Code
  force_choice_order_default_address?: Code
  wm_delivery_address?: DeliveryPoint[] | null
  run_delivery_address?: DeliveryPoint[] | null
  open_order_default_address?: Code
  order_default_address_pos?: Position[] | null
  order_default_address_name?: string[] | null
  open_run_default_address?: Code
  run_default_address_pos?: Position[] | null
  run_default_address_name?: string[] | null
  open_run_default_fetch_address?: Code
  run_default_fetch_address_pos?: Position[] | null
  run_default_fetch_address_name?: string[] | null
  lh_order_preset_list?: PresetAddress[] | null
  lh_run_preset_list?: PresetAddress[] | null
  lh_run_fetch_preset_list?: PresetAddress[] | null

  platform_delivery_name?: string
  shop_self_send_name?: string
  platform_fetch_name?: string
  platform_package_name?: string
  platform_dinner_name?: string
  platform_fetch_type_name?: string
  platform_fetch_time_name?: string
  platform_now_dinner_name?: string
  custom_near_shop_name?: string
  sales_show_type?: Code
  shop_sale_type?: Code
  buyer_shop_navs?: ShopSort[] | null
  show_index_shop_cate?: Code
  show_index_nearby_shops?: Code
  open_shopping_cart?: Code
  open_broadcast_unreal?: Code

  open_group_chat_order_index?: Code
  open_group_chat_order_detail?: Code
  open_group_chat_my?: Code
  open_group_chat_social?: Code
  open_group_chat_campus?: Code
  open_group_chat_tag?: Code
  group_chat_tags?: string
  group_chat_name?: string
  group_chat_avatar?: string
  group_chat_qrcode?: string

  enter_title?: string
  enter_content?: string
  enter_image?: string
  enter_link?: string
  enter_show?: Code
  open_popup_wm?: Code
  open_popup_run?: Code
  open_popup_campus?: Code
  open_popup_info?: Code

  enterprise_wx_open?: Code
  enterprise_wx_id?: string
  enterprise_wx_link?: string
  show_contact_index?: Code

  coupon_auto_take?: Code
  coupon_unused_warn?: Code
  coupon_unused_warn_num?: Code
  show_coupon_over?: Code

  open_user_order_assign_rider?: Code
  vip_config_status?: Code
  show_rider_num?: Code
  mp_splan?: string
  is_show_history_list?: boolean | Code
  seckill_config?: ShareTexts | null
  door_number_hint?: string
  contact_phone_hint?: string
  address_contact_hint?: string
  open_mini_app_debug?: Code
}

/** The operator's marketing switches. */
export interface SpecialSetting {
  open_market_invite?: Code
  open_market_partner?: Code
  open_market_sign_in?: Code
  open_market_month_card?: Code
  open_market_exchange?: Code
  open_market_red_packet?: Code
  open_market_collect_zan?: Code
  open_bargain?: Code
  market_red_packet_config?: { index_show_status?: Code; my_show_status?: Code } | null
  custom_recharge_name?: string
  custom_recharge_unit?: string
  custom_balance_name?: string
}

export interface TabBarItem {
  field_name: string
  name: string
  title?: string
  url?: string
  logo_init?: string
  logo_select?: string
  router?: string
  active: boolean
  defaultLogo?: string
  activeLogo?: string
}

/** The fields common to all layout blocks. Each block's widget types its own further fields. */
export interface BlockValue {
  show?: Code
  opacity?: Code
  paddingTopValue?: Code
  paddingRightValue?: Code
  paddingBottomValue?: Code
  paddingLeftValue?: Code
  radiusValue?: Code
  title?: string
  subtitle?: string
  title_image?: string
  list?: unknown[] | null
  [field: string]: unknown
}

export interface DiyBlock {
  component: string
  value: BlockValue
}

export interface LayoutStyle {
  theme_color?: string[] | null
  individuation_image_url?: string
  background_image_url?: string
}

/** A layout that the operator has composed of blocks. */
export interface PageConfig {
  components?: DiyBlock[] | null
  config?: LayoutStyle[] | null
  isLoad?: boolean
}

export interface NavbarStyle {
  type: 'topImage' | 'bgImage' | 'color'
  image?: string
  colors: string[]
  titleColor: string
}

/** Where the phone is, as far as errands know. */
export interface RiderLocationInfo {
  location: Position
  formattedAddress: string
  addressTitle: string
}

/** Where the customer has put the pin of the errands' maps. Without a title, the place there has yet to be found. */
export interface MapPin extends Partial<RiderLocationInfo> {
  zone_id: Code
  /** In milliseconds. */
  at: number
  /** Where the app had found the phone by then. */
  phone?: Position
}

export interface WeatherInfo {
  district: string
  temperature: string
  weather: string
  winddirection: string
  windpower: string
  humidity: string
  reporttime: number
  adcode: string
}

export interface Place {
  title: string
  address: string
  location: Position
  distance?: number
  /** The saved address that it was taken from. */
  addressId?: Code
}

/** The delivery point chosen in a zone: the id of a place (`pid`) and of its sub-point (`sid`). */
export interface ZonePointChoice {
  pid: Code
  sid: Code
  indexPageAddressName?: string
}

/** The file of a print errand. */
export interface PrintFile {
  fileName: string
  /** Where the server keeps the file. */
  serverPath: string
}

declare module '@/platform/storage' {
  interface Stored {
    userInfo: UserInfo
    zone_id: Code
    zoneInfo: ZoneInfo
    settings: Settings
    agency: AgencyInfo
    isAudit: boolean
    tabbarList: TabBarItem[]
    userLocation: Position
    mapPin: MapPin
    isMyAddress: boolean
    wmLocationTitle: string
    wmCurUsedAddressInfo: Record<string, ZonePointChoice>
    orderPresetList: PresetAddress[]
    runPresetList: PresetAddress[]
    runFetchPresetList: PresetAddress[]

    auth_id: string
    appId: string
    provider: number
    dnu: string
    differenceTime: number
    is_debug: boolean
    changeToken: boolean
    showTokenLose: boolean
  }
}
