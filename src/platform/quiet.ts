/**
 * Ends the present task, so that the phone can answer a tap before the work goes on. It goes on before
 * whatever else is waiting, such as the pictures that have come meanwhile.
 */
export const breath = async () =>
  'scheduler' in window && 'yield' in scheduler
    ? scheduler.yield()
    : new Promise<void>(resolve => setTimeout(resolve))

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
