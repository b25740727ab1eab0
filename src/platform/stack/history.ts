/**
 * The browser's history, one entry a screen, so that its back button, a reload and a pasted address
 * do what a customer expects. Moving in it takes a moment; what is asked meanwhile waits its turn.
 */
const stateIndex = () => (history.state as { index?: number } | null)?.index

/** An entry below the first screen, so that a step back can still close what is open on that screen. */
const floor = -1

let index = 0
let arrived: (() => void) | undefined
let last = Promise.resolve()

const queue = (step: () => unknown) => (last = last.then(step).then(() => {}))

function travel(steps: number) {
  if (steps === 0) return
  index += steps
  return new Promise<void>(resolve => {
    arrived = resolve
    history.go(steps)
  })
}

const write = (url: string) => history.replaceState({ index }, '', '#' + url)

export const add = (url: string) =>
  queue(() => history.pushState({ index: ++index }, '', '#' + url))

/** Goes back and, with an address, puts it in place of the one found there. */
export const rewind = (steps: number, url?: string) =>
  queue(async () => {
    await travel(-steps)
    if (url !== undefined) write(url)
  })

/** Goes back to the first entry of the app and begins anew there. */
export const restart = (url: string) =>
  queue(async () => {
    await travel(-index)
    write(url)
  })

/** Takes back a step that the customer has just made. */
export const undo = (steps: number) => queue(() => travel(-steps))

export const currentUrl = () => location.hash.slice(1)

export const canGoBack = () => index > 0

/** The customer has gone back from the first screen. */
export const isLeaving = () => index === floor

/** Tells of the customer's own steps (back is negative), with the address that they lead to. */
export function follow(moved: (steps: number, url: string) => void) {
  index = stateIndex() ?? floor
  history.replaceState({ index }, '')
  if (index === floor) history.pushState({ index: ++index }, '')
  addEventListener('popstate', () => {
    if (arrived) {
      arrived()
      arrived = undefined
      return
    }
    // An address typed by hand has made an entry that does not know its place yet.
    const to = stateIndex() ?? index + 1
    const steps = to - index
    index = to
    history.replaceState({ index }, '')
    moved(steps, currentUrl())
  })
}
