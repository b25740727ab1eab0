/*
 * Draws dishes from above as SVG fragments around the origin. A serving picks the vessel and
 * arranges the filling in it: `heap` scatters the bites, `sprinkle` adds the garnish, and `bowl`,
 * `plate` or `steamer` lays the vessel beneath. Shapes and gradients are defined under fixed ids
 * and referred to by them, so whatever uses an id must come with its definition. The dice vary
 * places, turns and glazes, while layers are painted in the order of the text, the later ones on
 * top.
 */
import { circle, emoji, glow, run, type Dice } from './svg'

/** Pieces of food seen from above, each centred on the origin. */
const bites = {
  beef: '<path d="M-25-7C-21-20 17-21 25-8 30 7 13 17-7 16-23 15-29 4-25-7Z" fill="#93513a"/><path d="M-17-6c9-6 25-7 32-1M-18 3c10 6 24 6 33-1" stroke="#c08a6b" stroke-width="3" fill="none" stroke-linecap="round"/>',
  pork: '<path d="M-25-8C-19-19 20-20 25-8 29 6 13 15-7 14-23 14-29 4-25-8Z" fill="#c26a43"/><path d="M-22-4C-12 3 14 3 24-4" stroke="#f3d2b3" stroke-width="7" fill="none"/>',
  chicken:
    '<path d="M-18-9C-10-20 11-18 18-8 24 4 13 17-4 16-20 15-25 0-18-9Z" fill="#d98a3a"/><path d="M-11-7c6-5 14-5 19 0" stroke="#f7cd87" stroke-width="5" fill="none" stroke-linecap="round"/>',
  duck: '<path d="M-28-5C-20-17 22-17 28-5 26 8-24 8-28-5Z" fill="#a5431f"/><path d="M-27-1C-14 9 16 9 27-1 24 13-22 13-27-1Z" fill="#f0d3b4"/>',
  fish: '<path d="M-27-6C-16-19 19-17 27-4 23 13-17 17-27 7Z" fill="#fbf3e4"/><path d="M-14-9l5 19M0-11l5 21M13-9l4 15" stroke="#e6cfae" stroke-width="3" stroke-linecap="round"/>',
  shrimp:
    '<path d="M-20 8C-26-14 6-27 20-9 27 5 15 20 1 17 9 9 9-1 1-3-7-5-9 3-7 12Z" fill="#f2855a"/><path d="M-14-4l8 5M-5-12l4 9M7-13l-3 9M17-6l-9 4" stroke="#fdd0b4" stroke-width="3" stroke-linecap="round"/>',
  tofu: '<rect x="-16" y="-14" width="32" height="30" rx="5" fill="#e9cf9f"/><rect x="-16" y="-15" width="32" height="26" rx="5" fill="#fff6de"/>',
  egg: '<ellipse rx="26" ry="22" fill="#fffdf6"/><circle cx="2" r="12" fill="#f49b1f"/><circle cx="-2" cy="-4" r="4" fill="#ffd48a"/>',
  scramble:
    '<path d="M-19-7C-9-19 4-9 12-14 25-13 22 4 14 9 4 19-4 8-13 12-26 8-25-1-19-7Z" fill="#ffcf3f"/><path d="M-9-4c5-4 9 1 15-3" stroke="#fff0ae" stroke-width="4" fill="none" stroke-linecap="round"/>',
  greens:
    '<path d="M0 32C-5 10-23 5-18-14-14-31 14-31 18-14 23 5 5 10 0 32Z" fill="#5d9f3f"/><path d="M0 33V-17M0 4l-9-10M0-1l9-9" stroke="#dcefc2" stroke-width="4" fill="none" stroke-linecap="round"/>',
  tomato:
    '<path d="M-22-6C-20 22 20 22 22-6 9-11-9-11-22-6Z" fill="#e04a2d"/><path d="M-13-1C-8 10 8 10 13-1Z" fill="#f98b62"/>',
  potato:
    '<path d="M-20-11l31-6c8 0 11 5 9 11l-31 18c-8 2-15-2-15-8Z" fill="#f0c25b"/><path d="M-14-7l28-6" stroke="#fbe4a2" stroke-width="5" stroke-linecap="round"/>',
  mushroom:
    '<path d="M-19 2C-20-21 20-21 19 2 18 8 7 5 6 5V17H-6V5C-7 5-18 8-19 2Z" fill="#ecd9bb"/><path d="M-14-1C-10-12 10-12 14-1" stroke="#a87c50" stroke-width="5" fill="none"/>',
  lotus:
    '<circle r="20" fill="#f7e9d0"/><g fill="#c9a878"><circle cy="-11" r="3.5"/><circle cy="11" r="3.5"/><circle cx="-10" cy="-5" r="3.5"/><circle cx="10" cy="-5" r="3.5"/><circle cx="-10" cy="6" r="3.5"/><circle cx="10" cy="6" r="3.5"/></g>',
  ball: '<circle r="15" fill="#e8d6bd"/><circle cx="-3" cy="-4" r="11" fill="#fff8ea"/>',
  peanut:
    '<ellipse rx="10" ry="7" fill="#c98d4b"/><ellipse cx="-2" cy="-2" rx="6" ry="3" fill="#ecc48d"/>',
  chili:
    '<path d="M-19 3C-9-9 9-9 21-3 10 7-8 11-19 3Z" fill="#c8281d"/><path d="M-10 0C-3-4 4-4 10-3" stroke="#f2806a" stroke-width="3" fill="none" stroke-linecap="round"/>',
  onion: '<circle r="7" fill="none" stroke="#74b043" stroke-width="4"/>',
  corn: '<g fill="#ffc933"><circle r="6"/><circle cx="11" cy="3" r="6"/><circle cx="5" cy="-10" r="6"/></g>',
  carrot: '<circle r="13" fill="#f0832d"/><circle r="6" fill="#f9a75c"/>',
  cucumber:
    '<circle r="16" fill="#4f9a47"/><circle r="13" fill="#d6eeb4"/><circle r="5" fill="#b6db8c"/>',
  sausage:
    '<ellipse rx="20" ry="13" fill="#b9402c"/><ellipse rx="15" ry="9" fill="#e58568"/><path d="M-8-2h4M3 2h5M-1-4h3" stroke="#fbd0bd" stroke-width="3"/>',
  /** The icons are read only once a picture needs them. */
  get crayfish() {
    return emoji('lobster', 0, 0, 76)
  },
} satisfies Record<string, string>

