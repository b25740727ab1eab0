/*
 * Drives the lists of posts in a running app on both boards: searches, collections, the customer's
 * own posts and the services menus. A list test opens an app, replaces the operator's records with
 * fill, and only then goes to a screen, which loads its first page on opening. It then acts as a
 * customer would, and compares the cards with the requests that app.asked has recorded. The
 * helpers read the shared variable app when they are called, so they work only after a test has
 * assigned it.
 */
import { describe, expect, it } from 'vitest'
import type { Post } from '../demo/posts/post'
import { posts } from '../demo/posts/records'
import { openStarted, type App } from './app'
import { publish } from './posts'

let app: App

const OWN = 20_001
const cards = () => app.top('.post-card')
/**
 * Reads at once and gives an empty array while there is no card, so a test polls it until the list
 * has loaded.
 */
const titles = () => app.top('.post-card .title span:last-child').allInnerTexts()
const numbers = (count: number) => Array.from({ length: count }, (_, at) => at + 1)

const reply = (data: unknown) => ({ status: 1, msg: '', data })

const boards = [
  ['social_info', 12, '/pagesSocialInfo/service-search/service-search'],
  ['campusInfo', 33, '/pagesCampusInfo/service-search'],
] as const

/** The city has only these posts, all of one type. The first is the newest. */
function fill(typeId: number, count: number, fields: Partial<Post> = {}) {
  posts(app.operator).length = 0
  for (const id of numbers(count)) {
    // Higher ids are older: post 1 is 60 before now and post 10 is 600 before, so 书架1 comes first
    // and the highest number stands last.
    const created_at = app.operator.now() - id * 60
    const says = { title: `书架${id}` }
    publish(app.operator, typeId, OWN, { id, created_at, says, ...fields })
  }
}

describe.each(boards)('a search of %s', (path, type, screen) => {
  const searches = async () =>
    (await app.asked(`/${path}/search`)).map(({ keyword, page }) => [keyword, page])

  it('starts with a hot word, ends under ten results, and outlasts a cleared field', async () => {
    app = await openStarted({ signedIn: true })
    fill(type, 10)
    await app.control({ force: { path: `/${path}/hotKeys`, reply: reply({ hot_keys: ['书架'] }) } })
    await app.go(screen + '?placeholder=找一找')
    await app.tap('书架')
    await expect.poll(titles).toHaveLength(10)
    // Ten results fill a page, so the app can't know that there are no more. It asks for page 2,
    // and the empty answer brings the closing words.
    await app.toEnd()
    await app.sees('没有更多了')
    expect(await searches()).toEqual([
      ['书架', '1'],
      ['书架', '2'],
    ])

    const field = app.page.getByPlaceholder('找一找')
    expect(await field.inputValue()).toBe('书架')
    await app.press('清空')
    expect(await titles()).toHaveLength(10)
    await field.fill('没有这样的')
    await field.press('Enter')
    await app.sees('暂无数据')
    expect(await titles()).toEqual([])
  })

  it('has only what was found where there are no hot words', async () => {
    app = await openStarted({ signedIn: true })
    fill(type, 1)
    await app.control({ force: { path: `/${path}/hotKeys`, reply: reply({ hot_keys: [] }) } })
    await app.go(screen + '?placeholder=找一找')
    await app.page.getByPlaceholder('找一找').fill('书架')
    await app.page.getByPlaceholder('找一找').press('Enter')
    await expect.poll(titles).toHaveLength(1)
    // Absence proves nothing while a request is still under way, so the app comes to rest before
    // the count.
    await app.settled()
    expect(await app.top('').getByText('暂无数据').count()).toBe(0)
  })
})

it('collections end with a word, whether there are none or ten', async () => {
  app = await openStarted({ signedIn: true })
  fill(33, 10, { collectors: [OWN] })
  await app.go('/pagesCampusInfo/collect-list')
  await expect.poll(titles).toHaveLength(10)
  await app.toEnd()
  await app.sees('没有更多了')
  expect((await app.asked('/campusInfo/collectList')).map(({ page }) => page)).toEqual(['1', '2'])

  // The records are emptied behind the ten cards on show. The pull has to clear these, and a list
  // of none still ends with the closing words.
  posts(app.operator).length = 0
  await app.top('.page').evaluate(page => page.scrollTo(0, 0))
  await app.pullDown()
  await expect.poll(titles).toEqual([])
  await app.sees('没有更多了')
})

