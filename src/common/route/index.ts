/** A screen's address. The values are escaped here and decoded by the screen stack; missing ones are left out. */
export function route(path: string, values: Record<string, unknown>) {
  const query = Object.entries(values)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&')
  return query ? path + (path.includes('?') ? '&' : '?') + query : path
}