/**
 * `satisfies` keeps the exact keys of `bites`, so a newly drawn bite joins this type and passes
 * `isBite` without further changes.
 */
export type Bite = keyof typeof bites
/**
 * Looks at own keys only, so that a word such as "constructor" isn't taken for a bite. It doesn't
 * read the value either, so asking about crayfish loads no icon.
 */
export const isBite = (word: string): word is Bite => Object.hasOwn(bites, word)

/**
 * The golden angle, about 2.4 radians or 137.5 degrees. Turning by it from one bite to the next
 * spreads them around the middle without forming spokes.
 */
const GOLDEN = Math.PI * (3 - Math.sqrt(5))

/** Bites in a loose heap, the last ones on top in the middle. */
function heap(dice: Dice, names: Bite[], count: number, spread: number, size = 1): string {
  // A bite named twice is defined once, since its name serves as the id, but it still takes two
  // turns below: beef, beef, egg gives two pieces of beef for each egg. `names` must not be empty
  // unless `count` is 0.
  const defs = [...new Set(names)].map(name => `<g id="${name}">${bites[name]}</g>`).join('')
  const lying = Array.from({ length: count }, (_, i) => {
    // Goes from the rim inwards, so the last bites are painted over the others. The square root
    // keeps the density even over the area. With 7 bites and a spread of 66, the first lies about
    // 64 from the middle and the last about 19.
    const away = spread * Math.sqrt((count - i - 0.4) / count)
    const angle = i * GOLDEN + dice.roll() / 2
    // Math.round reads only its first argument, so the index that map passes along does no harm.
    const [x, y] = [away * Math.cos(angle), away * Math.sin(angle)].map(Math.round)
    const name = names[i % names.length]
    // Transforms apply from right to left: a bite is scaled and turned about its own middle before
    // it is moved to its place.
    const scale = size === 1 ? '' : `scale(${size})`
    return `<use href="#${name}" transform="translate(${x} ${y})rotate(${dice.between(0, 360)})${scale}"/>`
  })
  return `<defs>${defs}</defs>${lying.join('')}`
}

