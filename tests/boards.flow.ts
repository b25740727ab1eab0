/*
 * Walks through the town's and the campus's boards of posts as a customer would. Each test puts
 * its own app into the shared `app`, acts on the screen, often with answers prepared through
 * `control`, and checks what is shown, where it leads or what was asked of the server. The small
 * helpers look at `app` when they are called, so they work only after a test has opened it.
 * Questions and redraws follow an action with some delay, which is why many checks poll.
 */
import { expect, it } from 'vitest'
import { openHome, openScreen, type App } from './app'

let app: App

const town = '/pages/tabbar/social-index'
const campus = '/pages/tabbar/campus-index'

const cards = () => app.top('.post-card')
const chosen = () => app.top('.van-tab--active').innerText()

/** The pages of posts that were asked for, as type and page. */
const pages = async (folder: string) =>
  (await app.asked(`/${folder}/all`)).map(({ type_id, page }) => `${type_id}/${page}`)

const fullPage = {
  path: '/social_info/all',
  reply: { status: 1, data: Array.from({ length: 10 }, (_, i) => ({ id: i + 1, contents: [] })) },
}

it('shows what is new in town, and the posts of each type', async () => {
  app = await openHome({ signedIn: true })
  // `forget` drops what the home has asked, so that the counts below are the board's alone.
  await app.control({ forget: true, force: fullPage })
  await app.tap('便民')
  await cards().first().waitFor()
  // The first questions are sent while the screen's code is loading, and not again.
  for (const path of ['index', 'getTypeList', 'all'])
    expect(await app.asked(`/social_info/${path}`)).toHaveLength(1)

  await app.top('.board-notice').click()
  await app.confirm('公告')

  await app.toEnd()
  await expect.poll(() => pages('social_info')).toEqual(['0/1', '0/2'])
  await app.top('.van-tab').nth(2).click()
  await expect.poll(chosen).toBe('二手闲置')
  await expect.poll(() => pages('social_info')).toContain('12/1')
  // The tabs stay under the bar, and the new posts begin right below them.
  const tabs = await app.top('.top-tabs').boundingBox()
  // A precision of -1 allows a difference under 5, so anything between 38 and 48 will do.
  expect(tabs!.y).toBeCloseTo(43, -1)
  await expect.poll(async () => (await cards().first().boundingBox())!.y).toBeGreaterThan(tabs!.y)

  await app.control({ forget: true })
  await app.top('.page').evaluate(page => page.scrollTo(0, 0))
  await app.pullDown()
  await expect.poll(() => app.asked('/social_info/index')).toHaveLength(1)
  // With the record emptied above, this shows that a pull asks for the first page of the chosen
  // type and for no other page of posts.
  await expect.poll(() => pages('social_info')).toEqual(['12/1'])

  await app.press('搜索')
  expect(app.route()).toContain('/pagesSocialInfo/service-search/service-search?placeholder=')
})

it('leads from the campus board to a type, and newcomers to the proof of their identity', async () => {
  app = await openScreen(campus)
  await app.top('.type-pages').getByText('二手书').click()
  expect(decodeURI(app.route())).toBe('/pagesCampusInfo/all-list?id=33&title=二手书')
  await app.page.goBack()

  await app.top('.post-card').getByText('抢单').first().click()
  await app.confirm('当前未登录')
  await app.logIn('新生小陈')
  await app.top('.post-card').getByText('抢单').first().click()
  await app.confirm('用户未认证')
  await app.confirm('是否前往认证', '前往认证')
  await expect.poll(app.route).toBe('/pagesCampusInfo/id-auth-add')
})

it('opens a task that a student has taken, once, and brings the board up to date', async () => {
  app = await openScreen(campus, { signedIn: true })
  // The answer is held back until `release`, so the words for a task being taken stay long enough
  // to be seen.
  const release = await app.hold('/campusInfo/taskTake')
  const task = app.top('.post-card').filter({ hasText: '抢单' }).first()
  // A card that is not drawn yet has no `innerText`.
  const summary = await task.locator('.post-summary').textContent()
  // Both clicks fall in one turn of the page's script, with no redraw between them, so the second
  // is not held off by a change that waits for one. Still only one request may go out.
  await task.getByText('抢单').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.sees('抢单中')
  release()
  await expect.poll(app.route).toContain('/pagesCampusInfo/my-task-order-detail?long_id=')
  expect(await app.asked('/campusInfo/taskTake')).toHaveLength(1)
  await app.page.goBack()
  await expect.poll(() => app.top('.post-summary').allTextContents()).not.toContain(summary)
})

