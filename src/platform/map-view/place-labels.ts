interface Size {
  width: number
  height: number
}

/** A marker's picture, which stands on its point of the view, and the size of its label. */
export interface Labelled {
  x: number
  y: number
  picture: Size
  label: Size
}

/** Where a label lies: above the picture or below its point, and how far to the right. */
export interface Spot {
  isBelow: boolean
  aside: number
}

interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

/** Pixels between a marker and its label, which its arrow bridges. */
export const GAP = 5
/** The least pixels between a label's middle line and its corner, for the arrow. */
const CORNER = 16
/** Pixels that stay free at the sides of a map, and at its foot, over which a card may lie. */
const [SIDE, FOOT] = [6, 30]

const area = ({ left, top, right, bottom }: Box) =>
  Math.max(0, right - left) * Math.max(0, bottom - top)

const shared = (one: Box, other: Box): Box => ({
  left: Math.max(one.left, other.left),
  top: Math.max(one.top, other.top),
  right: Math.min(one.right, other.right),
  bottom: Math.min(one.bottom, other.bottom),
})

const pictureBox = ({ x, y, picture: { width, height } }: Labelled): Box => ({
  left: x - width / 2,
  top: y - height,
  right: x + width / 2,
  bottom: y,
})

function labelBox({ x, y, picture, label }: Labelled, { isBelow, aside }: Spot): Box {
  const left = x + aside - label.width / 2
  const top = isBelow ? y + GAP : y - picture.height - GAP - label.height
  return { left, top, right: left + label.width, bottom: top + label.height }
}

/** The spots of a label, the best first. */
function spotsOf({ x, label: { width } }: Labelled, view: Size): Spot[] {
  const most = Math.max(0, width / 2 - CORNER)
  const within = (aside: number) => {
    const inView = Math.min(
      view.width - SIDE - width / 2 - x,
      Math.max(SIDE + width / 2 - x, aside),
    )
    return Math.min(most, Math.max(-most, inView))
  }
  return [0, -most, most].flatMap(aside =>
    [false, true].map(isBelow => ({ isBelow, aside: within(aside) })),
  )
}

/**
 * Finds a spot for each label, so that it can be read whole and covers no other marker. The first
 * marker has the first choice.
 */
export function placeLabels(markers: Labelled[], view: Size): Spot[] {
  const seen = { left: SIDE, top: 0, right: view.width - SIDE, bottom: view.height - FOOT }
  const labels: Box[] = []
  return markers.map(marker => {
    const others = markers.filter(other => other !== marker).map(pictureBox)
    const hidden = (spot: Spot) => {
      const box = labelBox(marker, spot)
      const covered = [...others, ...labels].map(other => area(shared(box, other)))
      return area(box) - area(shared(box, seen)) + covered.reduce((sum, part) => sum + part, 0)
    }
    const spots = spotsOf(marker, view)
    const least = Math.min(...spots.map(hidden))
    const best = spots.find(spot => hidden(spot) === least)!
    labels.push(labelBox(marker, best))
    return best
  })
}
