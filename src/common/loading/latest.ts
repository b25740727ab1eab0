/**
 * For answers that may overtake each other: each call begins a request, and what it gives tells later
 * whether that request is still the newest.
 */
export function latest() {
  let newest = 0
  return () => {
    const own = ++newest
    return () => own === newest
  }
}
