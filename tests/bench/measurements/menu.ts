import type { CDPSession, Page } from 'playwright-core'
import { command } from '../../../demo/protocol/control'
import { appId } from '../../../demo/protocol/settings'
import { signIn, users } from '../../../demo/users/records'
import { kb, median, ms, withPhone, type Lab, type Row } from '../lab'

/** Forty categories with a thousand goods. */
const bigShop = 1208
/** Four categories with nine goods. */
const smallShop = 1001
const runs = 3
const taps = 12
/** Pixels that a thumb scrolls, and how many of them in a second. */
const way = 12_000
const speed = 2_500

/** The menu of a big supermarket: how soon it is there, how it scrolls, how the cart follows. */
export default async function (lab: Lab): Promise<Row[]> {
  const visits: Visit[] = []
  const glances: number[] = []
  for (let run = 0; run < runs; run++) {
    visits.push(await visit(lab))
    glances.push(await glance(lab))
  }
  const middle = (value: (visit: Visit) => number) => median(visits.map(value))
  return [
    { what: 'menu of 9: first goods', app: ms(median(glances)) },
    { what: 'menu of 1,000: first goods', app: ms(middle(({ opened }) => opened)) },
    { what: '  "+" to the new total', app: ms(middle(({ added }) => added)), aim: ms(100) },
    {
      what: '  frames dropped in a scroll',
      app: `${middle(({ dropped }) => dropped)} of ${middle(({ frames }) => frames)}`,
    },
    { what: '  memory after it', app: kb(middle(({ memory }) => memory)) },
  ]
}

type Visit = Awaited<ReturnType<typeof visit>>

const visit = (lab: Lab) =>
  withPhone(lab, async open => {
    const [page, debug] = await open()
    await comeIn(page, lab)
    const opened = await openShop(page, bigShop)
    // The rest of the first goods, and their pictures.
    await page.waitForTimeout(2000)

    const times: number[] = []
    for (let tap = 0; tap < taps; tap++) times.push(await add(page))
    const scrolled = await scroll(page, debug)
    await debug.send('HeapProfiler.collectGarbage')
    const { usedSize } = await debug.send('Runtime.getHeapUsage')
    return { opened, added: median(times), ...scrolled, memory: usedSize }
  })

const glance = (lab: Lab) =>
  withPhone(lab, async open => {
    const [page] = await open()
    await comeIn(page, lab)
    return openShop(page, smallShop)
  })

/** Gives the time until the first goods are painted. */
const openShop = (page: Page, id: number) =>
  page.evaluate(id => {
    const start = performance.now()
    location.hash = `/pages/shop/shop?shop_id=${id}`
    return painted(() => !!document.querySelector('.top .goods-card')).then(end => end - start)
  }, id)

/** Only who has signed in has a cart. Coupons on offer would lie over the menu. */
async function comeIn(page: Page, { url, operator }: Lab) {
  command(operator, { set: { 'offers.new': [], 'offers.normal': [], 'offers.shop': [] } })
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

/** Gives the time from a tap on "+" until the cart's bar shows another total. */
async function add(page: Page) {
  await page.evaluate(() => {
    const total = () => document.querySelector('.top .cart-bar')?.textContent
    const before = total()
    const time = new Promise<number>(resolve =>
      addEventListener(
        'click',
        async tap => resolve((await painted(() => total() !== before)) - tap.timeStamp),
        { capture: true, once: true },
      ),
    )
    Object.assign(window, { addedAfter: time })
  })
  await page.locator('.top .goods-card').first().getByLabel('增加').tap()
  const time = await page.evaluate(
    () => (window as unknown as { addedAfter: Promise<number> }).addedAfter,
  )
  await page.waitForTimeout(400)
  return time
}

/** Counts the frames that a long scroll should have had, and those that never came. */
async function scroll(page: Page, debug: CDPSession) {
  await page.evaluate(() => {
    const frames: number[] = []
    const note = (time: number) => {
      frames.push(time)
      requestAnimationFrame(note)
    }
    requestAnimationFrame(note)
    Object.assign(window, { frames })
  })
  await debug.send('Input.synthesizeScrollGesture', {
    x: 250,
    y: 600,
    yDistance: -way,
    speed,
    gestureSourceType: 'touch',
  })
  const times = await page.evaluate(() => (window as unknown as { frames: number[] }).frames)
  const due = times.slice(1).map((time, index) => Math.round((time - times[index]) / (1000 / 60)))
  const frames = due.reduce((sum, count) => sum + count, 0)
  return { frames, dropped: frames - due.filter(Boolean).length }
}
