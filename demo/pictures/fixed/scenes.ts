/*
 * Maps picture paths to functions that return SVG markup, so a picture is drawn when its function
 * is called and not when the module loads. Some entries hand over a drawing function as it is,
 * such as loading or wheel, while others wrap a shared layout in an arrow to fix its words,
 * colours and positions. The draw function in demo/pictures/index.ts asks for a fixed picture
 * first and turns to its folders when it gets nothing back. It strips the style suffix and the
 * file extension before that, which is why the keys here carry no extension.
 */
import { nobody } from '../signs'
import { circle, emoji, glyph, rect, svg, text } from '../svg'
import {
  brush,
  code,
  emblem,
  goldCard,
  lines,
  loading,
  medal,
  notice,
  onAir,
  paper,
  portrait,
  quiet,
  wheel,
} from './drawings'
import { button, colours, entry, figure, ground, header, pinWord, plain, words } from './parts'
import type { Table } from './marks'

/**
 * Makes the thirteen keys vip/0 to vip/12, with the array index as the level: index 3 becomes the
 * key vip/3 and a function that calls medal(3). The inner arrow delays that call until the picture
 * is wanted and keeps its own level. The result is spread first into scenes, so an entry written
 * there under the same key would replace the medal. A longer array adds levels at the top end and
 * leaves the existing keys alone.
 */
const medals: Table = Object.fromEntries(
  Array.from({ length: 13 }, (_, level) => [`vip/${level}`, () => medal(level)]),
)

/** The operator's larger pictures, keyed by path below /fixed/buyer/. */
export const scenes: Table = {
  ...medals,
  // SVG paints in the order of the markup, so the joined strings run from back to front. The panel
  // here fills the whole 200 by 200 area and would hide the icon if the two were swapped. The same
  // order matters in the other entries that build their own svg: in index/contact, a white disc of
  // radius 42 lies under a coloured one of radius 37, which leaves a white ring 5 wide.
  no: () =>
    svg(
      200,
      200,
      rect(0, 0, 200, 200, '#fdf1e4') + glyph('fork-knife-fill', 100, 98, 84, '#f0cba6'),
    ),
  loading1: loading,
  'lucky-wheel': wheel,
  'live/live-ing': onAir,
  'login/login-bg': () =>
    header({
      tone: 'orange',
      title: '云澜生活',
      line: '外卖 跑腿 代驾 一个就够',
      height: 620,
      at: 250,
      show: [
        ['steaming-bowl', 170, 480, 170],
        ['motor-scooter', 375, 470, 210],
        ['bubble-tea', 580, 480, 160],
      ],
    }),
  'login/phone': () =>
    quiet(['mobile-phone', 190, 150, 150], ['speech-balloon', 282, 92, 84], ['key', 110, 190, 54]),
  'common/no-data': () =>
    quiet(['fork-and-knife-with-plate', 200, 148, 150], ['leaf-fluttering-in-wind', 304, 92, 50]),
  'common/close-order': () =>
    quiet(
      ['convenience-store', 190, 152, 160],
      ['crescent-moon', 306, 78, 60],
      ['zzz', 276, 120, 46],
    ),
  'user/cooperation-index': () =>
    quiet(['houses', 176, 160, 160], ['round-pushpin', 282, 104, 104]),
  'common/attract-investment': () =>
    header({
      tone: 'orange',
      title: '诚招城市合伙人',
      line: '成熟平台 全程扶持 共享收益',
      height: 820,
      at: 210,
      show: [
        ['cityscape', 375, 600, 400],
        ['handshake', 375, 420, 190],
        ['rocket', 130, 410, 110],
        ['chart-increasing', 620, 410, 110],
      ],
    }),
  'common/notice': () => notice('头条'),
  'campusInfo/notice': () => notice('公告'),
  'common/default-avatar': () => nobody,
  'user/avatar': () => nobody,
  'user/avatar_url': () => nobody,
  'common/id-front': () => paper('身份证人像面', 'blue', portrait),
  'common/id-back': () => paper('身份证国徽面', 'blue', emblem),
  'drive/drive-front': () => paper('驾驶证正页', 'green', portrait),
  'drive/drive-back': () => paper('驾驶证副页', 'green', lines),
  'drive/drive-new-front': () => paper('电子驾驶证正页', 'blue', portrait),
  'drive/drive-new-back': () => paper('电子驾驶证副页', 'blue', lines),
  'drive/5': () => figure('automobile', 200),
  'map/header_48-act': () =>
    svg(
      96,
      96,
      ground('orange') +
        circle(48, 48, 48, 'url(#tone)') +
        circle(48, 48, 42, '#fff') +
        emoji('person', 48, 48, 56),
    ),
  'map/rider-location': () =>
    svg(
      32,
      54,
      `${ground('orange', 'x2="0" y2="1"')}<path d="M16 24v28" stroke="#b8480f" stroke-width="4" stroke-linecap="round"/>${circle(16, 16, 15, 'url(#tone)')}${circle(16, 16, 6, '#fff')}`,
    ),
  'map/start': () => pinWord('起', 'blue'),
  'map/fetch': () => pinWord('取', 'blue'),
  'map/end': () => pinWord('收', 'orange'),
  'index/contact': () =>
    svg(
      120,
      99,
      ground('orange') +
        circle(60, 44, 42, '#fff') +
        circle(60, 44, 37, 'url(#tone)') +
        glyph('headset-fill', 60, 40, 46, '#fff') +
        rect(22, 66, 76, 30, '#fff', 15) +
        text('客服', 60, 89, 22, colours.orange),
    ),
  'index/e': () => plain('orange', 690, 200, 20),
  'index/red-packet': () => entry('拆红包', 'red-envelope', 'red'),
  'index/bargain': () => entry('砍一刀', 'kitchen-knife', 'purple'),
  'index/activity-notice-1': () => figure('bell', 160),
  'index/activity-notice-2': () => words('订阅有奖', 'red', 'gift-fill'),
  'index/activity-notice-4': () => button('立即订阅', 'orange', 420),
  'index/shop-ad-title': () => words('优选', 'orange', 'medal-fill'),
  'index/shop-ad': () =>
    svg(
      220,
      220,
      rect(0, 0, 220, 220, '#fff7ef', 14) +
        glyph('storefront-duotone', 110, 92, 100, '#f5b27d') +
        text('虚位以待', 110, 178, 26, '#d99a66'),
    ),
  'shop-detail/vip-card': () =>
    plain('ink', 690, 300, 24, glyph('crown-simple-fill', 590, 190, 230, '#ffffff1f')),
  'vip/icon-bg': goldCard,
  'user/delivery-order': () => figure('pot-of-food', 140),
  'user/run-order': () => figure('motor-scooter', 140),
  'order/icon-default': () => figure('clapping-hands', 140),
  'order/icon-diy': () => figure('yen-banknote', 140),
  'rider/rider': () => figure('motor-scooter', 200),
  'rider/siji': () => figure('oncoming-automobile', 200),
  'rider/bottom-border': () => brush,
  'rider/rider-detail-top': () =>
    plain('orange', 750, 420, 0, emoji('motor-scooter', 610, 130, 170)),
  'club/activity/activity-detail-image': () =>
    header({
      tone: 'green',
      width: 300,
      height: 300,
      at: 150,
      show: [['basketball', 150, 150, 170]],
    }),
  'about/qrcode': () => code('https://example.com/yunlan-app'),
}
