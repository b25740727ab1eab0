/*
 * Holds what the operator tells the app about itself: the first reply, the tabs, the marketing
 * switches and modules, and the update packages. Each `records` call pairs a name with a function
 * that makes the starting values, and the accessor it gives is called with the operator. The
 * functions that take a whole call also look at its mode, and they build a new reply object
 * instead of writing the mode's changes into the records.
 */
import { changesOf } from '../modes'
import type { Call } from '../protocol/call'
import { records } from '../protocol/operator'
import { settings } from '../protocol/settings'
import { ownPictures } from '../protocol/writing'
import { zoneOf, zones } from '../zones/records'

/**
 * Goes out as the `agency` part of the first reply, where a mode may replace single fields.
 */
const agency = records('agency', () => ({
  uid: 5201,
  name: '云澜生活',
  force_choose_zone: 0,
  open_mini_app_location: 0,
  force_location: 0,
  prior_mobile_login: 0,
  certs_content: '营业执照、食品经营许可证均已公示',
  show_platofrm_logo: 1,
  about_logo: '/fixed/buyer/about/logo.png',
  about_qrcode: '/fixed/buyer/about/qrcode.png',
  about_title: '<p>云澜人自己的生活平台</p>',
  about_desc:
    '<p>云澜生活由云澜本地团队运营，2019年从老城的三家面馆和两位骑手起步。</p>' +
    '<p>如今，全城一千多家店铺在这里接单。点外卖、叫跑腿、找代驾、看便民信息，一个应用就够。</p>' +
    '<p>扫一扫上面的二维码，把我们推荐给朋友。</p>',
}))

/** The reply to the app's first request. */
const miniInfo = records('miniInfo', operator => ({
  status: 1,
  mark: 'yunlan5201',
  default_zone_id: zones(operator)[0].zone_id as number | string,
  show_mode: 'list',
  zone_count: zones(operator).length,
  show_cooperation: 1,
  qrcode_rule: 'uid',
  diy_config_id: 0,
  oss_domain: '',
  oss_down_domain: '',
  imgs: {
    'batch-coupon-top': '/fixed/buyer/coupon/batch-top.png',
    'batch-coupon-top2': '/fixed/buyer/coupon/batch-top-new.png',
    'batch-coupon': '/fixed/buyer/coupon/batch.png',
    'shop-coupon': '/fixed/buyer/coupon/shop-top.png',
    'shop-coupon-btn': '/fixed/buyer/coupon/claim-button.png',
  },
}))

export function miniInfoOf(call: Call) {
  const { operator, mode } = call
  // Later entries win: the mode's changes cover the stored reply, and `oss_domain` and `agency`
  // are set after both. Spreading is shallow, so `agency` is merged by itself; a mode that changes
  // only its name keeps the other fields.
  return {
    ...miniInfo(operator),
    ...changesOf(mode).miniInfo,
    oss_domain: ownPictures(call) || miniInfo(operator).oss_domain,
    agency: { ...agency(operator), ...changesOf(mode).agency },
  }
}

/** The app version that an app store is reviewing. That version hides some of its features. */
export const reviewedVersion = ({ mode }: Call) =>
  changesOf(mode).review ? settings.appVersion : ''

/**
 * Makes one tab in the shape the app reads. A tab without a page address of its own can leave out
 * `url`.
 */
const tab = (field_name: string, name: string, title: string, url = '') => ({
  field_name,
  name,
  title,
  url,
  logo_init: '',
  logo_select: '',
})

/**
 * The keys are the names that plans, modes and routes use, while `field_name` is what the app
 * gets. The two can differ: `club` goes out as `diypage1`.
 */
const tabs = records('tabs', () => ({
  wm: tab('wm', '外卖', '云澜生活'),
  run: tab('run', '跑腿', '跑腿代办'),
  convenience: tab('convenience', '便民', '便民信息'),
  campus: tab('campus', '校园', '校园圈'),
  valet: tab('valet', '代驾', '安心代驾'),
  club: tab('diypage1', '社团', '校园社团', 'page:/pagesClub/club-index'),
  user: tab('user', '我的', '我的'),
}))

/**
 * Names passed by the caller come first, then those of the mode, then those of the zone's plan.
 * The default is worked out only when no names are passed, so such a call looks up neither mode
 * nor zone. The order of the names is the order of the tabs. They must be keys of `tabs`: the cast
 * keeps the compiler quiet, and an unknown name would put undefined into the list.
 */
export const tabsOf = (
  call: Call,
  names = changesOf(call.mode).tabs ?? zoneOf(call).plan.tabs,
) => ({
  config: names.map(name => tabs(call.operator)[name as keyof ReturnType<typeof tabs>]),
})

/** The marketing switches and the names of the operator's currencies. */
export const marketing = records('marketing', () => ({
  open_market_invite: 1,
  open_market_partner: 1,
  open_market_sign_in: 1,
  open_market_month_card: 1,
  open_market_member_store_value: 1,
  open_market_exchange: 1,
  open_market_red_packet: 1,
  open_market_collect_zan: 1,
  open_bargain: 1,
  custom_recharge_name: '储值卡',
  custom_recharge_unit: '元',
  custom_balance_name: '云豆',
  market_red_packet_config: { index_show_status: 1, my_show_status: 1 },
}))

/** The marketing modules with the tasks that earn points (rewards in thousandths). */
export const modules = records('modules', () => ({
  exchange: {
    status: 1,
    once_task_config: {
      register: { status: 1, text: '注册成为会员', reward_money: 8000 },
      login: { status: 1, text: '首次登录应用', reward_money: 2000 },
      order: { status: 1, text: '完成第一笔外卖订单', reward_money: 5000 },
    },
    day_task_config: [
      { name: 'COLLECT_SHOP', status: 1, text: '收藏一家喜欢的店铺', reward_money: 1000 },
      { name: 'ORDER_EVAL', status: 1, text: '评价一笔已完成的订单', reward_money: 2000 },
    ],
  },
  invite: { status: 1 },
  signIn: { status: 1 },
  turntable: { status: 1 },
}))

/** What the update check offers: the whole app, or only its web files. */
export const packages = records('packages', () => {
  const current = { version: settings.appVersion, news: '', is_update: 0, downurl: '', force: '0' }
  // Two separate copies, so that offering an update of the web files leaves the offer of the whole
  // app as it is.
  return { full: { ...current }, resource: { ...current } }
})
