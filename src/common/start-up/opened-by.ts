import { parseJson } from '../values'

/**
 * How another app opened this one, and what it passed: `/?scene=1037&extraData={…}#/…`. Both are
 * taken out of the address, because a reload would pass them again.
 */
export function openedBy() {
  const address = new URL(location.href)
  const { searchParams: given } = address
  const scene = Number(given.get('scene')) || 0
  const extraData = parseJson<unknown>(given.get('extraData'), undefined)
  if (scene) {
    given.delete('scene')
    given.delete('extraData')
    history.replaceState(history.state, '', address)
  }
  return { scene, referrerInfo: { extraData } }
}
