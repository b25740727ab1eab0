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