const sprinkle = (dice: Dice, colours: string[], spread: number, count = 16) =>
  Array.from({ length: count }, () => {
    // With rolls from 0 to 1, a factor of 7 covers slightly more than the full turn of about 6.28.
    // The square root stops the garnish from crowding in the middle: a roll of .25 lands at half
    // the spread.
    const [angle, away] = [dice.roll() * 7, spread * Math.sqrt(dice.roll())]
    const [x, y] = [away * Math.cos(angle), away * Math.sin(angle)].map(Math.round)
    return circle(x, y, dice.between(3, 5), dice.pick(colours))
  }).join('')

const glazes = [
  ['#ffffff', '#d9dfe4'],
  ['#fdf4e3', '#dcc7a3'],
  ['#5b6f7d', '#2f3d47'],
  ['#3d3a3a', '#1d1b1c'],
  ['#c9dfe0', '#7fa7ab'],
]

/**
 * Lies off the middle, down and to the right, and reaches past a dish of radius 150. It is filled
 * from the gradient `shade`, which each serving has to define itself.
 */
const shadow = '<circle cx="9" cy="16" r="166" fill="url(#shade)"/>'
/**
 * The last colour has a fourth digit, an alpha of 0, so the shadow fades out instead of ending in
 * an edge.
 */
const shade = glow('shade', ['#200', '#200', '#2000'])

interface Filling {
  bites: Bite[]
  sauce: [light: string, dark: string]
}

/**
 * The inner wall has the glaze's gradient reversed, which makes the bowl look hollow. The soup
 * names its light colour twice, so that it darkens only towards the rim. The white gleam comes
 * after the food to stay on top.
 */
function bowl(dice: Dice, [light, dark]: string[], inside: string): string {
  const glaze = dice.pick(glazes)
  return (
    `<defs>${shade}${run('glaze', glaze, 'x2="1" y2="1"')}${run('wall', glaze.toReversed(), 'x2="1" y2="1"')}` +
    `${glow('soup', [light, light, dark])}</defs>${shadow}` +
    circle(0, 0, 142, 'url(#glaze)') +
    circle(0, 0, 131, 'url(#wall)') +
    circle(0, 2, 121, 'url(#soup)') +
    inside +
    '<path d="M-112-82A139 139 0 0 1-40-133" stroke="#fff" stroke-width="6" stroke-linecap="round" fill="none" opacity=".6"/>'
  )
}

/**
 * The half-transparent wall shows only as a thin ring between the radii of about 107 and 112,
 * because the glaze is painted again over its middle. That ring separates the rim from the flat
 * part.
 */
function plate(dice: Dice, inside: string): string {
  const glaze = dice.pick(glazes)
  return (
    `<defs>${shade}${run('glaze', glaze, 'x2="1" y2="1"')}${run('wall', glaze.toReversed(), 'x2="1" y2="1"')}</defs>${shadow}` +
    circle(0, 0, 150, 'url(#glaze)') +
    circle(0, 0, 112, 'url(#wall)', 'opacity=".55"') +
    circle(0, 1, 107, 'url(#glaze)') +
    inside
  )
}

/**
 * Eight wavy lines, 16 apart, make one layer of noodles.
 */
const strands = (colour: string, edge: string) => {
  const lines = [-60, -44, -28, -12, 4, 20, 36, 52]
    .map(y => `M-92 ${y}C-50 ${y - 26} 0 ${y + 26} 92 ${y - 6}`)
    .join('')
  // The lines are drawn twice, 13 wide in the edge colour and then 9 wide in the noodle colour,
  // which leaves an outline of 2 on either side. The group "noodles" must not set a stroke of its
  // own, or both copies would lose theirs. Three turned copies of the bundle make the tangle.
  return (
    `<defs><g id="noodles" fill="none" stroke-linecap="round"><path id="n" d="${lines}"/></g>` +
    `<g id="bundle"><use href="#noodles" stroke="${edge}" stroke-width="13"/><use href="#noodles" stroke="${colour}" stroke-width="9"/></g></defs>` +
    '<use href="#bundle" transform="scale(1.08)"/><use href="#bundle" transform="rotate(68)scale(.92)"/><use href="#bundle" transform="rotate(-38)scale(.86)"/>'
  )
}

