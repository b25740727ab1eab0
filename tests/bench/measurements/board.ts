/*
 * Fills the demo's board with 300 posts of its own, opens it on a phone, times nine likes and then
 * scrolls down until the text that marks the end is there. The posts must be in place before the
 * phone opens the app. The frames of all scrolls are added up, and memory is read last, with the
 * whole list behind it.
 */
import type { Page } from 'playwright-core'
import { draft } from '../../../demo/posts/post'
import { posts } from '../../../demo/posts/records'
import { neighbours } from '../../../demo/posts/people'
import { types } from '../../../demo/posts/types'
import type { Operator } from '../../../demo/protocol/operator'
import { uploads } from '../../../demo/uploads/records'
import { comeIn, kb, line, median, ms, scroll, withPhone, type Lab, type Row } from '../lab'

const count = 300
const likes = 9

/** The convenience board with many pictures: how it scrolls to its end, how soon a like is there. */
export default (lab: Lab): Promise<Row[]> =>
  withPhone(lab, async open => {
    fill(lab.operator, await photograph(lab))
    const [page, debug] = await open()
    await comeIn(page, lab)
    await page.evaluate(() => {
      location.hash = '/pages/tabbar/social-index'
    })
    await page.locator('.top .post-card').first().waitFor()
    await page.waitForTimeout(2000)

    const times: number[] = []
    // Each run takes a card of its own, index 0 to 8, because `like` waits for the first words
    // under a card, and a card that has some already would end the wait at once.
    for (let time = 0; time < likes; time++) times.push(await like(page, time))

    const scrolled = { frames: 0, dropped: 0 }
    while (!(await page.locator('.top').getByText('没有更多了').count())) {
      const { frames, dropped } = await scroll(page, debug, 'down')
      scrolled.frames += frames
      scrolled.dropped += dropped
    }
    await debug.send('HeapProfiler.collectGarbage')
    const { usedSize } = await debug.send('Runtime.getHeapUsage')
    return [
      { what: 'board: like to its mark', app: ms(median(times)), aim: ms(line.delay + 100) },
      {
        what: `  frames dropped in ${count} posts`,
        app: `${scrolled.dropped} of ${scrolled.frames}`,
        aim: '0',
      },
      { what: '  memory after it', app: kb(usedSize) },
    ]
  })

/** The demo's drawings cost a phone far more than photos do, which it decodes beside its other work. */
async function photograph({ browser, url }: Lab) {
  const page = await browser.newPage({ viewport: { width: 400, height: 400 } })
  await page.goto(`${url}/oss/posts/room-kitchen-1.png`)
  const photo = await page.screenshot({ type: 'jpeg' })
  await page.close()
  return new File([new Uint8Array(photo)], 'photo.jpg', { type: 'image/jpeg' })
}

/** Posts with three uploaded photos each, which the phone can't know from another post. */
function fill(operator: Operator, photo: File) {
  const upload = (name: string) => {
    uploads(operator).set(name, photo)
    return name
  }
  const type = types.find(({ board }) => board === 'social')!
  const now = operator.now()
  const all = posts(operator)
  // The array is emptied and refilled in place, since nothing here hands a new one back to the
  // operator.
  all.length = 0
  // Authors repeat in turn, and the time handed to `draft` falls by 600 a post: `now` for the
  // first, `now` - 179,400 for the last. A form field that is none of the three below gets an
  // empty value.
  for (let at = 0; at < count; at++)
    all.push({
      ...draft(type, neighbours[at % neighbours.length].uid, now - at * 600),
      id: 700_000 + at,
      status: 20,
      approved_at: now,
      contents: type.items.map(([, form_name], item) => ({
        form_id: type.id * 100 + item,
        form_name,
        value:
          {
            title: `两室一厅，第${at + 1}套`,
            contents: '三楼，走路五分钟到菜场和公交站。家具齐全，拎包就能住。',
            image: [1, 2, 3].map(view => upload(`/uploads/${at}-${view}.jpg`)),
          }[form_name] ?? '',
      })),
    })
}

/** Gives the time from the tap until the customer's name is painted among those who like a post. */
async function like(page: Page, at: number) {
  const card = page.locator('.top .post-card').nth(at)
  await card.scrollIntoViewIfNeeded()
  await card.getByLabel('赞或评论').tap()
  // Not awaited yet: the click it listens for comes from the tap below. It is set up only after
  // the tap that opens the choice, as `once` would spend the listener on that click.
  const time = page.evaluate(at => {
    const card = document.querySelectorAll('.top .post-card')[at]
    return new Promise<number>(resolve =>
      addEventListener(
        'click',
        async tap =>
          resolve((await painted(() => !!card.querySelector('.talk-words'))) - tap.timeStamp),
        { capture: true, once: true },
      ),
    )
  }, at)
  await card.getByText('赞', { exact: true }).tap()
  const taken = await time
  await page.waitForTimeout(400)
  return taken
}
