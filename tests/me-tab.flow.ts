/*
 * Walks through the tab of the customer's own affairs, as a visitor, as a regular member and as a
 * signed-in customer. Each test opens the app into the shared `app`, then follows the tiles to
 * their screens and back, or changes the operator's records and returns to see the tab refreshed.
 * The last group opens the tab with chosen requests failing: what depends on them may be absent,
 * but the rest must still stand.
 */
import { describe, expect, it } from 'vitest'
import { fill, groupsOf } from '../demo/chat/groups'
import type { ForcedReply } from '../demo/protocol/control'
import { handledReviews } from '../demo/user-centre/records'
import { openHome, openScreen, openStarted, type App } from './app'

let app: App

const tab = '/pages/tabbar/user-index'

/** The captions of a grid's services. */
const grid = async (title: string) =>
  (await app.top(`section:has(h2:text-is("${title}")) button`).allInnerTexts()).join(' ')

it('asks a visitor to sign in where that is needed, and is filled then', async () => {
  app = await openHome()
  await app.tap('我的')
  await app.tap('在线客服')
  await expect.poll(app.route).toBe('/pages/user/about/contact')
  await app.page.goBack()

  await app.tap('优惠券')
  await app.confirm('当前未登录', '取消')
  await app.tap('骑手入驻')
  await app.confirm('当前未登录')
  await app.logIn()
  // The login returns to the tab, not to the screen that was asked for, so the tile is tapped a
  // second time below.
  await expect.poll(app.route).toBe(tab)
  await app.sees('云小澜')
  await app.sees('我的储值卡：0.00元')
  await app.sees('审核通过')

  await app.tap('骑手入驻')
  const page = app.page.frameLocator('iframe[title=网页]')
  await page.getByText('云小澜，您好').waitFor()
  expect(await app.top('h1').innerText()).toBe('入驻')
})

it('shows a member’s level and leads to each level', async () => {
  app = await openScreen(tab, { signedIn: true, control: { mode: 'regulars' } })
  const current = app.top('.levels .current')
  // `[^]*` also spans line breaks, which `.*` wouldn't; the level and its expiry may stand on
  // separate lines.
  await expect.poll(() => current.innerText()).toMatch(/黄金会员[^]*到期/)
  await app.sees('我的储值卡：20.00元')
  await current.click()
  await expect.poll(app.route).toBe('/pagesVip/vip-detail?index=3')
  await app.page.goBack()
  await app.top('header .level').click()
  await expect.poll(app.route).toBe('/pagesVip/vip-detail?index=0')
})

it('leads to orders, settings and the profile, and keeps a new name', async () => {
  app = await openStarted({ signedIn: true })
  // The release is dropped, so the tile has to lead to the status screen while this reply is still
  // out.
  await app.hold('/campusInfo/userAuthDetail')
  await app.go(tab)
  await app.tap('身份认证')
  await expect.poll(app.route).toBe('/pagesCampusInfo/id-auth-status')
  await app.page.goBack()

  await app.tap('外卖订单')
  await expect.poll(app.route).toBe('/pages/orders/orders?from=my')
  await app.sees('老城牛肉面馆')
  await app.page.goBack()
  await app.tap('设置')
  await app.sees('退出登录')

  // A profile asked for before the change arrives after it, and must not undo the new name on the
  // screen.
  const release = await app.hold('/customer/getMyProfile')
  await app.page.goBack()
  await app.page.getByLabel('编辑个人信息').click()
  await app.page.getByPlaceholder('请输入昵称').fill('澜澜')
  await app.tap('确认')
  await app.confirm('确认修改吗？')
  await app.sees('澜澜')
  release()
  await app.settled()
  await app.sees('澜澜')
})

it('counts the new messages, and marks an answer to a review when there are none', async () => {
  app = await openScreen(tab, { signedIn: true })
  const mark = app.top('[aria-label=消息]')
  // Leaves for the settings and returns, since the tab takes in new counts when it is shown again.
  const comeBack = async () => {
    await app.tap('设置')
    await app.sees('退出登录')
    await app.page.goBack()
  }
  await expect.poll(() => mark.innerText()).toBe('4')

  const groups = groupsOf(app.operator, 20001)
  // 300 messages are far more than the mark can show; it stops at 99.
  fill(app.operator, groups[0], 300)
  await comeBack()
  await expect.poll(() => mark.innerText()).toBe('99')

  // A group counts as read up to a number of messages, kept by uid; setting it to the full length
  // leaves none new.
  for (const { read, messages } of groups) read[20001] = messages.length
  // With no number left to show, the answered review gets a dot without text.
  handledReviews(app.operator)[20001] = 1
  await comeBack()
  await mark.locator('.dot-mark').waitFor()
  expect(await mark.innerText()).toBe('')
})

describe('stands when requests fail', () => {
  const refused = { status: 0, msg: '维护中' }

  async function openTab(force: ForcedReply[]) {
    app = await openStarted({ signedIn: true })
    // The last request of the start-up, which the forced replies are not for.
    await expect.poll(() => app.asked('/home/getSpecialSetting')).toHaveLength(1)
    await app.control({ force })
    await app.go(tab)
    await app.confirm('服务器开小差了', '取消')
    await expect.poll(() => grid('我的服务')).toContain('签到有礼')
  }

  it('that ask for the operator’s offers', async () => {
    await openTab([
      { path: '/home/getSpecialSetting', http: 500, times: 2 },
      { path: '/turntable/config', never: true },
      { path: '/agency/getDiyNav', reply: refused, times: 2 },
      { path: '/campusInfo/index', reply: { status: 1, data: 'none' } },
    ])
    // No reply to /turntable/config ever comes, so the tile of the draw must stay out.
    expect(await grid('我的服务')).not.toContain('幸运转盘')
    expect(await grid('推荐服务')).toBe('骑手入驻 商家入驻 加盟合作 课程表')
    await app.sees('审核通过')
    await app.sees('我的储值卡：0.00元')
  })

  it('that ask for the customer’s own', async () => {
    await openTab([
      { path: '/customer/getMyProfile', http: 500, times: 2 },
      { path: '/vip/levelList', reply: { status: 1, data: { level: 1 } }, times: 2 },
      { path: '/my/has_remind', reply: { status: 1, data: null } },
      { path: '/market_member_store_value/balance', never: true },
      // Its dialog must come second.
      { path: '/notify/getRiderEvaluateHandleResult', reply: '<!DOCTYPE html>', delay: 1000 },
    ])
    expect(await grid('我的服务')).toContain('幸运转盘')
    await app.sees('我的储值卡：')
    await app.sees('审核通过')
    // A level list of the wrong shape takes the whole block away instead of showing parts of it.
    expect(await app.top('.levels').count()).toBe(0)
  })
})
