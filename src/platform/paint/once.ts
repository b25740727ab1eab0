import { paint, type Box } from './paint'

/**
 * Returns a `paint` that keeps its last picture: it paints only a layout that differs from the last
 * one, or that has failed.
 */
export function paintOnce(type?: 'png' | 'jpg') {
  let painted = ''
  let picture: Promise<string> | undefined

  return (layout: Box) => {
    const wanted = JSON.stringify(layout)
    if (picture && wanted === painted) return picture
    const own = paint(layout, type)
    painted = wanted
    picture = own
    own.catch(() => {
      if (picture === own) picture = undefined
    })
    return own
  }
}
