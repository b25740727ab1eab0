/** A gradient stop: a colour, optionally with its position. */
type Stop = string | { color: string; scale: string }

export type Fill = string | Stop[]

const stop = (entry: Stop) => (typeof entry === 'string' ? entry : `${entry.color} ${entry.scale}`)

/** The CSS background for a colour, a list of gradient stops or the name of a colour variable. */
export function background(fill: Fill, angle: number | string) {
  if (typeof fill !== 'string') {
    const stops = fill.map(stop)
    return stops.length > 1 ? `linear-gradient(${angle}deg, ${stops.join(', ')})` : stops[0]
  }
  return /^#|rgba?\(/.test(fill) ? fill : `var(--${fill}, ${fill})`
}
