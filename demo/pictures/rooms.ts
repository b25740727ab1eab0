/*
 * Draws photos of a shop, 600 by 480: its front, its dining hall or its kitchen. `room` splits the
 * name into kind and shop, picks a pair of colours with the dice and calls the matching function.
 * All three take the same arguments so that they can be swapped, though only the front uses the
 * shop's name and the dice.
 */
import { tones } from './signs'
import { circle, emoji, rect, svg, text, type Dice } from './svg'

type Tone = [light: string, dark: string]

/**
 * The shade is a half circle of radius 34 whose top meets the end of the cord. With a drop of 40
 * it spans 40 to 74, and the bulb peeps out below at 76.
 */
const lamp = (x: number, drop: number) =>
  `<path d="M${x} 0v${drop}" stroke="#5b4636" stroke-width="3"/>` +
  circle(x, drop + 34, 66, '#ffe9b0', 'opacity=".35"') +
  `<path d="M${x - 34} ${drop + 34}a34 34 0 0 1 68 0z" fill="#4a3a30"/>` +
  circle(x, drop + 36, 11, '#fff3c9')

/** The shop seen from the street, with its name on the sign. */
function front(shop: string, [light, dark]: Tone, dice: Dice) {
  // Long names shrink to fit the sign, which is 500 wide. Ten characters keep the full 46, twelve
  // get 40. Spreading the string counts characters rather than UTF-16 units.
  const size = Math.min(46, 480 / Math.max(4, [...shop].length))
  // Twelve stripes of 40 run from 60 to 540. Their round ends reach down to 240, just where the
  // windows begin.
  const awning = Array.from(
    { length: 12 },
    (_, i) =>
      `<path d="M${60 + i * 40} 176h40v44a20 20 0 0 1-40 0z" fill="${i % 2 ? '#fff6e8' : light}"/>`,
  )
  const glass = (x: number, width: number) =>
    rect(x, 240, width, 170, '#5d4030', 6) + rect(x + 8, 248, width - 16, 154, '#ffe7b8', 3)
  // The sign's middle is at 127. The baseline lies 0.36 of the letter size below it, so names of
  // every size look centred in height.
  return (
    rect(0, 0, 600, 480, '#bfe0ea') +
    rect(30, 40, 540, 400, '#e9d3b6') +
    `<path d="M30 90h540M30 140h540M30 240h540M30 290h540M30 340h540M30 390h540" stroke="#d8bd9a" stroke-width="2"/>` +
    rect(50, 84, 500, 86, dark, 10) +
    text(shop, 300, 127 + size * 0.36, size, '#fff') +
    glass(70, 200) +
    glass(390, 140) +
    rect(288, 238, 84, 202, '#6b4630', 6) +
    rect(298, 250, 64, 110, '#ffdf9e', 4) +
    circle(358, 384, 5, '#f2c66d') +
    awning.join('') +
    emoji('steaming-bowl', 130, 352, 84) +
    emoji(dice.pick(['teapot', 'bento-box', 'shortcake', 'teacup-without-handle']), 214, 358, 70) +
    emoji('red-paper-lantern', 460, 318, 96) +
    rect(0, 438, 600, 42, '#a9a29a') +
    emoji('potted-plant', 46, 410, 84) +
    emoji('potted-plant', 556, 410, 84)
  )
}

