/*
 * Builds scenes of 400 by 400 in which something stands on a floor before a coloured wall. The
 * makers of fruit, drinks and single icons each end up as a function of a dice, which prepares its
 * own markup and hands it to the stage for wall, backdrop, floor and shadow. The result is a
 * fragment without an svg root, and its gradients are found by id, so those ids must not be reused
 * for something else in the same picture.
 */
import { circle, emoji, glow, rect, run, type Dice } from './svg'

/** Wall, sun and floor of a small photo stage, in tones that go together. */
const stages: [wall: string, sun: string, floor: string][] = [
  ['#fde3cf', '#fbc9a2', '#f6b184'],
  ['#fdeec4', '#fbdc8c', '#f4c763'],
  ['#dff0e0', '#bfe0c2', '#9fcda5'],
  ['#d9edf5', '#b5dceb', '#93c8dc'],
  ['#fbe0e0', '#f6c1c1', '#eda3a3'],
  ['#e9e3f5', '#d2c6ec', '#b9a8de'],
  ['#f4e8d9', '#e7d0b3', '#d6b58d'],
]

/**
 * An ellipse a fifth as high as its radius is wide, 24 for 120. Its fill refers to a gradient that
 * stage defines, so it shows properly only inside a stage.
 */
const shade = (x: number, y: number, width: number) =>
  `<ellipse cx="${x}" cy="${y}" rx="${width}" ry="${Math.round(width / 5)}" fill="url(#shade)"/>`

/** Something standing in front of a wall, 400 by 400; `thing` stands on y = 330. */
export function stage(dice: Dice, thing: string, width = 120): string {
  const [wall, sun, floor] = dice.pick(stages)
  const behind = dice.pick([
    circle(200, 190, 150, sun),
    `<path d="M70 400V190a130 130 0 0 1 260 0v210z" fill="${sun}"/>`,
    circle(290, 120, 92, sun) + circle(80, 210, 52, sun),
  ])
  // Later parts cover earlier ones: wall, backdrop, floor from y = 292, shadow, and the thing
  // last. The floor fades from its own tone into that of the wall.
  return (
    `<defs>${run('floor', [floor, wall])}${glow('shade', ['#0006', '#0000'])}</defs>${rect(0, 0, 400, 400, wall)}${behind}` +
    `${rect(0, 292, 400, 108, 'url(#floor)')}${shade(206, 334, width)}${thing}`
  )
}

/**
 * The tilt is an argument and so is rolled before the stage picks its colours.
 */
export const single = (icon: string) => (dice: Dice) =>
  stage(dice, emoji(icon, 200, 198, 280, dice.between(-4, 4)), 130)

const haw = circle(0, 0, 25, '#c3171c') + circle(-7, -8, 9, '#f4655a') + circle(-10, -11, 4, '#fff')

/** Three sticks of candied fruit, fanned out. */
export const candiedFruit = (dice: Dice) => {
  // The fruits sit at -228, -184, -140, -96 and -52. Steps of 44 are less than the diameter of 50,
  // so neighbours overlap a little.
  const fruit = [0, 1, 2, 3, 4].map(i => `<use href="#haw" y="${i * 44 - 228}"/>`).join('')
  const stick = `<path d="M0 0V-268" stroke="#d9ad6c" stroke-width="9" stroke-linecap="round"/>${fruit}`
  // Each stick turns about its lower end, which lies at its own 0, 0. The upright one comes last
  // to lie over the other two.
  const fan = [-24, 24, 0].map(
    turn => `<use href="#stick" transform="translate(200 334)rotate(${turn})"/>`,
  )
  return stage(dice, `<defs><g id="haw">${haw}</g><g id="stick">${stick}</g></defs>${fan.join('')}`)
}

export interface Drink {
  /**
   * From top to bottom of a cold drink. At least two are needed, since the gradient divides by
   * their number less one.
   */
  colours: string[]
  pearls?: boolean
  cream?: boolean
  /** A fruit or leaf beside the cup. */
  beside?: string
  /**
   * Gives a pale cup with a sleeve and another lid; ice, pearls, cream and the drink's colours
   * then don't show.
   */
  hot?: boolean
}

const pearls = [
  [150, 300],
  [172, 308],
  [196, 303],
  [220, 309],
  [244, 302],
  [162, 284],
  [186, 288],
  [210, 286],
  [234, 288],
]
  .map(([x, y]) => circle(x, y, 11, '#3b2018') + circle(x - 3, y - 4, 3, '#8a6555'))
  .join('')

/**
 * rect takes no transform, so one is put in before the closing of its tag. Each cube turns about
 * its own x, y corner.
 */
const ice = [
  [146, 150, 12],
  [196, 162, -10],
  [228, 142, 20],
]
  .map(([x, y, turn]) =>
    rect(x, y, 34, 32, '#fff6', 7).replace('/>', ` transform="rotate(${turn} ${x} ${y})"/>`),
  )
  .join('')

export const drink =
  ({ colours, pearls: hasPearls, cream, beside, hot }: Drink) =>
  (dice: Dice) => {
    const cup = 'M122 110H278L262 318Q260 330 248 330H152Q140 330 138 318Z'
    const top = cream
      ? '<path d="M123 112H277L274 150C250 172 236 140 210 156 184 172 160 140 126 152Z" fill="#fffaf0"/>'
      : ''
    const lid = hot
      ? rect(112, 92, 176, 24, '#fff', 8) + rect(126, 74, 148, 22, '#f1ece4', 8)
      : '<path d="M212 112L232 18" stroke="#e8663c" stroke-width="13" stroke-linecap="round"/>' +
        '<path d="M126 104C130 50 270 50 274 104Z" fill="#fff" opacity=".55"/>' +
        rect(112, 98, 176, 16, '#fff', 8)
    const sleeve = hot ? '<path d="M129 190H271L264 270H136Z" fill="#c98f5a"/>' : ''
    // Growing by 1.2 and shifting by -40, -66 leaves the point 200, 330 where it was (1.2 × 330 -
    // 66 = 330), so the larger cup still stands on the floor.
    return stage(
      dice,
      `<defs>${run('drink', colours)}</defs>` +
        (beside ? emoji(beside, 322, 278, 112, 12) + emoji(beside, 80, 290, 92, -14) : '') +
        '<g transform="translate(-40 -66)scale(1.2)">' +
        `<path d="${cup}" fill="${hot ? '#fdfaf5' : 'url(#drink)'}"/>` +
        (hot ? sleeve : ice + (hasPearls ? pearls : '') + top) +
        (hot ? '' : `<path d="${cup}" fill="#fff" opacity=".12"/>`) +
        '<path d="M142 128L154 300" stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".6"/>' +
        lid +
        '</g>',
      160,
    )
  }
