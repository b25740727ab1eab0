/** Marks the pictures that have come: the style shows where the others will be. */
export const markPictures = () =>
  document.addEventListener(
    'load',
    ({ target }) =>
      target instanceof HTMLImageElement && target.toggleAttribute('data-there', true),
    // Such events don't bubble.
    true,
  )
