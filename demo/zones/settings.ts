/*
 * Holds the operator's settings and merges them for one call. `settings` keeps a base set per
 * operator; `settingsOf` picks the zone, then lays that zone's changes and those of the current
 * mode over the base. `groupCardOf` cuts the chat group's fields out of the merged result, so a
 * zone's own group name reaches the card too. Other modules should read through `settingsOf`,
 * because the base alone lacks the zone's changes and has links without an origin.
 */
import { changesOf } from '../modes'
import { runnerRules, serviceRules } from '../orders/fee-rules'
import { openRounds } from '../orders/times'
import type { Call } from '../protocol/call'
import { records } from '../protocol/operator'
import { zoneById, zoneOf } from './records'

/**
 * The settings that every zone starts from. Some are left out on purpose, so that the app's own
 * defaults get used too.
 */
export const settings = records('settings', () => ({
  // ordering
  od_allow: 1,
  od_allow_tips: '',
  od_order_stop: 0,
  od_run_stop: 0,
  open_shopping_cart: 1,
  order_others_pay_switch: 0,
  reserve_order_open: 0,
  reserve_order_time_list: [],
  zone_promise_is_show_near_shop: 0,
  zone_promise_range_start_sub_minutes: 0,
  zone_promise_range_end_add_minutes: 15,
  arrived_minutes_step: 15,
  open_hours_arrived_delay_minute: 30,
  open_today_promise_contact_order: 0,
  order_quick_remark_open: 1,
  order_page_tips: '',
  order_client_text_tips: '',
  client_order_submit_tips: '',
  size_taste_addition_show: 1,
  open_user_order_assign_rider: '1',

  // names that this operator gives to things
  platform_delivery_name: '云澜专送',
  shop_self_send_name: '商家配送',
  platform_fetch_name: '到店自取',
  platform_package_name: '',
  platform_dinner_name: '',
  platform_fetch_address_name: '取餐地址',
  custom_near_shop_name: '附近好店',
  client_goods_list_title: '点餐',
  client_order_list_title: '外卖订单',
  client_run_list_title: '跑腿订单',

  // home and shop lists
  area_index_style: 'area_name',
  area_index_style_mode: 0,
  zone_jmp_limit: 0,
  show_index_nearby_shops: 1,
  show_index_shop_cate: 1,
  open_icon_show: 1,
  show_index_grey_rest_shop: 1,
  show_index_shop_distance: 1,
  shop_recommend_good_style: 4,
  wrap_text_display: 0,
  search_priority: 'shop',
  buyer_shop_navs: [],
  open_broadcast_unreal: 1,
  broadcast_second_start: 8,
  broadcast_second_end: 20,

  // shops and goods
  shop_sale_type: 1,
  sales_show_type: 0,
  good_image_size: 2,
  show_order_comment: 1,
  open_collect_shop: 1,
  show_shop_phone: 1,
  app_peakshow: '订单较多，送达时间可能稍有延迟，请耐心等待',

  // delivery fees
  plt_price: [{ s: 0, e: 3, p: 3 }],
  plt_shop_price: [{ s: 0, e: 3, p: 1 }],
  open_shop_order_rule: 1,
  except_shop_order_ship_ids: [],
  app_priceshow: runnerRules(),
  app_shop_priceshow: serviceRules,

  // preset delivery points
  force_choice_order_default_address: 0,
  user_position_type: '1',
  open_order_default_address: 0,
  order_default_address_pos: [],
  order_default_address_name: [],
  open_run_default_address: 0,
  run_default_address_pos: [],
  run_default_address_name: [],
  open_run_default_fetch_address: 1,
  run_default_fetch_address_pos: [],
  run_default_fetch_address_name: [],
  wm_delivery_address: [],
  run_delivery_address: [],
  show_order_default_address_fee: 1,
  show_run_default_address_fee: 1,

  // addresses and users
  open_require_address: 1,
  open_ai_address: 1,
  prior_mobile_login: 0,
  get_phone_mode: 'wx',
  open_bind_user_phone: 0,
  open_set_user_info: 1,
  open_zone_visit_apply: 0,
  open_mini_app_debug: 1,
  vip_config_status: 1,
  is_show_history_list: true,
  open_course: 1,
  show_about_us_logo: 1,
  enter_rider_link: '/data/h5/join?as=rider',
  enter_business_link: '/data/h5/join?as=shop',
  open_miniapp_rider_enter: 1,
  member_store_value_config: { my_show_status: 1, order_status: 1, run_status: 1 },

  // coupons
  coupon_auto_take: 0,
  coupon_unused_warn: 0,
  coupon_unused_warn_num: 0,
  show_coupon_over: 0,

  // errands
  reserve_run_open: 0,
  open_user_run_assign_rider: 1,
  show_rider_num: 0,
  show_rider_phone: 1,
  cancel_round_run_accept: 10,
  show_run_fee_rule: 1,
  rule_explain:
    '里程按骑手实际路线计算，不足1公里按1公里计。&nbsp;小费全部归骑手，商品预算&quot;多退少补&quot;。',
  // A ride begins with its two addresses. These other kinds open their form at once.
  run_order_process_mode: 1,
  valide_cate: { buy: 1, send: 1, fetch: 1, help: 1, print: 1, recycle: 1 },

  // after-sales
  is_hide_refund_btn: 0,
  order_refund_type: 'buyer',
  order_refund_dialog_content: '',
  order_refund_dialog_content_rider: '餐品已在路上，退款请联系骑手处理',
  run_refund_type: 'buyer',
  run_refund_backend_actor: [],
  run_refund_dialog_content: '',
  rn_duty_timeout_mine: 5,

  // notice on entry
  enter_title: '',
  enter_content: '',
  enter_image: '',
  enter_link: '',
  enter_show: 0,
  open_popup_wm: '1',
  open_popup_run: '0',
  open_popup_campus: '0',
  open_popup_info: '0',

  // service and the neighbours' chat group
  open_contact_service: 1,
  show_contact_index: 0,
  enterprise_wx_open: 0,
  enterprise_wx_id: '',
  enterprise_wx_link: '',
  contact_weixin: 'yunlan-life',
  online_time: '每天&nbsp;8:00 - 24:00',
  contact_addr: '云澜市书院区长桥路556号 长桥创意园',
  contact_gps: '118.635788,29.05526',
  contact_phone: '09908602024',
  open_group_chat_order_index: 1,
  open_group_chat_order_detail: 0,
  open_group_chat_my: 1,
  open_group_chat_social: 0,
  open_group_chat_campus: 0,
  open_group_chat_tag: 1,
  group_chat_name: '云澜吃货福利群',
  group_chat_tags: '每日抢券,新店试吃',
  group_chat_avatar: '',
  group_chat_qrcode: '/fixed/buyer/group-chat/qrcode.png',
  group_top_background: '',
  group_bottom_background: '',

  seckill_config: {
    share_title: '限时秒杀，手慢无',
    share_image: '/posters/flash-sale-card.png',
    share_poster: '/posters/flash-sale.png',
  },
}))

