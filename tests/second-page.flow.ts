/*
 * Opens the page `index-2` with several values of `custom_page_id` and checks what it asks for,
 * how it looks and where it leads when it is refused. Each test starts its own app and shares
 * nothing with the others. Where the order of arrivals matters, a reply is held before the page is
 * opened and let go only after the state without it has been seen.
 */
import { expect, it } from 'vitest'
import { openHome, openScreen, openStarted } from './app'

const page = '/pagesCommon/index-2?custom_page_id=2'

it('narrows the shops to the first tag, then to another one', async () => {
  const app = await openScreen(page)
  const names = () => app.top('article h3').allInnerTexts()
  // Puts each request as tag and page, so `6: 2` is the second page for tag 6.
  const searches = async () =>
    (await app.asked('/home/searchShops2')).map(({ page, tags }) => `${tags}: ${page}`)
  await expect.poll(names).toContain('大块头汉堡工坊')
  await app.page.locator('.filters').getByText('甜品蛋糕').click()
  await expect.poll(names).toContain('甜小姐蛋糕房')
  expect(await names()).not.toContain('大块头汉堡工坊')
  // The first tag is asked for at once, and another one begins again at page 1. Its second page
  // follows without any scrolling by the test. The exact list also rules out a search without a
  // tag and a repeated one.
  await expect.poll(searches).toEqual(['1: 1', '6: 1', '6: 2'])
})

it('has a look of its own, which its slides change and the home doesn’t take over', async () => {
  const app = await openHome({ signedIn: true })
  const behind = (screen: string) =>
    app.page.locator(`${screen} .behind img`).last().getAttribute('src')
  await app.go(page)
  await expect.poll(() => behind('.top')).toContain('late-night-barbecue')
  await expect.poll(() => behind('.top')).toContain('tea-time')
  await app.page.goBack()
  const home = await app.stored('customNavbarStyleApi')
  expect(home.image).toContain('/home-background')
})

it('shows the first slide until the others have come', async () => {
  const app = await openStarted({ ownClock: true })
  const release = await app.hold('/banners/tea-time.png*')
  await app.go(page)
  // Goes by the left edge: a slide that waits to the right, at 100 pixels or more, is not shown.
  const isShown = (name: string) =>
    app.page.getByAltText(name).evaluate(slide => slide.getBoundingClientRect().left < 100)
  await app.page.getByAltText('活动2').waitFor()
  // The slide is in the page by now, so only its missing picture can keep it from its turn during
  // these 4.5 seconds.
  await app.page.clock.runFor(4500)
  expect(await isShown('活动2')).toBe(false)
  release()
  await expect.poll(() => isShown('活动2')).toBe(true)
})

it.each([
  ['', '/pages/user/set'],
  ['&is_share=true', '/pages/index/index'],
])('leaves a page that the operator has taken down (%s) for %s', async (shared, route) => {
  // Opened first so that there is a screen to return to. The shared link goes to the home instead.
  const app = await openScreen('/pages/user/set')
  await app.sees('关于')
  await app.go('/pagesCommon/index-2?custom_page_id=9' + shared)
  await app.confirm('页面不存在')
  await expect.poll(app.route).toBe(route)
})

it('says nothing of a page that was left before its refusal came', async () => {
  const app = await openScreen('/pages/user/set')
  await app.sees('关于')
  const path = '/user/getCustomSecondPageConfig'
  const release = await app.hold(path)
  await app.go('/pagesCommon/index-2?custom_page_id=9')
  // Going back before the request is out would leave no refusal to come late.
  await expect.poll(() => app.asked(path)).toHaveLength(1)
  await app.page.goBack()
  await app.top('.page').getByText('关于').first().waitFor()
  release()
  await app.noDialog()
})

it('moves no block when the picture above it and the offer of the savings card come late', async () => {
  const app = await openStarted()
  // Both are held before the page opens, so that `before` is measured with neither of them there.
  const offer = await app.hold('/market_month_card/getConfigOrigin')
  const picture = await app.hold('/banners/benefits-top.png*')
  await app.go('/pagesCommon/index-2?custom_page_id=1')
  const top = () => app.top('.bargain').evaluate(block => block.getBoundingClientRect().top)
  const before = await top()
  offer()
  picture()
  await app.sees('元开通')
  // `naturalHeight` is 0 until the picture has loaded; measuring earlier would prove nothing.
  await app.page.waitForFunction(
    () => document.querySelector<HTMLImageElement>('.top .above img')?.naturalHeight,
  )
  // With 0 digits the two may differ by less than half a pixel.
  expect(await top()).toBeCloseTo(before, 0)
})
