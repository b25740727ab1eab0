/** The longest wait for a phone that is never idle, in milliseconds. */
const patience = 300

/**
 * Resolves when the phone has nothing else to do. Work that nobody waits for is done in slices, each
 * after such a moment, so that a tap in between is answered at once.
 */
export const quietMoment = () =>
  new Promise<void>(resolve => {
    // iPhones don't tell when they are idle.
    if (!('requestIdleCallback' in window)) return setTimeout(resolve, 30)
    requestIdleCallback(() => resolve(), { timeout: patience })
  })
