/*
 * Draws promotion banners as SVG text. The picture's name decides everything: a word in it selects
 * the texts, the subject and the colours, and its ending selects the size and layout. A name
 * ending in "-background" yields only a coloured backdrop without texts. The dice place the
 * bubbles and are handed on to the subject's drawing.
 */
import { subject } from './menu'
import { tones } from './signs'
import { circle, rect, run, svg, text, type Dice } from './svg'

type Tone = keyof typeof tones

/** A promotion is chosen by a word in the picture's name. */
const promotions: [word: string, title: string, line: string, shown: string, tone: Tone][] = [
  ['home', '云澜生活', '好吃的都在这里', 'takeout-box', 'orange'],
  ['benefits', '福利社', '省下来的都是赚的', 'gift', 'red'],
  ['specials', '今天吃点好的', '天天特价 一榜打尽', 'watermelon', 'orange'],
  ['tea', '下午茶时间', '满25减4 满45减9', 'bubble-tea', 'pink'],
  ['fruit', '当季鲜果', '坏果包赔 30分钟到', 'fresh-fruit', 'green'],
  ['barbecue', '深夜食堂', '烧烤夜宵 营业到3点', 'barbecue', 'purple'],
  ['flash', '限时秒杀', '两小时一场 整点开抢', 'crayfish', 'red'],
  ['new-shops', '新店尝鲜', '咔滋炸鸡 满40减7', 'fried-chicken', 'red'],
  ['errand', '跑腿帮帮忙', '帮买帮送 全城30分钟', 'motor-scooter', 'blue'],
  ['parcels', '快递一起取', '到站就取 送到门口', 'package', 'green'],
  ['driver', '酒后找代驾', '人到车到 安心到家', 'automobile', 'purple'],
  ['savings', '超级省钱卡', '一杯奶茶钱 省一个月', 'credit-card', 'brown'],
  ['invite', '邀请好友', '每来一位 得5云豆', 'red-envelope', 'red'],
  ['old-town', '云澜老城', '街坊都在点的味道', 'xiaolongbao', 'orange'],
  ['university-town', '云澜大学城', '一直送到宿舍楼下', 'school', 'green'],
  ['breakfast', '元气早餐', '5点半出笼 现蒸现送', 'soup-dumplings', 'gold'],
  ['coupon', '天天领神券', '先领券再下单', 'admission-tickets', 'red'],
  ['flea-market', '周末旧物市集', '用不上的 给它找个新家', 'bicycle', 'blue'],
  ['handymen', '家里坏了找师傅', '都是住在附近的人', 'toolbox', 'orange'],
  ['textbooks', '教材别买新的', '学长的笔记也一起带走', 'books', 'purple'],
  ['lost-and-found', '谁的伞落下了', '捡到丢了 都来说一声', 'umbrella', 'blue'],
  ['campus', '校园生活圈', '同学帮同学', 'school', 'green'],
  ['my-clubs', '我的社团', '加入的社团 报名的活动', 'basketball', 'green'],
  ['club', '社团招新', '找到同好', 'guitar', 'purple'],
]

/**
 * The x range is that of the widest banner, so on a narrow one some bubbles may fall outside the
 * picture and fewer are seen.
 */
const bubbles = (dice: Dice, height: number) =>
  [0, 1, 2, 3, 4]
    .map(() => {
      const [x, y] = [dice.between(0, 750), dice.between(0, height)]
      return circle(x, y, dice.between(20, 90), '#fff', 'opacity=".1"')
    })
    .join('')

/** The backdrop behind the app's top bar and first blocks, which fades into the page. */
const backdrop = ([light, dark]: string[], dice: Dice) =>
  svg(
    750,
    560,
    `<defs>${run('tone', [dark, dark, light])}${run('end', ['#fff', '#fff', '#000'])}` +
      `<mask id="fade">${rect(0, 0, 750, 560, 'url(#end)')}</mask></defs>` +
      `<g mask="url(#fade)">${rect(0, 0, 750, 560, 'url(#tone)')}${bubbles(dice, 300)}</g>`,
  )

