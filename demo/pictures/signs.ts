import { iconFor, subject } from './menu'
import { circle, dice as colourOf, emoji, glyph, rect, run, svg, text, type Dice } from './svg'

const brands: [light: string, dark: string][] = [
  ['#ff9d4d', '#f0641f'],
  ['#f7654f', '#d5352b'],
  ['#ffc54a', '#f29a1f'],
  ['#5bb98b', '#2b8a63'],
  ['#4fa8d8', '#2774ad'],
  ['#8a7bd8', '#5b4bb0'],
  ['#f28aa5', '#d9557c'],
  ['#b07a4f', '#7c4a2a'],
  ['#46505c', '#22282f'],
]

const awning = (colour: string) =>
  [0, 1, 2, 3, 4, 5, 6, 7]
    .map(i => {
      const fill = i % 2 ? colour : '#ffeeda'
      return `<path d="M${i * 50} 0h50v74a25 25 0 0 1-50 0z" fill="${fill}"/>`
    })
    .join('') + '<path d="M0 0h400v22H0z" fill="#0002"/>'

const rays = Array.from(
  { length: 12 },
  (_, i) => `<path d="M200 210L170-160h60z" transform="rotate(${i * 30} 200 210)"/>`,
).join('')

/** A shop's sign: what it sells in a ring on the colour of the house. */
export function shopSign(name: string, dice: Dice): string {
  const [light, dark] = dice.pick(brands)
  const scene = subject(name)(dice)
  const hasAwning = dice.roll() < 0.5
  const [y, r] = hasAwning ? [238, 146] : [200, 164]
  const ground = hasAwning ? '' : `<g fill="#fff" opacity=".12">${rays}</g>`
  return svg(
    400,
    400,
    `<defs>${run('house', [light, dark])}<clipPath id="ring">${circle(200, 200, 196, '#000')}</clipPath></defs>` +
      `${rect(0, 0, 400, 400, 'url(#house)')}${ground}` +
      circle(200, y + 8, r + 10, '#0003') +
      circle(200, y, r + 10, '#fff') +
      `<g transform="translate(200 ${y})scale(${r / 196})translate(-200 -200)" clip-path="url(#ring)">${scene}</g>` +
      (hasAwning ? awning(dark) : ''),
  )
}

const categories: Record<string, string> = {
  'fast-food': 'hamburger',
  noodles: 'steaming-bowl',
  'milk-tea': 'bubble-tea',
  breakfast: 'cooking',
  barbecue: 'meat-on-bone',
  cake: 'shortcake',
  fruit: 'strawberry',
  supermarket: 'shopping-cart',
  pharmacy: 'pill',
  flowers: 'bouquet',
  pets: 'dog-face',
  coupon: 'admission-tickets',
  calendar: 'tear-off-calendar',
  errand: 'motor-scooter',
  print: 'printer',
  school: 'school',
  hot: 'fire',
}

const tints: [string, string][] = [
  ['#fff1dc', '#ffd9a8'],
  ['#ffe7e3', '#ffc2b8'],
  ['#e5f6e8', '#bfe6c6'],
  ['#e3f1fd', '#b9dcf8'],
  ['#f0eafd', '#d5c6f7'],
  ['#fff6cf', '#ffe48a'],
]

/** The round mark of a category. */
export function categoryIcon(name: string, dice: Dice): string {
  const icon = categories[name] ?? iconFor(name.split('-')) ?? 'shopping-bags'
  const inside =
    name === 'all-categories'
      ? glyph('squares-four-fill', 80, 80, 92, '#f37a1f')
      : emoji(icon, 80, 78, 106)
  return svg(
    160,
    160,
    `<defs>${run('tint', dice.pick(tints), 'x2="1" y2="1"')}</defs>${rect(4, 4, 152, 152, 'url(#tint)', 60)}${inside}`,
  )
}

const faces = [
  'woman-light',
  'man-light',
  'girl-light',
  'boy-light',
  'man-curly-hair-light',
  'woman-curly-hair-light',
  'old-woman-light',
  'cat-face',
  'panda',
  'fox',
  'rabbit-face',
  'koala',
  'penguin',
  'tiger-face',
]

