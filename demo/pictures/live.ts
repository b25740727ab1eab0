/*
 * Paints a stream cover from back to front, so the counter at 480 hides the lower part of the
 * person and of the light beams. The goods are a 400 square drawing scaled by .81 to 324 and moved
 * to 138, 338, which centres them on the round plate at 300, 500.
 */
import { subject } from './menu'
import { circle, emoji, rect, run, svg, type Dice } from './svg'

/**
 * Used unless the name contains flower or fruit, even inside a longer word.
 */
const cooks = ['woman-cook-light', 'man-cook-light', 'cook-light']
const growers = ['woman-farmer-light', 'man-farmer-light']
const walls = [
  ['#ffb199', '#d9465a'],
  ['#ffd08a', '#e2743a'],
  ['#b9a4f2', '#6c4bc4'],
  ['#8fd6c4', '#2f8f86'],
  ['#9cc4f5', '#4169c9'],
]

/**
 * The foot is 300 wide around x + lean: 120 and 130 give 100 to 400.
 */
const beam = (x: number, lean: number) =>
  `<path d="M${x} 0l${lean - 150} 620h300z" fill="#fff" opacity=".13"/>`

/** The cover of a live stream: somebody behind a counter, with what they sell before them. */
export const cover = (name: string, dice: Dice) =>
  svg(
    600,
    800,
    `<defs>${run('wall', dice.pick(walls))}<clipPath id="plate">${circle(300, 500, 152, '#000')}</clipPath></defs>` +
      rect(0, 0, 600, 800, 'url(#wall)') +
      beam(120, 130) +
      beam(480, -130) +
      circle(300, 250, 190, '#fff', 'opacity=".22"') +
      emoji(dice.pick(/flower|fruit/.test(name) ? growers : cooks), 300, 260, 320) +
      rect(0, 480, 600, 320, 'url(#wall)') +
      rect(0, 480, 600, 10, '#fff6') +
      circle(300, 500, 164, '#fff') +
      `<g clip-path="url(#plate)"><g transform="translate(138 338)scale(.81)">${subject(name)(dice)}</g></g>`,
  )
