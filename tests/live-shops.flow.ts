/*
 * Checks the list of live shops with its search as the name is typed, and the way into a room from
 * the home. The search flow holds replies back so that an older one arrives after a newer one, or
 * not before the field has been cleared.
 */
import { expect, it } from 'vitest'
import { openHome, openScreen } from './app'

const path = '/miniLive/getLiveStreamingRoom'

it('finds the live room of a shop while its name is typed', async () => {
  const app = await openScreen('/pagesLiveShop/live-shop-list/live-shop-list')
  const rooms = app.top('li')
  await expect.poll(() => rooms.count()).toBe(10)
  await rooms.last().scrollIntoViewIfNeeded()
  await app.sees('没有更多了')
  // The first page holds 10 rooms and the second adds 2.
  expect(await rooms.count()).toBe(12)

  // The reply to an earlier search comes last.
  const release = await app.hold(path)
  const field = app.page.getByRole('searchbox')
  await field.fill('花')
  // Two requests have gone for the pages of the full list, so the third is the search for 花, which
  // is now held.
  await expect.poll(async () => (await app.asked(path)).length).toBe(3)
  // All of it is typed before the field searches again, however slow the machine is.
  await field.evaluate((input: HTMLInputElement) => {
    for (const text of ['花间', '花间集']) {
      input.value = text
      input.dispatchEvent(new Event('input'))
    }
  })
  await expect.poll(() => rooms.allInnerTexts()).toEqual([expect.stringContaining('花间集鲜花')])
  release()
  await app.settled()
  expect(await rooms.count()).toBe(1)
  const searches = (await app.asked(path)).slice(2)
  // 花间 is missing because 花间集 replaced it before the field searched again. The held reply for 花
  // has come last and must not widen the list.
  expect(searches).toEqual(['花', '花间集'].map(shop_name => ({ page: '1', shop_name })))

  await field.fill('没有这家店')
  await app.sees('暂无数据')
  const releaseLast = await app.hold(path)
  await field.fill('花')
  await expect.poll(async () => (await app.asked(path)).at(-1)?.shop_name).toBe('花')
  await app.press('清空')
  // Clearing the field brings the full list back while the search for 花 is still unanswered, and
  // the sign of searching must go too.
  await expect.poll(() => rooms.count()).toBe(10)
  // Long before the held request would time out.
  await expect.poll(() => app.page.getByText('搜索中').count(), { timeout: 10_000 }).toBe(0)
  releaseLast()
})

it('opens a room from the home, and the list of all', async () => {
  const app = await openHome()
  await app.downTo('更多直播')
  await app.page.getByRole('button', { name: '花间集鲜花' }).click()
  await app.messenger.getByText('欢迎来到花间集鲜花的直播间').waitFor()
  await app.answerMessenger('返回')
  await app.press('更多直播')
  await app.sees('正在直播')
})
