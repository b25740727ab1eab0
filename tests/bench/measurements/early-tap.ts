import type { Page } from 'playwright-core'
import { median, ms, withPhone, type Lab, type Row } from '../lab'
import { drawn, home } from './home'

const runs = 5
/** By then the rest of the home is drawn, and the screens that may come next are loaded. */
const seconds = 4

/** Taps on the home as soon as it is drawn, again and again, and tells how long the worst tap took. */
export default async function (lab: Lab): Promise<Row[]> {
  const slowest: number[] = []
  for (let run = 0; run < runs; run++)
    slowest.push(
      await withPhone(lab, async open => {
        const [page] = await open()
        await drawn(page, lab.url, home)
        return Math.max(...(await tapOften(page)))
      }),
    )
  return [{ what: `slowest tap in its first ${seconds} s`, app: ms(median(slowest)), aim: ms(100) }]
}

/** Gives the time from each tap to the next frame, which is the first that can show an answer. */
async function tapOften(page: Page) {
  await page.evaluate(() => {
    const answers: number[] = []
    addEventListener('click', ({ timeStamp }) =>
      requestAnimationFrame(() => setTimeout(() => answers.push(performance.now() - timeStamp))),
    )
    Object.assign(window, { answers })
  })
  // The title does nothing when it is tapped.
  const { x, y } = (await page.getByText('云澜生活').first().boundingBox())!
  const end = Date.now() + seconds * 1000
  while (Date.now() < end) {
    await page.touchscreen.tap(x + 5, y + 5)
    await page.waitForTimeout(50)
  }
  await page.waitForTimeout(500)
  return page.evaluate(() => (window as unknown as { answers: number[] }).answers)
}
