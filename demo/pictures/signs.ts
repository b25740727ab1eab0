/*
 * Draws shop logos, category icons and avatars as complete SVG strings. A name first decides the
 * motif through a table or the icon set, and a dice settles what is left open, such as colours or
 * a spare face. The functions keep no state between calls, but the order in which they roll is
 * part of the result: a dice with the same seed gives the same picture only while the draws stay
 * in the same sequence.
 */
import { iconFor, subject } from './menu'
import { circle, emoji, emojiNames, glyph, rect, run, svg, type Dice } from './svg'

/** Light and dark colour pairs for shops and promotions. */
export const tones = {
  orange: ['#ff9d4d', '#f37a1f'],
  red: ['#f7654f', '#d5352b'],
  gold: ['#ffc54a', '#f29a1f'],
  green: ['#5bb98b', '#2b8a63'],
  blue: ['#4fa8d8', '#2774ad'],
  purple: ['#8a7bd8', '#5b4bb0'],
  pink: ['#f28aa5', '#d9557c'],
  brown: ['#b07a4f', '#7c4a2a'],
  ink: ['#46505c', '#22282f'],
} satisfies Record<string, [light: string, dark: string]>

/**
 * Eight stripes of 50 fill the width of 400. Each hangs straight for 74 and ends in a half circle
 * of radius 25, so the awning reaches down to y = 99.
 */
const awning = (colour: string) =>
  [0, 1, 2, 3, 4, 5, 6, 7]
    .map(i => {
      const fill = i % 2 ? colour : '#ffeeda'
      return `<path d="M${i * 50} 0h50v74a25 25 0 0 1-50 0z" fill="${fill}"/>`
    })
    .join('') + '<path d="M0 0h400v22H0z" fill="#0002"/>'

/**
 * Twelve wedges 30 degrees apart close the full turn. Their tips meet at 200, 210 and they are 370
 * long, while the farthest corner is 290 away, so no outer edge shows.
 */
const rays = Array.from(
  { length: 12 },
  (_, i) => `<path d="M200 210L170-160h60z" transform="rotate(${i * 30} 200 210)"/>`,
).join('')

/** A shop's logo: what it sells, in a ring on a coloured background. */
export function shopSign(name: string, dice: Dice): string {
  const [light, dark] = dice.pick(Object.values(tones))
  const scene = subject(name)(dice)
  const hasAwning = dice.roll() < 0.5
  // Under an awning the ring moves down and shrinks: its white edge spans 82 to 394, so the
  // awning, painted last, overlaps its top by a little.
  const [y, r] = hasAwning ? [238, 146] : [200, 164]
  const ground = hasAwning ? '' : `<g fill="#fff" opacity=".12">${rays}</g>`
  // The clip circle is scaled along with the scene: radius 196 times 146/196 gives 146, which
  // leaves a white edge of 10 around it.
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

export function categoryIcon(name: string, dice: Dice): string {
  // The table wins, then whatever iconFor makes of the parts between hyphens, then the bags. For
  // "all-categories" the result goes unused, as a glyph is drawn instead.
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

/**
 * Each name must exist in the emoji set, because emoji reads the body of the entry without a
 * check.
 */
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
  xiaoman: 'man-student-light',
  xiaowang: 'man-facepalming-light',
  xiaochen: 'woman-student-light',
  service: 'woman-office-worker-light',
  rider: 'man-construction-worker-light',
  cook: 'man-cook-light',
}

/** Somebody's face, or the emoji that they took for it; a white outline for people without a picture. */
export function avatar(name: string, dice: Dice): string {
  if (/guest|default/.test(name)) return nobody
  // The dice is rolled for a face only if the name is neither known nor an emoji: "fox" shows the
  // fox and leaves the first roll to the background.
  const face = known[name] ?? (emojiNames().includes(name) ? name : dice.pick(faces))
  const ground = `<defs>${run('tint', dice.pick(tints))}</defs>${rect(0, 0, 200, 200, 'url(#tint)')}`
  return svg(200, 200, ground + emoji(face, 100, 108, 168))
}

/**
 * Built once while the module loads; avatar reads it when called, so it may stand below that
 * function.
 */
export const nobody = svg(
  200,
  200,
  `${rect(0, 0, 200, 200, '#ffe3c8')}${circle(100, 82, 36, '#fff')}<path d="M30 200c0-90 140-90 140 0z" fill="#fff"/>`,
)
