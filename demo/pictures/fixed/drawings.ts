/*
 * Builds pictures as strings of SVG markup, from animations to envelopes, medals and cards. The
 * exported functions return a finished picture, while blob, lines, portrait, emblem and sayHere
 * are bare fragments that have to be placed inside one. A fill of url(#tone) refers to the
 * gradient that ground defines, so a picture using that fill must also include ground. Later
 * markup paints over earlier markup, which makes the order of concatenation the stacking order.
 */
import { renderSVG } from 'uqr'
import { circle, emoji, glyph, rect, run, svg, text } from '../svg'
import { colours, ground, header, type Tone } from './parts'

const blob =
  '<path d="M40 150C10 70 90 20 170 34 250 6 370 40 364 130 374 220 280 252 200 240 120 262 60 220 40 150Z" fill="#fff0e0"/>'

/** An illustration for an empty state. */
export const quiet = (...things: [string, number, number, number][]) =>
  svg(
    400,
    280,
    blob +
      '<ellipse cx="200" cy="238" rx="110" ry="12" fill="#eed3b8"/>' +
      '<g fill="#ffc58f"><circle cx="70" cy="70" r="7"/><circle cx="336" cy="196" r="9"/><circle cx="318" cy="58" r="5"/></g>' +
      things.map(thing => emoji(...thing)).join(''),
  )

/**
 * Has to be a child of the element it turns. The animation replaces that element's own transform,
 * so wheel puts it on a plain group and leaves the rotation of the slices inside untouched.
 */
const turning = (x: number, y: number, seconds: number) =>
  `<animateTransform attributeName="transform" type="rotate" from="0 ${x} ${y}" to="360 ${x} ${y}" dur="${seconds}s" repeatCount="indefinite"/>`

/** The loading animation: a courier on the road. */
export const loading = () =>
  svg(
    240,
    200,
    '<g stroke="#ffb775" stroke-width="6" stroke-linecap="round"><path d="M8 78h34M0 104h26M14 130h30"><animateTransform attributeName="transform" type="translate" values="14;-14;14" dur=".7s" repeatCount="indefinite"/></path></g>' +
      `<g>${emoji('motor-scooter', 132, 96, 132)}<animateTransform attributeName="transform" type="translate" values="0 0;0 -6;0 0" dur=".45s" repeatCount="indefinite"/></g>` +
      '<path d="M16 170h208" stroke="#f37a1f" stroke-width="6" stroke-linecap="round" stroke-dasharray="26 18"><animate attributeName="stroke-dashoffset" values="0;44" dur=".5s" repeatCount="indefinite"/></path>',
  )

/**
 * Only the group of slices spins. The hub and the ribbon come after it in the markup, so they
 * stand still and cover the slices.
 */
export const wheel = () => {
  // Eight wedges, 45 degrees apart, close the circle. Each is drawn pointing up and then turned
  // about the centre at 60, 56: number 3 is yellow and sits at 135 degrees. Another count needs
  // another angle and another wedge width.
  const slices = Array.from(
    { length: 8 },
    (_, i) =>
      `<path d="M60 56L42 13a47 47 0 0 1 36 0z" fill="${i % 2 ? '#ffd65c' : '#fff'}" transform="rotate(${i * 45} 60 56)"/>`,
  )
  return svg(
    120,
    142,
    ground('red') +
      circle(60, 56, 55, 'url(#tone)') +
      `<g>${slices.join('')}${turning(60, 56, 5)}</g>` +
      circle(60, 56, 16, 'url(#tone)', 'stroke="#fff" stroke-width="3"') +
      rect(10, 100, 100, 36, 'url(#tone)', 18) +
      text('抽大奖', 60, 126, 23, '#fff'),
  )
}

/**
 * Three bars that shrink and grow at different speeds, about 0.7, 0.9 and 1.1 seconds, so they
 * drift out of step. Height and y change together and always add up to 38, which keeps the feet
 * still. The replace opens the self-closing rect so that it can hold the animations.
 */
