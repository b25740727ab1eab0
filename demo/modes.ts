/**
 * The operators that a visitor can look at, each by its address (`/?operator=hand`). They share all
 * records; each names only what it changes in them.
 */
export const modes = {
  /** The lively city: no questions, straight to the shops. */
  city: {},
  /** A start on the campus, where runners deliver to preset points only. */
  campus: { miniInfo: { default_zone_id: 102 } },
  /** The zone list opens at every start, and its zones stand atop the home afterwards. */
  list: { agency: { force_choose_zone: 1 }, settings: { area_index_style_mode: 1 } },
  /** The zone is found from a place, which the home then names and lets the customer change. */
  hand: {
    miniInfo: { show_mode: 'hand', default_zone_id: '', show_cooperation: 1 },
    agency: { force_location: 1 },
    settings: { user_position_type: '2' },
    maps: 'amap',
  },
  /** The app looks at the start whether its zone serves the visitor's place. */
  located: { miniInfo: { show_cooperation: 1 }, agency: { open_mini_app_location: 1 } },
  /** Everything is brought in a few rounds a day, which customers choose from on the home. */
  rounds: {
    rounds: true,
    settings: { reserve_order_open: 1, zone_promise_is_show_near_shop: 1, open_icon_show: 0 },
  },
  /** Another taste in designing the home. */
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
  /** Other zones are visited on application only. */
  visit: { settings: { open_zone_visit_apply: 1 } },
  /** Customers prove their phone first: by a text message, or by what the messenger tells. */
  sms: { settings: { prior_mobile_login: 1, get_phone_mode: 'sms' } },
  phone: { settings: { prior_mobile_login: 1 } },
  /** Regulars are spoilt: a level that takes something off, and stored value to pay with. */
  regulars: { settings: { order_page_tips: '储值卡支付的部分，订单取消后原路退回' } },
  /** The operator has not opened yet. */
  absent: { miniInfo: { status: 2 } },
  /** The app is under store review. */
  review: { review: true },
} satisfies Record<string, ModeChanges>

interface ModeChanges {
  miniInfo?: object
  agency?: object
  settings?: object
  /** The map service that finds addresses, where it is not Tencent's. */
  maps?: 'amap'
  rounds?: true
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
