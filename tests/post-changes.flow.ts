/*
 * Checks that a like, a collection, a comment or another change to a post shows on the list and on
 * the post's own screen alike, and reaches the operator once. Each test starts signed in with an
 * empty set of posts and puts in its own. Replies are then held, garbled or lost, so that the
 * customer can move between screens or tap again before the answer. The operator's records and the
 * requests it was asked tell whether a tap was sent twice.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { neighbours } from '../demo/posts/people'
import type { Post } from '../demo/posts/post'
import { posts } from '../demo/posts/records'
import { openStarted, type App } from './app'
import { detailOf, publish } from './posts'

let app: App

const OWN = 20_001
const [author] = neighbours

const BOOKS = 33
const ERRANDS = 31
const boardOf = (typeId: number) => `/pagesCampusInfo/all-list?id=${typeId}`

beforeEach(async () => {
  app = await openStarted({ signedIn: true })
  // Emptying the array itself clears the operator's posts, so that counts and `first()` concern
  // what the test puts in.
  posts(app.operator).length = 0
})

/**
 * A `says` among the fields replaces the default one as a whole, so a caller that gives it must
 * give the title too.
 */
const put = (typeId: number, fields: Parameters<typeof publish>[3] = {}) =>
  publish(app.operator, typeId, author.uid, { says: { title: '旧书架' }, ...fields })

const cards = () => app.top('.post-card')
const shown = (selector: string) => app.top(selector).first()
const like = () => shown('[aria-label=赞]')
const isLiked = () => like().getAttribute('aria-pressed')

async function say(text: string) {
  await shown('[aria-label=评论]').click()
  await app.page.getByPlaceholder('评论').fill(text)
  await app.tap('发送')
}

describe('what is done on a post’s own screen shows on the list that led there', () => {
  const gone = () => expect.poll(() => cards().count()).toBe(0)

  // A row's `act` sends the request at `path`, and `seen` is what the list must show after the way
  // back. Both are functions, as the table is built before `app` is set. Without a `list`, the
  // board of `typeId` is used.
  it.each<{
    what: string
    list?: string
    typeId?: number
    fields?: Partial<Post>
    act: () => Promise<unknown>
    path: string
    seen: () => Promise<unknown>
  }>([
    {
      what: 'a like',
      act: () => like().click(),
      path: 'zan',
      seen: () => expect.poll(isLiked).toBe('true'),
    },
    {
      what: 'a collection that was dropped',
      list: '/pagesCampusInfo/collect-list',
      fields: { collectors: [OWN] },
      act: () => app.press('收藏'),
      path: 'collect',
      seen: gone,
    },
    {
      what: 'a post that was taken down',
      fields: { uid: OWN },
      act: () => app.press('下架').then(() => app.confirm('是否下架？')),
      path: 'setDown',
      seen: gone,
    },
    {
      what: 'a task that was taken',
      typeId: ERRANDS,
      fields: { task_status: 10 },
      act: () => app.press('抢单'),
      path: 'taskTake',
      seen: gone,
    },
  ])('$what, also if the answer comes later', async ({ list, typeId = BOOKS, ...step }) => {
    put(typeId, step.fields)
    await app.go(list ?? boardOf(typeId))
    await app.tap('旧书架')
    await app.sees('首页')
    const release = await app.hold(`/campusInfo/${step.path}`)
    await step.act()
    // Going back before the request has left could test a tap that was never sent. The reply is
    // let go once the list is there again.
    await expect.poll(() => app.asked(`/campusInfo/${step.path}`)).toHaveLength(1)
    await app.page.goBack()
    await cards().waitFor()
    release()
    await step.seen()
  })
})

it('likes and comments are sent once, show wherever the post is, and ask for nothing more', async () => {
  const both = ['旧书架', '新书桌'].map(title => put(BOOKS, { says: { title } }))
  await app.go(boardOf(BOOKS))
  const hearts = () =>
    app.top('[aria-label=赞]').evaluateAll(all => all.map(heart => heart.ariaPressed))
  await app.top('[aria-label=赞]').last().click()
  await expect.poll(hearts).toEqual(['false', 'true'])

  await app.tap('旧书架')
  await app.sees('首页')
  const release = await app.hold('/campusInfo/zan')
  await like().click()
  await expect.poll(() => app.asked('/campusInfo/zan')).toHaveLength(2)
  // The first like is still unanswered. Sent as well, this tap would take it back, and the heart
  // would end as false.
  await like().click()
  release()
  await expect.poll(isLiked).toBe('true')
  await say('还在吗')
  await app.sees('还在吗')
  // With a reload of the list held back, the heart and the comment have to come from what the app
  // already knows. The counts of 1 below are the first loads.
  const renewed = await app.hold('/campusInfo/all')
  await app.page.goBack()
  await expect.poll(hearts).toEqual(['true', 'true'])
  await app.sees('：还在吗')
  renewed()
  await app.settled()
  expect(both.map(({ likes }) => likes)).toEqual([[OWN], [OWN]])
  expect(await app.asked('/campusInfo/all')).toHaveLength(1)
  expect(await app.asked('/campusInfo/detail')).toHaveLength(1)
})

it('a like that doesn’t show yet is not taken back by a tap on the list', async () => {
  const post = put(BOOKS)
  await app.go(boardOf(BOOKS))
  await app.tap('旧书架')
  await app.sees('首页')
  const release = await app.hold('/campusInfo/zan')
  await like().click()
  await expect.poll(() => app.asked('/campusInfo/zan')).toHaveLength(1)
  await app.page.goBack()
  await cards().waitFor()
  // The card can still look unliked here, but the request is with the operator; a second one would
  // leave `likes` empty.
  await like().click()
  release()
  await expect.poll(isLiked).toBe('true')
  await app.settled()
  expect(post.likes).toEqual([OWN])
})

