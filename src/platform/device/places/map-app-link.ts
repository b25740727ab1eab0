import type { Point } from '../../map-view/point'

/** The link that opens a place in the device's map app, or an empty string if it has none. */
export function mapAppLink(
  { longitude, latitude, name }: Point & { name?: string },
  agent: string,
) {
  const place = `${latitude},${longitude}`
  const label = encodeURIComponent(name || '目的地')
  if (/Android/.test(agent)) return `geo:${place}?q=${place}(${label})`
  if (/iPhone|iPad|Macintosh/.test(agent)) return `https://maps.apple.com/?ll=${place}&q=${label}`
  return ''
}
