/*
 * Checks a post's own screen: what its bottom bar offers the publisher in various states, how
 * payment, sharing, collecting and deleting go, and what is shown of damaged data. Posts are put
 * straight into the demo operator's records with a chosen type and owner, then opened by their
 * address. The route tells where a deletion leads, which depends on whether a screen lies below.
 */
import { describe, expect, it } from 'vitest'
import { posts } from '../demo/posts/records'
import { openScreen, openStarted, type App } from './app'
import { detailOf, publish } from './posts'

const OWN = 20_001
const NEIGHBOUR = 41_001

const says = { title: '旧书架', connect_input: { value: '13900007101' } }
const bar = (app: App) => app.shown('.screen.top .bottom-bar')

describe('the publisher', () => {
  it('sees the state of a post, and what can be done about it', async () => {
    const app = await openStarted({ signedIn: true })
    // `shown` is the text after the three buttons that the bar has in these states. A refund is
    // given for the cancelled post alone; the others fall back to 0.
    const states: [type: number, status: number, shown: string, refund?: number][] = [
      [12, 0, '待支付'],
      [12, 20, '下架一键拨号'],
      [12, 30, '审核不通过'],
      [12, 50, '用户取消已退款', 1],
      [12, 60, '删除用户下架'],
      [33, 10, ''],
      [33, 15, ''],
      [33, 20, '下架'],
      [33, 70, '删除'],
    ]
    for (const [type, status, shown, refund_status = 0] of states) {
      const more = { says, status, refund_status, verify_remark: '图片不清楚' }
      await app.go(detailOf(publish(app.operator, type, OWN, more)))
      await bar(app).toBe(`首页收藏分享${shown}`)
      // A status of 15 has its refusal outside the bar, whose text ends after the three buttons;
      // pressing it tells the operator's remark, as for 30.
      if (status !== 30 && status !== 15) continue
      await app.press('审核不通过')
      await app.confirm('图片不清楚')
    }
  })

  it('pays, cancels, takes down and deletes, each of them once', async () => {
    const app = await openStarted({ signedIn: true })
    // The fee is in hundredths, so 250 is asked for as 2.50.
    const unpaid = publish(app.operator, 12, OWN, { says, fee: 250 })
    unpaid.status = 0
    await app.go(detailOf(unpaid))
    await app.tap('去支付')
    await app.messenger.getByText('2.50').first().waitFor()
    await app.page.goBack()
    await app.tap('取消')
    await app.confirm('是否取消该订单？')
    await bar(app).toBe('首页收藏分享用户取消')

    const post = publish(app.operator, 12, OWN, { says })
    await app.go(detailOf(post))
    await app.press('下架')
    await app.confirm('是否下架？')
    await app.press('删除')
    await app.confirm('是否删除该订单？')
    await app.sees('删除成功')
    // Pressed again before the screen has gone back; the single request below shows that the
    // second press sent nothing.
    await app.press('删除')
    await expect.poll(app.route).toBe(detailOf(unpaid))
    expect(await app.asked('/social_info/remove')).toEqual([
      expect.objectContaining({ _id: String(post.id) }),
    ])
  })
})

it('a post shows its payment as soon as the operator has heard of it', async () => {
  const app = await openStarted({ signedIn: true, control: { set: { 'paymentPace.hearing': 3 } } })
  await app.go(detailOf(publish(app.operator, 12, OWN, { says, status: 0 })))
  await app.tap('去支付')
  await app.answerMessenger()
  await app.sees('待审核')
  expect(await app.page.getByText('去支付').count()).toBe(0)
})