it('a post changes no other one that has its number on the other board', async () => {
  put(12, { id: 5 })
  const other = put(BOOKS, { id: 5, says: { title: '校园卡' } })
  await app.go('/pagesSocialInfo/all-list/all-list?id=12')
  await app.sees('旧书架')
  await app.go(detailOf(other))
  await like().click()
  await expect.poll(isLiked).toBe('true')
  await app.page.goBack()
  await app.settled()
  expect(await cards().innerText()).toMatch(/旧书架[^]*0点赞/)
})

it('a post that is collected once more is back on the list that led there', async () => {
  put(BOOKS, { collectors: [OWN] })
  await app.go('/pagesCampusInfo/collect-list')
  await app.tap('旧书架')
  await app.press('收藏')
  await app.sees('取消收藏')
  await app.press('收藏')
  await app.sees('收藏成功')
  await app.page.goBack()
  await app.settled()
  expect(await cards().count()).toBe(1)
})

it('a post’s own screen shows what was done on a card, and what others say once it is pulled down', async () => {
  const post = put(BOOKS)
  await app.go(detailOf(post))
  await app.go(boardOf(BOOKS))
  await like().click()
  await say('还在吗')
  await app.sees('：还在吗')
  await app.page.goBack()
  await expect.poll(isLiked).toBe('true')
  await app.sees('还在吗')

  await expect.poll(() => app.top('.page').count()).toBe(1)
  // Put straight into the record, so the app learns of it by the pull alone.
  post.comments.push({ id: 1, uid: author.uid, content: '在的', time: 0 })
  await app.pullDown()
  await app.sees('在的')
})

describe('a lost reply', () => {
  // The callers drop the function that would let the reply go, so no answer comes.
  const lose = (path: string) => app.hold(path)
  /** The operator gets the request, but a gateway answers. */
  const garble = (path: string) =>
    app.page.route('**' + path, async route => {
      // The fetch goes through first, so the change is made; the app is then told 502.
      await route.fetch()
      await route.fulfill({ status: 502 })
    })

  it.each([
    ['on its card', boardOf(ERRANDS), '/pagesCampusInfo/my-task-order-detail'],
    ['on its own screen', undefined, '/pagesCampusInfo/my-task-list'],
  ])('to 抢单 %s still leads to the task', async (_, screen, next) => {
    const task = put(ERRANDS, { task_status: 10 })
    // Without a screen the task's own one is opened, whose address isn't known until the task is
    // put.
    await app.go(screen ?? detailOf(task))
    await app.sees('旧书架')
    await app.shortenWaits()
    await lose('/campusInfo/taskTake')
    await app.press('抢单')
    await app.sees('抢单成功！')
    await expect.poll(app.route).toContain(next)
  })

  it.each([0, 1])(
    'to a comment empties the field, whichever reply shows the comment first (%i)',
    async first => {
      const post = put(BOOKS)
      await app.go(boardOf(BOOKS))
      await cards().waitFor()
      await garble('/campusInfo/comment')
      const releases = [await app.hold('/campusInfo/all'), await app.hold('/campusInfo/detail')]
      await say('还在吗')
      await app.confirm('服务器开小差了', '取消')
      // Nothing tells yet whether it has arrived.
      await app.tap('发送')
      await expect.poll(() => app.asked('/campusInfo/detail')).toHaveLength(1)
      // With 0 the list's reply comes first, with 1 the post's own; `1 - first` picks the other.
      // Either must be enough to empty the field, and the second tap must not have posted the
      // comment again.
      releases[first]()
      await app.page.getByPlaceholder('评论').waitFor({ state: 'detached' })
      releases[1 - first]()
      await app.sees('：还在吗')
      await app.settled()
      expect(post.comments).toHaveLength(1)
    },
  )

  it.each([
    ['card', () => boardOf(BOOKS)],
    ['own screen', detailOf],
  ])(
    'to a like shows on its %s once the line is back, and no tap takes it off before',
    async (_, screen) => {
      const post = put(BOOKS)
      await app.go(screen(post))
      await like().waitFor()
      const line = /\/api\//
      await app.page.route(line, route => route.abort())
      await app.loseReply('/campusInfo/zan')
      await like().click()
      await app.confirm('请求错误啦', '取消')
      await app.settled()
      // The operator has the like of 20001, but the reply was lost and the line is down, so the
      // heart stays off. A tap now must not send the opposite.
      expect([await isLiked(), post.likes]).toEqual(['false', [OWN]])
      await like().click()
      await app.sees('没有加载出来，请重试')

      await app.page.unroute(line)
      await expect.poll(isLiked).toBe('true')
      expect(post.likes).toEqual([OWN])
      await like().click()
      await expect.poll(isLiked).toBe('false')
      expect(post.likes).toEqual([])
    },
  )

  it('is no matter where a like is refused, as for a deleted post: each tap is told why', async () => {
    const post = put(BOOKS)
    await app.go(detailOf(post))
    await like().waitFor()
    // Set after the screen has loaded, so the heart is still there to be tapped.
    post.isRemoved = true
    for (let taps = 0; taps < 2; taps++) {
      await like().click()
      await app.confirm('信息不存在或已删除')
      await app.settled()
    }
  })

  it('to a deletion is told in one dialog', async () => {
    const post = put(BOOKS, { uid: OWN, status: 60 })
    await app.go(detailOf(post))
    await app.press('删除')
    // Set up while the question is open, so that the removal sent on confirming is carried out but
    // answered with 502.
    await garble('/campusInfo/remove')
    await app.confirm('是否删除该订单？')
    await app.confirm('服务器开小差了', '取消')
    await app.noDialog()
    expect(post.isRemoved).toBe(true)
  })
})