const known: Record<string, string> = {
  xiaolan: 'woman-light',
  service: 'woman-office-worker-light',
  rider: 'man-construction-worker-light',
  cook: 'man-cook-light',
}

/** Somebody's face; a white outline for people without a picture. */
export function avatar(name: string, dice: Dice): string {
  if (/guest|default/.test(name)) return nobody
  const face = known[name] ?? dice.pick(faces)
  const ground = `<defs>${run('tint', dice.pick(tints))}</defs>${rect(0, 0, 200, 200, 'url(#tint)')}`
  return svg(200, 200, ground + emoji(face, 100, 108, 168))
}

export const nobody = svg(
  200,
  200,
  `${rect(0, 0, 200, 200, '#ffe3c8')}${circle(100, 82, 36, '#fff')}<path d="M30 200c0-90 140-90 140 0z" fill="#fff"/>`,
)

/** Titles of the promotions, by a word of their names. */
const titles: [word: string, title: string, line: string, shown: string][] = [
  ['summer', '清凉一夏', '外卖满30减12', 'watermelon'],
  ['tea', '奶茶星期五', '第二杯半价', 'bubble-tea'],
  ['fruit', '当季鲜果', '坏果包赔 30分钟到', 'fresh-fruit'],
  ['barbecue', '深夜食堂', '烧烤夜宵 营业到3点', 'barbecue'],
  ['flash', '限时秒杀', '每天10点开抢', 'crayfish'],
  ['new-shops', '新店尝鲜', '首单立减8元', 'spicy-hot-pot'],
  ['errand', '跑腿帮帮忙', '帮买帮送 全城30分钟', 'motor-scooter'],
  ['savings', '超级省钱卡', '一杯奶茶钱 省一个月', 'credit-card'],
  ['invite', '邀请好友', '各得8元红包', 'red-envelope'],
  ['old-town', '云澜老城', '街坊都在点的味道', 'xiaolongbao'],
  ['partner-story', '一起点亮小城', '合作伙伴的故事', 'handshake'],
  ['partner-plan', '合伙人计划', '轻投入 全程扶持', 'rocket'],
  ['breakfast', '元气早餐', '6点开始配送', 'soup-dumplings'],
  ['coupon', '天天领神券', '先领券再下单', 'admission-tickets'],
  ['campus', '校园生活圈', '同学帮同学', 'school'],
  ['club', '社团招新', '找到同好', 'guitar'],
]

const isGround = /-(bg|background|top)$/

/** A promotion; a Chinese name in the path is its title. Its ground alone lies behind the bar above it. */
export function banner(name: string, dice: Dice): string {
  const [light, dark] = /^(home|benefits)/.test(name)
    ? brands[0]
    : colourOf(name.replace(isGround, '')).pick(brands.slice(0, 7))
  const dots = [0, 1, 2, 3, 4]
    .map(() =>
      circle(
        dice.between(0, 750),
        dice.between(0, 300),
        dice.between(20, 90),
        '#fff',
        'opacity=".1"',
      ),
    )
    .join('')
  const ground = `<defs>${run('house', [light, dark], 'x2="1" y2="1"')}</defs>${rect(0, 0, 750, 300, 'url(#house)')}${dots}`
  if (isGround.test(name)) return svg(750, 300, ground)

  const title = /\p{Script=Han}/u.test(name) ? name : '好吃不贵'
  const [, words, line, shown] = titles.find(([word]) => name.includes(word)) ?? [
    '',
    title,
    '云澜人的生活平台',
    name,
  ]
  return svg(
    750,
    300,
    ground +
      `<defs><clipPath id="ring">${circle(200, 200, 196, '#000')}</clipPath></defs>` +
      circle(590, 158, 142, '#0002') +
      circle(586, 150, 142, '#fff') +
      `<g transform="translate(586 150)scale(.68)translate(-200 -200)" clip-path="url(#ring)">${subject(shown)(dice)}</g>` +
      text(words, 46, 126, 60, '#fff', '') +
      text(line, 48, 176, 27, '#fff', 'opacity=".92"') +
      rect(46, 204, 156, 50, '#fff', 25) +
      text('去看看 ›', 124, 238, 24, dark),
  )
}