/**
 * Turns the open ordering rounds into the field names that the settings use: `to` becomes `order`
 * and `limit` becomes `limit_timestamp`. The time comes in as an argument, so the rounds follow
 * the operator's clock and not the machine's.
 */
const roundsAt = (now: number) =>
  openRounds(now).map(({ day, to, limit }) => ({ cur_day: day, order: to, limit_timestamp: limit }))

/** The settings of the zone that is asked about, else of the one the caller is in. */
export function settingsOf(call: Call) {
  // An explicit `zone_id` comes first, then the caller's current zone, and at last the operator's
  // first zone. An unknown id isn't refused here, as it is in /zone/getZoneInfo's sibling
  // handlers: asking for '999' gives the settings of the zone the caller is in.
  const zone = zoneById(call, call.fields.zone_id) ?? zoneOf(call)
  // This is the operator's stored record, so it must not be changed here. The spread below copies
  // its top level only; lists and nested objects in the result are still those of the record.
  const all = settings(call.operator)
  // Later entries win, so the order is base, full links, zone, mode, rounds, zone id. In zone 102
  // `open_run_default_address` is 0 in the base and becomes 1 by the zone, and a mode could still
  // change it. The two links get the origin before the zone's changes, so a zone that sets its own
  // link must give it in full. If the mode has no `rounds`, the spread of a falsy value adds
  // nothing and the earlier `reserve_order_time_list` stays. `zone_id` is last so that no settings
  // object can replace it.
  return {
    ...all,
    enter_rider_link: call.origin + all.enter_rider_link,
    enter_business_link: call.origin + all.enter_business_link,
    ...zone.plan.settings,
    ...changesOf(call.mode).settings,
    ...(changesOf(call.mode).rounds && { reserve_order_time_list: roundsAt(call.operator.now()) }),
    zone_id: zone.zone_id,
  }
}

/** The card of the zone's chat group. */
export function groupCardOf(call: Call) {
  // Taken from the merged settings so that zones differ: 103 brings its own name, tags and two
  // backgrounds, but keeps the base's QR code unless the mode changes it.
  const all = settingsOf(call)
  return {
    group_chat_name: all.group_chat_name,
    group_chat_avatar: all.group_chat_avatar,
    group_chat_tags: all.group_chat_tags,
    open_group_chat_tag: all.open_group_chat_tag,
    group_chat_qrcode: all.group_chat_qrcode,
    group_top_background: all.group_top_background,
    group_bottom_background: all.group_bottom_background,
  }
}
