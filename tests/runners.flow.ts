/*
 * Chooses runners for errands in a browser, from a form, from their own page or from the square,
 * and checks whom the operator is asked to send. Two kinds of choice are kept apart: one made on a
 * form belongs to that errand, while one from the square waits for the next order that can have a
 * runner. The tests therefore move back and forth between forms, reload them and place orders in
 * changing sequence, reading the runner both on the screen and in the order that was sent.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, openStarted } from './app'
import { noodles, openCheckout } from './checkout/steps'
import { ordering } from './errands'

const LIST = '/customer/riderDistanceList'
const LIKE = '/customer/riderZan'

/**
 * The place, the browser's permission and the app's own stored consent go together.
 */
const located = {
  geolocation: { longitude: 118.62, latitude: 29.05 },
  permissions: ['geolocation'],
  stored: { appGetLocation: true },
}

it('an errand goes to the runner whom the customer has picked for it', async () => {
  const me = await ordering(11)
  // Exists only while a runner is chosen, so a later wait for it to vanish shows that the choice
  // has ended.
  const name = me.top('.cost-box .rider')
  const search = me.page.getByPlaceholder('搜索骑手昵称')
  await me.top('textarea').fill('桂花糕两盒')
  await me.amountOf('商品预算', 12)
  await me.row('指定配送骑手')
  await me.sees('搬重物 ¥12.5')
  expect(await me.asked(LIST)).toMatchObject([{ is_work: '1', is_online: '1' }])
  await me.press('选择Ta')
  await name.waitFor()

  // Another one, from their own page this time, searched for before the list has come.
  const answerList = await me.hold(LIST)
  await me.row('指定配送骑手')
  await search.fill('立夏')
  await search.press('Enter')
  // The list comes after the search was entered, so the search must also apply to a list that
  // arrives late.
  answerList()
  await expect.poll(() => me.top('article').count()).toBe(1)
  await me.tap('何立夏')
  await me.tap('选择服务')
  await expect.poll(me.route).toBe('/pagesRider/rider-select')
  await me.sees('周小满')
  // After a choice the list is complete again and the field is empty, so the earlier search
  // doesn't hide the other runners.
  expect(await search.inputValue()).toBe('')
  await me.page.goBack()
  await expect.poll(() => name.innerText()).toBe('何立夏')
  await me.row('选择骑手技能')
  await me.press('代买菜')
  await me.tap('确定')
  await me.total()

  await me.submit()
  await expect.poll(() => me.errands().length).toBe(1)
  // No tip was typed, so the 4 comes with the skill that was chosen above.
  expect(me.errands()[0].sent).toMatchObject({ appoint_rider_id: '30012', tips: '4' })

  // The next order is another one, once the phone knows that this one has arrived.
  await expect.poll(me.route).toBe('/pages/rider/order/index')
  await me.go('/pages/rider/form?id=21')
  await me.total()
  await name.waitFor({ state: 'detached' })
})

