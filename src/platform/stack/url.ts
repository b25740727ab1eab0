/** What an address says behind its path. */
export type Query = Partial<Record<string, string>>

/** A stray "%" must not stop a screen from opening: what can't be decoded stays as it is. */
export function decode(text = '') {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

export function parseUrl(url: string): { path: string; query: Query } {
  const start = url.indexOf('?')
  const path = start < 0 ? url : url.slice(0, start)
  const query: Query = {}
  if (start >= 0) {
    for (const pair of url.slice(start + 1).split('&')) {
      if (!pair) continue
      const [key, ...value] = pair.split('=')
      query[decode(key)] = decode(value.join('='))
    }
  }
  return { path: path.startsWith('/') ? path : '/' + path, query }
}
