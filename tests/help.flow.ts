/*
 * Checks the help centre, from the way in through the settings to what an article may contain.
 * Most of the flows use articles and categories of the demo operator, while those on videos and
 * scripts put their own markup into an article through read. They then look at the route, the size
 * of boxes or the state of media elements, since much of what matters here is not visible as text.
 */
import { expect, it } from 'vitest'
import { openScreen, type App } from './app'

const article = (id: number) => `/pages/user/help/view?id=${id}`

/** Opens an article that the operator has written by hand. */
async function read(content: (host: string) => string) {
  // Another screen is opened first, because the content may need the app's own address and the
  // forced reply must be in place before the article is asked for.
  const app = await openScreen('/pages/user/set')
  const reply = { status: 1, data: { title: '说明', content: content(app.url) } }
  await app.control({ force: { path: '/home/getHelpItem', reply } })
  await app.go(article(1))
  await app.sees('说明')
  return app
}

const title = (app: App) => app.page.locator('.top header h1').innerText()

it('leads from the settings to a recommended article', async () => {
  const app = await openScreen('/pages/user/set')
  await app.tap('帮助中心')
  await app.tap('怎样申请退款')
  await expect.poll(app.route).toBe(article(301))
  await expect.poll(() => title(app)).toBe('怎样申请退款')
  await app.sees('退款需要商家同意')
})

it('folds a category to two rows, and marks those that have more', async () => {
  const app = await openScreen('/pages/user/help/help')
  const category = (name: string) => app.top('.help-category').filter({ hasText: name })
  // Rounding to whole pixels keeps a fraction in the layout from upsetting the exact comparison of
  // the height before unfolding and after folding again.
  const height = async (name: string) => Math.round((await category(name).boundingBox())!.height)

  await app.sees('点餐支付')
  expect(await category('点餐支付').innerText()).not.toContain('五一')
  const rows = (name: string) => category(name).getByRole('button', { expanded: true }).count()
  expect([await rows('点餐支付'), await rows('退款售后')]).toEqual([1, 0])
  // A category with nothing more to unfold carries no chevron.
  expect(await category('跑腿代办').locator('.name.chevron').count()).toBe(0)

  const folded = await height('退款售后')
  expect(folded).toBe(90)
  await app.press('退款售后')
  await expect.poll(() => height('退款售后')).toBeGreaterThan(folded)
  await app.press('退款售后')
  await expect.poll(() => height('退款售后')).toBe(folded)
})

it('enlarges an article’s pictures from the tapped one on', async () => {
  const app = await openScreen(article(101))
  await app.press('放大图2')
  await app.sees('2 / 3')
  const shown = app.page.locator('.van-image-preview img')
  await expect
    .poll(() =>
      shown.evaluateAll(all => all.every(image => (image as HTMLImageElement).naturalWidth)),
    )
    .toBe(true)
  await app.page.goBack()
  await shown.first().waitFor({ state: 'detached' })
  // Going back closes the enlarged picture and must not leave the article as well.
  await expect.poll(app.route).toBe(article(101))
})

it('plays one video at a time, and none under another screen', async () => {
  const link = (file: string) => `<a href="${file}">${file}</a>`
  // The same link stands twice in the article, which gives two players to set against each other.
  const app = await read(host => link(`${host}/oss/videos/refund.mp4`).repeat(2))
  const videos = app.page.locator('video')
  const playing = () =>
    videos.evaluateAll(all =>
      (all as HTMLVideoElement[]).map(video => !video.paused && video.currentTime > 0),
    )
  const play = (index: number) =>
    videos.nth(index).evaluate(video => void (video as HTMLVideoElement).play())

  await play(0)
  await expect.poll(playing).toEqual([true, false])
  await play(1)
  await expect.poll(playing).toEqual([false, true])
  await app.go('/pages/user/help/help')
  // Two entries are still expected, so the article stays in the document under the new screen with
  // both videos paused.
  await expect.poll(playing).toEqual([false, false])
})

it('shows what an article says, and runs nothing of it', async () => {
  // The script would change the document's title, which makes a run of it visible from outside.
  // Its backticks let it stand inside the double-quoted attributes below.
  const bad = 'document.title=`bad`'
  const app = await read(
    () =>
      `<p onclick="${bad}">点这里</p>\n<IMG src="/none" onerror="${bad}"><script>${bad}</script>\n` +
      `<a href="javascript:${bad}">或这里</a><a href="https://a.cn/" onclick="${bad}">官网</a>`,
  )
  const before = await app.page.title()
  await app.tap('点这里')
  await app.tap('或这里')
  await app.tap('官网')
  // The ordinary link still has to work, so the article cannot pass by losing its links
  // altogether.
  await expect.poll(app.route).toContain('/pagesCommon/web')
  expect(await app.page.title()).toBe(before)
})
