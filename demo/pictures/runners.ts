/*
 * Draws two sorts of picture for runners: portraits, and photos from their day. `runner` recolours
 * an emoji by swapping known colour codes in its markup. `ride` builds a street from a table of
 * views, with houses whose heights come from the dice, and sets the view's emoji before it.
 */
import { emoji, rect, run, svg, type Dice } from './svg'

/** Helmet, its middle, the vest and the shirt of a runner, in place of the emoji's own colours. */
const outfits = [
  ['#ffb067', '#f37a1f', '#f3661f', '#2f3a46'],
  ['#8fd0ff', '#3b82f0', '#2f7de0', '#e9eef5'],
  ['#ffe07a', '#f5b621', '#f37a1f', '#3b82f0'],
  ['#9be3bd', '#21a666', '#1b9c5f', '#33404c'],
  ['#ffb0c4', '#ea3f6e', '#f37a1f', '#5a4a66'],
]
/**
 * In the same order as the colours of an outfit. They have to match the codes in the emoji's
 * markup letter for letter; one that isn't found is passed over without an error.
 */
const own = ['#fff478', '#fcd53f', '#ff6723', '#00a6ed']

const grounds = [
  ['#e6f3ff', '#b5d8f7'],
  ['#fff0dd', '#ffd3a1'],
  ['#e8f7ec', '#bbe3c6'],
  ['#f2ecfe', '#d3c5f6'],
]

/** A runner's portrait, such as "man-2" or "woman-1". */
export function runner(name: string): string {
  const [who, number] = name.split('-')
  // Women start two places on, so "man-1" and "woman-1" differ, while "woman-1" shares place 3
  // with "man-3". The name needs a number at its end, or the place is NaN and no outfit is found.
  const place = Number(number) + (who === 'woman' ? 2 : 0)
  const outfit = outfits[place % outfits.length]
  const portrait = emoji(`${who}-construction-worker-light`, 200, 214, 380)
  // The swaps run one after another, so an outfit must not contain a colour that stands later in
  // `own`, or it would be swapped again.
  const dressed = own.reduce((body, colour, i) => body.replaceAll(colour, outfit[i]), portrait)
  // Four grounds against five outfits, so a pairing comes back only after 20 places.
  const ground = `<defs>${run('ground', grounds[place % grounds.length])}</defs>`
  return svg(400, 400, ground + rect(0, 0, 400, 400, 'url(#ground)') + dressed)
}

/**
 * Where the road begins and the houses end. The road is 80 high and fills the rest down to 400.
 */
const ROAD = 320

/** Houses along the road, with lit windows. */
function houses(width: number, colour: string, { between }: Dice) {
  const walls = []
  // Houses are 58 wide with gaps of 4. The first starts left of the frame, and the last may run
  // past the right edge, so the row has no visible end.
  for (let x = -10; x < width; x += 62) {
    const top = between(150, 260)
    // Rows of windows that fit above the road: a top of 150 gives five, one of 260 gives one. Each
    // window is a stroke 12 long and 12 thick, hence a square.
    const windows = Array.from(
      { length: Math.floor((ROAD - top - 16) / 28) },
      (_, i) => `M${x + 12} ${top + 18 + i * 28}h12M${x + 34} ${top + 18 + i * 28}h12`,
    )
    walls.push(rect(x, top, 58, ROAD - top, colour, 4))
    walls.push(`<path d="${windows.join('')}" stroke="#ffe9b0" stroke-width="12" opacity=".5"/>`)
  }
  return walls.join('')
}

type Thing = [emoji: string, x: number, y: number, size: number]

interface View {
  sky: string[]
  houses: string
  road: string
  things: Thing[]
}

/**
 * Spread first into a view, so that the view can replace a colour, as the park does with its road.
 */
const day = { sky: ['#bfe6ff', '#eefaff'], houses: '#a9c9dc', road: '#8f9aa3' }

/**
 * The first thing of each view matters most: a wide picture shows that one alone.
 */
const views: Record<string, View> = {
  dusk: {
    sky: ['#ff9d6b', '#ffe2b8'],
    houses: '#c98a6a',
    road: '#7d6a63',
    things: [
      ['sun', 300, 90, 90],
      ['motor-scooter', 170, 268, 170],
    ],
  },
  night: {
    sky: ['#18233f', '#44548a'],
    houses: '#2a3560',
    road: '#20263c',
    things: [
      ['crescent-moon', 310, 80, 80],
      ['motor-scooter', 170, 268, 170],
    ],
  },
  rain: {
    sky: ['#7f95aa', '#cdd7e0'],
    houses: '#8798a8',
    road: '#5f6b76',
    things: [
      ['cloud-with-rain', 120, 84, 130],
      ['cloud-with-rain', 296, 70, 110],
      ['motor-scooter', 200, 268, 170],
    ],
  },
  market: {
    ...day,
    things: [
      ['convenience-store', 110, 234, 180],
      ['watermelon', 236, 292, 80],
      ['leafy-green', 318, 290, 90],
    ],
  },
  park: {
    ...day,
    road: '#8cc27a',
    things: [
      ['sun', 320, 76, 90],
      ['deciduous-tree', 80, 230, 170],
      ['deciduous-tree', 340, 246, 140],
      ['bicycle', 212, 292, 140],
    ],
  },
  dog: {
    ...day,
    road: '#b9cf9a',
    things: [
      ['house-with-garden', 120, 220, 190],
      ['dog', 270, 272, 150],
    ],
  },
  flowers: {
    ...day,
    things: [
      ['bouquet', 140, 226, 190],
      ['shortcake', 290, 268, 130],
    ],
  },
  team: {
    ...day,
    things: [
      ['motor-scooter', 90, 262, 130],
      ['motor-scooter', 206, 280, 140],
      ['motor-scooter', 322, 262, 130],
    ],
  },
  medal: {
    ...day,
    things: [
      ['trophy', 200, 220, 210],
      ['sparkles', 318, 96, 80],
    ],
  },
}

/** A photo from a runner's day. One whose name begins with "wide" lies behind words: nobody rides there. */
export function ride(name: string, dice: Dice): string {
  const isWide = name.startsWith('wide-')
  // The prefix is taken off before the lookup, so both shapes share the views. Unknown names show
  // the park.
  const view = views[name.replace('wide-', '')] ?? views.park
  // A wide picture moves its thing 400 to the right, which leaves the left half free for words:
  // the sun at 300 goes to 700.
  const [width, left] = isWide ? [800, 400] : [400, 0]
  const things = isWide ? view.things.slice(0, 1) : view.things
  return svg(
    width,
    400,
    `<defs>${run('sky', view.sky)}</defs>${rect(0, 0, width, 400, 'url(#sky)')}` +
      houses(width, view.houses, dice) +
      rect(0, ROAD, width, 80, view.road) +
      things.map(([thing, x, y, size]) => emoji(thing, x + left, y, size)).join(''),
  )
}