describe('the customer’s own posts', () => {
  // hasText matches part of a text: 书架1 would also find the cards of 书架10 to 书架13, and Playwright
  // refuses to click when several elements match. Tests with thirteen posts therefore name 书架12 or
  // 书架13, and those naming 书架1 have at most three.
  const button = (post: string, name: string) =>
    cards().filter({ hasText: post }).getByRole('button', { name })
  const status = (post: string) =>
    cards().filter({ hasText: post }).locator('.post-status').innerText()
  const place = () => app.top('.page').evaluate(page => page.scrollTop)

  it('are cancelled and paid for once, and the list stays where it is', async () => {
    app = await openStarted({ signedIn: true })
    fill(12, 13, { status: 0, fee: 200 })
    await app.go('/pagesSocialInfo/service-order-list/service-order-list?id=12')
    await expect.poll(titles).toHaveLength(10)
    await app.toEnd()
    await expect.poll(titles).toHaveLength(13)
    await app.toEnd()
    const before = await place()

    const release = await app.hold('/social_info/cancel')
    await button('书架13', '取消').dblclick()
    await app.confirm('是否取消该订单？')
    await app.sees('取消中')
    // dispatchEvent delivers the click without Playwright's checks that the button can be reached,
    // so it arrives even while the notice 取消中 is up.
    await button('书架13', '取消').dispatchEvent('click')
    // Must be held before the cancellation is released, or the renewal that follows could slip
    // through.
    const renew = await app.hold('/social_info/myList')
    release()
    await app.sees('取消成功')
    // Another post doesn't wait until the list has been renewed.
    await button('书架12', '取消').click()
    await app.confirm('是否取消该订单？', '取消')
    renew()
    await expect.poll(() => status('书架13')).toBe('用户取消')
    expect(await app.asked('/social_info/cancel')).toHaveLength(1)
    await app.noDialog()

    await button('书架12', '立即支付').dblclick()
    await app.messenger.getByText('¥2.00').waitFor()
    await app.control({ set: { 'paymentPace.hearing': 3 } })
    await app.answerMessenger()
    await expect.poll(() => status('书架12')).toBe('待审核')
    expect(await titles()).toHaveLength(13)
    // scrollTop may fall by less than 200 pixels while cards change. A jump back towards the top
    // gives a larger difference and fails; a move down gives a negative one and passes.
    expect(before - (await place())).toBeLessThan(200)
  })

  it('are read again after a refusal or a lost reply, and others can be cancelled meanwhile', async () => {
    app = await openStarted({ signedIn: true })
    fill(12, 3, { status: 0 })
    await app.go('/pagesSocialInfo/service-order-list/service-order-list?id=12')
    const cancel = async (post: string) => {
      await button(post, '取消').click()
      await app.confirm('是否取消该订单？')
    }

    await expect.poll(titles).toHaveLength(3)
    // Changes the record but not the card, which still offers 取消; the operator then refuses with
    // 状态已经变化.
    posts(app.operator)[0].status = 20
    const renew = await app.hold('/social_info/myList')
    await cancel('书架1')
    await app.confirm('状态已经变化')

    // With shorter waits the app soon gives up on the held cancellation and can only say that it
    // may have been submitted. The operator still carries it out, as the status 用户取消 shows in the
    // end.
    await app.shortenWaits()
    const release = await app.hold('/social_info/cancel')
    await cancel('书架2')
    await app.sees('可能已经提交')
    release()
    renew()
    await expect.poll(() => status('书架2')).toBe('用户取消')
    expect(await status('书架1')).toBe('审核通过')
  })

  it('show what was done on a post’s own screen, also if the answer comes after going back', async () => {
    app = await openStarted({ signedIn: true })
    fill(12, 1, { status: 0 })
    await app.go('/pagesSocialInfo/service-order-list/service-order-list?id=12')
    await app.tap('书架1')
    const cancel = await app.hold('/social_info/cancel')
    await app.top('.publisher-bar').getByText('取消').click()
    await app.confirm('是否取消该订单？')
    await app.sees('请稍等')
    await app.page.goBack()
    await expect.poll(() => status('书架1')).toBe('待支付')
    cancel()
    await expect.poll(() => status('书架1')).toBe('用户取消')
  })

  it('are as their own screens have shown them, however far down the list', async () => {
    app = await openStarted({ signedIn: true })
    fill(12, 13, { status: 10 })
    await app.go('/pagesSocialInfo/service-order-list/service-order-list?id=12')
    await expect.poll(titles).toHaveLength(10)
    await app.toEnd()
    await expect.poll(titles).toHaveLength(13)
    // 书架13 is on the second page, so reading only the first page again would not bring its new
    // status into the list.
    posts(app.operator).at(-1)!.status = 20
    await app.tap('书架13')
    await app.sees('下架')
    await app.page.goBack()
    await expect.poll(() => status('书架13')).toBe('审核通过')
  })

  it('have tabs for tasks, where one row gives way to the other', async () => {
    app = await openStarted({ signedIn: true })
    fill(31, 2, { task_status: 20 })
    await app.go('/pagesCampusInfo/user-campus-service')
    await app.tap('发布的校园帮')
    await app.tap('我发布的代取快递')
    await expect.poll(titles).toHaveLength(2)
    const rows = app.top('.top-tabs')
    const chosen = () => rows.getByRole('tab', { selected: true }).allInnerTexts()
    // Takes the latest request only. Values arrive as strings, and an empty one stands for the tab
    // 全部.
    const asked = async () => {
      const { status, task_status, type_id } = (await app.asked('/campusInfo/myList')).at(-1)!
      return [status, task_status, type_id]
    }
    expect(await asked()).toEqual(['', '', '31'])

    // The row, the tab to tap, the tabs then chosen in both rows, and the fields asked for. Steps
    // build on each other: 审核通过 and 已接单 stand together as 20 and 20, but 待支付 sets the second row
    // back to 全部, and 待接单 then does so to the first. 待审核 goes with 待接单 as 10 and 10.
    const taps = [
      [0, '审核通过', ['审核通过', '全部'], ['20', '', '31']],
      [1, '已接单', ['审核通过', '已接单'], ['20', '20', '31']],
      [0, '待支付', ['待支付', '全部'], ['0', '', '31']],
      [1, '待接单', ['全部', '待接单'], ['', '10', '31']],
      [0, '待审核', ['待审核', '待接单'], ['10', '10', '31']],
      [0, '全部', ['全部', '全部'], ['', '', '31']],
    ] as const
    for (const [row, name, tabs, fields] of taps) {
      // Counted before the tap, so that a tap which changes both rows is seen to send one request,
      // not two.
      const { length } = await app.asked('/campusInfo/myList')
      await rows.nth(row).getByRole('tab', { name, exact: true }).click()
      await expect.poll(asked).toEqual(fields)
      expect(await chosen()).toEqual(tabs)
      expect(await app.asked('/campusInfo/myList')).toHaveLength(length + 1)
    }
  })

  it.each([
    [31, 'taskCancel', { _id: '1' }],
    [33, 'cancel', { long_id: '20261200000001' }],
  ])('of the campus type %d are cancelled by /%s', async (type, path, fields) => {
    app = await openStarted({ signedIn: true })
    fill(type, 1, { status: 0 })
    await app.go(`/pagesCampusInfo/service-order-list?id=${type}`)
    await button('书架1', '取消').click()
    await app.confirm('是否取消该订单？')
    await app.sees('取消成功')
    expect(await app.asked('/campusInfo/' + path)).toEqual([fields])
    await expect.poll(() => status('书架1')).toContain('用户取消')
  })
})

