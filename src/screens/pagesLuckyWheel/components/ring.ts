/** The size of a ring of cells, counted in cells. A ninth prize and every fourth after it widen it. */
export function ringOf(count: number) {
  const columns = 3 + Math.max(0, Math.floor((count - 8) / 4))
  return { columns, rows: 2 + Math.max(0, Math.ceil((count - 2 * columns) / 2)) }
}

/** The column and row of a cell. The ring runs clockwise from its upper left corner. */
export function placeOf(cell: number, count: number): [column: number, row: number] {
  const { columns, rows } = ringOf(count)
  const [right, bottom] = [columns - 1, rows - 1]
  if (cell <= right) return [cell, 0]
  if (cell <= right + bottom) return [right, cell - right]
  if (cell <= 2 * right + bottom) return [2 * right + bottom - cell, bottom]
  return [0, 2 * (right + bottom) - cell]
}

const fastest = 80
const slowest = 1000

/**
 * The light's way to a prize: which cell it reaches after how many milliseconds. It slows down when
 * less than 3 seconds of the duration are left, and then goes on until it stands on the prize.
 */
export function wayTo(prize: number, from: number, count: number, duration: number) {
  const way = [{ cell: from, at: 0 }]
  let [cell, at, step, left] = [from, fastest, fastest, duration]
  way.push({ cell, at })
  while (left >= 1 || cell !== prize) {
    left -= step
    if (left < 3000) step = Math.min(step + 60, slowest)
    cell = (cell + 1) % count
    at += step
    way.push({ cell, at })
  }
  return way
}
