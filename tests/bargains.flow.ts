/*
 * Plays bargains through from both sides: the owner who begins one, shares it and buys at the
 * lowered price, and the friend who opens the link and cuts. `send` carries the link from one
 * browser session to the other, while `cuts` reaches into the operator's records to set up states
 * that would take other people or time. Held and lost replies open the gaps in which a second tap,
 * a step back or an error could do harm.
 */
import { expect, it } from 'vitest'
import { cuts } from '../demo/bargains/records'
import { onAnyServer } from './any-server'
import { openScreen, type App } from './app'
import { customer } from './ordering'

const list = '/pagesBargain/bargain-goods-list'
const teapot = '/pages/shop/goods?good_id=17010013'
const money = (app: App, selector: string) => app.shown(`.top ${selector} .money`)

/** The link in the card that goes to a friend. */
async function send(app: App) {
  await app.tap('好友/群')
  // The link has to be read from the frame's address before the messenger is answered, as the
  // frame is removed afterwards.
  const card = new URL((await app.page.locator('iframe').getAttribute('src'))!, app.url)
  await app.answerMessenger('发送')
  await app.page.locator('iframe').waitFor({ state: 'detached' })
  return card.searchParams.get('path')!
}

onAnyServer('a friend cuts the shared bargain once, and its owner buys at that price', async () => {
  const me = await customer()
  await me.go(teapot)
  await me.press('发起砍价')
  await me.confirm('确认后任务正式开始')
  await me.sees('还差30.00元')
  // Nobody else helps with this one.
  cuts(me.operator).at(-1)!.helpers = []
  await me.press('邀请好友砍一刀')
  const link = await send(me)

  const friend = await openScreen(link, { beside: me })
  await friend.press('帮忙砍一刀')
  await friend.confirm('当前未登录', '登录')
  await friend.logIn('新用户')
  await expect.poll(friend.route).toContain('bargain-task')
  // Two replies are held for two gaps: the cut itself, so that a second tap falls into it, and the
  // task read afterwards, so that the screen has to know of the cut before the fresh task arrives.
  const release = await friend.hold('/bargain/userBargain')
  const releaseTask = await friend.hold('/bargain/openDetailLogin')
  await friend.press('帮忙砍一刀')
  await friend.confirm('是否帮好友砍一刀？')
  // The second tap comes while the first one's request is under way.
  await friend.top('.cut').evaluate((button: HTMLElement) => button.click())
  release()
  await friend.shown('[role=dialog] .money').toBe('¥3.00')
  await friend.page.getByLabel('关闭').last().click()
  await friend.sees('您已经砍过一刀啦')
  releaseTask()
  await friend.top('.cut').click()
  // Three taps in all, one during the request and one after it, may send only one request.
  expect(await friend.asked('/bargain/userBargain')).toHaveLength(1)
  await friend.press('我要砍价下单')
  await expect.poll(friend.route).toBe(list)

  await me.page.goBack()
  await me.pullDown()
  await me.sees('微信用户')
  await money(me, '.price').toBe('¥36.90')
  await me.press('去下单')
  await money(me, '.deal-bar .deal').toBe('¥36.90')
  await me.press('当前活动价')
  await me.page.waitForURL(/from=bargain/)
  await me.priced()
  // After a reload the checkout has to find the bargain again without help from the screen before
  // it.
  await me.page.reload()
  await me.priced()
  await me.submit()
  // The record counts in hundredths: the ¥3.00 that the friend cut off is 300 here.
  await expect.poll(() => me.orders()[0]?.priced.bargain).toBe(300)
})

