/**
 * The size of a ring of cells, counted in cells. The twelfth prize and every fourth after it widen
 * it. The start button needs its middle, so it has at least three rows.
 */
export function ringOf(count: number) {
  const columns = 3 + Math.max(0, Math.floor((count - 8) / 4))
  return { columns, rows: Math.max(3, Math.ceil(count / 2) - columns + 2) }
}

/**
 * The column and row of a cell. The ring runs clockwise from its upper left corner, and few prizes
 * are spread over the whole of it.
 */
export function placeOf(cell: number, count: number): [column: number, row: number] {
  const { columns, rows } = ringOf(count)
  const [right, bottom] = [columns - 1, rows - 1]
  const way = Math.floor((cell * 2 * (right + bottom)) / count)
  if (way <= right) return [way, 0]
  if (way <= right + bottom) return [right, way - right]
  if (way <= 2 * right + bottom) return [2 * right + bottom - way, bottom]
  return [0, 2 * (right + bottom) - way]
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
