/*
 * Checks what customers see while files or replies are late, lost or never come. `openWithout`
 * starts the app with chosen files stuck and the operator's colour changed, and `styleOf` reads
 * the resulting background from the top screen. The tests compare it with the operator's purple or
 * with `clear`, to tell a coloured placeholder from none. Some then lift the routes and check that
 * pictures take over.
 */
import { expect, it } from 'vitest'
import { openApp, type App } from './app'

let app: App

/** Some operators have a host of their own for them. */
const pictures = /\/(oss|own-pictures)\//

/** The app of an operator in purple, on a line that some files never get through. */
async function openWithout(files: RegExp) {
  // A plain file of the same host is opened first, so that the routes are in place before the app
  // itself starts.
  app = await openApp('/icon.svg')
  // A handler that neither answers nor aborts leaves the request pending for good.
  await app.page.route(files, () => {})
  await app.page.route('**/user/getDiyInfo', async route => {
    const response = await route.fetch()
    // #5B4BB0 is rgb(91, 75, 176), the value of `operatorsPurple`, since 5B is 91, 4B is 75 and B0
    // is 176.
    const body = (await response.text()).replaceAll('#F37A1F', '#5B4BB0')
    await route.fulfill({ response, body })
  })
  // Waiting for the load event could last forever with files stuck, so the start of the document
  // is enough.
  await app.page.goto(app.url, { waitUntil: 'commit' })
  await app.sees('云澜老城')
}

/**
 * Joins colour and image into one string, so a plain colour and a gradient are both found; an
 * element with neither gives exactly `clear`.
 */
const styleOf = (selector: string) =>
  app
    .top(selector)
    .first()
    .evaluate(element => {
      const { backgroundColor, backgroundImage } = getComputedStyle(element)
      return backgroundColor + backgroundImage
    })

const operatorsPurple = 'rgb(91, 75, 176)'
const clear = 'rgba(0, 0, 0, 0)none'

it('keeps the tab bar and a coloured head while the code of a screen is on its way', async () => {
  await openWithout(/assets\/(tabs|form)-.*\.js$/)
  await app.tap('我的')
  await app.top('[aria-current=page]').getByText('我的').waitFor()
  expect(await styleOf('header')).toContain(operatorsPurple)

  await app.go('/pages/rider/form?id=11')
  // This is #F37A1F, so the form has its own orange although the operator is purple.
  await expect.poll(() => styleOf('header')).toContain('rgb(243, 122, 31)')
  await app.page.goBack()
  await app.tap('外卖')
  await app.sees('云澜老城')
})

it('has both icons of each tab before one is tapped', async () => {
  app = await openApp()
  // An image has a natural width of 0 until it has loaded, so this counts the icons that are
  // really there.
  const come = () =>
    app
      .top('nav img')
      .evaluateAll(icons => (icons as HTMLImageElement[]).filter(icon => icon.naturalWidth).length)
  await app.settled()
  expect(await come()).toBe(2 * (await app.top('nav button').count()))
})

it('opens in the colour that the operator had the last time', async () => {
  const customNavbarStyleApi = { type: 'color', colors: ['#5B4BB0'], titleColor: '#FFFFFF' }
  // The operator's reply never comes, so the purple can only stem from what was stored.
  const force = { path: '/user/getDiyInfo', never: true }
  app = await openApp('', { stored: { customNavbarStyleApi }, control: { force } })
  await expect.poll(() => styleOf('header .ground')).toContain(operatorsPurple)
})

it('shows the operator’s colour behind the head, and where photos will be, but nothing behind icons', async () => {
  await openWithout(pictures)
  const [behind, photo] = ['.behind img', '.van-swipe img']
  const icons = ['button:has-text("奶茶咖啡") img', 'nav img']
  await expect.poll(() => styleOf(behind)).toContain(operatorsPurple)
  await expect.poll(() => styleOf(photo)).not.toBe(clear)
  for (const icon of icons) expect(await styleOf(icon)).toBe(clear)

  // With the routes gone, the reload gets the pictures, and the colour behind them has to
  // disappear.
  await app.page.unrouteAll()
  await app.page.reload()
  await app.sees('云澜老城')
  for (const picture of [behind, photo]) await expect.poll(() => styleOf(picture)).toBe(clear)
})

