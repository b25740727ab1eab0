/*
 * Turns short rows of data into the wide pictures at the top of pages and dialogs. Rows with a
 * common layout go through draw, which works out positions from width and height; shared and day
 * cover two other layouts with fixed coordinates. All of them end up in one table of functions, so
 * a picture is drawn only when its entry is called.
 */
import { circle, emoji, rect, run, svg, text } from '../svg'
import { header, type Tone } from './parts'
import type { Table } from './marks'

/**
 * Read by position, so the order matters. The last two are emoji names, and an empty line makes
 * header leave out the pill below the title.
 */
type Row = [tone: Tone, title: string, line: string, height: number, left: string, right: string]

/** The headers of campaigns and boards: a title between two emojis. */
const rows: Record<string, Row> = {
  'index/activity-notice-bg': [
    'orange',
    '活动提醒',
    '好活动一个都不错过',
    360,
    'bell',
    'megaphone',
  ],
  'coupon/1': ['red', '膨胀大额神券', '小券变大券', 360, 'ticket', 'rocket'],
  'sky-coupon/1': ['red', '天天神券', '先领券 再下单', 420, 'wrapped-gift', 'ticket'],
  'bargain/14': ['orange', '全民砍价', '喊人来砍 低价拿走', 420, 'kitchen-knife', 'watermelon'],
  'collect-zan/index-bg': [
    'orange',
    '集赞领好礼',
    '一个赞 近一步',
    460,
    'thumbs-up',
    'wrapped-gift',
  ],
  'sign/bg': ['orange', '每日签到', '连续签到奖励更多', 460, 'tear-off-calendar', 'coin'],
  'user/top-contact': [
    'orange',
    '我们一直在',
    '客服每天 8:00 - 24:00',
    360,
    'telephone',
    'speech-balloon',
  ],
}

/** Headers for dialogs. */
const dialogs: Record<string, Row> = {
  'coupon/batch-top': ['red', '送你一份优惠券', '', 260, 'wrapped-gift', 'confetti-ball'],
  'coupon/batch-top-new': ['orange', '新人大礼包', '', 260, 'party-popper', 'red-envelope'],
  'coupon/shop-top': ['orange', '街坊好店送券', '', 260, 'convenience-store', 'admission-tickets'],
}

/**
 * One layout serves both lists because everything scales with the width given, 750 for pages and
 * 620 for dialogs. The keys are kept as they are and become the names in the table.
 */
const draw = (list: Record<string, Row>, width: number): Table =>
  Object.fromEntries(
    Object.entries(list).map(([name, [tone, title, line, height, left, right]]) => {
      // Height sets how low the emojis sit, width how big they are. At 750 by 360 that gives y
      // 266.4 and size 112.5; at 620 by 260 it gives 192.4 and 93.
      const [y, size] = [height * 0.74, width * 0.15]
      // The two shares of the width add up to 1, so the emojis mirror each other: 97.5 and 652.5
      // on a width of 750.
      const show: [string, number, number, number][] = [
        [left, width * 0.13, y, size],
        [right, width * 0.87, y, size],
      ]
      // Since at is not passed, header puts the title's baseline at half the height, for example
      // 180 of 360, and the emojis at 74% stay below it.
      return [name, () => header({ tone, title, line, width, height, show })]
    }),
  )

/** Leaves the lower right corner to the share button that the app puts there. */
const shared = (tone: Tone, title: string, line: string, left: string, right: string) => () =>
  header({
    tone,
    title,
    line,
    height: 380,
    at: 170,
    show: [
      [left, 84, 306, 112],
      [right, 580, 318, 92],
    ],
  })

/**
 * A bright day behind a board's search field, for dark text on top. The ground ends in the page's own
 * colour.
 */
const day =
  (
    [sky, hill, ink]: [sky: string, hill: string, ink: string],
    [title, line]: [title: string, line: string],
    show: Parameters<typeof emoji>[],
  ) =>
  () =>
    svg(
      750,
      420,
      `<defs>${run('sky', [sky, sky + '99', '#f8f8f8'])}${run('hill', [hill, hill + '00'])}</defs>` +
        rect(0, 0, 750, 420, '#fff') +
        rect(0, 0, 750, 420, 'url(#sky)') +
        circle(560, 150, 120, '#fff', 'opacity=".35"') +
        circle(560, 150, 84, '#fff', 'opacity=".4"') +
        '<path d="M250 420c60-130 180-160 290-132s150-28 210-60v192z" fill="url(#hill)"/>' +
        show.map(place => emoji(...place)).join('') +
        text(title, 32, 236, 52, ink, '') +
        text(line, 34, 282, 25, ink, 'opacity=".7"'),
    )

/**
 * Calling day or shared here only stores the arguments, as both return a function that draws
 * later. The first two colours given to day must be six-digit hex, because it appends two digits
 * of opacity to them. A repeated key replaces the earlier entry without notice, both within this
 * table and when it is merged with the others, where campaigns and scenes come later and win.
 */
export const headers: Table = {
  ...draw(rows, 750),
  ...draw(dialogs, 620),
  'socialInfo/index-bg': day(
    ['#ffd3a1', '#ffc182', '#6b3510'],
    ['街坊有事说一声', '找房子 · 淘闲置 · 请师傅'],
    [
      ['cloud', 452, 128, 74],
      ['deciduous-tree', 470, 262, 96],
      ['houses', 600, 236, 190],
      ['evergreen-tree', 712, 262, 90],
      ['bicycle', 524, 304, 66],
    ],
  ),
  'campusInfo/index-bg': day(
    ['#ffd3a1', '#8ddcb5', '#0f5136'],
    ['同学之间搭把手', '跑腿 · 二手书 · 失物招领'],
    [
      ['cloud', 470, 132, 74],
      ['deciduous-tree', 468, 260, 100],
      ['school', 596, 232, 184],
      ['deciduous-tree', 712, 264, 86],
      ['backpack', 524, 300, 62],
    ],
  ),
  'club/index-top': day(
    ['#d8ccff', '#c3b1fa', '#41308a'],
    ['找到你的同好', '打球 · 弹琴 · 拍照 · 看星星'],
    [
      ['artist-palette', 462, 150, 62],
      ['guitar', 596, 196, 148],
      ['basketball', 500, 252, 82],
      ['camera', 694, 262, 84],
    ],
  ),
  // The list covers its foot.
  'gather/list-bg': () =>
    header({
      tone: 'pink',
      title: '聚优惠',
      line: '一件也是优惠价',
      show: [
        ['shopping-bags', 98, 258, 112],
        ['yen-banknote', 590, 266, 92],
      ],
    }),
  'seckill/top-bg': shared('red', '整点开抢', '两小时一场 手慢无', 'alarm-clock', 'rocket'),
  'index/today-hot-list-bg': shared(
    'red',
    '商品飙升热榜',
    '跟着买 不会错',
    'trophy',
    'sports-medal',
  ),
  'delivery/dump-goods-bg': shared(
    'orange',
    '天天特价',
    '优惠信息 一榜打尽',
    'hamburger',
    'bubble-tea',
  ),
}