it('shows a bargain and a cut whose replies were lost', async () => {
  const me = await customer()
  await me.go(teapot)
  // The operator carries out the request and only its answer goes missing. The app reports an
  // error, but must then show the bargain that exists instead of offering to begin another.
  await me.loseReply('/bargain/createOpen')
  await me.press('发起砍价')
  await me.confirm('确认后任务正式开始')
  await me.confirm('请求错误啦', '取消')
  await me.press('砍价进度')
  await me.sees('邀请好友砍一刀')

  await me.go('/pagesBargain/bargain-task?bargain_open_id=60001')
  await me.loseReply('/bargain/userBargain')
  await me.press('帮忙砍一刀')
  await me.confirm('是否帮好友砍一刀？')
  await me.confirm('请求错误啦', '取消')
  await me.sees('您已经砍过一刀啦')
})

it('leaves the customer alone who has gone on while a bargain begins', async () => {
  const me = await customer()
  await me.go(teapot)
  const release = await me.hold('/bargain/createOpen')
  await me.press('发起砍价')
  await me.confirm('确认后任务正式开始')
  // Leaving before the request is out would test nothing, so the step back waits for it. The reply
  // is released only when the screen is gone.
  await expect.poll(() => me.asked('/bargain/createOpen')).toHaveLength(1)
  await me.page.goBack()
  await expect.poll(() => me.page.locator('.notice').count(), { timeout: 10_000 }).toBe(0)
  release()
  await me.go(teapot)
  await me.press('砍价进度')
  await me.sees('邀请好友砍一刀')
  await me.page.goBack()
  await me.page.goBack()
  // Two steps back from the progress screen have to end where the customer began. A screen opened
  // by the late reply would be one entry too many.
  await expect.poll(me.route).toBe('/pages/user/set')
})

it('a cut that only the neighbourhood may make tells where the friend is, and shows a refusal', async () => {
  const stored = { userLocation: '121.4,31.2' }
  const me = await openScreen(list, { signedIn: true, stored })
  await me.sees('最低砍至')
  const crab = cuts(me.operator).find(({ good }) => good.title === '澜江大闸蟹')!
  // Makes the record somebody else's, uncut and begun just now, so that the signed-in user can
  // help with it.
  Object.assign(crab, { uid: 1, helpers: [], started_at: me.operator.now() })
  await me.go(`/pagesBargain/bargain-task?bargain_open_id=${crab.id}`)
  for (const position of ['121.4,31.2', '118.611982,29.049501']) {
    await me.store({ userLocation: position })
    await me.press('帮忙砍一刀')
    await me.confirm('是否帮好友砍一刀？')
    // The first position is refused and the second accepted. Both are stored just before the tap,
    // and the requests compared below show that each try sent the position of that moment.
    if (position === stored.userLocation) await me.confirm('只有同城好友才能帮忙')
  }
  await me.sees('你帮好友砍掉了')
  const sent = await me.asked('/bargain/userBargain')
  expect(sent.map(({ position }) => position)).toEqual(['121.4,31.2', '118.611982,29.049501'])
})

