/*
 * Draws the tall pictures and share cards for partner recruitment, group chats and promotions.
 * `poster` looks a name up in a table of functions and runs only the one it finds. Some entries
 * pass a description to the imported header, code poster or share card. The others build a page of
 * cards, steps or a story here, all on `sheet`, which sets the height, the ground and the heading.
 * Positions are worked out for a page 750 wide.
 */
import { shareCard } from './fixed/drawings'
import { header, poster as codePoster } from './fixed/parts'
import { circle, emoji, rect, run, svg, text } from './svg'

const INK = '#5a3a1e'
const PAPER = '#fff7ee'
const ORANGE = '#f0641f'

/**
 * Here x is where the words begin. In calls to `text` with five arguments it is their middle, as
 * 375 is for a heading on a page 750 wide.
 */
const left = (words: string, x: number, y: number, size: number, colour: string) =>
  text(words, x, y, size, colour, '')

/** A page under a heading. The next page goes on where it ends, so its ground has no edge. */
const sheet = (height: number, title: string, body: string) =>
  svg(
    750,
    height,
    `<defs>${run('warm', ['#ffa64d', ORANGE], 'x2="1" y2="0"')}</defs>${rect(0, 0, 750, height, PAPER)}` +
      rect(255, 92, 240, 16, '#ffd9b3', 8) +
      text(title, 375, 100, 46, INK) +
      body,
  )

/**
 * The line isn't wrapped anywhere, so it has to fit the card in one piece.
 */
type Row = [icon: string, title: string, line: string]

/** Two cards in a row. */
const cards = (title: string, rows: Row[]) =>
  sheet(
    170 + Math.ceil(rows.length / 2) * 290,
    title,
    rows
      .map(([icon, name, line], i) => {
        // The fourth card, with i at 3, lands at 386, 440. It ends at 714, which leaves the same
        // margin of 36 as on the left. The page height counts started rows, so three cards take as
        // much room as four: 170 + 2 * 290 = 750.
        const [x, y] = [36 + (i % 2) * 350, 150 + Math.floor(i / 2) * 290]
        return (
          rect(x, y + 6, 328, 266, '#f6dfc6', 28) +
          rect(x, y, 328, 266, '#fff', 28) +
          circle(x + 164, y + 88, 62, '#fff0e0') +
          emoji(icon, x + 164, y + 88, 84) +
          text(name, x + 164, y + 196, 32, INK) +
          text(line, x + 164, y + 236, 22, '#a08468')
        )
      })
      .join(''),
  )

/**
 * Numbered steps, strung on a rail. The rail is painted first and both its ends hide behind
 * circles. With four steps it runs from 190 to 660, while the first circle has its middle at 213
 * and the last at 663, each with a radius of 32. The circles use the gradient `warm`, which
 * `sheet` defines.
 */
const steps = (title: string, rows: Row[]) =>
  sheet(
    170 + rows.length * 150,
    title,
    rect(92, 190, 6, rows.length * 150 - 130, '#ffd0a3', 3) +
      rows
        .map(([icon, name, line], i) => {
          // The page grows by the same 150 for each step, so change the two together, along with
          // the rail's length.
          const y = 150 + i * 150
          return (
            rect(150, y, 564, 126, '#fff', 28) +
            circle(95, y + 63, 32, 'url(#warm)') +
            text(String(i + 1), 95, y + 75, 34, '#fff') +
            left(name, 184, y + 56, 32, INK) +
            left(line, 184, y + 96, 22, '#a08468') +
            emoji(icon, 646, y + 63, 76)
          )
        })
        .join(''),
  )

const story = () => {
  // SVG text doesn't wrap, so the quotation is broken by hand. Each entry is one line, 44 below
  // the one before.
  const lines = [
    '“我送了三年外卖，镇上每条巷子都熟。',
    '回来开城，第一个月就有 60 家店上线，',
    '现在手下有 18 个骑手，都是街坊。”',
  ]
  // Exactly three fit, since the columns below are thirds of the card.
  const figures = [
    ['60 家', '首月上线商家'],
    ['18 人', '本地骑手'],
    ['5 个月', '收回投入'],
  ]
  // The card ends at 644, so longer text needs a taller card and a taller page.
  return sheet(
    720,
    '他们已经开城',
    rect(36, 150, 678, 494, '#fff', 28) +
      circle(118, 234, 52, '#ffe6cc') +
      emoji('man-light', 118, 234, 84) +
      left('老周', 194, 226, 32, INK) +
      left('柳湾镇合伙人', 194, 264, 22, '#a08468') +
      lines.map((line, i) => left(line, 72, 346 + i * 44, 27, INK)).join('') +
      figures
        .map(([figure, name], i) => {
          // The card is 678 wide and starts at 36, so a third is 226 and the middles are 149, 375
          // and 601.
          const x = 149 + i * 226
          return text(figure, x, 546, 44, ORANGE) + text(name, x, 588, 22, '#a08468')
        })
        .join(''),
  )
}