export const onAir = () =>
  svg(
    48,
    48,
    [8, 20, 32]
      .map((x, i) =>
        rect(x, 10, 8, 28, '#fff', 4).replace(
          '/>',
          `><animate attributeName="height" values="28;10;28" dur="${0.7 + i * 0.2}s" repeatCount="indefinite"/><animate attributeName="y" values="10;28;10" dur="${0.7 + i * 0.2}s" repeatCount="indefinite"/></rect>`,
        ),
      )
      .join(''),
  )

/** A sample document, shown as the background of its upload field. */
export const paper = (title: string, tone: 'blue' | 'green', inside: string) =>
  svg(
    340,
    214,
    ground(tone) +
      rect(0, 0, 340, 214, '#f3f7fd', 16) +
      rect(24, 24, 292, 166, '#fff', 12).replace('/>', ' stroke="#bcd3f5" stroke-width="2"/>') +
      inside +
      circle(170, 107, 32, 'url(#tone)') +
      glyph('camera-fill', 170, 107, 38, '#fff') +
      text(title, 170, 172, 20, '#7a8aa5'),
  )

/**
 * Coordinates here and in portrait and emblem fit the white sheet that paper draws, which spans 24
 * to 316 across and 24 to 190 down.
 */
export const lines =
  '<path d="M44 60h96M44 84h72" stroke="#dbe6f7" stroke-width="9" stroke-linecap="round"/>'
export const portrait =
  lines +
  rect(236, 48, 58, 74, '#e3ecfa', 6) +
  circle(265, 76, 13, '#c3d5f0') +
  '<path d="M244 122c0-34 42-34 42 0z" fill="#c3d5f0"/>'
export const emblem = lines + circle(262, 84, 24, '#f7d9d4')

export const shareCard = (title: string, line: string, tone: Tone, icon: string) =>
  header({ tone, title, line, width: 500, height: 400, at: 120, show: [[icon, 250, 300, 170]] })

/**
 * The curve's control point lies 150 below its ends, so the line dips by half of that, 75, in the
 * middle. The flap and the pocket of envelope use the same curve; y must match theirs or the trim
 * leaves the edge.
 */
const hem = (y: number) =>
  `<path d="M20 ${y}q260 150 520 0" fill="none" stroke="#ffd98a" stroke-width="5"/>`

/**
 * When open, the sheet is painted before the pocket and so looks tucked in. The pocket's edge dips
 * to 475 at its lowest, just above the sheet's foot at 480, which therefore stays hidden. When
 * closed, the round seal sits over the lowest point of the flap, at 411.
 */
export const envelope = (isOpen: boolean) =>
  svg(
    560,
    680,
    rect(14, 14, 532, 652, '#ffd98a', 42) +
      rect(20, 20, 520, 640, '#c9221a', 36) +
      (isOpen
        ? rect(56, 60, 448, 420, '#fffaf0', 24) +
          '<path d="M20 400q260 150 520 0v224q0 36-36 36H56q-36 0-36-36z" fill="#c9221a"/>' +
          hem(400)
        : '<path d="M20 56q0-36 36-36h448q36 0 36 36v280q-260 150-520 0z" fill="#dd3324"/>' +
          hem(336) +
          text('恭喜发财', 280, 190, 60, '#ffe2a8') +
          text('送你一个拼手气红包', 280, 250, 32, '#ffe2a8') +
          circle(280, 408, 76, '#d99a2b') +
          circle(280, 400, 76, '#ffd873') +
          text('開', 280, 428, 78, '#b8621b')),
  )