describe('the services menu', () => {
  const names = () => app.top('.picture-rows button').allInnerTexts()
  const always = ['发布的校园帮', '我收藏的服务', '已接事务', '立即提现', '账户明细']

  it.each([
    ['wanted', reply({ setting: { open_task_auth: '1' } }), true],
    ['not wanted', reply({ setting: { open_task_auth: 0 } }), false],
    ['unknown', { status: 0, msg: '' }, true],
  ])('offers students to prove their identity where that is %s', async (_, index, isOffered) => {
    app = await openStarted({ signedIn: true })
    await app.control({ force: { path: '/campusInfo/index', reply: index, times: 2 } })
    // While the setting is held back, the menu has just the entries that don't depend on it.
    const release = await app.hold('/campusInfo/index')
    await app.go('/pagesCampusInfo/user-campus-service')
    await expect.poll(names).toEqual(always)
    release()
    // A refused reply raises a dialog, which has to be closed before going on; the entry is then
    // offered as if it were wanted.
    if (!index.status) await app.confirm('/campusInfo/index')
    if (isOffered) {
      await app.tap('会员认证')
      await expect.poll(app.route).toBe('/pagesCampusInfo/id-auth-status')
    } else {
      await app.settled()
      expect(await names()).toEqual(always)
    }
  })

  it('knows the identity of a student who logs in there', async () => {
    app = await openStarted()
    await app.go('/pagesCampusInfo/user-campus-service')
    await app.tap('会员认证')
    await app.confirm('当前未登录')
    await app.logIn()
    await app.tap('会员认证')
    await expect.poll(app.route).toBe('/pagesCampusInfo/id-auth-status')
  })

  it('leads an enterprise to its record or to the form, but no visitor', async () => {
    app = await openStarted({ signedIn: true })
    await app.go('/pagesSocialInfo/user-social-service/user-social-service')
    // Status 0 leads to the form, while 1 and -2 both lead to the record, so a negative status
    // must not be treated like 0.
    for (const [status, screen] of [
      [1, 'audit-status'],
      [0, 'add'],
      [-2, 'audit-status'],
    ]) {
      const path = '/social_info/companyInfo'
      await app.control({ force: { path, reply: { status, msg: '', data: {} } } })
      await app.tap('企业认证')
      await expect.poll(app.route).toBe('/pagesSocialInfo/company/' + screen)
      // The record's own screen asks for it, too, and must not get the next reply.
      await app.settled()
      await app.page.goBack()
      await app.sees('企业认证')
    }

    app = await openStarted()
    await app.go('/pagesSocialInfo/user-social-service/user-social-service')
    await app.tap('发布的便民')
    await expect.poll(app.dialog).toContain('登录')
    expect(app.route()).toContain('user-social-service')
  })
})