it('has grey in place of pictures that a gap in the line has lost, and gets them once it is back', async () => {
  app = await openApp('/icon.svg')
  // Unlike a request left pending, an aborted one fails at once, which is the case tested here.
  await app.page.route(pictures, route => route.abort())
  await app.page.goto(app.url)
  await app.sees('云澜老城')
  const icon = app.top('button:has-text("奶茶咖啡") img')
  const width = () => icon.evaluate((picture: HTMLImageElement) => picture.naturalWidth)
  await expect.poll(() => styleOf('button:has-text("奶茶咖啡") img')).not.toBe(clear)
  expect(await icon.evaluate(picture => getComputedStyle(picture).content)).toContain('url')
  // Something is drawn in place of the icon, but its width of 0 shows that the icon itself has not
  // come.
  expect(await width()).toBe(0)

  await app.page.unrouteAll()
  // The browser was never offline, so the event is sent by hand. The route must be lifted before
  // it, or the new attempt would fail too.
  await app.page.evaluate(() => dispatchEvent(new Event('online')))
  await expect.poll(width).toBeGreaterThan(0)
  await expect.poll(() => styleOf('button:has-text("奶茶咖啡") img')).toBe(clear)
})

it('has a picture of its own above what has not loaded', async () => {
  const force = { path: '/home/getHelps', reply: { status: 0, msg: '忙' }, times: 9 }
  app = await openApp('/#/pages/user/help/help', { control: { force } })
  await app.confirm('忙')
  await app.sees('没有加载出来')
  // A data address needs no request, so this picture shows even when nothing can be loaded.
  expect(await app.top('.no-data img').getAttribute('src')).toMatch(/^data:/)
})

it.each([
  ['/pages/tabbar/social-index', '/social_info/index', '.board-head'],
  ['/pages/tabbar/campus-index', '/campusInfo/index', '.board-head'],
  ['/pagesClub/club-index', '/club/cates', '.clubs > img'],
])('%s has a coloured head before anything else is there', async (tab, path, head) => {
  await openWithout(pictures)
  await app.control({ force: { path, never: true } })
  await app.go(tab)
  await expect.poll(() => styleOf(head)).toContain(operatorsPurple)
  expect((await app.top('.cover').boundingBox())!.y).toBeGreaterThan(100)
})

it('draws no line below the coloured head of a tab whose code is on its way', async () => {
  await openWithout(/assets\/tabs-.*\.js$/)
  await app.go('/pages/tabbar/social-index')
  const head = app.top('.stand-in')
  await head.waitFor()
  // A screenshot during the transition could contain parts of the other screen.
  await app.page.locator('.push-enter-active, .pop-leave-active').waitFor({ state: 'detached' })
  const picture = (await head.screenshot()).toString('base64')
  // The page decodes the screenshot and compares the blue of one pixel at half height with one in
  // the last row, both in the middle column. Blue is the third of the four bytes of a pixel. A
  // dark line along the lower edge would make the last value the smaller one.
  const [middle, bottom] = await app.page.evaluate(async picture => {
    const bytes = Uint8Array.from(atob(picture), letter => letter.charCodeAt(0))
    const image = await createImageBitmap(new Blob([bytes]))
    const context = new OffscreenCanvas(image.width, image.height).getContext('2d')!
    context.drawImage(image, 0, 0)
    const blueAt = (y: number) => context.getImageData(image.width / 2, y, 1, 1).data[2]
    return [blueAt(image.height / 2), blueAt(image.height - 1)]
  }, picture)
  // The orange grows paler towards the bottom.
  expect(bottom).toBeGreaterThan(middle)
})
