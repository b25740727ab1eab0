/**
 * Without a maximum, an iPhone zooms in on every field that is tapped. It lets its customers enlarge
 * the page all the same; other phones would not, so only iPhones get one.
 */
export function preventFieldZoom() {
  if (!CSS.supports('-webkit-touch-callout', 'none')) return
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'
}
