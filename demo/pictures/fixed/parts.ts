import { circle, emoji, glyph, rect, run, svg, text } from '../svg'

export const colours = {
  orange: '#f37a1f',
  red: '#f0452c',
  gold: '#f5a623',
  green: '#21a666',
  blue: '#3b82f0',
  purple: '#8b5cf6',
  pink: '#f2547d',
  ink: '#3a3a3c',
  grey: '#8e8e93',
  white: '#ffffff',
}

export type Colour = keyof typeof colours

/** A small one-colour icon. */
export const mark = (name: string, colour: Colour = 'ink') =>
  svg(96, 96, glyph(name, 48, 48, 88, colours[colour]))

const pairs: Record<string, [light: string, dark: string]> = {
  orange: ['#ffa64d', '#f3661f'],
  red: ['#ff7a5c', '#e83a2a'],
  gold: ['#ffcf5c', '#f59b1f'],
  green: ['#4ccf92', '#1b9c5f'],
  blue: ['#63abfa', '#3370e4'],
  purple: ['#a98bfa', '#7145e0'],
  pink: ['#fb8caa', '#ea3f6e'],
  grey: ['#d3d5da', '#aeb1b8'],
  ink: ['#5f6470', '#2b2e35'],
}

export type Tone = keyof typeof pairs

export const ground = (tone: Tone, direction = 'x2="1" y2="1"') =>
  `<defs>${run('tone', pairs[tone], direction)}</defs>`

/** A white icon on a round or rounded field of colour. */
export const badge = (name: string, tone: Tone, radius = 48) =>
  svg(
    96,
    96,
    `${ground(tone)}${rect(0, 0, 96, 96, 'url(#tone)', radius)}${glyph(name, 48, 48, 58, '#fff')}`,
  )

/** An icon in two tones, as in a grid of services. */
export const service = (name: string, colour: Colour) =>
  svg(96, 96, glyph(`${name}-duotone`, 48, 48, 90, colours[colour]))

export const figure = (name: string, size = 120) =>
  svg(size, size, emoji(name, size / 2, size / 2, size * 0.94))

/** Words as a picture, one line high. */
export function words(title: string, tone: Tone, icon?: string) {
  const width = title.length * 40 + (icon ? 52 : 8)
  return svg(
    width,
    52,
    ground(tone, 'x2="1" y2="0"') +
      (icon ? glyph(icon, 24, 26, 46, 'url(#tone)') : '') +
      text(title, icon ? 52 : 2, 41, 38, 'url(#tone)', 'font-style="italic"'),
  )
}

export const button = (caption: string, tone: Tone, width = 320) =>
  svg(
    width,
    88,
    ground(tone, 'x2="0" y2="1"') +
      rect(0, 6, width, 82, '#0002', 41) +
      rect(0, 0, width, 82, 'url(#tone)', 41) +
      rect(14, 5, width - 28, 24, '#fff3', 12) +
      text(caption, width / 2, 54, 36, '#fff'),
  )

/** Estimates a text's width: Chinese characters are square, others about half as wide. */
const widthOf = (words: string, size: number) =>
  [...words].reduce((sum, letter) => sum + (letter > '\u2e80' ? size : size * 0.56), 0)

const outlined = (title: string, x: number, y: number, size: number, edge: string) =>
  text(
    title,
    x,
    y + size * 0.07,
    size,
    edge,
    `text-anchor="middle" stroke="${edge}" stroke-width="${size * 0.16}" stroke-linejoin="round"`,
  ) + text(title, x, y, size, '#fff')

const beams = (x: number, y: number) =>
  `<g fill="#fff" opacity=".1">${Array.from({ length: 14 }, (_, i) => `<path d="M${x} ${y}l-64-1440h128z" transform="rotate(${(i * 360) / 14} ${x} ${y})"/>`).join('')}</g>`

interface Scene {
  tone: Tone
  title?: string
  line?: string
  /** Emojis as name, x, y, size. */
  show?: [string, number, number, number][]
  width?: number
  height?: number
  /** The y of the title's baseline. */
  at?: number
}

/** A festive header: rays, a big title and things around it. */
export function header({
  tone,
  title = '',
  line = '',
  show = [],
  width = 750,
  height = 420,
  at = height * 0.5,
}: Scene) {
  const edge = pairs[tone][1]
  const size = Math.min(100, (width * 0.66) / Math.max(4, title.length))
  const lineWidth = widthOf(line, 28)
  return svg(
    width,
    height,
    ground(tone, 'x2="0" y2="1"') +
      rect(0, 0, width, height, 'url(#tone)') +
      beams(width / 2, at - size / 3) +
      // The page goes on in the same colour, without rays.
      run('foot', [edge + '00', edge]) +
      rect(0, height * 0.6, width, height * 0.4, 'url(#foot)') +
      show
        .map(
          ([name, x, y, wide]) =>
            circle(x, y, wide * 0.64, '#fff', 'opacity=".24"') + emoji(name, x, y, wide),
        )
        .join('') +
      (title && outlined(title, width / 2, at, Math.round(size), edge)) +
      (line &&
        rect(width / 2 - lineWidth / 2 - 26, at + 26, lineWidth + 52, 50, '#fff', 25) +
          text(line, width / 2, at + 61, 28, edge)),
  )
}

