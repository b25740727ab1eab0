/*
 * Times how soon the app's home is drawn, beside a bare page that shows the same pictures in the
 * same places. The pictures are read from the app's home once, and serve both to build the bare
 * page and as the list that each opening must have loaded before its time is taken. Every run
 * opens either page twice on one phone, so a first and a next visit come out as a pair, and the
 * rows give medians over the runs. Other measurements share `home` and `drawn`.
 */
import { rm, writeFile } from 'node:fs/promises'
import { gzipSync } from 'node:zlib'
import type { CDPSession, Page, Response } from 'playwright-core'
import { built } from '../../../demo/start'
import { kb, median, ms, withPhone, type Lab, type Row } from '../lab'

const runs = 7

/** Enough of the home to tap on it. */
export const home = ['[alt="公告"]', 'nav img']

const bareFile = new URL('bare.html', built)

/** What customers wait for when they open the app, beside plain HTML that shows the same pictures. */
export default async function (lab: Lab): Promise<Row[]> {
  const pictures = await picturesOfHome(lab)
  await writeFile(bareFile, barePage(pictures))
  const sources = pictures.map(({ src }) => src)
  const app: Opening[][] = []
  const bare: Opening[][] = []
  for (let run = 0; run < runs; run++) {
    app.push(await openTwice(lab, '/', home, sources))
    bare.push(await openTwice(lab, '/bare.html', ['img'], sources))
  }
  await rm(bareFile)

  const row = (
    what: string,
    value: (openings: Opening[]) => number,
    unit: (value: number) => string = String,
    aim = '',
  ) => ({ what, app: unit(median(app.map(value))), bare: unit(median(bare.map(value))), aim })

  // The aim hangs on the bare page: if its median is 400 ms, the app may take 600.
  const timeRow = (what: string, time: (openings: Opening[]) => number) =>
    row(what, time, ms, ms(1.5 * median(bare.map(time))))

  return [
    timeRow('home drawn, first visit', ([first]) => first.time),
    row('  requests until then', ([first]) => first.requests),
    row('  received until then', ([first]) => first.received, kb),
    row('  script and style, gzip', ([first]) => first.code, kb, kb(150_000)),
    timeRow('home drawn, next visit', ([, next]) => next.time),
  ]
}

interface Opening {
  time: number
  requests: number
  received: number
  code: number
}

const openTwice = (lab: Lab, path: string, parts: string[], sources: string[]) =>
  withPhone(lab, async open => {
    const openings: Opening[] = []
    for (let visit = 0; visit < 2; visit++) {
      const [page, debug] = await open()
      openings.push(await measure(page, debug, lab.url + path, parts, sources))
      // The app goes on loading for a moment, and the browser keeps it.
      await page.waitForTimeout(500)
      await page.close()
    }
    return openings
  })

async function measure(
  page: Page,
  debug: CDPSession,
  url: string,
  parts: string[],
  sources: string[],
) {
  const answers: Response[] = []
  let received = 0
  // Both listeners must be on before `drawn` goes to the page, or the first answers would be
  // missed.
  page.on('response', response => answers.push(response))
  debug.on('Network.loadingFinished', file => (received += file.encodedDataLength))
  const time = await drawn(page, url, parts, sources)
  // Counted at once, as the listeners go on counting while the bodies are read below.
  const seen = { time, requests: answers.length, received }
  const files = answers.filter(answer => /\.(js|css)$/.test(answer.url()))
  const bodies = await Promise.all(files.map(file => file.body()))
  // Each file is packed here by itself, so the figure doesn't depend on how the demo sent it.
  return { ...seen, code: bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) }
}

/** Opens a page. Gives the time until all parts are painted, and the pictures of these sources. */
export async function drawn(page: Page, url: string, parts: string[], sources: string[] = []) {
  // The script runs before the page's own, so the watch is on from the start. Without sources only
  // the parts count, as `every` holds for an empty list.
  await page.addInitScript(
    ([parts, sources]) => {
      const isLoaded = (source: string) =>
        [...document.images].some(({ src, complete }) => src === source && complete)
      const isDrawn = () => sources.every(isLoaded) && parts.every(isSeen)
      Object.assign(window, { drawnAt: painted(isDrawn) })
    },
    [parts, sources],
  )
  // It is enough that the page has begun to arrive; the real wait lies in `drawnAt`, whose promise
  // `evaluate` waits for.
  await page.goto(url, { waitUntil: 'commit' })
  return page.evaluate(() => (window as unknown as { drawnAt: Promise<number> }).drawnAt)
}

/** What is in the window once the home has come to rest, before its slides turn. */
const picturesOfHome = (lab: Lab) =>
  withPhone(lab, async open => {
    const [page] = await open()
    await drawn(page, lab.url, home)
    await page.getByText('天天神券').waitFor({ state: 'attached' })
    return page.evaluate(() =>
      [...document.images]
        .filter(picture => picture.checkVisibility({ visibilityProperty: true }))
        .map(picture => {
          // A picture stays if its middle is left of the window's right edge: in a window 375
          // wide, one of 100 stays at left 300, middle 350, and goes at 330, middle 380.
          const { left, top, width, height } = picture.getBoundingClientRect()
          return { src: picture.src, left, top, width, height }
        })
        .filter(
          ({ left, top, width }) => width && left + width / 2 < innerWidth && top < innerHeight,
        ),
    )
  })

/** Plain HTML that shows the pictures of the home where the home shows them. */
const barePage = (pictures: Awaited<ReturnType<typeof picturesOfHome>>) =>
  '<!doctype html><meta name="viewport" content="width=device-width">' +
  pictures
    .map(
      ({ src, left, top, width, height }) =>
        `<img src="${src}" width="${width}" height="${height}" style="position:absolute;left:${left}px;top:${top}px">`,
    )
    .join('')
