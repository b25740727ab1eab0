/*
 * Draws food on a table seen from above. A dish is markup centred on 0, 0; the table function lays
 * out surface, grain and something beside, then moves the dish near the middle and enlarges it.
 * Portions and baskets make their own rolls before they call it, so a change to the number of
 * rolls in a dish also changes which table it gets.
 */
import { circle, emoji, rect, run, type Dice } from './svg'

const planks =
  '<path d="M0 98h400M0 203h400M0 306h400" stroke="#0003" stroke-width="3"/>' +
  '<path d="M20 40c90-12 150 14 250 0M120 150c90-8 170 16 260 2M10 255c60 12 160-10 240 4M160 352c70-10 130 10 220-2" stroke="#0001" stroke-width="4" fill="none"/>'

/**
 * Brings its own pattern definition along, so it can be laid over a surface like the other grains.
 */
const linen =
  '<defs><pattern id="weave" width="8" height="8" patternUnits="userSpaceOnUse"><path d="M0 4h8M4 0v8" stroke="#fff" stroke-opacity=".25"/></pattern></defs><path d="M0 0h400v400H0z" fill="url(#weave)"/>'

/**
 * Bands 26 wide at every 80; where two cross, the white adds up and makes the lighter squares.
 */
const checks =
  '<path d="M40 0v400M120 0v400M200 0v400M280 0v400M360 0v400M0 40h400M0 120h400M0 200h400M0 280h400M0 360h400" stroke="#fff" stroke-width="26" stroke-opacity=".13"/>'

const tables: [light: string, dark: string, grain: string][] = [
  ['#d9a06a', '#b3763f', planks],
  ['#8d5c3c', '#5f3822', planks],
  ['#ecd3ae', '#d2ac7b', planks],
  ['#f3e6d2', '#dfc8a6', linen],
  ['#e9b9a0', '#d08f72', linen],
  ['#a9c0a6', '#7d9a7c', linen],
  ['#e77c54', '#cb5433', checks],
  ['#f6c566', '#e8a33a', checks],
  ['#565d63', '#33383d', ''],
]

/**
 * Painted twice: first as a shadow moved by 5, 7 and then in colour.
 */
const chopsticks =
  '<path d="M338 20l-30 366M362 22l-34 364" stroke="#0003" stroke-width="9" stroke-linecap="round" transform="translate(5 7)"/><path d="M338 20l-30 366M362 22l-34 364" stroke="#7b2f1d" stroke-width="9" stroke-linecap="round"/>'

const saucer = (sauce: string) =>
  circle(52, 350, 42, '#0003') + circle(47, 343, 42, '#fdf8ef') + circle(47, 343, 30, sauce)

const leaves =
  '<path d="M14 60C40 10 90 6 116 20 100 62 54 82 14 60Z" fill="#5d9f3f"/><path d="M16 60C50 48 84 32 114 21" stroke="#a6d06d" stroke-width="4"/>'

/** A laid table seen from above, 400 by 400. */
export function table(dice: Dice, dish: string, scale = 1.22): string {
  const [light, dark, grain] = dice.pick(tables)
  // The empty string is one of five equal choices and leaves the table bare beside the dish.
  const beside = dice.pick([chopsticks, saucer('#9c3218'), saucer('#5a2e17'), leaves, ''])
  // At the usual scale a board of radius 152 grows to about 185, which still fits into 400 after
  // the small random shift.
  return (
    `<defs>${run('table', [light, dark], 'x2="1" y2="1"')}</defs><path d="M0 0h400v400H0z" fill="url(#table)"/>${grain}${beside}` +
    `<g transform="translate(${dice.between(190, 204)} ${dice.between(192, 206)})scale(${scale})">${dish}</g>`
  )
}

const boards = [
  circle(6, 12, 152, '#0003') + circle(0, 0, 152, '#c58a4d') + circle(0, 0, 140, '#dca765'),
  circle(6, 12, 152, '#0003') + circle(0, 0, 152, '#fff') + circle(0, 0, 112, '#eef1f3'),
  rect(-140, -128, 292, 272, '#0003', 30) +
    rect(-146, -138, 292, 272, '#b67c44', 30) +
    rect(-134, -126, 268, 248, '#cf9858', 22),
]

/**
 * The shadow lies a little right of the icon and a third of its size lower: for 0, -4 and 206 the
 * middle is 5, 65 and the radii are 87 and 41.
 */
const cast = (x: number, y: number, size: number) =>
  `<ellipse cx="${x + 5}" cy="${Math.round(y + size / 3)}" rx="${Math.round(size * 0.42)}" ry="${Math.round(size * 0.2)}" fill="#2003"/>`

/** One portion on a board or plate. */
export const portion = (icon: string) => (dice: Dice) =>
  table(dice, dice.pick(boards) + cast(0, -4, 206) + emoji(icon, 0, -4, 206, dice.between(-8, 8)))

const nest =
  circle(6, 12, 154, '#0003') +
  circle(0, 0, 150, '#a86f38') +
  circle(0, 0, 143, 'none', 'stroke="#e0b273" stroke-width="12" stroke-dasharray="16 7"') +
  circle(0, 0, 133, '#f3dfba')

/** The middle of a round basket and six places around it. */
const places = [
  [0, 0],
  [88, 0],
  [44, 76],
  [-44, 76],
  [-88, 0],
  [-44, -76],
  [44, -76],
]

/** A round basket with one kind of things or several. */
export const basket = (icons: string[]) => (dice: Dice) => {
  // The list must not be empty. As between rounds, the first and last of three icons come up half
  // as often as the middle one.
  const first = dice.between(0, icons.length - 1)
  // At most four kinds, going round the end of the list: five icons from index 3 give 3, 4, 0, 1.
  const kinds = [0, 1, 2, 3].slice(0, icons.length).map(i => icons[(first + i) % icons.length])
  const defs = kinds.map((icon, i) => `<g id="b${i}">${emoji(icon, 0, 0, 92)}</g>`).join('')
  const things = places.map(
    ([x, y], i) =>
      `${cast(x, y, 90)}<use href="#b${i % kinds.length}" transform="translate(${x} ${y})rotate(${dice.between(-20, 20)})"/>`,
  )
  // Reversed so that the middle thing is painted last and lies on top. The angles were rolled
  // before this, in the order of the places.
  return table(dice, `<defs>${defs}</defs>${nest}${things.toReversed().join('')}`)
}