/** A plain background for text that the app puts on top. */
export const plain = (tone: Tone, width: number, height: number, radius = 0, inside = '') =>
  svg(
    width,
    height,
    ground(tone) +
      rect(0, 0, width, height, 'url(#tone)', radius) +
      `<clipPath id="edge">${rect(0, 0, width, height, '#000', radius)}</clipPath><g clip-path="url(#edge)">` +
      circle(width * 0.92, height * 0.1, height * 0.5, '#fff', 'opacity=".12"') +
      circle(width * 0.76, height * 1.05, height * 0.36, '#fff', 'opacity=".1"') +
      `${inside}</g>`,
  )

/** A pale ground that fades out downwards, for dark text on top. */
export const pale = (tone: Tone, width: number, height: number, icon: string) =>
  svg(
    width,
    height,
    `<defs><linearGradient id="fade" x2="0" y2="1"><stop stop-color="${pairs[tone][0]}" stop-opacity=".5"/><stop offset="1" stop-color="${pairs[tone][0]}" stop-opacity="0"/></linearGradient></defs>` +
      rect(0, 0, width, height, 'url(#fade)') +
      circle(width * 0.94, 10, 150, '#fff', 'opacity=".3"') +
      circle(width * 0.62, -30, 110, '#fff', 'opacity=".25"') +
      glyph(`${icon}-fill`, width * 0.62, 44, 96, '#ffffff88', -14),
  )

/** A coupon's background: a ticket with two notches at its tear line. */
export function ticket(width: number, height: number, tear: number) {
  const r = 14
  const path =
    `M16 0H${tear - r}a${r} ${r} 0 0 0 ${2 * r} 0H${width - 16}q16 0 16 16V${height - 16}q0 16-16 16` +
    `H${tear + r}a${r} ${r} 0 0 0-${2 * r} 0H16q-16 0-16-16V16Q0 0 16 0z`
  return svg(
    width,
    height,
    `<clipPath id="edge"><path d="${path}"/></clipPath><g clip-path="url(#edge)">${rect(0, 0, width, height, '#fff4ec')}${rect(tear, 0, width - tear, height, '#ffe2cf')}</g>` +
      `<path d="M${tear} 22V${height - 22}" stroke="#f0a57d" stroke-width="2" stroke-dasharray="7 7"/>`,
  )
}

/** A pin for the map; its tip is the middle of the lower edge. */
const pin = (inside: string, tone: Tone) =>
  svg(
    72,
    88,
    ground(tone) +
      '<ellipse cx="36" cy="83" rx="13" ry="4" fill="#0003"/>' +
      '<path d="M36 84C26 68 4 58 4 34a32 32 0 0 1 64 0c0 24-22 34-32 50z" fill="url(#tone)" stroke="#fff" stroke-width="3"/>' +
      circle(36, 34, 23, '#fff') +
      inside,
  )

export const pinWord = (word: string, tone: Tone) =>
  pin(text(word, 36, 44, 28, pairs[tone][1]), tone)

/** A stamp across a picture. */
export const stamp = (word: string) =>
  svg(
    240,
    240,
    rect(0, 0, 240, 240, '#0006') +
      `<g transform="rotate(-14 120 120)" fill="none" stroke="#fff">${circle(120, 120, 78, '#0005', 'stroke-width="5"')}${circle(120, 120, 67, 'none', 'stroke-width="2" stroke-dasharray="5 5"')}</g>` +
      `<g transform="rotate(-14 120 120)">${text(word, 120, 134, 40, '#fff')}</g>`,
  )

/** A round floating button with its name on a ribbon. */
export const entry = (name: string, icon: string, tone: Tone, move = '') =>
  svg(
    120,
    142,
    ground(tone) +
      circle(60, 60, 54, '#fff') +
      circle(60, 60, 49, 'url(#tone)') +
      `<g>${emoji(icon, 60, 56, 74)}${move}</g>` +
      rect(8, 98, 104, 36, 'url(#tone)', 18) +
      rect(8, 98, 104, 36, 'none', 18).replace('/>', ' stroke="#fff" stroke-width="3"/>') +
      text(name, 60, 125, 24, '#fff'),
  )

/** Steps side by side, joined by arrows. */
export const steps = (list: [icon: string, name: string][], tone: Tone) => {
  const wide = 690 / list.length
  return svg(
    690,
    180,
    ground(tone) +
      list
        .map(([icon, name], i) => {
          const x = wide * (i + 0.5)
          const arrow = i ? glyph('caret-right-bold', wide * i, 62, 30, pairs[tone][0]) : ''
          return (
            arrow +
            circle(x, 62, 46, 'url(#tone)') +
            glyph(`${icon}-fill`, x, 62, 52, '#fff') +
            text(name, x, 152, 26, '#5a4a40')
          )
        })
        .join(''),
  )
}

/** A full poster. The app puts its QR code on the white square. */
export const poster = (scene: Scene) =>
  header({ width: 750, height: 1334, at: 320, ...scene }).replace(
    '</svg>',
    rect(205, 959, 340, 340, '#fff', 28) + '</svg>',
  )
