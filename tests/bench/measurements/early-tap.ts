import type { Page } from 'playwright-core'
import { median, ms, withPhone, type Lab, type Row } from '../lab'
import { drawn, home } from './home'

const runs = 5
/** By then the rest of the home is drawn, and the screens that may come next are loaded. */
const seconds = 4

/** Taps on the home as soon as it is drawn, again and again, and tells how long the worst tap took. */
export default async function (lab: Lab): Promise<Row[]> {
  const slowest: Tap[] = []
  for (let run = 0; run < runs; run++) {
    const taps = await withPhone(lab, async open => {
      const [page] = await open()
      await drawn(page, lab.url, home)
      return tapOften(page)
    })
    slowest.push({
      heard: Math.max(...taps.map(({ heard }) => heard)),
      painted: Math.max(...taps.map(({ painted }) => painted)),
    })
  }
  const row = (what: string, part: keyof Tap) => ({
    what,
    app: ms(median(slowest.map(tap => tap[part]))),
  })
  return [
    { ...row(`slowest tap in its first ${seconds} s`, 'heard'), aim: ms(100) },
    // A machine without a graphics processor draws the demo's vector pictures much slower than a phone.
    row('  until the next frame', 'painted'),
  ]
}

/** How long a tap waited for the app, and for the next frame, which is the first to show an answer. */
interface Tap {
  heard: number
  painted: number
}

async function tapOften(page: Page) {
  await page.evaluate(() => {
    const taps: Tap[] = []
    addEventListener('click', ({ timeStamp }) => {
      const heard = performance.now() - timeStamp
      requestAnimationFrame(() =>
        setTimeout(() => taps.push({ heard, painted: performance.now() - timeStamp })),
      )
    })
    Object.assign(window, { taps })
  })
  const end = Date.now() + seconds * 1000
  while (Date.now() < end) {
    // Nothing lies in the corner, so the home stays.
    await page.touchscreen.tap(4, 4)
    await page.waitForTimeout(50)
  }
  await page.waitForTimeout(500)
  return page.evaluate(() => (window as unknown as { taps: Tap[] }).taps)
}
