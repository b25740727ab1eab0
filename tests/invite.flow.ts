/*
 * Covers the invitation campaign: a friend joining by code, the list of friends, a campaign that
 * has ended, and the cards and posters that are shared. The campaign's settings and the friends
 * come from two requests, and several flows hold or fail one of them to show that the other part
 * still works. Two tables of cases run the same steps on the partner programme, which shares in
 * the same way.
 */
import { expect, it } from 'vitest'
import { openApp, openScreen, openStarted } from './app'

const screen = '/pagesPullNew/index/index'
const CONFIG = '/market_invite/getConfig'
const FRIENDS = '/market_invite/userList'

it('a friend who joins by my code is on my list, and brings points', async () => {
  const me = await openScreen(screen, { signedIn: true })
  await me.shown('.screen.top .figures').toBe('奖励云豆60.00邀请人数13人')
  const code = '/rule/buyer/a5201?zone_id=101&market_invite_uid=20001&is_share=true'
  // The friend's app is opened beside mine so that both meet the same operator; my list could not
  // change otherwise.
  const friend = await openApp(code, { beside: me })
  await friend.sees('云澜老城')
  // The friend signs in on another screen than the one the code led to, so the inviter has to be
  // remembered until then.
  await friend.go(screen)
  await friend.confirm('当前未登录')
  await friend.logIn('新用户')
  await friend.sees('还没有邀请到好友，请加油哦~')
  await friend.shown('.screen.top .figures').toBe('奖励云豆0邀请人数0人')

  await me.pullDown()
  // One friend brings 5 points: 60.00 becomes 65.00, and 13 people become 14.
  await me.shown('.screen.top .figures').toBe('奖励云豆65.00邀请人数14人')
  expect(await me.top('li').first().innerText()).toContain('微信用户')
})

it('the friends load on as their own list is scrolled, and only then', async () => {
  const app = await openScreen(screen, { signedIn: true })
  await expect.poll(() => app.top('li').count()).toBe(10)
  // Scrolling the page around the list to its end must not ask for more friends; scrolling the
  // list itself brings the remaining 3 after the first 10.
  await app.top('.page').evaluate(page => page.scrollTo({ top: 100_000 }))
  await app.sees('去分享')
  expect(await app.asked(FRIENDS)).toHaveLength(1)
  await app.top('.scroll-list').evaluate(list => list.scrollTo({ top: 100_000 }))
  await expect.poll(() => app.top('li').count()).toBe(13)
  expect((await app.asked(FRIENDS)).map(({ page }) => page)).toEqual(['1', '2'])
  // One of them came without a reward.
  const rewards = await app.top('li b').allInnerTexts()
  expect(rewards.filter(reward => reward === '0')).toHaveLength(1)
})

it('a campaign that is over says so, still shows what it brought, and leads to the mall', async () => {
  const app = await openStarted({
    signedIn: true,
    control: { set: { 'invitations.status': 0, 'invitations.background_img': '' } },
  })
  const release = await app.hold(CONFIG)
  await app.go(screen)
  await app.sees('13人')
  // The pull asks for the settings a second time, and that reply opens the dialog while the first
  // is still held. The older reply is released afterwards and must not bring another dialog.
  await app.pullDown()
  await expect.poll(() => app.dialog()).toContain('活动已结束')
  // With an empty background_img the screen falls back on a picture of its own.
  expect(await app.top('header img').getAttribute('src')).toContain('pullNew1.png')
  release()
  await app.settled()
  await app.confirm('活动已结束')
  await app.sees('热门兑换')
  await app.noDialog()
})

it('a shared link asks a visitor to sign in after the start, whatever they tap before', async () => {
  // An image from the same server gives a page on which the app has not started, so the hold is in
  // place before its first request.
  const app = await openApp('/icon.svg')
  const release = await app.hold('/customer/getSettings')
  await app.page.goto(`${app.url}/#${screen}?zone_id=101&market_invite_uid=20001&is_share=true`)
  await app.press('去分享')
  // The tap came before the start was complete, so the question waits until the settings have been
  // released.
  expect(await app.page.locator('dialog[open]').count()).toBe(0)
  release()
  await app.confirm('当前未登录')
  await app.logIn('新用户')
  await app.sees('还没有邀请到好友，请加油哦~')
})

it('friends are there without the campaign, and the campaign without friends', async () => {
  // The same refusal is used first for the settings and then for the friends, to show each part
  // standing without the other.
  const reply = { status: 0, msg: '稍后再来', data: null }
  const app = await openStarted({ signedIn: true })
  await app.control({ force: { path: CONFIG, reply, times: 2 } })
  await app.go(screen)
  await app.confirm('稍后再来')
  await app.sees('13人')
  expect(await app.top('header img').count()).toBe(0)

  await app.control({ force: { path: FRIENDS, reply, times: 2 } })
  await app.pullDown()
  await app.confirm('稍后再来')
  await expect.poll(() => app.top('header img').getAttribute('src')).toContain('cover.png')
  // The number of friends does not depend on their list, which still needs a retry here.
  await app.shown('.screen.top .figures').toContain('13人')
  await app.press('重试')
  await app.sees('小北')
})

it.each([
  [screen, '去分享', 'invite', '我在云澜生活点外卖'],
  ['/pagesPartner/index/index', '分享赚钱', 'partner', '我在云澜生活点外卖'],
])('the cards of %s tell how a friend was won', async (route, button, type, title) => {
  // An empty title for the partner programme makes its card fall back on the same title as the
  // invitation's.
  const control = { set: { 'partnerProgramme.share_title': '' } }
  const app = await openStarted({ signedIn: true, control })
  await app.go(route)
  await app.press(button)
  await app.press('好友/群')
  await app.messenger.getByText(title).waitFor()
  await app.messenger.getByText(`invite_type=${type}`).waitFor()
})

it.each([
  [screen, CONFIG, '去分享'],
  ['/pagesPartner/index/index', '/market_partner/getConfig', '分享赚钱'],
])('%s still gives a poster after its settings have failed to load', async (route, path, name) => {
  const app = await openStarted({ signedIn: true })
  await app.control({
    force: { path, reply: { status: 0, msg: '稍后再来', data: null }, times: 2 },
  })
  await app.go(route)
  await app.confirm('稍后再来')
  await app.press(name)
  // The poster must be available although the first load of the settings ended in a dialog.
  await app.press('生成海报')
  await app.sees('保存图片')
})
