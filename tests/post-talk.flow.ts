/*
 * Exercises the talk under posts, that is likes, comments and stickers, on the convenience and the
 * campus board. A test calls open, which starts an app, publishes a post that goes on top of its
 * list, and returns the record, so that the card can be compared with what is stored. The locators
 * built on talk look at the first article, which is that post as long as nothing is put above it.
 * Held and forced requests create the moments that matter: an answer still under way, a refusal,
 * or data of the wrong shape.
 */
import { describe, expect, it } from 'vitest'
import { neighbours } from '../demo/posts/people'
import type { Post } from '../demo/posts/post'
import { stickerAddress } from '../demo/posts/stickers'
import { openStarted, type App, type Visit } from './app'
import { publish } from './posts'

let app: App

const [author, friend] = neighbours

/**
 * Just the uid is taken from the third argument, so a comment becomes the customer's own by
 * passing 20_001 there.
 */
const said = (content: string, id: number, { uid } = friend) => ({ id, uid, content, time: 0 })

/** A new post on top of a list of its type. */
async function open(typeId: number, fields: Partial<Post> = {}, visit: Visit = { signedIn: true }) {
  app = await openStarted(visit)
  const onTop = { topDays: 30, approved_at: app.operator.now() }
  const post = publish(app.operator, typeId, author.uid, { ...onTop, ...fields })
  const path =
    post.type.board === 'campus'
      ? '/pagesCampusInfo/all-list'
      : '/pagesSocialInfo/all-list/all-list'
  await app.go(`${path}?id=${typeId}`)
  await talk('.counts').waitFor()
  return post
}

const talk = (selector: string) => app.top('article').first().locator(selector)
const words = () => talk('.talk-words').allInnerTexts()
/**
 * Looked up on the whole page rather than in an article, so a count of 0 means that no comment
 * field is open under another post either.
 */
const field = () => app.page.getByPlaceholder('评论')

async function openMenu(choice: string) {
  await talk('.dots').click()
  await talk('.talk-bubble').getByText(choice).click()
}

describe('on the convenience board', () => {
  it('a customer likes a post and takes it back', async () => {
    await open(12, { likes: [friend.uid] })
    await openMenu('赞')
    await expect.poll(words).toEqual([`${friend.nick_name}，云小澜`])
    expect(await talk('.counts').innerText()).toContain('2点赞')
    await openMenu('取消')
    await expect.poll(words).toEqual([friend.nick_name])
  })

  it('a comment is sent once, is shown as text, and is answered', async () => {
    const post = await open(12)
    await openMenu('评论')
    const markup = '<img src=x onerror=alert(1)> 还在吗？'
    await field().fill(`  ${markup} `)
    // With the request held, the second tap falls while the first comment is under way; one stored
    // comment proves that it added nothing.
    const release = await app.hold('/social_info/comment')
    await app.tap('发送')
    await app.tap('发送')
    release()
    await expect.poll(words).toEqual([`云小澜：${markup}`])
    expect(await field().count()).toBe(0)
    expect(post.comments).toHaveLength(1)

    await app.control({ clock: 31 })
    await app.pullDown()
    await expect.poll(words).toEqual([expect.stringMatching(`${author.nick_name}.*发布者`)])
  })

  it('a card that shows no more comments says that another is out', async () => {
    // Five comments are there already and the card doesn't show a sixth, so the notice has to tell
    // the customer; the record grows from 5 to 6.
    const post = await open(12, { comments: [1, 2, 3, 4, 5].map(id => said('在吗', id)) })
    await openMenu('评论')
    await field().fill('周末可以看吗')
    await app.tap('发送')
    await app.sees('评论成功')
    expect(post.comments).toHaveLength(6)
  })

  it.each([
    ['refused', { reply: { status: 0, msg: '评论太快了' } }, '评论太快了'],
    ['lost', { http: 502, reply: '' }, '服务器开小差了'],
    ['never answered', { never: true }, '没有收到回复'],
  ])('a comment that is %s stays in the field', async (_, reply, told) => {
    await open(12)
    await openMenu('评论')
    // Mere spaces count as nothing: the field is emptied, and stays open.
    await field().fill('   ')
    await app.tap('发送')
    expect(await field().inputValue()).toBe('')
    await field().fill('周末可以看吗')
    await app.control({ force: { path: '/social_info/comment', ...reply } })
    // Needed for the reply that never comes, whose message appears when the wait has run out.
    await app.shortenWaits()
    await app.tap('发送')
    await app.sees(told)
    expect(await field().inputValue()).toBe('周末可以看吗')
  })

  it('a tap beside the open field only closes it, and what was typed outlasts a wrong way back', async () => {
    await open(12, { comments: [said('在吗', 1)] })
    await openMenu('评论')
    await field().fill('想好了')
    const route = app.route()
    await talk('.post-author').click()
    await field().waitFor({ state: 'detached' })
    expect(app.route()).toBe(route)
    await app.page.goBack()
    // The typed words must outlive the screen itself. Waiting until the old card is gone keeps the
    // test from using its field instead of the new one.
    await talk('.counts').waitFor({ state: 'detached' })
    await app.go(route)
    await openMenu('评论')
    expect(await field().inputValue()).toBe('想好了')
  })

  it('customers copy any comment and delete their own', async () => {
    await open(12, { comments: [said('别人的', 1), said('我的', 2, { ...friend, uid: 20_001 })] })
    await talk('li').first().click()
    await app.sees('复制')
    expect(await app.page.getByText('删除', { exact: true }).count()).toBe(0)
    await app.tap('复制')
    await app.sees('复制成功')
    await talk('li').last().click()
    await app.tap('删除')
    const release = await app.hold('/social_info/commentDelete')
    await app.confirm('确定删除该评论吗')
    await app.sees('删除中')
    // The menu must be gone before the next tap, or its 复制 would be counted as that of a reopened
    // one.
    await app.page.getByText('复制', { exact: true }).waitFor({ state: 'detached' })
    // It can't be deleted twice.
    await talk('li').last().click()
    expect(await app.page.getByText('复制', { exact: true }).count()).toBe(0)
    release()
    await expect.poll(words).toEqual([`${friend.nick_name}：别人的`])
  })
})

