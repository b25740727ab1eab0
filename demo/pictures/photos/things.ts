/*
 * Draws photos of a single object, 400 by 400, in five arrangements. `thing` seeds the dice with
 * the icon to choose a wall and a wood, then hands them to the arrangement that the view number
 * selects. The shadow filter goes in front of every picture, because `lifted` refers to it by id.
 */
import { circle, dice, emoji, glow, rect, run } from '../svg'

/**
 * The filter's area runs from -20% to 130% each way, with more room to the right and below, where
 * the shadow falls. A tighter area would cut it off.
 */
const LIFT =
  '<filter id="lift" x="-20%" y="-20%" width="150%" height="150%"><feDropShadow dx="7" dy="10" stdDeviation="7" flood-opacity=".38"/></filter>'

const lifted = (body: string) => `<g filter="url(#lift)">${body}</g>`
/**
 * Maps x to 400 - x, so an icon placed at 160 appears at 240. Wrap it in `lifted`, not the other
 * way round, or the shadow falls to the left.
 */
const mirrored = (body: string) => `<g transform="matrix(-1 0 0 1 400 0)">${body}</g>`

/** Daylight that falls through a window. */
export const daylight =
  '<path d="M150-20L330-20 190 420H10zM350-20h40L250 420h-40z" fill="#fff" opacity=".16"/>'

const walls = [
  ['#f3ead9', '#dccbb0'],
  ['#dfe8ea', '#b9cbd1'],
  ['#f1dfd6', '#dabdae'],
  ['#e3e8d6', '#c2ccab'],
  ['#e6e2ee', '#c3bcd6'],
]
const woods = [
  ['#d9a873', '#b57f4b'],
  ['#b98661', '#8b5c3c'],
  ['#ead2ac', '#cbaa7a'],
  ['#8f7361', '#665044'],
]

const planks = ([light, dark]: string[]) =>
  rect(0, 0, 400, 400, light) +
  `<path d="M0 82h400M0 164h400M0 246h400M0 328h400M130 0v82M290 82v82M70 164v82M230 246v82M340 328v72" stroke="${dark}" stroke-width="3"/>` +
  `<path d="M20 40q60-14 90 4M180 120q50 14 90-2M120 204q70-12 120 4M20 288q60 14 130 0M160 366q70-14 130 2" fill="none" stroke="${dark}" stroke-width="2" opacity=".45"/>`

/**
 * The stripes are half transparent, so they look darker where they cross, as in woven cloth.
 */
const blanket = ([light, dark]: string[]) =>
  rect(0, 0, 400, 400, light) +
  `<path d="M40-20v440M130-20v440M220-20v440M310-20v440M400-20v440" stroke="${dark}" stroke-width="34" opacity=".5"/>` +
  `<path d="M-20 30h440M-20 120h440M-20 210h440M-20 300h440M-20 390h440" stroke="${dark}" stroke-width="34" opacity=".5"/>`

type View = (icon: string, wall: string[], wood: string[]) => string

/**
 * The order is what the view number counts. The third copies the wall before reversing it:
 * `reverse` works in place and would flip the shared colours for later pictures. The fifth
 * squeezes 400 units of planks to 168, enough to fill the frame from 250 down.
 */
const views: View[] = [
  (icon, wall, wood) =>
    `<defs>${run('wall', wall)}${run('wood', wood)}${glow('shade', ['#0007', '#0000'])}</defs>` +
    rect(0, 0, 400, 400, 'url(#wall)') +
    daylight +
    rect(0, 286, 400, 114, 'url(#wood)') +
    rect(0, 286, 400, 5, '#fff5') +
    '<ellipse cx="212" cy="332" rx="140" ry="22" fill="url(#shade)"/>' +
    emoji(icon, 200, 204, 258),
  (icon, _, wood) =>
    planks(wood) +
    lifted(emoji(icon, 186, 196, 262, 24)) +
    lifted(circle(346, 346, 17, '#dfe3e6', 'stroke="#a9b0b5" stroke-width="3"')) +
    daylight,
  (icon, wall) =>
    `<defs>${run('wall', [...wall].reverse(), 'x2="1" y2="1"')}</defs>` +
    rect(0, 0, 400, 400, 'url(#wall)') +
    circle(70, 80, 60, '#fff', 'opacity=".3"') +
    circle(330, 40, 38, '#fff', 'opacity=".25"') +
    lifted(emoji(icon, 236, 236, 500, -8)),
  (icon, wall) => blanket(wall) + lifted(mirrored(emoji(icon, 200, 204, 276, -12))) + daylight,
  (icon, wall, wood) =>
    `<defs>${run('wall', wall)}${glow('shade', ['#0007', '#0000'])}</defs>` +
    rect(0, 0, 400, 250, 'url(#wall)') +
    `<g transform="translate(0 250)scale(1 .42)">${planks(wood)}</g>` +
    '<ellipse cx="250" cy="340" rx="120" ry="18" fill="url(#shade)"/>' +
    emoji('package', 96, 238, 168) +
    mirrored(emoji(icon, 160, 244, 212)),
]

/** One thing as its owner shows it: standing, from above, close, from behind, and beside its box. */
export function thing(icon: string, view: number): string {
  // The view is left out of the seed, so all photos of one thing show the same wall and wood.
  const { pick } = dice(icon)
  // Views count from 1 and start over after five: 1 and 6 both give the first. A view of 0 would
  // give index -1, where there is no function to call.
  return LIFT + views[(view - 1) % views.length](icon, pick(walls), pick(woods))
}
