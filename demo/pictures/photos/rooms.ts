/*
 * Draws photos of the rooms in a flat as SVG fragments, 400 by 400. `room` first paints an empty
 * box in the flat's paints, then lets the room's own function add the furniture over it in the
 * flat's accent colour. Those functions share the window, curtain and tile helpers, and their
 * coordinates rely on where the box puts its back wall. A name that is no room is taken for an
 * emoji and shown outdoors.
 */
import { circle, dice, emoji, rect } from '../svg'

/** Back wall, side walls and floor of a flat. */
const paints = [
  ['#f6efe2', '#e6dbc8', '#cfa67a'],
  ['#e4edf0', '#cddbe0', '#b98d63'],
  ['#f4e4dc', '#e4cdc2', '#d8b48c'],
  ['#e9eddc', '#d6dcc2', '#a97f5b'],
  ['#f7f5f1', '#e6e2db', '#8f7462'],
]

/** The wall at the back reaches from 80 to 320 and from 70 to 250. */
const box = ([back, side, floor]: string[]) =>
  rect(0, 0, 400, 400, '#faf8f4') +
  `<path d="M0-10L80 70v180L0 410zM400-10L320 70v180l80 160z" fill="${side}"/>` +
  rect(80, 70, 240, 180, back) +
  `<path d="M80 250h240l80 150H0z" fill="${floor}"/>` +
  '<path d="M120 250L60 400M160 250l-30 150M200 250v150M240 250l30 150M280 250l60 150" stroke="#0002" stroke-width="2"/>' +
  '<path d="M80 250h240" stroke="#0002" stroke-width="3"/>'

/**
 * A window: white frame, sky, sun, a green hill and a bar down the middle. The curve rises in the
 * left half and dips in the right, because `t` mirrors the control point, but it stays above the
 * sill.
 */
const sky = (x: number, y: number, width: number, height: number) =>
  rect(x - 6, y - 6, width + 12, height + 12, '#fff', 3) +
  rect(x, y, width, height, '#bfe3f5') +
  circle(x + width * 0.7, y + height * 0.3, height * 0.12, '#fff3c4') +
  `<path d="M${x} ${y + height}v-${height * 0.3}q${width / 4}-${height * 0.3} ${width / 2} 0t${width / 2} 0v${height * 0.3}z" fill="#9fce9b"/>` +
  rect(x + width / 2 - 2, y, 4, height, '#fff')

/**
 * Takes the same x and width as the window it belongs to. Each panel laps 4 over the glass: for a
 * window from 160 to 250 they cover 134 to 164 and 246 to 276. Height and top are fixed to suit
 * the back wall.
 */
const curtains = (x: number, width: number, colour: string) =>
  rect(x - 26, 78, 30, 150, colour, 4) +
  rect(x + width - 4, 78, 30, 150, colour, 4) +
  rect(x - 34, 72, width + 68, 7, '#8a6a50', 3)

/**
 * Only the white joints, 36 apart, so the wall's paint shows through as the tile colour. They have
 * to come before whatever hangs on the wall.
 */
const tiles =
  '<path d="M80 106h240M80 142h240M80 178h240M80 214h240M116 70v180M152 70v180M188 70v180M224 70v180M260 70v180M296 70v180" stroke="#fff" stroke-width="2" opacity=".8"/>'

/**
 * Each function gets the accent colour and returns what goes over the box, from the back to the
 * front.
 */
const rooms: Record<string, (colour: string) => string> = {
  living: colour =>
    sky(220, 92, 80, 84) +
    curtains(220, 80, colour) +
    emoji('framed-picture', 132, 122, 58) +
    `<ellipse cx="190" cy="332" rx="130" ry="34" fill="${colour}" opacity=".55"/>` +
    emoji('couch-and-lamp', 168, 242, 196) +
    emoji('potted-plant', 340, 280, 108),
  bedroom: colour =>
    sky(160, 92, 90, 70) +
    curtains(160, 90, colour) +
    emoji('bed', 206, 268, 250) +
    emoji('teddy-bear', 52, 300, 78),
  // The cupboards reach down to 270, past the wall's foot at 250, so they seem to stand out into
  // the room.
  kitchen: colour =>
    tiles +
    sky(170, 90, 70, 56) +
    rect(80, 196, 240, 12, '#fff', 2) +
    rect(80, 208, 240, 62, colour) +
    '<path d="M140 208v62M200 208v62M260 208v62" stroke="#0003" stroke-width="2"/>' +
    emoji('cooking', 124, 172, 66) +
    emoji('pot-of-food', 262, 172, 62) +
    rect(318, 104, 66, 214, '#eef1f3', 8) +
    '<path d="M318 190h66M328 150v26M328 204v44" stroke="#b9c1c7" stroke-width="4"/>' +
    emoji('broccoli', 208, 184, 30),
  bathroom: colour =>
    tiles +
    emoji('mirror', 130, 138, 84) +
    rect(196, 120, 90, 8, '#c7ced2', 3) +
    rect(206, 124, 34, 56, colour, 3) +
    emoji('bathtub', 186, 262, 196) +
    emoji('toilet', 330, 270, 100),
  // The washing hangs from the line at y 100, so each piece sits about half its own size below it:
  // 126 for a size of 54, 122 for 40.
  balcony: colour =>
    sky(90, 78, 220, 148) +
    emoji('cityscape', 150, 182, 92) +
    '<path d="M84 100h232" stroke="#7d858b" stroke-width="3"/>' +
    emoji('t-shirt', 136, 126, 54) +
    emoji('jeans', 198, 130, 56) +
    emoji('socks', 254, 122, 40) +
    rect(80, 222, 240, 8, colour, 3) +
    emoji('potted-plant', 70, 292, 120) +
    emoji('chair', 306, 298, 128),
  // The shelf's top at 156 is where the books end, 28 below their middle at 128. The chair comes
  // last, to stand before the desk.
  study: colour =>
    sky(220, 90, 76, 70) +
    curtains(220, 76, colour) +
    emoji('books', 116, 128, 56) +
    rect(92, 156, 80, 8, '#8a6a50', 2) +
    rect(96, 224, 210, 14, '#a9764a', 3) +
    rect(108, 238, 10, 88, '#8a5c38') +
    rect(284, 238, 10, 88, '#8a5c38') +
    emoji('laptop', 160, 192, 74) +
    emoji('teacup-without-handle', 232, 206, 34) +
    emoji('chair', 214, 304, 136),
}

const outside = (icon: string) =>
  rect(0, 0, 400, 400, '#cfe8f5') +
  circle(330, 70, 34, '#fff3c4') +
  emoji('cloud', 96, 76, 96) +
  rect(0, 316, 400, 84, '#a7b39a') +
  emoji(icon, 196, 204, 270) +
  emoji('deciduous-tree', 50, 270, 130) +
  emoji('deciduous-tree', 358, 284, 110)

/** A room of a flat; each flat has colours of its own. */
export function room(name: string, flat: number): string {
  const draw = rooms[name]
  // The name itself becomes the icon here, and the flat plays no part.
  if (!draw) return outside(name)
  // Flats 2 and 7 share their paints, as the list has five. The dice is seeded with the flat and
  // not the room, so that every room of a flat gets the same accent colour.
  return (
    box(paints[flat % paints.length]) +
    draw(dice(`flat ${flat}`).pick(['#d98f6c', '#7fa7b8', '#93a97c', '#c7a2b8', '#d9b45e']))
  )
}
