import type { Locator, Page } from 'playwright-core'
import { kb, median, ms, withPhone, type Lab, type Row } from '../lab'
import { drawn, home } from './home'

/** The browser compiles what is used often, and keeps it. */
const warmUp = 10
const visits = 50
const goodsVisits = 15
/** A customer looks at the home before the first tap. */
const aLook = 5000

/** Goes from the home into a shop and back, again and again, and from the shop to its goods. */
export default (lab: Lab): Promise<Row[]> =>
  withPhone(lab, async open => {
    const [page, debug] = await open()
    const measure = async () => {
      await debug.send('HeapProfiler.collectGarbage')
      const { usedSize } = await debug.send('Runtime.getHeapUsage')
      const { nodes } = await debug.send('Memory.getDOMCounters')
      return { usedSize, nodes }
    }
    await drawn(page, lab.url, home)
    await page.waitForTimeout(aLook)
    const shop = page.getByText('大块头汉堡').first()
    const first = await visit(page, shop)
    for (let i = 0; i < warmUp; i++) await visit(page, shop)

    const before = await measure()
    const times: number[] = []
    for (let i = 0; i < visits; i++) times.push(await visit(page, shop))
    const after = await measure()

    await shop.tap()
    const goods = page.locator('.screen .goods-card h3').first()
    await goods.waitFor()
    await page.waitForTimeout(aLook)
    const goodsTimes: number[] = []
    for (let i = 0; i < goodsVisits; i++) goodsTimes.push(await visit(page, goods))

    return [
      { what: 'tap to next screen, first', app: ms(first), aim: ms(100) },
      { what: 'tap to next screen, later', app: ms(median(times)), aim: ms(100) },
      { what: 'tap to its goods, first', app: ms(goodsTimes[0]), aim: ms(100) },
      { what: 'tap to its goods, later', app: ms(median(goodsTimes.slice(1))), aim: ms(100) },
      // The browser's own records of what it has loaded and timed grow a little.
      {
        what: `memory after ${visits} screens`,
        app: kb(after.usedSize),
        aim: kb(before.usedSize * 1.1),
      },
      { what: '  elements', app: String(after.nodes), aim: String(before.nodes) },
    ]
  })

/** Gives the time from the tap until the next screen is painted for the first time. */
async function visit(page: Page, tapped: Locator) {
  const open = await page.locator('.screen').count()
  await page.evaluate(() => {
    const screens = document.getElementsByClassName('screen')
    const open = screens.length
    const isOpened = () => screens.length > open && !screens[open].querySelector('.loading')
    const time = new Promise<number>(resolve =>
      addEventListener('click', async tap => resolve((await painted(isOpened)) - tap.timeStamp), {
        capture: true,
        once: true,
      }),
    )
    Object.assign(window, { openedAfter: time })
  })
  await tapped.tap()
  const time = await page.evaluate(
    () => (window as unknown as { openedAfter: Promise<number> }).openedAfter,
  )
  // A customer looks at it, too. Whoever taps while it moves is taken for a double tapper.
  await page.waitForTimeout(400)
  await page.goBack()
  await page.waitForFunction(
    open => document.getElementsByClassName('screen').length === open,
    open,
  )
  await page.waitForTimeout(100)
  return time
}
