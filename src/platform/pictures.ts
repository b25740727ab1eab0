/**
 * Marks the pictures that have come and those that have failed: the style shows where they will be. Once the
 * line is back, they are asked for again.
 */
export function markPictures() {
  function mark({ type, target }: Event) {
    if (!(target instanceof HTMLImageElement)) return
    target.toggleAttribute('data-there', type === 'load')
    target.toggleAttribute('data-lost', type === 'error')
  }
  // Such events don't bubble.
  for (const type of ['load', 'error']) document.addEventListener(type, mark, true)
  function askAgain() {
    for (const picture of document.querySelectorAll<HTMLImageElement>('img[data-lost]'))
      picture.src = picture.getAttribute('src') ?? ''
  }
  // The line takes a moment to hold, and some only fail then.
  addEventListener('online', () => [0, 5000].forEach(wait => setTimeout(askAgain, wait)))
}
