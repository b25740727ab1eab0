import type { Page } from 'playwright-core'
import { comeIn, line, median, ms, withPhone, type Lab, type Row } from '../lab'

const choices = 9

/** An errand's form: how soon a choice shows its new total, which takes one request. */
export default (lab: Lab): Promise<Row[]> =>
  withPhone(lab, async open => {
    const [page] = await open()
    await comeIn(page, lab)
    await page.evaluate(() => {
      location.hash = '/pages/rider/form?id=11'
    })
    await page.locator('.top .errand-bar .total:not(.old)').waitFor()
    const times: number[] = []
    for (let count = 0; count < choices; count++) times.push(await choose(page))
    return [
      { what: 'errand: choice to new total', app: ms(median(times)), aim: ms(line.delay + 100) },
    ]
  })

/** Switches an option that costs extra, and gives the time until another total is painted. */
async function choose(page: Page) {
  const time = page.evaluate(() => {
    const total = () => document.querySelector('.top .errand-bar .money')!.textContent
    const former = total()
    return new Promise<number>(resolve =>
      addEventListener(
        'click',
        async tap => resolve((await painted(() => total() !== former)) - tap.timeStamp),
        { capture: true, once: true },
      ),
    )
  })
  await page.locator('.top .switch-field', { hasText: '专人直送' }).tap()
  const taken = await time
  await page.locator('.top .errand-bar .total:not(.old)').waitFor()
  return taken
}