it('lists the goods by category and by word, page by page', async () => {
  const me = await openScreen(list)
  const cards = me.top('.deal-card')
  const titles = () => cards.locator('.title').allInnerTexts()
  await expect.poll(() => cards.count()).toBe(10)
  await me.top('input').fill('小')
  // Scrolls on with a word typed but not searched for. The tulips, whose title lacks that word,
  // prove that the next page still belongs to the old list.
  await me.toEnd('.scroll-list')
  await expect.poll(titles).toContain('郁金香花束')
  await me.top('input').fill('')

  await me.top('.category-rail').getByText('水果生鲜').click()
  await expect.poll(titles).toEqual(['高山车厘子礼盒', '澜江大闸蟹'])
  // With this reply held, the refresh must still bring back the goods and keep the chosen
  // category.
  const release = await me.hold('/bargain/config')
  const track = me.top('.van-pull-refresh__track')
  // A finger pulled by 250 pixels, from 200 to 450, in steps, as the list follows the moves
  // between start and end.
  for (const [event, clientY] of [
    ['touchstart', 200],
    ['touchmove', 250],
    ['touchmove', 450],
    ['touchend', 450],
  ] as const)
    await track.dispatchEvent(event, { touches: [{ identifier: 0, clientX: 180, clientY }] })
  // One request came from opening the list and the second from the pull, so the titles are
  // compared only after the refresh has begun.
  await expect.poll(async () => (await me.asked('/bargain/cates')).length).toBe(2)
  await expect.poll(titles).toEqual(['高山车厘子礼盒', '澜江大闸蟹'])
  expect(await me.top('[aria-current=true]').innerText()).toBe('水果生鲜')
  await me.top('.van-pull-refresh__loading').waitFor({ state: 'detached' })
  release()

  // A word that was only typed counts for the next list, but not for more of the same.
  await me.top('input').fill('小')
  await me.top('.category-rail').getByText('生活好物').click()
  await expect.poll(titles).toEqual(['床头小闹钟', '紫砂小茶壶'])
  await me.top('input').fill('茶壶')
  // Both clicks happen in one go, before any reply can arrive, and only one request for the word
  // may follow.
  await me.top('.go').evaluate((button: HTMLElement) => [button.click(), button.click()])
  await expect.poll(titles).toEqual(['紫砂小茶壶'])
  expect(
    (await me.asked('/bargain/goods')).filter(({ keyword }) => keyword === '茶壶'),
  ).toHaveLength(1)
  await cards.getByText('百味尝鲜馆').click()
  await expect.poll(me.route).toBe('/pages/shop/shop?shop_id=1701')
})

it('begins with all goods, and goes on with the first category once that is known', async () => {
  // The ids run downwards, 4 and then 3, so the first category is told by its place and not by the
  // lowest id. Page 1 is asked for under 0 and page 2 under 4.
  const data = ['生活好物', '水果生鲜'].map((name, index) => ({ id: 4 - index, name }))
  const force = { path: '/bargain/cates', reply: { status: 1, msg: '', data } }
  const me = await openScreen(list, { control: { force } })
  await me.sees('水果生鲜')
  await me.sees('最低砍至')
  await me.toEnd('.scroll-list')
  const asked = async () =>
    (await me.asked('/bargain/goods')).map(({ cate_id, page }) => [cate_id, page])
  await expect.poll(asked).toEqual([
    ['0', '1'],
    ['4', '2'],
  ])
})

it('lists a bargain that has been begun from the empty list', async () => {
  const me = await openScreen('/pagesBargain/my-bargain-list', { signedIn: true })
  await me.sees('暂无数据')
  await me.go(teapot)
  await me.press('发起砍价')
  await me.confirm('确认后任务正式开始')
  await me.sees('邀请好友砍一刀')
  await me.page.goBack()
  await me.sees('砍价进度')
  // The list was left empty and is reached by going back, so it has to read itself anew to show
  // the bargain.
  await me.page.goBack()
  await me.sees('砍价中')
})

it('invites friends to the bargain whose button was tapped last', async () => {
  const me = await openScreen('/pagesBargain/my-bargain-list', { signedIn: true })
  await me.sees('暂无数据')
  expect(await me.top('[aria-label=分享]').count()).toBe(0)
  await me.tap('已结束')
  await me.sees('结束时间')
  expect(await me.top('[aria-label=分享]').count()).toBe(0)
  await me.toEnd()
  await expect.poll(() => me.top('article').count()).toBeGreaterThan(10)

  const [one, other] = cuts(me.operator).slice(1)
  // A fresh start time moves two finished bargains among the running ones, where both stand with a
  // button of their own.
  for (const cut of [one, other]) cut.started_at = me.operator.now()
  await me.tap('进行中')
  await expect.poll(() => me.top('article').count()).toBe(2)
  for (const { id, good } of [one, other]) {
    await me.top('article').filter({ hasText: good.title }).getByText('邀请好友').click()
    // Each card must carry the id of its own row, also when another one was shared just before.
    expect(await send(me)).toContain(`bargain_open_id=${id}`)
    await me.page.goBack()
    await me.page.locator('[role=dialog]').waitFor({ state: 'detached' })
  }
})
