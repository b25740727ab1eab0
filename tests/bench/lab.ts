import type { Browser, BrowserContext, CDPSession, Page } from 'playwright-core'
import { command } from '../../demo/protocol/control'
import type { Operator } from '../../demo/protocol/operator'
import { appId } from '../../demo/protocol/settings'
import { signIn, users } from '../../demo/users/records'
import { phone } from '../phone'

/** A mid-range phone on the road, in the terms of the browser's own tools. */
const processor = { slower: 4 }
export const line = { megabits: 12, delay: 70 }

export const conditions =
  `processor slowed ${processor.slower} times, ` +
  `4G line of ${line.megabits} Mbit/s with ${line.delay} ms to the server and back`

export interface Row {
  what: string
  app: string
  /** The same of the bare page. */
  bare?: string
  aim?: string
}

/** What a measurement works with. */
export interface Lab {
  browser: Browser
  /** Where the built app is served, with an operator of its own. */
  url: string
  operator: Operator
}

/** One file in measurements/: its rows join the table. */
export type Measurement = (lab: Lab) => Promise<Row[]>

declare global {
  /** In the page: when something is painted that is looked for at every frame. */
  var painted: (isThere: () => boolean) => Promise<number>
  /** In the page: whether one of these elements is in the window, with nothing over it. */
  var isSeen: (selector: string) => boolean
}

const painted: typeof globalThis.painted = isThere =>
  new Promise(resolve => {
    const look = () => {
      if (!isThere()) return requestAnimationFrame(look)
      // A task that follows a frame begins when the frame is painted.
      setTimeout(() => resolve(performance.now()))
    }
    requestAnimationFrame(look)
  })

const isSeen: typeof globalThis.isSeen = selector =>
  [...document.querySelectorAll(selector)].some(element => {
    const { left, top, width, height } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(left + width / 2, top + height / 2))
  })

type Use<T> = (open: () => Promise<[Page, CDPSession]>, phone: BrowserContext) => Promise<T>

/** A slow phone that has never been here before. It keeps what it loads until it is given back. */
export async function withPhone<T>({ browser }: Lab, use: Use<T>, { megabits, delay } = line) {
  const context = await browser.newContext(phone)
  // The TypeScript loader wraps functions in this, those for the page included.
  await context.addInitScript(
    `globalThis.__name = run => run; Object.assign(globalThis, { painted: ${painted}, isSeen: ${isSeen} })`,
  )
  const open = async (): Promise<[Page, CDPSession]> => {
    const page = await context.newPage()
    const debug = await context.newCDPSession(page)
    const throughput = (megabits * 1e6) / 8
    await debug.send('Network.enable')
    await debug.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: delay,
      downloadThroughput: throughput,
      uploadThroughput: throughput,
    })
    await debug.send('Emulation.setCPUThrottlingRate', { rate: processor.slower })
    return [page, debug]
  }
  try {
    return await use(open, context)
  } finally {
    await context.close()
  }
}

export function median(values: number[]) {
  const sorted = values.toSorted((a, b) => a - b)
  return sorted[Math.floor(sorted.length / 2)]
}

export const ms = (value: number) => `${Math.round(value)} ms`
export const kb = (bytes: number) => `${Math.round(bytes / 1000)} KB`

/** Coupons on offer would lie over the home and the next screen. */
export const offerNoCoupons = ({ operator }: Lab) =>
  command(operator, { set: { 'offers.new': [], 'offers.normal': [], 'offers.shop': [] } })

/** Signs in and waits for the home. */
export async function comeIn(page: Page, lab: Lab) {
  const { url, operator } = lab
  offerNoCoupons(lab)
  const userInfo = { ...signIn(operator, users(operator)[0]), login: true }
  await page.addInitScript(
    stored => {
      for (const [key, value] of Object.entries(stored))
        localStorage['tovira.' + key] ??= JSON.stringify(value)
    },
    { appId, userInfo },
  )
  await page.goto(url)
  await page.getByAltText('公告').waitFor()
  // The home fetches and draws its lower part later, which is no time of the shop's.
  await page.waitForLoadState('networkidle')
  await page.waitForTimeout(3000)
}

/** Pixels that a thumb scrolls, and how many of them in a second. */
const way = 12_000
const speed = 2_500

/** Counts the frames that a long scroll should have had, and those that never came. */
export async function scroll(page: Page, debug: CDPSession, to: 'up' | 'down') {
  await page.evaluate(() => {
    const frames: number[] = []
    const note = (time: number) => {
      frames.push(time)
      // The next count ends this one.
      if (Object.is(window.frames, frames)) requestAnimationFrame(note)
    }
    Object.assign(window, { frames })
    requestAnimationFrame(note)
  })
  await debug.send('Input.synthesizeScrollGesture', {
    x: 250,
    y: 600,
    yDistance: to === 'up' ? way : -way,
    speed,
    // On an imitated phone, a played finger touches the page but never moves.
    gestureSourceType: 'mouse',
  })
  const times = await page.evaluate(() => (window as unknown as { frames: number[] }).frames)
  const due = times.slice(1).map((time, index) => Math.round((time - times[index]) / (1000 / 60)))
  const frames = due.reduce((sum, count) => sum + count, 0)
  return { frames, dropped: frames - due.filter(Boolean).length }
}
