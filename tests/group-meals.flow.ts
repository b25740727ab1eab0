/*
 * Walks through group buying in a browser against a demo operator: finding an offer, opening a
 * group, paying, and joining a group by invitation. A flow opens an app, brings the operator into
 * some state with control, hold or a blocked route, and then reads the screen, the route or the
 * requests that were sent. The steps depend on their order, since replies have to be held or
 * forced before the screen that asks for them is opened. Several flows start from the same group
 * order, 870009, and change its group data to show it as waiting, filled or failed.
 */
import { expect, it } from 'vitest'
import { openGroups } from '../demo/groups/neighbours'
import { shops } from '../demo/shops/catalogue'
import { onAnyServer } from './any-server'
import { openScreen, openStarted } from './app'
import { customer } from './ordering'

const channel = '/pagesGroup/group-list/group-list'

onAnyServer('leads from the channel to a group that fills, and on to its order', async () => {
  const me = await customer()
  await me.go(channel)
  await me.top('[type=search]').fill('酸菜鱼')
  await me.press('搜索')
  // The search has to narrow the list to one card first, so that the button pressed next belongs
  // to the meal that was searched for.
  await expect.poll(() => me.top('.deal-card').count()).toBe(1)
  await me.press('马上拼')
  await me.press('我要开团')
  await me.page.waitForURL(/from=groupon/)
  await me.priced()
  await me.tap('支付宝支付')
  await me.submit()
  await me.confirmPayment()
  await me.messenger.getByText('支付成功').waitFor()
  await me.page.goBack()
  // The code closes by itself once the order is known to be paid.
  await me.page.waitForURL(/group-success/)
  await me.sees('拼团中')

  await me.control({ clock: 40 })
  // The operator's clock has moved on, but the screen is pulled down to fetch the group's new
  // state.
  await me.pullDown()
  await me.sees('恭喜您，拼团成功！')
  await me.tap('查看订单')
  await expect.poll(me.status).toBe('待骑手接单')
  await me.page.goBack()
  // One step back from the order lands on the goods, not on the group screen from which the order
  // was opened.
  await expect.poll(me.route).toContain('/pages/shop/goods')
})

it('moves no meal when the categories and shops above them come late', async () => {
  const app = await openStarted()
  // Both replies are held before the channel is opened, so the first meal is measured while the
  // blocks above it are still without their data.
  const late = [await app.hold('/groupon/cateList'), await app.hold('/groupon/recommendShops')]
  await app.go(channel)
  const first = app.top('.deal-card').first()
  const top = () => first.evaluate(meal => meal.getBoundingClientRect().top)
  const before = await top()
  for (const release of late) release()
  // Both late texts must be on show before the second measurement, which could otherwise be taken
  // before anything had a chance to move.
  await app.sees('进入店铺')
  await app.sees('正餐便当')
  // With 0 digits, toBeCloseTo accepts a difference below half a pixel: 300 and 300.4 pass, 300
  // and 301 do not.
  expect(await top()).toBeCloseTo(before, 0)
})

const waiting = '/pagesGroup/group-success/group-success?id=870009'

it('brings a friend who follows the card into the group', async () => {
  const app = await openScreen(waiting, { signedIn: true })
  await app.press('邀请好友拼团')
  // The card's address stands in the iframe's src, and its path parameter holds the route inside
  // the app, which goes behind the # further down.
  const card = new URL((await app.page.locator('iframe').getAttribute('src'))!, app.url)
  // Clearing the storage turns the signed-in customer into a visitor, who is then asked to log in
  // as somebody else.
  await app.page.evaluate(() => localStorage.clear())
  await app.page.goto(`${app.url}/#${card.searchParams.get('path')}`)
  // A change behind the # alone does not load the document again, so the reload is what makes the
  // app start with the emptied storage.
  await app.page.reload()
  await app.confirm('登录')
  await app.logIn('新用户')
  await app.tap('参与拼团')
  await app.page.waitForURL(/settlement.*from=groupon/)
  // The first digit must be 1 to 9, so an id of 0 or an empty one fails.
  expect(app.route()).toMatch(/groupon_open_id=[1-9]/)
})

