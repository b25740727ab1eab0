/*
 * Draws landscape photos as SVG markup on a field of 400 by 400. The table of scenes holds only
 * colours and placed emoji, and `place` turns one entry into a picture by painting from back to
 * front: sky, light, hills, ground, reflection, things. The result is a fragment with no svg
 * element around it, so the caller has to supply one.
 */
import { circle, emoji, rect, run } from '../svg'

type Thing = [emoji: string, x: number, y: number, size: number]

interface Scene {
  sky: string[]
  /** Where the sun or the moon stands, and its colour. */
  light?: [x: number, y: number, size: number, colour: string]
  /**
   * Fill of the ridge. A scene without it lets the sky meet the ground directly.
   */
  hills?: string
  ground: string[]
  /** Whether the ground is water, which shows the light again. */
  isWater?: true
  /**
   * Painted in this order, so a later thing covers an earlier one where they overlap.
   */
  things: Thing[]
}

const day = ['#9fd3f2', '#e6f6fd']

const scenes: Record<string, Scene> = {
  sunset: {
    sky: ['#5b4b8a', '#f08a6b', '#ffd9a0'],
    light: [250, 214, 34, '#fff0c2'],
    hills: '#4a3b68',
    ground: ['#f0a37a', '#5b4b7a'],
    isWater: true,
    things: [['sailboat', 110, 274, 74]],
  },
  river: {
    sky: day,
    light: [320, 66, 28, '#fff6cf'],
    hills: '#86b78a',
    ground: ['#8fc9df', '#4f93b5'],
    isWater: true,
    things: [
      ['deciduous-tree', 40, 246, 130],
      ['duck', 250, 306, 54],
      ['duck', 306, 322, 40],
    ],
  },
  mountain: {
    sky: day,
    hills: '#7fae84',
    ground: ['#a9cf8f', '#6f9f5f'],
    things: [
      ['snow-capped-mountain', 200, 186, 250],
      ['evergreen-tree', 60, 290, 120],
      ['evergreen-tree', 344, 300, 100],
      ['hiking-boot', 200, 350, 60],
    ],
  },
  blossom: {
    sky: ['#cfe8f7', '#fdf0f3'],
    ground: ['#f6d3da', '#c9b7a4'],
    things: [
      ['deciduous-tree', 92, 210, 210],
      ['deciduous-tree', 330, 220, 180],
      ['cherry-blossom', 60, 130, 50],
      ['cherry-blossom', 126, 160, 46],
      ['cherry-blossom', 96, 196, 40],
      ['cherry-blossom', 320, 150, 48],
      ['cherry-blossom', 356, 196, 40],
      ['cherry-blossom', 220, 350, 30],
      ['bicycle', 214, 316, 100],
    ],
  },
  night: {
    sky: ['#0f1838', '#33407a'],
    light: [310, 74, 26, '#fff6d6'],
    hills: '#182248',
    ground: ['#2b3666', '#131b3b'],
    isWater: true,
    things: [
      ['ferris-wheel', 110, 190, 150],
      ['ferry', 250, 284, 96],
      ['star', 90, 60, 16],
      ['star', 190, 40, 12],
      ['star', 136, 116, 12],
    ],
  },
  rain: {
    sky: ['#75889a', '#c6d1d9'],
    hills: '#7f909c',
    ground: ['#8d9aa3', '#5f6c75'],
    isWater: true,
    things: [
      ['cloud-with-rain', 100, 90, 140],
      ['cloud-with-rain', 290, 76, 120],
      ['umbrella', 210, 270, 130],
    ],
  },
  snow: {
    sky: ['#c9dbe8', '#f3f8fb'],
    hills: '#dbe7ee',
    ground: ['#ffffff', '#dbe6ee'],
    things: [
      ['evergreen-tree', 70, 240, 150],
      ['snowman', 236, 266, 160],
      ['snowflake', 140, 70, 40],
      ['snowflake', 320, 110, 32],
    ],
  },
  track: {
    sky: ['#ffb37a', '#ffe9c9'],
    light: [90, 190, 30, '#fff3cf'],
    hills: '#8fa87f',
    ground: ['#d9694f', '#b34a38'],
    things: [
      ['stadium', 276, 206, 150],
      ['running-shoe', 150, 324, 110],
    ],
  },
  school: {
    sky: day,
    light: [60, 70, 28, '#fff6cf'],
    ground: ['#a9cf8f', '#7fae6b'],
    things: [
      ['school', 210, 204, 250],
      ['deciduous-tree', 44, 276, 120],
      ['deciduous-tree', 366, 284, 104],
    ],
  },
  street: {
    sky: ['#f7c59a', '#fdeed6'],
    ground: ['#b9aa9a', '#8f8275'],
    things: [
      ['houses', 120, 220, 230],
      ['convenience-store', 310, 236, 170],
      ['bicycle', 200, 330, 90],
    ],
  },
  garden: {
    sky: day,
    light: [330, 60, 28, '#fff6cf'],
    hills: '#9cc98f',
    ground: ['#9a7350', '#7a583a'],
    things: [
      ['tomato', 90, 292, 66],
      ['leafy-green', 170, 300, 84],
      ['eggplant', 250, 296, 74],
      ['sunflower', 336, 246, 130],
      ['seedling', 60, 356, 56],
      ['seedling', 140, 360, 56],
      ['seedling', 220, 360, 56],
    ],
  },
}

