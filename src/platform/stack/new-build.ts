/**
 * A deploy removes the running build's files, and a browser caches a failed import. In both cases
 * only a reload gets the missing code. A build is identified by the script names in its index.html.
 */
import { rewind } from './history'

const reloadedFor = 'tovira.reloadedForBuild'

const buildOf = (page: Document) =>
  [...page.querySelectorAll('script[type=module]')].map(script => script.getAttribute('src')).join()

/** The build that a reload would load, or an empty string if a reload would fail, as when offline. */
export async function servedBuild() {
  try {
    const signal = AbortSignal.timeout(5000)
    const response = await fetch(location.pathname, { cache: 'no-store', signal })
    const page = new DOMParser().parseFromString(await response.text(), 'text/html')
    return page.getElementById('app') ? buildOf(page) : ''
  } catch {
    return ''
  }
}

/**
 * Reloads the app at its top screen and returns whether it does. To avoid a loop it reloads only
 * once per build, unless the customer asked for it.
 */
export function reloadFor(build: string, isAsked = false) {
  if (!build || (!isAsked && sessionStorage.getItem(reloadedFor) === build)) return false
  sessionStorage.setItem(reloadedFor, build)
  // The top screen's address may still be queued for the history.
  rewind(0).then(() => location.reload())
  return true
}

let newer = ''

/** The newer build that was found after an import failed, if any. */
export const newerBuild = () => (navigator.onLine ? newer : '')

/**
 * Looks for a newer build when an import fails. The reload waits until the next screen opens, so
 * that the customer doesn't lose what they have typed.
 */
export function followBuilds() {
  addEventListener('vite:preloadError', async () => {
    const build = await servedBuild()
    if (build !== buildOf(document)) newer = build
  })
}