/**
 * The order matters, because the title and line spots are spread straight into the arguments of
 * `text`. The third number is a font size there, but a radius for the round picture.
 */
type Spot = [x: number, y: number, size: number]

interface Shape {
  size: [width: number, height: number]
  title: Spot
  line: Spot
  /** The round picture, by its radius. */
  shown: Spot
}

/**
 * Used when no ending in `narrow` matches, so also for names ending in "-card" or "-top".
 */
const wide: Shape = {
  size: [750, 300],
  title: [46, 126, 60],
  line: [48, 176, 27],
  shown: [586, 150, 142],
}

/** Banners of less width or height, by the end of their name. */
const narrow: [end: string, shape: Shape][] = [
  ['-tall', { size: [350, 420], title: [30, 84, 52], line: [32, 126, 25], shown: [188, 288, 118] }],
  ['-strip', { size: [710, 200], title: [40, 94, 48], line: [42, 140, 25], shown: [590, 100, 84] }],
  ['-small', { size: [345, 200], title: [22, 62, 36], line: [23, 94, 19], shown: [272, 138, 72] }],
]

/** A promotion banner. An unknown name in Chinese becomes its title. */
export function banner(name: string, dice: Dice): string {
  // The first matching word wins, so a longer word must stand before one that it contains:
  // "my-clubs-card" also contains "club" and gets its own texts only because "my-clubs" is listed
  // earlier. The fallback is evaluated only without a match, so a known name uses up no roll for
  // its colour.
  const [, title, line, shown, tone] = promotions.find(([word]) => name.includes(word)) ?? [
    '',
    /\p{Script=Han}/u.test(name) ? name : '好吃不贵',
    '云澜人的生活平台',
    name,
    dice.pick(['orange', 'red', 'green', 'blue', 'purple'] as const),
  ]
  const colours = tones[tone]
  if (name.endsWith('-background')) return backdrop(colours, dice)

  const shape = narrow.find(([end]) => name.endsWith(end))?.[1] ?? wide
  const [width, height] = shape.size
  const ground =
    `<defs>${run('house', colours, 'x2="1" y2="1"')}</defs>` +
    rect(0, 0, width, height, 'url(#house)') +
    bubbles(dice, height)
  // Both placements shrink the whole content about the origin and then move it. On a card, the
  // title's x of 46 becomes 82 + 46 × .78, about 118; at the top, its baseline of 126 becomes 74 +
  // 126 × .74, about 167.
  const isTop = name.endsWith('-top')
  // A carousel card is cropped at both sides, and the app's bar lies over a picture at the top.
  const place = isTop ? 'translate(20 74)scale(.74)' : 'translate(82 33)scale(.78)'
  // The subject is centred on (200, 200) and clipped to a radius of 196. Dividing by 209 rather
  // than 196 leaves a white rim: with a radius of 142 the picture reaches about 133, so 9 remain
  // around it.
  const [x, y, radius] = shape.shown
  // Its position is fixed for the wide shape, so it is left out of the narrow ones, and of
  // pictures at the top as well.
  const button = rect(46, 204, 156, 50, '#fff', 25) + text('去看看 ›', 124, 238, 24, colours[1])
  return svg(
    width,
    height,
    ground +
      `<g transform="${isTop || name.endsWith('-card') ? place : ''}">` +
      `<defs><clipPath id="ring">${circle(200, 200, 196, '#000')}</clipPath></defs>` +
      circle(x + 4, y + 8, radius, '#0002') +
      circle(x, y, radius, '#fff') +
      `<g transform="translate(${x} ${y})scale(${radius / 209})translate(-200 -200)" clip-path="url(#ring)">${subject(shown)(dice)}</g>` +
      text(title, ...shape.title, '#fff', '') +
      text(line, ...shape.line, '#fff', 'opacity=".92"') +
      (shape === wide && !isTop ? button : '') +
      '</g>',
  )
}
