/*
 * Turns facts about the operator into the services of three grids. Each grid function builds its
 * complete table of rows, in which the fourth cell tells whether the row is offered. `services`
 * picks the table by the grid's name, drops the rows whose cell is false and shapes the others
 * into objects, keeping the order of the table. Captions and facts are read on each call and
 * nothing is kept between calls, so a change in either shows only after calling again.
 */
import { mixinIsTrue } from '@/common/mixin'
import { route, type Url } from '@/common/route'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Offers } from '@/store/offers'
import type { AgencyInfo, Settings, SpecialSetting, ZoneInfo } from '@/store/types'
import { openBusinessEnter, openRiderEnter, openTimetable } from './web-pages'

declare module '@/store/types' {
  interface Settings {
    /**
     * The switch may come as a number or as text, so it is compared through `isOne` and not by
     * truthiness, which would take the text '0' for on.
     */
    open_course?: Code
  }
}

/** What decides which services the operator offers. */
export interface Facts {
  offers: Offers
  settings: Settings
  specialSetting: SpecialSetting
  /**
   * A switch that is missing here leaves its service out, just like one that is 0.
   */
  zone: Partial<ZoneInfo>
  agency: AgencyInfo
  hasWheel: boolean
  seeksPartners: boolean
}

/**
 * `services` reads the cells by position, so a cell inserted in the middle shifts the ones after
 * it and the destructuring there must change too. A row without a gate needs a signed-in customer,
 * so leaving the last cell out gives the stricter result.
 */
type Row = [
  type: string,
  caption: string,
  /** The name of a picture in the image host's folder for this screen. */
  icon: string,
  when: boolean,
  /** A screen, or what opens a web page. */
  target: Url | (() => void),
  /** "open" lets everybody in; the others are for signed-in customers. */
  gate?: 'open',
]

// prettier-ignore
const mine = ({ offers, settings, specialSetting, hasWheel }: Facts): Row[] => {
  // Only an explicit 0 hides the packets, as a number or as text. When the config is missing, the
  // offer alone decides: isRedPacket with an empty specialSetting still shows the row, while
  // my_show_status '0' removes it.
  const hidesPackets = code(specialSetting.market_red_packet_config?.my_show_status) === 0
  return [
    ['coupon', t('youHuiQuan'), 'my-coupon', true, '/pagesCoupon/coupon-list'],
    ['favor', t('woDeShouCang'), 'favor', true, '/pages/user/favorites/favorite-list'],
    ['location', t('woDeDiZhi'), 'location', true, route('/pages/user/address/new-address', { from: 'userIndex' })],
    ['history', t('liShiDingDan'), 'history', mixinIsTrue(settings.is_show_history_list), '/pages/user/history-list'],
    ['zan', t('jiZanLingQuan'), 'collect-zan', offers.isCollectZan, '/pagesCollectZan/collect-zan-index/collect-zan-index'],
    ['packet', t('pinShouQiHongBao'), 'red-packet', offers.isRedPacket && !hidesPackets, '/pagesRedPacket/red-packet-index/red-packet-index'],
    ['bargain', '全民砍价', 'bargain', offers.isBargain, '/pagesBargain/my-bargain-list'],
    ['lucky', t('xingYunZhuanPan'), 'lucky-wheel', hasWheel, '/pagesLuckyWheel/lucky-wheel/lucky-wheel'],
    ['sign', t('qianDaoYouLi'), 'sign', offers.isSign, '/pagesSign/sign/sign'],
    ['monthCard', '超级省钱卡', 'month-card', offers.isMonthCard, '/pagesMember/open-member/open-member'],
    ['invite', '邀请有礼', 'invite', offers.isInvite, '/pagesPullNew/index/index'],
    ['exchange', t('duiHuanShangCheng'), 'exchange', offers.isExchange, '/pagesExchange/exchange-index/exchange-index', 'open'],
    ['partner', t('fenXiangZhuanQian'), 'partner', offers.isPartner, '/pagesPartner/index/index'],
    ['publish', t('bianMinFuWu'), 'publish', offers.isCompany, '/pagesSocialInfo/user-social-service/user-social-service'],
    ['campus', t('xiaoYuanFuWu'), 'school', offers.isSchool, '/pagesCampusInfo/user-campus-service'],
  ]
}

// prettier-ignore
const recommended = ({ settings, zone, seeksPartners }: Facts): Row[] => [
  ['riderEnter', t('qiShouRuZhu'), 'rider-enter', isOne(zone.show_rider_enter), openRiderEnter],
  ['businessEnter', t('shangJiaRuZhu'), 'business-enter', isOne(zone.show_business_enter), openBusinessEnter],
  ['cooperation', t('jiaMengHeZuo'), 'cooperation', seeksPartners, '/pages/user/cooperation/cooperation-submit'],
  ['timetable', '课程表', 'timetable', isOne(settings.open_course), openTimetable],
]

// prettier-ignore
const system = ({ agency }: Facts): Row[] => [
  ['contact', t('zaiXianKeFu'), 'contact', true, '/pages/user/about/contact', 'open'],
  ['certs', '平台资质', 'certs', Boolean(agency.certs_content), route('/pagesCommon/common-rule', { type: 'certs' }), 'open'],
  ['complaint', t('touSuFanKui'), 'complaint', true, '/pagesLogin/feedback/feedback', 'open'],
  ['setting', t('sheZhi'), 'setting', true, '/pages/user/set', 'open'],
]

/**
 * The keys are the grid names that `services` accepts. Its parameter type is taken from them, so a
 * grid added here can be asked for without another edit.
 */
const grids = { mine, recommended, system }

/** The services that the operator offers now, in the order of the grid. */
export const services = (grid: keyof typeof grids, facts: Facts) =>
  grids[grid](facts)
    .filter(([, , , when]) => when)
    .map(([type, caption, icon, , target, gate]) => ({
      type,
      caption,
      icon,
      target,
      needsLogin: gate !== 'open',
    }))

/**
 * Derived from the result, so a property added to the objects above reaches the users of this type
 * by itself.
 */
export type Service = ReturnType<typeof services>[number]
