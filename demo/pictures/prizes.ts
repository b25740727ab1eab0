/*
 * Draws the small pictures of what a lucky draw can give, among them tickets with a worth and a
 * unit. `prize` finds the drawing by name and runs it, with the single coin for names it doesn't
 * know.
 */
import { ground, type Tone } from './fixed/parts'
import { emoji, glyph, rect, svg, text } from './svg'

/** A small ticket with its worth. */
export function ticket(worth: string, unit: string, kind: string, tone: Tone) {
  // The texts meet here, so that they overlap in no font.
  const middle = 70 + worth.length * 11
  // The worth ends at `middle` and the unit begins there. "5" puts the joint at 81 and "8.8" at
  // 103, so a longer worth moves it right and the pair stays roughly centred.
  return svg(
    160,
    120,
    ground(tone) +
      '<path d="M8 24q0-12 12-12h120q12 0 12 12v24a12 12 0 0 0 0 24v24q0 12-12 12H20q-12 0-12-12V72a12 12 0 0 0 0-24z" fill="url(#tone)"/>' +
      text(worth, middle, 66, 46, '#fff', 'text-anchor="end"') +
      text(unit, middle, 64, 22, '#fff', '') +
      rect(28, 76, 104, 24, '#fff', 12) +
      text(kind, 80, 94, 17, '#b8441c'),
  )
}

const thing = (...parts: string[]) => svg(160, 120, parts.join(''))

const drawings: Partial<Record<string, () => string>> = {
  // Has to stay, as `prize` falls back on it.
  coin: () => thing(emoji('coin', 80, 60, 104)),
  coins: () =>
    thing(emoji('coin', 48, 82, 68), emoji('coin', 112, 82, 68), emoji('coin', 80, 40, 68)),
  // The handle comes first, so that the cup covers its open ends.
  cup: () =>
    thing(
      '<path d="M102 40h10a20 20 0 0 1 0 42H98" fill="none" stroke="#f37a1f" stroke-width="9"/>',
      '<path d="M32 14h74v76a18 18 0 0 1-18 18H50a18 18 0 0 1-18-18z" fill="#ff9a45"/>',
      rect(28, 10, 82, 10, '#ffc78f', 5),
      glyph('heart-fill', 69, 64, 42, '#fff'),
    ),
  umbrella: () => thing(emoji('umbrella', 80, 60, 108)),
  takeaway: () => ticket('5', '元', '外卖券', 'orange'),
  errand: () => ticket('3', '元', '跑腿券', 'blue'),
  discount: () => ticket('8.8', '折', '外卖券', 'red'),
  // Taller than the others by 40, to make room for the words below the clover.
  thanks: () =>
    svg(
      160,
      160,
      emoji('four-leaf-clover', 80, 58, 104) + text('谢谢参与', 80, 142, 28, '#8a5a2b'),
    ),
}

/** What the lucky draw gives. */
export const prize = (name: string) => (drawings[name] ?? drawings.coin!)()
