import type { Page } from 'playwright-core'
import { comeIn, kb, median, ms, scroll, withPhone, type Lab, type Row } from '../lab'

/** Forty categories with a thousand goods. */
const bigShop = 1208
/** Four categories with nine goods. */
const smallShop = 1001
const runs = 3
const taps = 12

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
    const scrolled = await scroll(page, debug, 'down')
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
