import type { Page, Request } from 'playwright-core'
import { expect } from 'vitest'

/**
 * By then the app has given up a request, in milliseconds. Once in a while the browser doesn't say that
 * one has ended.
 */
const LONGEST = 16_000

/**
 * Gives the step that waits until the page is at rest: every request has been answered, also one whose
 * reply was held, and the page has drawn what followed from it and has nothing left to do. What isn't
 * there by then doesn't come, however slow the machine is. Only a timer of the app can still bring it,
 * and `ownClock` moves those.
 */
export function watchRequests(page: Page) {
  const underWay = new Map<Request, number>()
  let begun = 0
  page.on('request', request => {
    begun++
    underWay.set(request, performance.now())
  })
  page.on('requestfinished', request => underWay.delete(request))
  page.on('requestfailed', request => underWay.delete(request))

  function awaited() {
    const since = performance.now() - LONGEST
    return [...underWay].filter(([, start]) => start > since).map(([request]) => request.url())
  }

  async function rest() {
    // A screen that slides away would be taken for the one on top.
    await page.waitForFunction(() => !document.querySelector('#app > .pop-leave-active'))
    await page.evaluate(async () => {
      // What has come into sight is drawn in the second frame only.
      for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
      await new Promise(done => requestIdleCallback(done, { timeout: 3000 }))
    })
  }

  return async function settled() {
    let before: number
    do {
      await expect.poll(awaited).toEqual([])
      before = begun
      await rest()
    } while (begun > before)
  }
}