describe('two errands at a time', () => {
  const form = (type: number) => `/pages/rider/form?id=${type}`
  // What the field says when no runner is chosen.
  const nobody = '选择骑手'

  async function begin() {
    const me = await ordering(21)
    await me.takeUsual('收货地址')
    const choose = async (name: string) => {
      // Narrowed to the entry of this runner first, since the same button stands beside the others
      // too.
      await me.top('article').filter({ hasText: name }).getByText('选择Ta').click()
      await me.back()
    }
    return {
      ...me,
      choose,
      /** Opens the form of a type, or shows the one that lies below. */
      async shows(name: string, type?: number) {
        if (type) await me.go(form(type))
        else await me.page.goBack()
        // The screen that was left slides out.
        await me.page.locator('.screen.top').nth(1).waitFor({ state: 'detached' })
        // The runner is read after the price and the pending replies, as a late reply could still
        // change what the form shows.
        await me.total()
        await me.settled()
        await expect
          .poll(() => me.top('.field-row').filter({ hasText: '指定配送骑手' }).innerText())
          .toContain(name)
      },
      /** Chooses somebody from the square for the next order. */
      async want(uid: number) {
        await me.go(`/pagesRider/rider-detail?id=${uid}`)
        await me.tap('选择服务')
        await me.sees('选择跑腿栏目')
      },
      /** Orders the errand on top, and gives what the operator has got. */
      async order() {
        await me.submit()
        await expect.poll(me.route).toBe('/pages/rider/order/index')
        await me.answerMessenger('立即支付')
        // The next step needs the page to itself, so the messenger's frame has to be gone first.
        await me.page.locator('iframe').waitFor({ state: 'detached' })
        return me.errands().at(-1)!.sent
      },
    }
  }

  it('a runner who was chosen on a form belongs to that errand, and so does the tip', async () => {
    const me = await begin()
    await me.row('指定配送骑手')
    await me.tap('何立夏')
    await me.sees('选择服务')
    // Reloads on the runner's own page, where the app must still remember for which form the
    // choice is meant.
    await me.page.reload()
    await me.tap('选择服务')
    await expect.poll(me.route).toBe('/pagesRider/rider-select')
    await me.sees('周小满')
    await me.shows('何立夏')
    await me.row('选择骑手技能')
    await me.press('代买菜')
    await me.tap('确定')

    // The second form has to start without the runner who was chosen on the first.
    await me.shows(nobody, 46)
    // One from the square is shown here, too, until another errand takes him.
    await me.want(30029)
    await me.shows('秦守正')
    await me.shows('秦守正', 46)
    // The second errand has no skill, so the tip of the first must not show up here.
    expect(await me.order()).toMatchObject({ appoint_rider_id: '30029', tips: '0' })
    await me.shows('何立夏')
    // Only the first errand has a discount.
    await me.page.reload()
    await me.sees('代买菜')
    await me.total()
    // The first errand still has its own runner and tip, although another order was placed in
    // between and the page was reloaded.
    expect(await me.order()).toMatchObject({ appoint_rider_id: '30012', tips: '4' })
  })

  it('a runner from the square is for the next errand that can have one', async () => {
    const me = await begin()
    await me.want(30012)
    // A driver can't be chosen.
    await me.go('/pages/rider/form?id=61')
    await me.total()
    // The form for a driver must not use up the choice, which the next form can still take.
    await me.page.goBack()
    await me.shows('何立夏')
    await me.amountOf('小费', 6)

    await me.shows('何立夏', 46)
    await me.row('指定配送骑手')
    await me.choose('秦守正')
    await me.shows('何立夏')
    await me.shows('秦守正', 46)
    await me.press('不指定骑手')
    // Choosing nobody is a choice as well: the runner from the square must not return in its
    // place.
    expect(await me.order()).toMatchObject({ appoint_rider_id: '' })
    // With that order the choice from the square has ended, so the first form loses the runner
    // too. Its tip of 6 was typed there and stays, as the last order shows.
    await me.shows(nobody)
    await me.page.reload()
    await me.total()
    expect(await me.order()).toMatchObject({ appoint_rider_id: '', tips: '6' })
  })

  it('an errand whose reply was lost keeps its runner, and is known again after the next one', async () => {
    const me = await begin()
    await me.want(30012)
    await me.shows('何立夏')
    await me.loseReply('/run/create')
    await me.submit()
    // Declines the dialog about the lost reply, so the order is left in doubt, neither confirmed
    // nor sent again.
    await me.answer('取消')
    await me.confirm('订单可能已经提交', '知道了')

    // An order in doubt doesn't end the choice from the square, so another form still shows the
    // runner.
    await me.shows('何立夏', 46)
    await me.order()
    await me.shows('何立夏')
    await me.tapSubmit()
    // Submitting the first form again must ask before it sends, even though another errand was
    // ordered meanwhile. The answer given here says that the first one went through.
    await me.confirm('上一笔订单可能已提交', '已经成功')
    await expect.poll(me.route).toBe('/pages/rider/order/index')
    // Once the earlier order is known to have succeeded, its runner is free again and a new form
    // starts without one.
    await me.shows(nobody, 21)
  })
})

it('a runner from the square ends with the next order, though that is a meal to fetch', async () => {
  const stored = { selectRiderInfo: { uid: 30012, name: '何立夏' } }
  const me = await openCheckout({ ...noodles, stored })
  await me.tab('到店自取')
  await me.placed()
  // The choice is emptied though a meal that the customer fetches needs no runner, or it would
  // slip into some later errand.
  await expect.poll(() => me.stored('selectRiderInfo')).toEqual({})
})

