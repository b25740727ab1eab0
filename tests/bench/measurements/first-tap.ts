import type { Page } from 'playwright-core'
import { appId } from '../../../demo/protocol/settings'
import { median, ms, offerNoCoupons, withPhone, type Lab, type Row } from '../lab'
import { drawn, home } from './home'

const runs = 3
/** What a busy mobile network leaves to a browser. */
const line = { megabits: 1.6, delay: 150 }
/** A customer who knows the way looks at the home no longer than this. */
const aGlance = 2000

/** Each tab's name, and what it is opened for. */
const tabs = [
  ['errands', '跑腿', '.top .type-grid'],
  ['notices', '便民', '.top .post-card img'],
  ['campus', '校园', '.top .post-card img'],
  ['account', '我的', '.top .grid'],
]

/** Opens the app on a slow line and soon taps another tab, whose code may not have come yet. */
export default async function (lab: Lab): Promise<Row[]> {
  offerNoCoupons(lab)
  const homes: number[] = []
  const rows: [string, number][] = []
  for (const [what, name, part] of tabs) {
    const times: number[] = []
    for (let run = 0; run < runs; run++)
      await withPhone(
        lab,
        async open => {
          const [page] = await open()
          // Otherwise the errands ask for the place of the phone first, in a dialog over all else.
          await page.addInitScript(allowPlace, appId)
          homes.push(await drawn(page, lab.url, home))
          await page.waitForTimeout(aGlance)
          times.push(await tap(page, name, part))
        },
        line,
      )
    rows.push([`  tap on ${what} after ${aGlance / 1000} s`, median(times)])
  }
  const wait = ms(median(homes))
  return [
    { what: `home at ${line.megabits} Mbit/s, ${line.delay} ms`, app: wait },
    ...rows.map(([what, time]) => ({ what, app: ms(time), aim: wait })),
  ]
}

/** Runs in the page. */
function allowPlace(appId: string) {
  Object.assign(localStorage, {
    'tovira.appId': JSON.stringify(appId),
    'tovira.appGetLocation': 'true',
  })
}

/** Gives the time from the tap until the tab shows what it is opened for. */
async function tap(page: Page, name: string, part: string) {
  const time = page.evaluate(
    part =>
      new Promise<number>(resolve =>
        addEventListener(
          'click',
          async tap => resolve((await painted(() => isSeen(part))) - tap.timeStamp),
          { capture: true, once: true },
        ),
      ),
    part,
  )
  await page.locator('.top nav button', { hasText: name }).tap()
  return time
}
