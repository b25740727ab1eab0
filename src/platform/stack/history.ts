/**
 * Keeps one browser history entry per screen, so that the back button, a reload and a pasted
 * address work as expected. Moving through the history is asynchronous, so changes are queued.
 */
const entry = () => (history.state as { index?: number } | null)?.index

/** An extra entry below the first screen lets the back button close a sheet or dialog on it. */
const floor = -1

/** The index of the top screen's entry, once all queued changes are done. */
let index = 0
let arrived: (() => void) | undefined
let last = Promise.resolve()

const queue = (step: () => Promise<void>) => (last = last.catch(() => {}).then(step))

/** How far back one can go. Browsers drop the oldest of some 50 entries, but old ones don't tell. */
const room = () =>
  (window.navigation as Navigation | undefined)?.currentEntry?.index ?? history.length - 1

/**
 * Goes to an entry, or to the lowest one if the browser has dropped that. Iframes add entries too. Passing one
 * fires no `popstate`, so a timeout tries again, but not for ever.
 */
async function travel(to: number) {
  for (let tries = 0; tries < 5; tries++) {
    const steps = Math.max(to - (entry() ?? to), -room())
    if (!steps) break
    await new Promise<void>(resolve => {
      arrived = resolve
      setTimeout(resolve, 1000)
      // This comes last because the unit tests' DOM fires `popstate` synchronously.
      history.go(steps)
    })
  }
  arrived = undefined
}

export function add(url: string) {
  const own = ++index
  queue(async () => {
    await travel(own - 1)
    history.pushState({ index: own }, '', '#' + url)
  })
}

/** Goes back by `steps` and, if `url` is given, replaces the address of the entry reached. */
export function rewind(steps: number, url?: string) {
  const own = (index -= steps)
  return queue(async () => {
    await travel(own)
    // Without an address, a screen that has gone with its entry leads home.
    if (url !== undefined || entry() !== own) {
      history.replaceState({ index: own }, '', '#' + (url ?? ''))
    }
  })
}

/** Once the lowest entry is reached, the open screens get those back that the browser has dropped. */
export function refill(screens: readonly { url: string }[]) {
  const lowest = index - screens.length + 1
  queue(async () => {
    if (room()) return
    history.replaceState({ index: lowest - 1 }, '', '#')
    screens.forEach(({ url }, i) => history.pushState({ index: lowest + i }, '', '#' + url))
  })
}

/** Goes back to the app's first entry and replaces its address. */
export const restart = (url: string) => rewind(index, url)

export const currentUrl = () => location.hash.slice(1)

/** How many entries lie below the top screen, those from before a reload included. */
export const depth = () => index

export interface Step {
  /** Negative when going back. */
  steps: number
  url: string
  /** The browser has already animated the change, as it does for a swipe from the edge. */
  isShown: boolean
}

/** Reports the customer's history moves. If `held` returns true for a step back, the step is undone. */
export function follow(moved: (step: Step) => void, held: () => boolean) {
  const own = entry() ?? floor
  index = Math.max(own, 0)
  if (own === floor) {
    history.replaceState({ index: floor }, '')
    history.pushState({ index }, '')
  }
  addEventListener('popstate', event => {
    if (arrived) return arrived()
    const from = index
    // An address typed by hand creates an entry that has no index yet.
    const to = entry() ?? from + 1
    history.replaceState({ index: to }, '')
    index = Math.max(to, 0)
    if (to < from && held()) rewind(index - from)
    // Going back to the floor leaves the app. In a fresh window that does nothing, and the screen
    // stays.
    else if (to === floor) history.back()
    else if (to !== from) {
      moved({ steps: to - from, url: currentUrl(), isShown: event.hasUAVisualTransition })
    }
  })
}