export const medal = (level: number) => {
  // Picked by the remainder of level, so the colours repeat while the label keeps counting: level
  // 9 takes the second pair again but reads V9. The level has to be a whole number from 0 up, or
  // the lookup finds no pair.
  const metals = [
    ['#c4d8a9', '#7d9d57'],
    ['#eab78a', '#b06f3c'],
    ['#e3e8f0', '#8d99ab'],
    ['#ffd968', '#dc9210'],
    ['#8fe0d0', '#3a8f80'],
    ['#93c0ff', '#3d6fd0'],
    ['#c3a8ff', '#7450cc'],
    ['#ff9cbb', '#cc4670'],
  ]
  // The pale overlay below repeats the left half of this outline as a path of its own, so a change
  // of shape has to be made in both.
  const shield = 'M60 8l42 20v38c0 25-21 38-42 48C39 104 18 91 18 66V28z'
  return svg(
    120,
    120,
    `<defs>${run('metal', metals[level % metals.length], 'x2="1" y2="1"')}</defs>` +
      `<path d="${shield}" fill="url(#metal)" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>` +
      '<path d="M60 8v106C39 104 18 91 18 66V28z" fill="#fff" opacity=".2"/>' +
      glyph('crown-simple-fill', 60, 47, 42, '#fff') +
      text(`V${level}`, 60, 90, 28, '#fff'),
  )
}

/** The ground of a membership card, like brushed gold. */
export const goldCard = () => {
  // Slanted stripes 14 wide, one every 44: number 2 runs from 338 at the foot to 478 at the top.
  // Those further right are cut off by the card's edge.
  const rays = Array.from(
    { length: 9 },
    (_, i) => `<path d="M${250 + i * 44} 280L${390 + i * 44} 0h14L${264 + i * 44} 280z"/>`,
  )
  return svg(
    600,
    280,
    `<defs>${run('gold', ['#fff3d6', '#f3d497', '#d9a65a'], 'x2="1" y2="1"')}</defs>` +
      rect(0, 0, 600, 280, 'url(#gold)') +
      `<g fill="#fff" opacity=".16">${rays.join('')}</g>` +
      glyph('crown-simple-fill', 470, 170, 300, '#ffffff40', -12),
  )
}

/**
 * The attributes added to the first svg tag place the code as a nested picture, with 16 of white
 * on each side: 16 + 328 + 16 = 360.
 */
export const code = (words: string) =>
  svg(
    360,
    360,
    rect(0, 0, 360, 360, '#fff', 20) +
      renderSVG(words).replace('<svg', '<svg x="16" y="16" width="328" height="328"'),
  )

export const brush = svg(
  120,
  20,
  `${ground('orange')}<path d="M6 12Q60 22 114 8" stroke="url(#tone)" stroke-width="8" stroke-linecap="round" fill="none"/>`,
)

/**
 * The plate is 70 wide whatever the word, enough for three Chinese characters at size 22. The skew
 * moves the foot about 4 to the left.
 */
export const notice = (word: string) =>
  svg(
    146,
    29,
    `<g transform="skewX(-8)">${text('云澜', 36, 24, 26, '#3a3a3c')}${rect(70, 1, 70, 27, colours.orange, 7)}${text(word, 105, 22, 22, '#fff')}</g>`,
  )

/** An arrow to the share button in the upper right corner. */
export const sayHere =
  '<path d="M596 120C736 150 726 40 704 26M682 44l22-20 20 24" stroke="#fff" stroke-width="7" stroke-linecap="round" stroke-linejoin="round" fill="none"/>'

/** Steps one below the other, each with its number, an emoji and a line of text. */
export const ladder = (list: [icon: string, title: string, line: string][]) =>
  svg(
    690,
    list.length * 172 - 12,
    ground('red') +
      list
        .map(([icon, title, line], i) => {
          // A tile of 148 plus a gap of 24. Three steps make a picture 504 high, with the last
          // tile ending at 492.
          const y = i * 172
          const left = 'text-anchor="start"'
          return (
            rect(20, y, 650, 148, '#fff3ee', 28) +
            circle(112, y + 74, 56, '#fff') +
            emoji(icon, 112, y + 74, 76) +
            text(title, 196, y + 68, 34, '#5a2a20', left) +
            text(line, 196, y + 108, 24, '#a0705f', left).replace('700', '400') +
            circle(622, y + 74, 24, 'url(#tone)') +
            text(String(i + 1), 622, y + 84, 28, '#fff')
          )
        })
        .join(''),
  )
