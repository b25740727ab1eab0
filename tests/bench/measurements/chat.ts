import type { Page } from 'playwright-core'
import { fill, groupsOf } from '../../../demo/chat/groups'
import { users } from '../../../demo/users/records'
import { comeIn, median, ms, scroll, withPhone, type Lab, type Row } from '../lab'

const messages = 1_000
const sends = 9

/** A chat in which a thousand messages have been read: how soon one's own is there, how it scrolls. */
export default (lab: Lab): Promise<Row[]> =>
  withPhone(lab, async open => {
    const group = groupsOf(lab.operator, users(lab.operator)[0].uid)[0]
    fill(lab.operator, group, messages)

    const [page, debug] = await open()
    await comeIn(page, lab)
    await page.evaluate(id => {
      location.hash = `/pagesChat/online-chat/online-chat?group_id=${id}`
    }, group.id)
    await readAll(page)

    const times: number[] = []
    for (let count = 0; count < sends; count++) times.push(await send(page, `第${count}句`))
    // The answers scroll the chat down, and the pages read so fast have left much to tidy up.
    await page.waitForTimeout(3000)
    await debug.send('HeapProfiler.collectGarbage')
    const { frames, dropped } = await scroll(page, debug, 'up')
    return [
      { what: 'chat of 1,000: own message', app: ms(median(times)), aim: ms(100) },
      { what: '  frames dropped in a scroll', app: `${dropped} of ${frames}`, aim: '0' },
    ]
  })

/** Asks for one older page after the other. */
async function readAll(page: Page) {
  const older = page.locator('.top .older button')
  await older.waitFor()
  while (await older.count()) {
    const count = await page.locator('.top .chat-row').count()
    await older.evaluate((button: HTMLElement) => button.click())
    await page.waitForFunction(
      count => document.querySelectorAll('.top .chat-row').length > count,
      count,
    )
  }
}

/** Gives the time from the tap on send until the message is painted. */
async function send(page: Page, text: string) {
  await page.locator('.top footer textarea').fill(text)
  const time = page.evaluate(
    text =>
      new Promise<number>(resolve =>
        addEventListener(
          'click',
          async tap => {
            const last = () => document.querySelector('.top .talk > :last-child')?.textContent
            resolve((await painted(() => !!last()?.includes(text))) - tap.timeStamp)
          },
          { capture: true, once: true },
        ),
      ),
    text,
  )
  await page.locator('.top .send').tap()
  return time
}
