/*
 * Checks which side and which shift each label gets in a small view, with markers listed in order
 * of precedence.
 */
import { expect, it } from 'vitest'
import { placeLabels, type Labelled } from './place-labels'

const view = { width: 375, height: 300 }
const picture = { width: 30, height: 30 }
const wide = { width: 200, height: 44 }
const narrow = { width: 90, height: 27 }

const marker = (x: number, y: number, label = narrow): Labelled => ({ x, y, picture, label })

// At x 80 a label 200 wide would begin at -20, so it moves by 26 to the free margin of 6. At x 4
// it would need 102, but stops at 84 to keep 16 pixels for the arrow.
it.each([
  ['alone', [marker(180, 150, wide)], [[false, 0]]],
  ['at the left edge', [marker(80, 150, wide)], [[false, 26]]],
  ['at the right edge', [marker(350, 150)], [[false, -26]]],
  ['in a corner', [marker(4, 150, wide)], [[false, 84]]],
  ['under the title bar', [marker(180, 70, wide)], [[true, 0]]],
  [
    'right above another marker',
    [marker(180, 110, wide), marker(180, 170)],
    [
      [false, 0],
      [true, 0],
    ],
  ],
  [
    'right below another marker',
    [marker(180, 170, wide), marker(180, 110)],
    [
      [true, 0],
      [false, 0],
    ],
  ],
  [
    'beside another marker',
    [marker(150, 150, wide), marker(220, 150)],
    [
      [false, 0],
      [true, 0],
    ],
  ],
])('shows the whole label of a marker %s', (_, markers, spots) => {
  expect(placeLabels(markers, view).map(({ isBelow, aside }) => [isBelow, aside])).toEqual(spots)
})
