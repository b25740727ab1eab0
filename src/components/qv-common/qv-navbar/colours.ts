/** A stop of a gradient: a colour, or one with its place. */
type Stop = string | { color: string; scale: string }

export type Fill = string | Stop[]

const whites = ['#fff', '#ffffff', 'white', 'rgb(255,255,255)', 'rgba(255,255,255,1)']

export const isWhite = (fill: Fill) =>
  typeof fill === 'string' && whites.includes(fill.toLowerCase())

const stop = (entry: Stop) => (typeof entry === 'string' ? entry : `${entry.color} ${entry.scale}`)

/** A colour, a gradient, or the name of one of the style sheet's colours. */
export function background(fill: Fill, angle: number | string) {
  if (typeof fill !== 'string') {
    const stops = fill.map(stop)
    return stops.length > 1 ? `linear-gradient(${angle}deg, ${stops.join(', ')})` : stops[0]
  }
  return /^#|rgba?\(/.test(fill) ? fill : `var(--${fill}, ${fill})`
}
