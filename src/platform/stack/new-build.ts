/**
 * A deploy takes the files of the running build away, and a browser remembers an import that has failed.
 * In both cases only a reload brings the code. A build is known by the names of its page's scripts.
 */
import { rewind } from './history'

const reloadedFor = 'tovira.reloadedForBuild'
const resumes = 'tovira.resumes'

const buildOf = (page: Document) =>
  [...page.querySelectorAll('script[type=module]')].map(script => script.getAttribute('src')).join()

/** The build that a reload would bring. Nothing where it would lose the app, as without a network. */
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

/** Loads the app anew at its top screen, and says whether it does. Unasked, it does so once for a build. */
export function reloadFor(build: string, isAsked = false) {
  if (!build || (!isAsked && sessionStorage.getItem(reloadedFor) === build)) return false
  sessionStorage.setItem(reloadedFor, build)
  sessionStorage.setItem(resumes, 'true')
  // The top screen's address may still be on its way into the history.
  rewind(0).then(() => location.reload())
  return true
}

/** Whether the app has loaded itself anew in the middle of a visit. It is told once. */
export function takeResumed() {
  const isResumed = sessionStorage.getItem(resumes) !== null
  sessionStorage.removeItem(resumes)
  return isResumed
}

let newer = ''

/** A newer build that was found when some code was missing. */
export const newerBuild = () => (navigator.onLine ? newer : '')

/** A missing widget must not take away what the customer has typed: the reload waits for the next screen. */
export function followBuilds() {
  addEventListener('vite:preloadError', async () => {
    const build = await servedBuild()
    if (build !== buildOf(document)) newer = build
  })
}
