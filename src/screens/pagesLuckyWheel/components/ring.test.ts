import { expect, it } from 'vitest'
import { placeOf, ringOf, wayTo } from './ring'

/** The ring as the customer sees it, with each cell as a letter. */
function drawn(count: number) {
  const { columns, rows } = ringOf(count)
  const grid = Array.from({ length: rows }, () => Array<string>(columns).fill('.'))
  for (let cell = 0; cell < count; cell++) {
    const [column, row] = placeOf(cell, count)
    grid[row][column] += String.fromCharCode(97 + cell)
  }
  return grid.map(row => row.map(cell => cell.slice(1) || cell).join('')).join(' ')
}

it.each([
  [8, 'abc h.d gfe'],
  [12, 'abcd l..e k..f jihg'],
  [16, 'abcde p...f o...g n...h mlkji'],
  [10, 'abc j.d i.e hgf'],
  [9, 'abc ..d i.e hgf'],
  [6, 'abc ... fed'],
  [3, 'a.b ... .c.'],
])('lays %d prizes clockwise, none over another or the middle', (count, shown) => {
  expect(drawn(count)).toBe(shown)
})

it.each([
  ['the last cell', 7, 0, 6000, 47, 7140],
  ['the cell where it stands', 0, 0, 6000, 48, 7880],
  ['a cell that it has just passed', 6, 0, 6000, 54, 13440],
  ['the cell where the last run ended, at once', 5, 5, 0, 0, 80],
])('runs to %s', (_, prize, from, duration, moves, time) => {
  const way = wayTo(prize, from, 8, duration)
  expect(way.at(-1)).toEqual({ cell: prize, at: time })
  expect(way.length - 2).toBe(moves)
})

it('moves cell by cell, ever slower, down to one cell a second', () => {
  const way = wayTo(6, 0, 8, 6000).slice(1)
  const steps = way.slice(1).map(({ cell, at }, index) => {
    expect(cell).toBe((way[index].cell + 1) % 8)
    return at - way[index].at
  })
  expect(steps).toEqual(steps.toSorted((a, b) => a - b))
  expect([steps[0], steps.at(-1)]).toEqual([80, 1000])
})