it('lets nobody publish who is barred from the campus', async () => {
  app = await openScreen(campus)
  await app.press('发布')
  await app.confirm('当前未登录')
  await app.logIn('黑名单小王')
  await app.press('发布')
  await app.sees('你已被拉黑')

  // Without a list nobody is barred, and whatever else is wrong leaves the posts alone.
  const data = { setting: '', black_list: '', face_list: [7], banner_images: [{ image: {} }] }
  await app.control({ force: { path: '/campusInfo/index', reply: { status: 1, data } } })
  await app.pullDown()
  // The stored list shows that the new setting has come; a press before that would be judged by
  // the former one.
  await expect.poll(() => app.stored('campusBlackList')).toBe('')
  await cards().first().waitFor()
  await app.press('发布')
  await app.sees('已接事项')
})

it.each([town, campus])('shows reviewers no posts: %s', async tab => {
  app = await openScreen(tab, { control: { mode: 'review' } })
  await app.sees('暂无数据')
  expect(await app.top('.publish-button').count()).toBe(0)
  expect(await app.asked('/campusInfo/index')).toHaveLength(0)
})

it('a board that did not load can be tried again', async () => {
  // Both refusals must be used up before 重试 is pressed, or that attempt would be refused too.
  const failing = { path: '/social_info/index', reply: { status: 0, msg: '系统繁忙' }, times: 2 }
  app = await openScreen(town, { control: { force: failing } })
  await app.confirm('系统繁忙')
  await app.press('重试')
  await cards().first().waitFor()
})

it('shows posts before their types, and asks again by itself for types that were refused', async () => {
  const path = '/social_info/getTypeList'
  // The types get no answer at all here, so the posts must not wait for them.
  app = await openScreen(town, { control: { force: { path, never: true } } })
  await cards().first().waitFor()
  expect(await app.top('.van-tab').allInnerTexts()).toEqual(['最新发布'])

  // Nothing is pressed after this, so the types can only come from a question that the board
  // repeats by itself.
  await app.control({ force: { path: '/campusInfo/getTypeList', reply: { status: 0 } } })
  await app.go(campus)
  await app.top('.type-pages').getByText('二手书').waitFor()
  await app.noDialog()
})

it('a board gets the types that were lost at first, and keeps long words within the screen', async () => {
  const path = '/social_info/getTypeList'
  const types = [{ id: 12, name: '二手闲置'.repeat(10) }, { id: 13 }]
  const post = { id: 1, contents: [], tags: ['自提'.repeat(30)] }
  app = await openScreen(town, {
    signedIn: true,
    control: {
      force: [
        { path, reply: { status: 0, msg: '系统繁忙' }, times: 2 },
        { path: '/social_info/all', reply: { status: 1, data: [post] } },
      ],
    },
  })
  await app.confirm('系统繁忙')
  await cards().first().waitFor()
  await app.press('发布')
  await app.control({ force: { path, reply: { status: 1, data: types } } })
  await app.press('点击重试')
  // The tab for the newest posts and the two types, of which one has no name.
  await expect.poll(() => app.top('.van-tab').count()).toBe(3)
  // Gives the right edge: a part at 12 that is 351 wide ends at 363, within the 375 of the screen.
  const end = async (part: string) => {
    const { x, width } = (await app.top(part).first().boundingBox())!
    return x + width
  }
  for (const part of ['.types button', '.post-card']) expect(await end(part)).toBeLessThan(375)

  // The same post, with its tag of 60 characters, is now checked on its own screen.
  await app.control({ force: { path: '/social_info/detail', reply: { status: 1, data: post } } })
  await app.go('/pagesSocialInfo/service-order-detail/service-order-detail?long_id=1')
  await app.top('.tag-list span').waitFor()
  // The screen slides in.
  await expect.poll(() => end('.tag-list span')).toBeLessThan(375)
})