/**
 * The sky is painted down to 252 and the ground then covers the last two units, so no gap shows at
 * the seam. The ground is 150 high, which ends it at 400, so moving the horizon means changing
 * that height too.
 */
const HORIZON = 250

/** A landscape, such as "sunset". Its second photo was taken a few steps further on. */
export function place(name: string, view: number): string {
  // The name has to be a key of `scenes`: there is no fallback, and taking an undefined scene
  // apart throws.
  const { sky, light, hills, ground, isWater, things } = scenes[name]
  // The defaults only let the bars below be computed for a scene without a light. They are never
  // painted, since the reflection needs both water and a light.
  const [x = 0, y = 0, size = 0, colour = ''] = light ?? []
  const sun = light
    ? circle(x, y, size * 2, colour, 'opacity=".3"') + circle(x, y, size, colour)
    : ''
  // Each bar starts 5 further right and is 10 narrower than the one above, so all stay centred
  // under the light. For the sunset, with x at 250, the first runs from 220 to 280 at y 262 and
  // the last from 235 to 265 at y 340.
  const mirrored = [0, 1, 2, 3].map(i =>
    rect(x - 30 + i * 5, HORIZON + 12 + i * 26, 60 - i * 10, 6, colour, 3),
  )
  // The ridge's steps up and down add up to 68 above the horizon at the right edge, which is why
  // its path closes with v68.
  const picture =
    `<defs>${run('sky', sky)}${run('ground', ground)}</defs>` +
    rect(0, 0, 400, HORIZON + 2, 'url(#sky)') +
    sun +
    (hills
      ? `<path d="M0 ${HORIZON}v-40q60-50 120-14t110-20 100 10 70-4v68z" fill="${hills}"/>`
      : '') +
    rect(0, HORIZON, 400, 150, 'url(#ground)') +
    (isWater && light ? `<g opacity=".7">${mirrored.join('')}</g>` : '') +
    things.map(thing => emoji(...thing)).join('')
  // Odd views are the plain picture. Even ones map x to 470 - 1.3x and y to 1.3y - 70, so the
  // field spans -50 to 470 and -70 to 450 and still fills the frame. The sailboat at 110, 274
  // moves to about 327, 286.
  return view % 2 ? picture : `<g transform="matrix(-1.3 0 0 1.3 470 -70)">${picture}</g>`
}