it('each search looks through all runners, and an empty field shows them all', async () => {
  const me = await openScreen('/pagesRider/rider-select')
  const field = me.page.getByPlaceholder('搜索骑手昵称')
  const names = () => me.top('article h3').allInnerTexts()
  await me.sees('周小满')
  const all = await names()
  // The order of the rows matters: a search for 小满 among the results for 立夏 would find nobody, so
  // that row shows that the whole list is searched.
  for (const [text, expected] of [
    ['立夏', ['何立夏']],
    ['小满', ['周小满']],
    ['', all],
    ['无名', []],
  ] as const) {
    await field.fill(text)
    await field.press('Enter')
    await expect.poll(names).toEqual(expected)
  }
  // Emptying the field is enough by itself, without Enter, even after a search that found nobody.
  await field.fill('')
  await expect.poll(names).toEqual(all)
})

it('the checkout of a shop offers its runners, without their skills', async () => {
  const me = await openScreen('/pagesRider/rider-select?shop_id=1001')
  await me.sees('周小满')
  expect(await me.asked(LIST)).toMatchObject([{ shop_id: '1001' }])
  expect(await me.page.getByText('可选技能').count()).toBe(0)
})

it('the square leads to a runner, whom the customer likes and takes for an errand', async () => {
  const me = await openScreen('/pagesRider/rider-square', { signedIn: true, ...located })
  await me.sees('距我1.18km')
  await me.tap('骑手地图')
  const marker = me.top('.marker').filter({ hasText: '方大暑' })
  const { width, height } = me.page.viewportSize()!
  // A marker can be in the page and still lie outside the visible map, so its box is compared with
  // the viewport until it has come into view.
  await expect
    .poll(async () => {
      const { x, y } = (await marker.boundingBox())!
      return x > 0 && x < width && y > 0 && y < height
    })
    .toBe(true)
  await me.tap('骑手广场')
  // Changing between the map and the list uses the runners already loaded.
  expect(await me.asked(LIST)).toHaveLength(1)
  await me.tap('休息中')
  // The tap switches this filter off, which is why the request below has `is_online` 0.
  await me.tap('只看在线')
  await me.sees('吴勇')
  expect((await me.asked(LIST)).at(-1)).toMatchObject({ is_work: '0', is_online: '0' })

  await me.tap('赵鹏')
  await me.tap('选择服务')
  await me.sees('当前骑手休息或离线状态，无法指定其服务')
  // A runner who is resting or offline is refused, and nothing may be stored that a form could
  // pick up later.
  expect(await me.stored('selectRiderInfo')).toBe('')
  await me.page.goBack()

  await me.tap('接单中')
  await me.tap('方大暑')
  const like = me.page.getByLabel('点赞')
  for (const [word, count] of [
    ['点赞成功', '313'],
    ['取消点赞成功', '312'],
  ]) {
    await like.click()
    await me.sees(word)
    await expect.poll(() => like.innerText()).toBe(count)
  }
  // Two taps, but one request on this path, so taking a like back is not sent here.
  expect(await me.asked(LIKE)).toHaveLength(1)

  await me.tap('选择服务')
  await me.tap('选择跑腿栏目')
  await me.sees('帮我取')
  // Driving is missing from the choice of services, as a runner can't be chosen for it.
  expect(await me.page.getByText('代驾').count()).toBe(0)
  await me.tap('帮买药')
  await expect.poll(() => me.top('.cost-box .rider').innerText()).toBe('方大暑')
})

it('the map of the square shows its runners to a customer whose place is unknown', async () => {
  // No place is given to the browser here, so locating fails, and the map has to find its runners
  // without the customer's position.
  const control = { set: { 'agency.force_location': 1 } }
  const me = await openStarted({ stored: { appGetLocation: true }, control })
  await me.go('/pagesRider/rider-square')
  await me.confirm('定位失败', '取消')
  await me.tap('骑手地图')
  await me.top('.marker').filter({ hasText: '方大暑' }).waitFor()
})