/** Tables under lamps, and the window. */
function hall(_: string, [light, dark]: Tone) {
  // Drawn around its own origin, with the top at 0, and then scaled and moved as a whole. The
  // chairs come before the table top, which covers their inner parts.
  const table = (x: number, y: number, size: number, dish: string) =>
    `<g transform="translate(${x} ${y})scale(${size})">` +
    `<ellipse cx="0" cy="92" rx="96" ry="14" fill="#0002"/>${rect(-8, 10, 16, 78, '#6b4630')}` +
    `${rect(-112, -24, 40, 74, dark, 10)}${rect(72, -24, 40, 74, dark, 10)}` +
    `${rect(-108, 44, 8, 46, '#6b4630')}${rect(100, 44, 8, 46, '#6b4630')}` +
    `<ellipse cx="0" cy="8" rx="88" ry="20" fill="#8a5a38"/><ellipse cx="0" cy="2" rx="88" ry="20" fill="#c99261"/>` +
    `${emoji(dish, 0, -18, 56)}</g>`
  // `rect` is called without extra attributes here, so the opacity is put in by replacing the end
  // of its tag. That works only while the tag closes with "/>". The larger table comes last, as
  // the nearer one.
  return (
    rect(0, 0, 600, 480, '#f6e6cf') +
    rect(0, 214, 600, 100, light).replace('/>', ' opacity=".35"/>') +
    rect(0, 310, 600, 170, '#b98a5e') +
    `<path d="M0 350h600M0 400h600M0 450h600" stroke="#a3764d" stroke-width="3"/>` +
    rect(190, 70, 220, 150, '#7b5538', 8) +
    `<clipPath id="view">${rect(200, 80, 200, 130, '#000', 4)}</clipPath><g clip-path="url(#view)">${emoji('cityscape', 300, 138, 232)}</g>` +
    rect(296, 80, 8, 130, '#7b5538') +
    emoji('framed-picture', 90, 150, 90) +
    emoji('potted-plant', 540, 268, 120) +
    lamp(130, 40) +
    lamp(470, 40) +
    table(170, 330, 1, 'steaming-bowl') +
    table(430, 352, 1.15, 'pot-of-food')
  )
}

/** The stove before white tiles. */
function kitchen(_: string, [light]: Tone) {
  // Each round adds one line across and one down. The lines down end at 300, behind the worktop
  // that starts at 296.
  const tiles = Array.from(
    { length: 9 },
    (_, i) => `M0 ${i * 34 + 20}h600M${i * 74 + 8} 0v300`,
  ).join('')
  const pan = (x: number, what: string) =>
    `<ellipse cx="${x}" cy="296" rx="62" ry="12" fill="#26292d"/>${emoji(what, x, 258, 104)}`
  return (
    rect(0, 0, 600, 480, '#eef3f4') +
    `<path d="${tiles}" stroke="#d6e0e2" stroke-width="3"/>` +
    `<path d="M150 0h300l50 92H100z" fill="#b9c3c9"/>${rect(100, 90, 400, 16, '#98a4ab', 4)}` +
    rect(20, 150, 120, 10, '#a5764c', 3) +
    emoji('canned-food', 50, 126, 48) +
    emoji('salt', 102, 126, 48) +
    rect(462, 150, 120, 10, '#a5764c', 3) +
    emoji('bowl-with-spoon', 494, 126, 50) +
    emoji('teapot', 550, 126, 50) +
    rect(0, 296, 600, 26, '#cfd7db') +
    rect(0, 320, 600, 160, '#aab5bb') +
    [60, 210, 360, 510].map(x => rect(x - 56, 340, 112, 110, '#98a4ab', 8)).join('') +
    pan(200, 'shallow-pan-of-food') +
    pan(390, 'pot-of-food') +
    emoji('man-cook-light', 300, 368, 220) +
    rect(0, 470, 600, 10, light)
  )
}

/**
 * The keys are the words that a picture's name may start with.
 */
const rooms = { front, hall, kitchen }

/** A room of a shop. The picture's name gives the room and the shop: "hall-老城面馆". */
export function room(name: string, dice: Dice): string {
  // `\w` matches neither a hyphen nor Chinese characters, so "hall-老城面馆" splits at its first
  // hyphen. A name that doesn't fit the pattern goes on the sign whole.
  const [, kind, shop] = /^(\w+)-(.*)$/.exec(name) ?? ['', '', name]
  const tone = dice.pick(Object.values(tones)) as Tone
  // Any other kind shows the front, with just the part after the hyphen on its sign.
  const draw = rooms[kind as keyof typeof rooms] ?? front
  return svg(600, 480, draw(shop, tone, dice))
}