describe('on the campus board', () => {
  const like = () => talk('[aria-label=赞]')
  const isLiked = () => like().getAttribute('aria-pressed')

  it('a tap on the tools of another post does what they say, and closes the open field', async () => {
    await open(33)
    await talk('[aria-label=评论]').click()
    await field().waitFor()
    const other = app.top('article').nth(1).locator('[aria-label=赞]')
    const before = await other.getAttribute('aria-pressed')
    await other.click()
    await expect.poll(() => other.getAttribute('aria-pressed')).not.toBe(before)
    expect(await field().count()).toBe(0)
  })

  it('what is typed while a comment is on its way stays, and the count if a deletion tells none', async () => {
    await open(33)
    const openField = () => talk('[aria-label=评论]').click()
    await openField()
    await field().fill('第一句')
    const release = await app.hold('/campusInfo/comment')
    await app.tap('发送')
    await talk('.post-author').click()
    await field().waitFor({ state: 'detached' })
    await openField()
    await field().fill('第二句')
    release()
    await expect.poll(words).toEqual(['云小澜：第一句'])
    // The answer to the first comment could still clear the field late, so the value is read when
    // the app is at rest.
    await app.settled()
    expect(await field().inputValue()).toBe('第二句')

    await talk('.post-author').click()
    // The reply has an empty list but no count. The words vanish, while the count stays at 1评论
    // instead of being worked out from the list.
    const reply = { status: 1, msg: '', data: { info: { comments: [] } } }
    await app.control({ force: { path: '/campusInfo/commentDelete', reply } })
    await talk('li').click()
    await app.tap('删除')
    await app.confirm('确定删除该评论吗')
    await expect.poll(words).toEqual([])
    expect(await talk('.counts').innerText()).toContain('1评论')
  })

  // The status tells of success, but the data is of no use: null, a number under zans, or a plain
  // string. Neither the button nor the names may change.
  it.each([[null], [{ info: { zans: 5 } }], ['坏']])(
    'a like that is answered with %j changes nothing',
    async data => {
      const post = await open(33, { likes: [friend.uid] })
      await app.control({ force: { path: '/campusInfo/zan', reply: { status: 1, msg: '', data } } })
      await like().click()
      await app.page.getByText('加载中').waitFor({ state: 'hidden' })
      expect([await isLiked(), await words()]).toEqual(['false', [friend.nick_name]])
      expect(post.likes).toHaveLength(1)
    },
  )

  it('a sticker is added to those of the post, which have a list', async () => {
    const faceList = ['panda', 'fire'].map(name => stickerAddress('', name))
    // Twelve stickers and the new one make 13, listed as a page of ten and then three more, with
    // the customer's first.
    const stickers = Array.from({ length: 12 }, (_, time) => ({ ...friend, content: 'fire', time }))
    await open(33, { stickers }, { signedIn: true, stored: { faceList } })
    await talk('[aria-label=快捷评论]').click()
    await talk('[aria-label=表情1]').click()
    await app.sees('13条快捷评论')
    await talk('.quick-comments').click()
    const senders = () => app.top('.post-author b').allInnerTexts()
    await expect.poll(senders).toHaveLength(10)
    await app.toEnd()
    await expect.poll(senders).toEqual(['云小澜', ...Array(12).fill(friend.nick_name)])
  })

  it('a visitor logs in first and is then known', async () => {
    // The like of 20_001 is stored, yet a visitor sees the button unpressed. It turns pressed
    // after the login, when the customer is known.
    await open(33, { likes: [20_001] }, {})
    await like().click()
    await app.confirm('当前未登录', '取消')
    expect([await isLiked(), await app.asked('/campusInfo/zan')]).toEqual(['false', []])
    await like().click()
    await app.confirm('当前未登录')
    await app.logIn()
    await expect.poll(isLiked).toBe('true')
  })
})