/** Pictures for customers to post. */
const likes: Parameters<typeof header>[0][] = [
  {
    tone: 'orange',
    title: '楼下的好味道',
    line: '30 分钟送到家',
    show: [
      ['steaming-bowl', 375, 500, 260],
      ['bubble-tea', 120, 590, 130],
      ['dumpling', 630, 590, 130],
    ],
  },
  {
    tone: 'green',
    title: '菜市场搬回家',
    line: '早上下单 中午下锅',
    show: [
      ['leafy-green', 375, 500, 240],
      ['tomato', 120, 590, 130],
      ['fish', 630, 590, 130],
    ],
  },
  {
    tone: 'red',
    title: '新人大红包',
    line: '搜“云澜生活”就能领',
    show: [
      ['red-envelope', 375, 500, 250],
      ['party-popper', 120, 590, 130],
      ['wrapped-gift', 630, 590, 130],
    ],
  },
]

/** Full-width pictures, which the app shows one below the other. */
const posters: Record<string, () => string> = {
  'partner-cover': () =>
    header({
      tone: 'orange',
      title: '把好生活带回家乡',
      line: '云澜生活 诚招合伙人',
      height: 800,
      at: 190,
      show: [
        ['cityscape', 375, 540, 380],
        ['handshake', 375, 660, 170],
        ['motor-scooter', 118, 640, 130],
        ['takeout-box', 632, 640, 130],
      ],
    }),
  'partner-perks': () =>
    cards('为什么选择我们', [
      ['round-pushpin', '独家区域', '一城一伙伴 不设同行'],
      ['mobile-phone', '成熟系统', '外卖 跑腿 团购 一套搞定'],
      ['rocket', '开城陪跑', '老师驻场 30 天'],
      ['coin', '收益共享', '订单 广告 会员都分成'],
    ]),
  'partner-steps': () =>
    steps('四步开城', [
      ['memo', '提交申请', '填好姓名、电话和想做的区域'],
      ['telephone-receiver', '顾问回访', '一个工作日内联系你'],
      ['houses', '实地考察', '一起看商圈、算成本'],
      ['party-popper', '签约开城', '最快 15 天上线接单'],
    ]),
  'partner-story': story,
  'local-group': () =>
    codePoster({
      tone: 'orange',
      title: '特价团购',
      line: '先囤后用 过期自动退',
      show: [
        ['pot-of-food', 190, 600, 190],
        ['microphone', 560, 600, 170],
        ['admission-tickets', 375, 760, 210],
      ],
    }),
  // The third thing overlaps the level of the first two and comes last, so it lies in front.
  gather: () =>
    codePoster({
      tone: 'pink',
      title: '聚优惠',
      line: '一件也是优惠价',
      show: [
        ['red-apple', 190, 610, 180],
        ['bouquet', 560, 610, 180],
        ['shopping-bags', 375, 760, 210],
      ],
    }),
  'willow-bay': () =>
    header({
      tone: 'green',
      title: '柳湾街坊群',
      line: '一个镇 一个群',
      height: 300,
      at: 150,
      show: [
        ['houses', 96, 190, 110],
        ['tangerine', 656, 190, 90],
      ],
    }),
  'willow-bay-group': () =>
    cards('进群就有', [
      ['red-envelope', '街坊红包', '每周一 12 点'],
      ['tangerine', '产地拼单', '枇杷 杨梅 现摘现送'],
      ['megaphone', '镇上通知', '停水停电 赶集 义诊'],
      ['steaming-bowl', '新店试吃', '前 20 名免单'],
    ]),
  'red-packet-card': () => shareCard('拼手气红包', '就差你来拆', 'red', 'red-envelope'),
  'red-packet': () =>
    codePoster({
      tone: 'red',
      title: '拼手气红包',
      line: '扫一扫 一起拆',
      show: [
        ['red-envelope', 375, 660, 320],
        ['red-paper-lantern', 110, 130, 120],
        ['red-paper-lantern', 640, 130, 120],
      ],
    }),
  'flash-sale-card': () => shareCard('限时秒杀', '整点开抢', 'red', 'alarm-clock'),
  'flash-sale': () =>
    codePoster({
      tone: 'red',
      title: '限时秒杀',
      line: '扫一扫 整点开抢',
      show: [
        ['alarm-clock', 375, 650, 280],
        ['hamburger', 130, 800, 140],
        ['bubble-tea', 620, 800, 140],
      ],
    }),
  'top-up-card': () => shareCard('充值有礼', '充得多送得多', 'gold', 'coin'),
  'likes-card': () => shareCard('集赞领好礼', '发圈就有券', 'orange', 'thumbs-up'),
  // This is the poster with the plain name; the entries spread in after it are numbered from 1, so
  // the first scene answers to "likes-1". There the scene is spread last, so a width, height or
  // `at` of its own would win over the shared values.
  likes: () =>
    codePoster({
      tone: 'orange',
      title: '集赞领好礼',
      line: '扫一扫 发圈拿外卖券',
      show: [['thumbs-up', 375, 660, 320]],
    }),
  ...Object.fromEntries(
    likes.map((scene, i) => [
      `likes-${i + 1}`,
      () => header({ width: 750, height: 750, at: 190, ...scene }),
    ]),
  ),
}

/**
 * An unknown name gives the partner cover rather than an error. The entries are functions, so
 * nothing is drawn before it is asked for.
 */
export const poster = (name: string) => (posters[name] ?? posters['partner-cover'])()