it('a shared post has its own title, and leads home once it has been deleted', async () => {
  const app = await openStarted({ signedIn: true })
  const card = async () => {
    const post = app.route()
    await app.top('.bottom-bar').getByText('分享').click()
    const frame = app.page.locator('iframe')
    const page = new URL((await frame.getAttribute('src'))!, app.url)
    await app.page.goBack()
    await frame.waitFor({ state: 'detached' })
    // The step back has closed the card only, and the browser returns to the post.
    await expect.poll(app.route).toBe(post)
    return Object.fromEntries(page.searchParams)
  }
  await app.go(detailOf(publish(app.operator, 34, OWN, { says: { contents: '早安' }, status: 60 })))
  // Without a title of its own the post is shared under a general one, though it has contents.
  expect((await card()).title).toBe('校园帮详情')
  const post = publish(app.operator, 12, OWN, { says, status: 60 })
  await app.go(detailOf(post))
  await app.sees('旧书架')
  const { title, path } = await card()
  expect(title).toBe('旧书架')

  const TYPES = '/social_info/getTypeList'
  const zones = () => app.operator.received.flatMap(call => (call.path === TYPES ? call.zone : []))
  // Counted before the friend arrives, so that the slice holds what came after. Exactly one '101'
  // means that nothing was asked before the zone was known.
  const asked = zones().length
  const friend = await openScreen('/' + path.replace(/^\//, ''), { beside: app })
  await friend.sees('旧书架')
  // What a friend may publish is asked for once the link has chosen the zone.
  await expect.poll(() => zones().slice(asked)).toEqual(['101'])

  await app.page.goto(`${app.url}/#/${path.replace(/^\//, '')}`)
  // Going to an address that differs after the # alone doesn't load the page anew; the reload
  // starts the app at the post, with no screen below to return to.
  await app.page.reload()
  await app.press('删除')
  await app.confirm('是否删除该订单？')
  await expect.poll(app.route).toMatch(/^\/(pages\/index\/index)?$/)
})

it('a post is collected only where the operator says so, and taken back by a tap after the answer', async () => {
  const app = await openStarted({ signedIn: true })
  await app.go(detailOf(publish(app.operator, 33, NEIGHBOUR, { says })))
  const star = app.page.getByRole('button', { name: '收藏' })
  const isCollected = () => star.getAttribute('aria-pressed')
  await star.click()
  await expect.poll(isCollected).toBe('true')
  const reply = { status: 0, msg: '系统繁忙', data: '' }
  await app.control({ force: { path: '/campusInfo/collect', reply } })
  await star.click()
  await app.confirm('系统繁忙')
  // The refusal leaves the star as it was; a further tap then takes the collection back.
  expect(await isCollected()).toBe('true')
  await star.click()
  await app.sees('取消收藏')
  expect(await isCollected()).toBe('false')

  const asked = (await app.asked('/campusInfo/collect')).length
  const release = await app.hold('/campusInfo/collect')
  await star.click()
  await expect.poll(() => app.asked('/campusInfo/collect')).toHaveLength(asked + 1)
  // Tapped while the reply is held: there is one more request in total, and the post stays
  // collected.
  await star.click()
  release()
  await app.settled()
  expect(await isCollected()).toBe('true')
  expect(await app.asked('/campusInfo/collect')).toHaveLength(asked + 1)
})

it('a post shows what can be read of it; one that fails to load can be asked for again', async () => {
  const app = await openStarted({ signedIn: true })
  // The picture list and the contact are cut-off JSON and the way is empty, so the title is the
  // one row left, and the screen still loads.
  const post = publish(app.operator, 11, NEIGHBOUR, {
    says: { title: '两室一厅', way: '', image: '["/posts/a.png"', connect_input: '{"value":' },
  })
  await app.control({ force: { path: '/social_info/detail', http: 500, times: 2 } })
  await app.go(detailOf(post))
  await app.confirm('开小差', '取消')
  await app.press('重试')
  await app.sees('两室一厅')
  expect(await app.top('dt').allInnerTexts()).toEqual(['标题'])
  await bar(app).toBe('首页收藏分享')

  posts(app.operator).splice(posts(app.operator).indexOf(post), 1)
  await app.page.reload()
  await app.confirm('信息不存在或已删除')
})
