import { presetLists } from './zones/preset-lists'

/**
 * Variants of the operator, chosen in the address (`/?operator=hand`). They share all records, and
 * each lists only what it overrides.
 */
const modes = {
  /** The default: the app goes straight to the shops without asking anything. */
  city: {},
  /** A start on the campus, where runners deliver to preset points only. */
  campus: { miniInfo: { default_zone_id: 102 } },
  /** Deliveries go to a plain list of fixed addresses, to which customers add their contact. */
  presets: { settings: presetLists },
  /** The zone list opens at every start, and the zones are then shown at the top of the home. */
  list: { agency: { force_choose_zone: 1 }, settings: { area_index_style_mode: 1 } },
  /** The zone is found from the customer's place, which the home shows and lets them change. */
  hand: {
    miniInfo: { show_mode: 'hand', default_zone_id: '', show_cooperation: 1 },
    agency: { force_location: 1 },
    settings: { user_position_type: '2' },
    maps: 'amap',
  },
  /** At start-up the app checks whether the zone serves the visitor's position. */
  located: {
    miniInfo: { show_cooperation: 1, diy_config_id: 5 },
    agency: { open_mini_app_location: 1 },
    noPartnerPictures: true,
  },
  /** Deliveries go out in a few rounds a day, which customers choose from on the home. So do errands. */
  rounds: {
    rounds: true,
    settings: {
      reserve_order_open: 1,
      reserve_run_open: 1,
      zone_promise_is_show_near_shop: 1,
      open_icon_show: 0,
    },
  },
  /** Nothing but errands. Customers complete the addresses before the form opens. */
  errands: { tabs: ['run', 'user'], settings: { open_run_default_fetch_address: 0 } },
  /** Nothing but designated driving and taxis. */
  drive: { tabs: ['valet', 'user'] },
  /** A different home layout and style of shop cards. */
  market: {
    miniInfo: { diy_config_id: 3 },
    settings: {
      shop_recommend_good_style: 1,
      wrap_text_display: 1,
      shop_sale_type: 0,
      show_contact_index: 1,
    },
  },
  /** Ordering is closed; the visitor may still look around. */
  closed: {
    settings: { od_allow: 0, od_allow_tips: '台风天气，骑手小哥先避避风，明早八点恢复接单&&&home' },
  },
  /** Customers must apply to visit other zones. */
  visit: { settings: { open_zone_visit_apply: 1 } },
  /** Customers verify their phone first: by text message (`sms`) or through the messenger (`phone`). */
  sms: { settings: { prior_mobile_login: 1, get_phone_mode: 'sms' } },
  phone: { settings: { prior_mobile_login: 1 } },
  /** Customers have a membership level with discounts, and stored value to pay with. */
  regulars: {
    settings: {
      order_page_tips: '储值卡支付的部分，订单取消后原路退回',
      order_others_pay_switch: 1,
      open_group_chat_order_detail: 1,
    },
  },
  /** Refunds go through customer service (`service`), or through the runner who has the order. */
  service: {
    settings: {
      order_refund_type: 'backend',
      run_refund_type: 'backend',
      run_refund_backend_actor: ['buyer'],
    },
  },
  runner: { settings: { order_refund_type: 'rider' } },
  /** The operator has not opened yet. */
  absent: { miniInfo: { status: 2 } },
  /** The app is under store review. */
  review: { review: true },
} satisfies Record<string, ModeChanges>

interface ModeChanges {
  miniInfo?: object
  agency?: object
  settings?: object
  /** The tabs of every zone. */
  tabs?: string[]
  /** The map service for addresses, if not Tencent's. */
  maps?: 'amap'
  rounds?: true
  /** Those who want to become partners get the form at once. */
  noPartnerPictures?: true
  review?: true
}

export type Mode = keyof typeof modes

export const isMode = (name?: string): name is Mode => Object.hasOwn(modes, name ?? '')

export const changesOf = (mode: Mode): ModeChanges => modes[mode]

/** The cookie that keeps the operator chosen by an address such as `/?operator=hand`. */
export function modeCookie(address: string) {
  const chosen = new URL(address, 'http://demo').searchParams.get('operator')
  if (isMode(chosen ?? '')) return `operator=${chosen}; Path=/; SameSite=Lax`
}
