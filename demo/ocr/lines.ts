import type { Box } from './picture'

const isText = 0.3
const fewest = 30

/** The bounding boxes of the connected text regions in a probability map. */
function spots(map: Float32Array, width: number) {
  const seen = new Set<number>()
  const boxes: Box[] = []
  for (let start = 0; start < map.length; start++) {
    if (map[start] < isText || seen.has(start)) continue
    const spot = [start]
    seen.add(start)
    for (const at of spot) {
      const column = at % width
      const beside = [column > 0 && at - 1, column < width - 1 && at + 1, at - width, at + width]
      for (const next of beside) {
        if (next === false || !(map[next] >= isText) || seen.has(next)) continue
        seen.add(next)
        spot.push(next)
      }
    }
    if (spot.length >= fewest) boxes.push(around(spot, width))
  }
  return boxes
}

function around(spot: number[], width: number): Box {
  let [left, right, top, bottom] = [Infinity, 0, Infinity, 0]
  for (const at of spot) {
    const [x, y] = [at % width, Math.floor(at / width)]
    left = Math.min(left, x)
    right = Math.max(right, x)
    top = Math.min(top, y)
    bottom = Math.max(bottom, y)
  }
  return { x: left, y: top, width: right - left + 1, height: bottom - top + 1 }
}

/** The model marks only the core of each line, so the box is widened to cover the letters. */
function widened({ x, y, width, height }: Box): Box {
  const edge = height * 0.6
  return { x: x - edge, y: y - edge, width: width + 2 * edge, height: height + 2 * edge }
}

const middle = ({ y, height }: Box) => y + height / 2

/** From top to bottom, and from left to right within a line. */
const readingOrder = (a: Box, b: Box) =>
  Math.abs(middle(a) - middle(b)) < Math.min(a.height, b.height) / 2
    ? a.x - b.x
    : middle(a) - middle(b)

/** Finds the lines of text, in reading order, in a map of each pixel's probability of being text. */
export const linesIn = (map: Float32Array, width: number) =>
  spots(map, width).map(widened).toSorted(readingOrder)
