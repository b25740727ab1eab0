/** Scrolls the row or column that an entry stands in until the entry is in its middle. */
export function centre(entry: HTMLElement, behavior: ScrollBehavior = 'smooth') {
  const frame = entry.offsetParent
  frame?.scrollTo({
    left: entry.offsetLeft - (frame.clientWidth - entry.offsetWidth) / 2,
    top: entry.offsetTop - (frame.clientHeight - entry.offsetHeight) / 2,
    behavior,
  })
}