it('takes an invited friend into the group on its terms, although the list of groups is late', async () => {
  const app = await openStarted({ signedIn: true })
  const lunch = shops(app.operator)
    .flatMap(({ goods }) => goods)
    .find(({ title }) => title === '写字楼拼单便当')!
  const { id, leader } = openGroups(app.operator, lunch)[0]
  // The release is not kept, so the list stays held and joining has to work from the
  // groupon_open_id in the address.
  await app.hold('/groupon/openList')
  await app.go(`/pages/shop/goods?good_id=${lunch.id}&groupon_open_id=${id}`)
  await app.tap('参与拼团')
  await app.page.waitForURL(/settlement/)
  await app.sees(leader!.address)
})

it('looks again when a group’s time is up, and counts down only where some is left', async () => {
  // The fields are spread last and so replace the defaults: status '2' takes the place of 1, and a
  // group without ended_at_timer has no such field at all.
  const group = (fields: object) => ({
    set: {
      'pastOrders.870009.more': {
        groupon_open: { id: 5, people_count: 3, good_quantity: 1, status: 1, ...fields },
      },
    },
  })
  const control = group({ ended_at_timer: 3 })
  const app = await openScreen(waiting, { signedIn: true, control })
  await app.sees('仅剩2个名额')
  // No pull follows this change. The countdown goes away only if the screen asks again by itself
  // when its time has run out.
  await app.control(group({ ended_at_timer: -1 }))
  await app.top('.time-left').waitFor({ state: 'detached' })
  await app.sees('人不满原路退款')
  await app.control(group({ status: '2' }))
  await app.pullDown()
  await app.sees('恭喜您，拼团成功！')
})

it('asks nobody into a group that has failed', async () => {
  const groupon_open = { id: 5, people_count: 3, good_quantity: 1, status: 3 }
  const app = await openScreen(waiting, {
    signedIn: true,
    control: { set: { 'pastOrders.870009.more': { groupon_open } } },
  })
  await app.sees('人不满原路退款')
  // The whole row of main buttons is compared, so an invitation beside these two would fail.
  await app.shown('main .main-button').toBe('去首页,查看订单')
  await app.sees('拼团失败')
})

it('asks for the next page once, and for the groups nearby in one go', async () => {
  const app = await openScreen(channel)
  // Writes a request as category, keyword and page: category 2 with no keyword gives '2/1', and
  // with the typed words '2没有搜的词/1'.
  const asked = async () =>
    (await app.asked('/groupon/goodList')).map(
      ({ page, cate_id, keyword }) => `${cate_id}${keyword}/${page}`,
    )
  await app.sees('马上拼')
  await app.top('[type=search]').fill('没有搜的词')
  await app.toEnd()
  await app.sees('没有更多了')
  // The words were typed but not yet searched for, so the second page is still asked without them.
  expect(await asked()).toEqual(['0/1', '0/2'])
  await app.tap('附近正在拼')
  await app.sees('立即拼团')
  await app.toEnd()
  await app.sees('没有更多了')
  await app.settled()
  expect(await app.asked('/groupon/nearOpenList')).toHaveLength(1)
  await app.tap('拼好饭列表')
  await expect.poll(asked).toHaveLength(3)
  expect(await app.top('[type=search]').inputValue()).toBe('没有搜的词')
  await app.tap('粉面小吃')
  await app.sees('没有更多了')
  await app.tap('粉面小吃')
  // Coming back from the groups nearby asks for '0/1' again, and the second tap on the chosen
  // category repeats '2/1'.
  await expect.poll(asked).toEqual(['0/1', '0/2', '0/1', '2/1', '2/1'])
  await app.press('搜索')
  await expect.poll(asked).toEqual(['0/1', '0/2', '0/1', '2/1', '2/1', '2没有搜的词/1'])
  await app.pullDown()
  // A pull goes back to category 0 but keeps the keyword that was searched for.
  await expect.poll(async () => (await asked()).at(-1)).toBe('0没有搜的词/1')
})

it('tells of a lost line once, and then loads the group and the offers again', async () => {
  const app = await openStarted({ signedIn: true })
  const both = /getOrderDetail|groupon\/goodList/
  // Two requests fail here, one for the group and one for the offers, yet a single dialog is
  // answered.
  await app.page.route(both, route => route.abort())
  await app.go(waiting)
  await app.confirm('请求错误啦', '取消')
  await app.page.unroute(both)
  await app.tap('没有加载出来，点击重试')
  await app.sees('邀请好友拼团')
  await app.sees('马上拼')
})
