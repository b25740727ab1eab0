import { circle, emoji, glyph, rect, svg, text } from '../svg'
import { code, envelope, ladder, quiet, sayHere, shareCard } from './drawings'
import {
  button,
  figure,
  ground,
  header,
  pale,
  plain,
  poster,
  stamp,
  steps,
  ticket,
  words,
} from './parts'
import type { Table } from './marks'

/** Pictures for coupons, games and group deals. */
export const campaigns: Table = {
  'index/group-header-bg': () => pale('orange', 710, 240, 'users-three'),
  'index/gather-3': () => pale('pink', 710, 240, 'hand-coins'),
  'bargain/9': () => pale('red', 710, 240, 'scissors'),
  'index/local-group': () => pale('gold', 710, 529, 'storefront'),
  'index/seckill': () =>
    svg(
      200,
      380,
      `${ground('red', 'x2="0" y2="1"')}${rect(0, 0, 200, 380, 'url(#tone)', 18)}${glyph('lightning-fill', 130, 250, 260, '#ffffff33')}${emoji('alarm-clock', 100, 224, 84)}`,
    ),
  'index/seckill-diy': () => words('限时秒杀', 'red', 'lightning-fill'),
  'delivery/dump-goods-share': () => shareCard('天天特价', '快来薅~', 'orange', 'hamburger'),
  'delivery/share-friend-mask': () =>
    svg(750, 300, sayHere + text('点这里，发送给好友', 400, 200, 40, '#fff')),
  'coupon/7': () =>
    svg(
      110,
      44,
      `${ground('red')}<path d="M0 12Q0 0 12 0H110L92 44H0Z" fill="url(#tone)"/>${text('已膨胀', 47, 31, 24, '#fff')}`,
    ),
  'coupon/rider': () => plain('blue', 220, 220, 14),
  'coupon/take-out': () => plain('orange', 220, 220, 14),
  'coupon/share': () => shareCard('领券中心', '下单超便宜', 'red', 'ticket'),
  'coupon/swell-share': () => shareCard('膨胀大额神券', '小券变大券', 'red', 'rocket'),
  'coupon/claim-button': () => button('立即领取', 'red', 420),
  'sky-coupon/2': () => ticket(690, 180, 210),
  'sky-coupon/5': () =>
    header({
      tone: 'red',
      width: 600,
      height: 160,
      show: [
        ['ticket', 96, 80, 84],
        ['receipt', 504, 80, 84],
      ],
    }).replace('</svg>', text('领取记录', 300, 100, 56, '#fff') + '</svg>'),
  'sky-coupon/6': () =>
    header({
      tone: 'orange',
      width: 600,
      height: 200,
      at: 100,
      show: [['alarm-clock', 300, 104, 150]],
    }),
  'member/small-red': () =>
    svg(
      220,
      200,
      `<path d="M16 0H204q16 0 16 16V130a9 9 0 0 0 0 18V184q0 16-16 16H16q-16 0-16-16V148a9 9 0 0 0 0-18V16Q0 0 16 0z" fill="#ffe9e2"/>` +
        '<path d="M20 139H200" stroke="#f5b5a3" stroke-width="2" stroke-dasharray="7 7"/>',
    ),
  'shop/shop-coupon-bg': () => ticket(690, 180, 500),
  'goods/sell-out': () => stamp('已售罄'),
  'seckill/shouqing': () => stamp('已抢光'),
  'goods/mini-app-share': () =>
    svg(
      400,
      320,
      ground('orange') +
        rect(0, 0, 400, 320, '#fff') +
        rect(0, 0, 400, 96, 'url(#tone)') +
        rect(25, 99, 200, 200, '#fff3e8', 10) +
        rect(252, 236, 124, 46, 'url(#tone)', 23) +
        text('去看看', 314, 267, 22, '#fff'),
    ),
  'group/group-no-user': () =>
    svg(
      96,
      96,
      circle(48, 48, 45, '#fff7ef', 'stroke="#f5b27d" stroke-width="4" stroke-dasharray="9 7"') +
        text('?', 48, 65, 48, '#f5a05c'),
    ),
  'group/group-rule': () =>
    steps(
      [
        ['users-three', '发起拼团'],
        ['share-fat', '邀请好友'],
        ['check-circle', '人满成团'],
        ['moped', '马上配送'],
      ],
      'orange',
    ),
  'bargain-share': () => shareCard('帮我砍一刀', '就差你了', 'red', 'kitchen-knife'),
  'bargain/1': () => button('砍价拿', 'red', 220),
  'bargain/3': () => words('全民砍价', 'red'),
  'bargain/5': () => words('砍价进度', 'red', 'chart-line-down-bold'),
  'bargain/6': () => button('', 'red', 600),
  'bargain/8': () => words('砍价帮', 'red', 'users-three-fill'),
  'bargain/12': () => button('', 'grey', 600),
  'bargain/15': () =>
    svg(
      620,
      620,
      ground('orange', 'x2="0" y2="1"') +
        rect(0, 0, 620, 620, 'url(#tone)', 32) +
        rect(24, 120, 572, 476, '#fffaf3', 22) +
        emoji('party-popper', 88, 66, 84) +
        emoji('confetti-ball', 532, 66, 84),
    ),
  'bargain/poster': () =>
    poster({
      tone: 'red',
      title: '帮我砍一刀',
      line: '扫一扫 就差你了',
      show: [
        ['kitchen-knife', 375, 640, 300],
        ['watermelon', 150, 780, 150],
        ['wrapped-gift', 600, 780, 150],
      ],
    }),
  'user/lucky': () =>
    header({
      tone: 'purple',
      title: '幸运大抽奖',
      line: '好运转起来',
      height: 1560,
      at: 230,
      show: [
        ['party-popper', 96, 352, 104],
        ['four-leaf-clover', 654, 352, 104],
        ['confetti-ball', 130, 1290, 130],
        ['coin', 620, 1290, 130],
        ['wrapped-gift', 375, 1260, 240],
      ],
    }),
  'wheel/share-card': () => shareCard('幸运大转盘', '云豆神券抽不停', 'red', 'wrapped-gift'),
  'wheel/poster': () =>
    poster({
      tone: 'purple',
      title: '幸运大转盘',
      line: '扫一扫 一起来抽奖',
      show: [
        ['wrapped-gift', 375, 660, 300],
        ['coin', 130, 560, 120],
        ['party-popper', 620, 560, 120],
        ['admission-tickets', 150, 800, 120],
        ['four-leaf-clover', 610, 800, 120],
      ],
    }),
  'vip/share-card': () => shareCard('云澜会员', '越用越省', 'orange', 'crown'),
  'vip/poster': () =>
    poster({
      tone: 'gold',
      title: '云澜会员',
      line: '扫一扫 一起升级',
      show: [
        ['crown', 375, 660, 300],
        ['gem-stone', 130, 560, 120],
        ['sports-medal', 620, 560, 120],
        ['ticket', 150, 800, 120],
        ['trophy', 610, 800, 120],
      ],
    }),
  'red-packet/bg': () =>
    header({
      tone: 'red',
      title: '拼手气红包',
      height: 1334,
      at: 270,
      show: [
        ['red-paper-lantern', 74, 480, 100],
        ['red-paper-lantern', 676, 480, 100],
      ],
    }),
  'red-packet/1': () => envelope(false),
  'red-packet/2': () => envelope(true),
  'red-packet/5': () =>
    svg(
      150,
      44,
      `${ground('gold')}${rect(0, 0, 150, 44, 'url(#tone)', 22)}${glyph('crown-simple-fill', 26, 21, 30, '#fff')}${text('手气最佳', 92, 31, 23, '#fff')}`,
    ),
  'sign/checked': () =>
    svg(
      96,
      60,
      `${ground('red')}${rect(0, 0, 96, 46, 'url(#tone)', 23)}<path d="M38 44h20L48 58z" fill="#e83a2a"/>${text('今天', 48, 33, 28, '#fff')}`,
    ),
  'pullNew/pullNew1': () =>
    header({
      tone: 'orange',
      title: '邀请好友赚奖励',
      line: '好友下单 你我都有礼',
      height: 560,
      at: 220,
      show: [
        ['girl-light', 310, 440, 140],
        ['boy-light', 445, 440, 140],
        ['red-envelope', 140, 410, 120],
        ['coin', 610, 410, 110],
      ],
    }),
  'pullNew/cover': () =>
    header({
      tone: 'orange',
      title: '喊朋友来云澜',
      line: '来一位 得5云豆',
      height: 560,
      at: 220,
      show: [
        ['balloon', 96, 250, 92],
        ['sparkles', 654, 250, 92],
        ['girl-light', 290, 430, 150],
        ['boy-light', 455, 430, 150],
        ['wrapped-gift', 120, 420, 116],
        ['coin', 630, 420, 108],
      ],
    }),
  'pullNew/card': () => shareCard('来云澜一起吃', '送你新人红包', 'orange', 'red-envelope'),
  'pullNew/poster': () =>
    poster({
      tone: 'orange',
      title: '来云澜一起吃',
      line: '扫一扫 领新人红包',
      show: [
        ['red-envelope', 375, 640, 280],
        ['girl-light', 150, 560, 150],
        ['boy-light', 600, 560, 150],
        ['bubble-tea', 140, 800, 130],
        ['pizza', 610, 800, 130],
      ],
    }),
  'pullNew/pullNew2': () => ticket(690, 180, 345),
  'pullNew/pullNew3': () =>
    quiet(
      ['girl-light', 142, 160, 116],
      ['boy-light', 258, 160, 116],
      ['party-popper', 322, 76, 56],
    ),
  'pullNew/pullNew4': () => words('我邀请的好友', 'orange', 'users-three-fill'),
  'pullNew/pullNew5': () =>
    steps(
      [
        ['share-fat', '分享海报'],
        ['user-plus', '好友注册'],
        ['gift', '奖励到账'],
      ],
      'orange',
    ),
  'partner/1': () =>
    header({
      tone: 'red',
      title: '分享赚钱',
      line: '自购省钱 分享有佣',
      height: 560,
      at: 220,
      show: [
        ['yen-banknote', 375, 430, 170],
        ['megaphone', 140, 410, 120],
        ['chart-increasing', 610, 410, 120],
      ],
    }),
  'partner/cover': () =>
    header({
      tone: 'red',
      title: '云澜分享官',
      line: '好店告诉朋友 佣金留给自己',
      height: 560,
      at: 220,
      show: [
        ['party-popper', 92, 250, 92],
        ['megaphone', 658, 250, 92],
        ['yen-banknote', 375, 430, 170],
        ['steaming-bowl', 150, 420, 116],
        ['bubble-tea', 600, 420, 116],
      ],
    }),
  'partner/poster': () =>
    poster({
      tone: 'red',
      title: '一起分享赚钱',
      line: '扫一扫 好店都在这里',
      show: [
        ['yen-banknote', 375, 640, 280],
        ['steaming-bowl', 150, 560, 150],
        ['bubble-tea', 600, 560, 150],
        ['coin', 140, 800, 120],
        ['shopping-bags', 610, 800, 130],
      ],
    }),
  'partner/card': () => shareCard('边吃边赚', '快来一起分享', 'red', 'yen-banknote'),
  'partner/2': () => words('三步轻松赚', 'red', 'hand-coins-fill'),
  'partner/3': () =>
    ladder([
      ['megaphone', '分享好店', '把喜欢的店铺发给朋友'],
      ['shopping-bags', '好友下单', '一年内的每一单都算'],
      ['coin', '佣金到账', '满5元就能提现'],
    ]),
  'promote/partner': () =>
    poster({
      tone: 'orange',
      title: '云澜生活',
      line: '扫一扫 领新人红包',
      show: [
        ['steaming-bowl', 190, 610, 190],
        ['bubble-tea', 560, 610, 190],
        ['motor-scooter', 375, 740, 210],
      ],
    }),
  'recharge/recharge-poster': () =>
    poster({
      tone: 'gold',
      title: '充值有礼',
      line: '充得多 送得多',
      show: [
        ['coin', 375, 650, 280],
        ['yen-banknote', 150, 780, 170],
        ['wrapped-gift', 600, 780, 160],
        ['admission-tickets', 620, 560, 110],
        ['party-popper', 130, 560, 110],
      ],
    }),
  'recharge/recharge': () => figure('yen-banknote', 240),
  'group-chat/bg-top': () =>
    header({
      tone: 'orange',
      title: '加群领福利',
      line: '每天一个专属红包',
      height: 360,
      at: 170,
      show: [
        ['speech-balloon', 100, 230, 100],
        ['red-envelope', 650, 230, 100],
      ],
    }),
  'group-chat/qrcode': () => code('https://example.com/yunlan-group'),
}
