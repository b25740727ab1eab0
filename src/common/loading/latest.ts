import { getCurrentScope } from 'vue'

/**
 * Guards against replies that arrive out of order. Call the returned function when a request
 * starts; it returns a check that is true while that request is still the newest.
 */
export function latest() {
  let newest = 0
  return () => {
    const own = ++newest
    return () => own === newest
  }
}

/** `latest` for a screen or widget: once it has closed, no request counts as the newest. */
export function useLatest() {
  const scope = getCurrentScope()
  const begin = latest()
  return () => {
    const isNewest = begin()
    return () => isNewest() && (!scope || scope.active)
  }
}
