/**
 * The browser's history, one entry a screen, so that its back button, a reload and a pasted address
 * do what a customer expects. Moving in it takes a moment; what is asked meanwhile waits its turn.
 */
const entry = () => (history.state as { index?: number } | null)?.index

/** An entry below the first screen, so that a step back can still close what is open on that screen. */
const floor = -1

/** The entry of the top screen, once everything that was asked for is done. */
let index = 0
let arrived: (() => void) | undefined
let last = Promise.resolve()

const queue = (step: () => Promise<void>) => (last = last.then(step))

/** Pages shown within the app leave entries of their own. Passing one of them tells nobody: go on then. */
async function travel(to: number) {
  for (let from = entry(); from !== undefined && from !== to; from = entry()) {
    await new Promise<void>(resolve => {
      arrived = resolve
      setTimeout(resolve, 1000)
      // Last, because the DOM of the unit tests tells of the arrival at once.
      history.go(to - from)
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

/** Goes back and, with an address, puts it in place of the one found there. */
export function rewind(steps: number, url?: string) {
  const own = (index -= steps)
  return queue(async () => {
    await travel(own)
    if (url !== undefined) history.replaceState({ index: own }, '', '#' + url)
  })
}

/** Goes back to the first entry of the app and begins anew there. */
export const restart = (url: string) => rewind(index, url)

export const currentUrl = () => location.hash.slice(1)

/** How many entries lie below the top screen, those from before a reload included. */
export const depth = () => index

export interface Step {
  /** Back is negative. */
  steps: number
  url: string
  /** The browser has shown the change already, as after a swipe from the edge. */
  isShown: boolean
}

/** Tells of the customer's own steps. `held` may use a step back up for something else. */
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
    // An address typed by hand has made an entry that does not know its place yet.
    const to = entry() ?? from + 1
    history.replaceState({ index: to }, '')
    index = Math.max(to, 0)
    if (to < from && held()) rewind(index - from)
    // Where there is nowhere to leave to, as in a fresh window, the first screen stays.
    else if (to === floor) history.back()
    else if (to !== from) {
      moved({ steps: to - from, url: currentUrl(), isShown: event.hasUAVisualTransition })
    }
  })
}
