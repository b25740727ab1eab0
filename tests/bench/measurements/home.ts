import { rm, writeFile } from 'node:fs/promises'
import { gzipSync } from 'node:zlib'
import type { CDPSession, Page, Response } from 'playwright-core'
import { built } from '../../../demo/start'
import { kb, median, ms, withPhone, type Lab, type Row } from '../lab'

const runs = 7

/** The last things of the home to come. All pictures in the window count besides. */
export const home = ['[alt="公告"]', 'nav img']

const bareFile = new URL('bare.html', built)

/** What customers wait for when they open the app, beside plain HTML that shows the same pictures. */
export default async function (lab: Lab): Promise<Row[]> {
  await writeFile(bareFile, await makeBarePage(lab))
  const app: Opening[][] = []
  const bare: Opening[][] = []
  for (let run = 0; run < runs; run++) {
    app.push(await openTwice(lab, '/', home))
    bare.push(await openTwice(lab, '/bare.html', ['img']))
  }
  await rm(bareFile)

  const row = (
    what: string,
    value: (openings: Opening[]) => number,
    unit: (value: number) => string = String,
    aim = '',
  ) => ({ what, app: unit(median(app.map(value))), bare: unit(median(bare.map(value))), aim })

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

const openTwice = (lab: Lab, path: string, parts: string[]) =>
  withPhone(lab, async open => {
    const openings: Opening[] = []
    for (let visit = 0; visit < 2; visit++) {
      const [page, debug] = await open()
      openings.push(await measure(page, debug, lab.url + path, parts))
      // The app goes on loading for a moment, and the browser keeps it.
      await page.waitForTimeout(500)
      await page.close()
    }
    return openings
  })

async function measure(page: Page, debug: CDPSession, url: string, parts: string[]) {
  const answers: Response[] = []
  let received = 0
  page.on('response', response => answers.push(response))
  debug.on('Network.loadingFinished', file => (received += file.encodedDataLength))
  const time = await drawn(page, url, parts)
  const seen = { time, requests: answers.length, received }
  const files = answers.filter(answer => /\.(js|css)$/.test(answer.url()))
  const bodies = await Promise.all(files.map(file => file.body()))
  return { ...seen, code: bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) }
}

/** Opens a page. Gives the time until all parts are painted, and every picture in the window. */
export async function drawn(page: Page, url: string, parts: string[]) {
  await page.addInitScript(parts => {
    const middle = (element: Element) => {
      const { left, top, width, height } = element.getBoundingClientRect()
      return [left + width / 2, top + height / 2] as const
    }
    const isUppermost = (element: Element) =>
      element.contains(document.elementFromPoint(...middle(element)))
    const isReady = (picture: HTMLImageElement) =>
      picture.complete || !document.elementFromPoint(...middle(picture))
    const isDrawn = () =>
      parts.every(part => [...document.querySelectorAll(part)].some(isUppermost)) &&
      [...document.images].every(isReady)
    Object.assign(window, { drawnAt: painted(isDrawn) })
  }, parts)
  await page.goto(url, { waitUntil: 'commit' })
  return page.evaluate(() => (window as unknown as { drawnAt: Promise<number> }).drawnAt)
}

/** Plain HTML that shows the pictures of the home where the home shows them. */
async function makeBarePage(lab: Lab) {
  const pictures = await withPhone(lab, async open => {
    const [page] = await open()
    await drawn(page, lab.url, home)
    return page.locator('img').evaluateAll(all =>
      all.map(picture => {
        const { left, top, width, height } = picture.getBoundingClientRect()
        const isSeen = left < innerWidth && top < innerHeight && width && height
        const place = `position:absolute;left:${left}px;top:${top}px`
        const { src } = picture as HTMLImageElement
        return isSeen
          ? `<img src="${src}" width="${width}" height="${height}" style="${place}">`
          : ''
      }),
    )
  })
  return `<!doctype html><meta name="viewport" content="width=device-width">${pictures.join('')}`
}