const grain =
  '<defs><pattern id="grain" width="26" height="22" patternUnits="userSpaceOnUse"><g fill="#e9dfcb"><ellipse cx="6" cy="5" rx="5" ry="2" transform="rotate(30 6 5)"/><ellipse cx="18" cy="9" rx="5" ry="2" transform="rotate(-40 18 9)"/><ellipse cx="8" cy="17" rx="5" ry="2" transform="rotate(-10 8 17)"/></g></pattern></defs>'

/**
 * Three outlines of shrinking size: a darker edge, the white mound, and the grain pattern on the
 * innermost, so that the rim of the rice stays smooth. The pattern's definition has to be included
 * for that last fill to work.
 */
const grains = (dice: Dice) =>
  grain +
  '<path d="M-104-18C-100-70-50-112 6-108 70-104 110-52 106 2 104 26 70 8 40 20 4 34-16 66-50 62-88 56-108 20-104-18Z" fill="#efe7d8"/>' +
  '<path d="M-98-22C-92-70-48-104 6-101 62-97 100-52 98-6 92 12 62 0 34 12 0 26-20 56-50 52-82 46-102 14-98-22Z" fill="#fffdf8"/>' +
  '<path d="M-88-22C-82-64-44-92 6-90 56-86 88-48 86-10 80 2 54-6 28 2-6 16-26 46-50 42-74 36-92 12-88-22Z" fill="url(#grain)"/>' +
  sprinkle(dice, ['#2d2a26', '#e9dfcb'], 50, 6)

/**
 * With a radius of 37 a bun fits the spacing in `steamer`; a larger one would overlap its
 * neighbours.
 */
const bun =
  '<circle cy="5" r="37" fill="#d8c6a8"/><circle r="37" fill="#fffaf0"/><path d="M0-4C-6-16-16-22-26-22M0-4C2-16 12-24 22-26M0-4C12-6 24-2 32 6M0-4C6 6 8 20 4 32M0-4C-10 2-20 10-26 20M0-4C-12-6-24-6-34-2" stroke="#dccbae" stroke-width="4" fill="none" stroke-linecap="round"/>'
const dumpling =
  '<path d="M-40 12C-42-24 42-24 40 12 36 28-36 28-40 12Z" fill="#d8c6a8"/><path d="M-40 7C-42-30 42-30 40 7 34 22-34 22-40 7Z" fill="#fffaf0"/><path d="M-35-4C-24-30 24-30 35-4" stroke="#e4d4b8" stroke-width="10" fill="none" stroke-dasharray="8 4"/>'

/** A bamboo steamer with seven copies of one item. */
function steamer(dice: Dice, one: string): string {
  // Six copies stand 78 from the middle and therefore also 78 from each other. Buns 74 wide thus
  // leave gaps of 4, and reach out to 78 + 37 = 115, within the mat's radius of 124.
  const around = [0, 60, 120, 180, 240, 300].map(
    turn => `<use href="#one" transform="rotate(${turn})translate(78)rotate(90)"/>`,
  )
  // The slats are painted before the food and stay level, while the seven pieces are turned
  // together. A turn of up to 60 degrees is enough, since the ring of six repeats after that.
  return (
    `<defs>${shade}<g id="one">${one}</g></defs>${shadow}` +
    circle(0, 0, 150, '#b67c3e') +
    circle(0, 0, 142, '#dba964') +
    circle(0, 0, 128, '#a06a32') +
    circle(0, 0, 124, '#f0dcb4') +
    '<path d="M-116-40h232M-124 0h248M-116 40h232M-92-80H92M-92 80H92" stroke="#dcc08c" stroke-width="6"/>' +
    `<g transform="rotate(${dice.between(0, 60)})"><use href="#one"/>${around.join('')}</g>`
  )
}

const brown: Filling['sauce'] = ['#a8602c', '#6e3413']

/** Each way of serving a dish, drawn around the middle with a radius of about 150. */
export const servings = {
  // The heap is small and moved off the middle as a whole, so that the noodles remain visible
  // around it.
  noodles: (dice: Dice, { bites, sauce }: Filling) =>
    bowl(
      dice,
      sauce,
      strands('#f9dc98', '#dba956') +
        `<g transform="translate(${dice.between(-30, 30)} ${dice.between(-20, 20)})">${heap(dice, bites, 7, 66, 1.25)}</g>` +
        sprinkle(dice, ['#6fae3d', '#8dc653'], 88, 14),
    ),
  soup: (dice: Dice, { bites, sauce }: Filling) =>
    bowl(dice, sauce, heap(dice, bites, 15, 92, 1.25) + sprinkle(dice, ['#6fae3d', '#8dc653'], 98)),
  // Brings its own vessel, so it defines `shade` and `soup` itself, as `heap` and `sprinkle`
  // define neither. The bar for the handles is painted first; the pot of radius 150 covers its
  // middle and leaves 22 sticking out at each side.
  pot: (dice: Dice, { bites, sauce: [light, dark] }: Filling) =>
    `<defs>${shade}${glow('soup', [light, light, dark])}</defs>${shadow}` +
    '<path d="M-172-30h344v60h-344z" fill="#26211f"/>' +
    circle(0, 0, 150, '#3a3431') +
    circle(0, 0, 139, '#1f1b19') +
    circle(0, 0, 130, 'url(#soup)') +
    heap(dice, bites, 18, 104, 1.25) +
    sprinkle(dice, ['#f7b267', '#ffd9a0', '#7cb342'], 108, 20),
  // The filling's sauce is ignored: the bowl is always brown inside, and the rice covers most of
  // it. The topping sits low and to the right, which leaves rice in view.
  rice: (dice: Dice, { bites }: Filling) =>
    bowl(
      dice,
      brown,
      grains(dice) +
        `<g transform="translate(24 44)">${heap(dice, bites, 12, 66, 1.15)}</g>` +
        sprinkle(dice, ['#6fae3d', '#8dc653'], 90, 10),
    ),
  // Only the dark tone of the sauce is used, as a translucent puddle beneath the food.
  plate: (dice: Dice, { bites, sauce }: Filling) =>
    plate(
      dice,
      `<path d="M-104-20C-98-82-24-106 34-96 98-82 116-20 98 38 76 94-8 108-56 86-98 66-110 24-104-20Z" fill="${sauce[1]}" opacity=".75"/>` +
        heap(dice, bites, 22, 88, 1.4) +
        sprinkle(dice, ['#7cb342', '#f4ead2', '#a6d06d'], 88, 12),
    ),
  // The steamed servings ignore the filling. They can still be called with one like the others,
  // since a function may be given more arguments than it declares.
  steamer: (dice: Dice) => steamer(dice, bun),
  dumplings: (dice: Dice) => steamer(dice, dumpling),
  skewers: (dice: Dice, { bites }: Filling) => {
    // Duplicates are dropped before the cut, so a skewer shows up to three different bites. They
    // then alternate over its five places: with three names the order is 0, 1, 2, 0, 1.
    const names = [...new Set(bites)].slice(0, 3)
    const skewer = [0, 1, 2, 3, 4].map(
      i =>
        `<use href="#${names[i % names.length]}" transform="translate(${i * 38 - 84} 0)scale(.95)"/>`,
    )
    // A count of 0 makes `heap` return the definitions alone, without rolling the dice. Its own
    // defs tags are stripped because the text goes inside another defs element, next to the stick
    // that refers to those ids. The finished stick is then repeated four times, each shifted a
    // little along its length.
    return (
      `<defs>${shade}${heap(dice, names, 0, 0).replace(/<\/?defs>/g, '')}<g id="stick"><path d="M-120 0H152" stroke="#d9ad6c" stroke-width="7" stroke-linecap="round"/>${skewer.join('')}</g></defs>` +
      '<g transform="rotate(-24)"><rect x="-140" y="-104" width="292" height="226" rx="26" fill="#2004"/>' +
      '<rect x="-146" y="-114" width="292" height="226" rx="26" fill="#4b4542"/><rect x="-136" y="-104" width="272" height="206" rx="20" fill="#5f5753"/>' +
      [-76, -26, 24, 74]
        .map(y => `<use href="#stick" transform="translate(${dice.between(-10, 0)} ${y})"/>`)
        .join('') +
      sprinkle(dice, ['#f4ead2', '#c8281d', '#7cb342'], 100, 20) +
      '</g>'
    )
  },
}

export type Serving = keyof typeof servings
export type { Filling }
