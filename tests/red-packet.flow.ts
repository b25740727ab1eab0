/*
 * Tests the red packet campaign and, in some cases, the screens for collecting likes and the lucky
 * wheel, mostly where something goes wrong on the way. The tests force or hold replies through
 * `app.control` and `app.hold`, then compare what the screen says with the calls the operator
 * received. Each test opens its own app, so nothing carries over between them. The recorded calls
 * add up until `forget` clears them, which matters wherever they are counted.
 */
import { expect, it } from 'vitest'
import type { Call } from '../demo/protocol/call'
import { signOut } from '../demo/users/records'
import { openScreen, openStarted } from './app'

const screen = '/pagesRedPacket/red-packet-index/red-packet-index'
const CONFIG = '/redPacket/config'
const GROUP = '/redPacket/processing'
const LOGS = '/redPacket/getRedPacketLogs'
const DRAW = '/redPacket/draw'

it('a packet opens for those who have shared the campaign, and its coupon can be spent', async () => {
  const control = { set: { 'redPacketCampaign.is_share_open': 1 } }
  const app = await openScreen(screen, { signedIn: true, control })
  await app.sees('领取2/6个')
  await app.press('打开红包')
  await app.confirm('先分享活动给好友')
  await app.top('.clear [aria-label=分享]').click()
  await app.tap('发送给朋友')
  await app.messenger.getByText('RP-20001').waitFor()
  // The share counts even though it is cancelled in the messenger: after the reload a draw is no
  // longer stopped by the request to share.
  await app.answerMessenger('取消')
  expect(await app.asked(DRAW)).toEqual([])
  // The phone has ended the app while the messenger was open.
  await app.page.reload()
  await app.sees('领取2/6个')

  // The first draw gets this reply and the second a real one. Only the second may raise the count
  // from 2 to 3.
  const force = { path: DRAW, reply: { status: 0, msg: '手慢了，再试一次', data: null } }
  await app.control({ force })
  await app.press('打开红包')
  await app.confirm('手慢了，再试一次')
  await app.press('打开红包')
  await app.sees('获得红包优惠券')
  await app.sees('领取3/6个')
  await app.tap('前往下单')
  await app.page.waitForURL(/index\/index/)
})

it('a tap on a slow line is followed until the packet is open, or told to be without a reply', async () => {
  const app = await openScreen(screen, { signedIn: true })
  await app.sees('领取2/6个')
  await app.shortenWaits()
  // This draw gets no answer at all, so the message can appear only once the app itself stops
  // waiting.
  await app.control({ force: { path: DRAW, never: true } })
  await app.press('打开红包')
  await app.sees('没有收到回复，可能已经提交')

  // Lifts the block on the draw and empties the record of calls. The single group request counted
  // below is therefore the one that follows the tap, not the one from loading the screen.
  await app.control({ forget: true })
  // With this reply held, the draw is through but its result is still open, and the screen must
  // keep saying that it is at work.
  const release = await app.hold(GROUP)
  await app.press('打开红包')
  await expect.poll(() => app.asked(GROUP)).toHaveLength(1)
  await app.sees('拆红包中...')
  release()
  await app.sees('获得红包优惠券')
})

it.each(['a visitor', 'a customer whose login has run out'])(
  'the first tap opens the packet of %s who logs in on the way',
  async who => {
    const signedIn = who !== 'a visitor'
    const app = await openStarted({ signedIn })
    // The login ends at the operator only. The app still holds its old token and learns from a
    // refused request that it no longer counts.
    if (signedIn)
      signOut({ operator: app.operator, token: (await app.stored('userInfo')).token } as Call)
    await app.go(screen)
    await app.confirm(signedIn ? '登录失效' : '当前未登录')
    await app.logIn()
    await app.sees('领取2/6个')
    await app.press('打开红包')
    await app.sees('获得红包优惠券')
  },
)

it('a pull loads everything once, or only the list that it pulls, and a group that failed to load is asked for anew', async () => {
  const friends = 'RP-laojie'
  const app = await openScreen(`${screen}?group_key=${friends}`, {
    signedIn: true,
    control: { force: { path: GROUP, reply: { status: 0, msg: '服务器开小差了' }, times: 2 } },
  })
  await app.confirm('服务器开小差了')
  await app.press('打开红包')
  await app.sees('领取8/8个')
  // Two refusals and the success after them, all for the friend's group. The tap on the button
  // loaded the group and did not draw.
  expect(await app.asked(GROUP)).toEqual(Array(3).fill({ group_key: friends }))
  expect(await app.asked(DRAW)).toEqual([])

  // All eight rows have to be there before the calls are cleared, or a late request of the first
  // load would be counted with the pull.
  await expect.poll(() => app.top('li').count()).toBe(8)
  await app.control({ forget: true })
  // A pull refreshes only from the top of the list, so the list is scrolled back first.
  await app.top('.scroll-list').evaluate(list => list.scrollTo({ top: 0 }))
  await app.pullDown()
  await expect.poll(() => app.asked(LOGS)).toHaveLength(2)
  expect(await app.asked(GROUP)).toHaveLength(1)
  expect((await app.asked(LOGS)).map(({ page }) => page)).toEqual(['1', '2'])

  await app.pullDown('.van-pull-refresh__track')
  // The counts run on from the first pull: its two pages of logs and two more make four, while
  // both pulls together read the settings once.
  await expect.poll(() => app.asked(LOGS)).toHaveLength(4)
  expect(await app.asked(CONFIG)).toHaveLength(1)
})

it.each([
  ['来晚了，红包已领完了！', '我要领取', {}],
  ['活动已结束', '知道了', { 'redPacketCampaign.is_end': true }],
])('"%s" is told in place of a draw', async (text, button, set) => {
  const app = await openScreen(`${screen}?group_key=RP-laojie`, {
    signedIn: true,
    control: { set },
  })
  await app.sees('领取8/8个')
  // A campaign that has ended says so on opening already, and again on the tap below. That all
  // packets are gone is told only on the tap.
  if ('redPacketCampaign.is_end' in set) await app.confirm(text)
  await app.press('打开红包')
  await app.confirm(text, button)
  if (button === '我要领取') await app.page.waitForURL(/index\/index/)
  expect(await app.asked(DRAW)).toEqual([])
})

it('what to post for likes is copied and saved', async () => {
  const permissions = ['clipboard-read', 'clipboard-write']
  const app = await openStarted({ permissions })
  const copied = () => app.page.evaluate(() => navigator.clipboard.readText())
  // Playwright waits for an element to stand still before it clicks, which one that keeps moving
  // would not do, hence the force.
  const pulsing = (text: string) => app.page.getByText(text).click({ force: true })
  await app.go('/pagesCollectZan/collect-zan-index/collect-zan-index')
  await app.confirm('当前未登录')
  await app.logIn()
  await app.sees('集满38个赞')
  // A forced tap doesn't wait for the screen to have slid in, but this does.
  await app.top('.rules').hover()
  await pulsing('复制微信号')
  await expect.poll(copied).toBe('yunlan-fuli')

  const saved: string[] = []
  // Listens before the tap, because one tap starts three downloads and the first could otherwise
  // be missed.
  app.page.on('download', download => saved.push(download.suggestedFilename()))
  await pulsing('下载图片')
  await expect.poll(() => saved).toHaveLength(3)
  await app.sees('图片保存成功')
})

it.each([
  ['打开红包', '领取8/8个', `${screen}?group_key=RP-laojie`],
  ['没有加载出来', '集满38个赞', '/pagesCollectZan/collect-zan-index/collect-zan-index'],
  ['没有加载出来', '云豆: 39.00', '/pagesLuckyWheel/lucky-wheel/lucky-wheel'],
])('who turns back from the login finds "%s", which asks again', async (way, content, route) => {
  const app = await openStarted()
  await app.go(route)
  await app.confirm('当前未登录')
  await app.sees('立即登录')
  await app.page.goBack()
  // The button left on the screen must load again and not just close something, so the question
  // about the login has to return.
  await app.press(way)
  await app.confirm('当前未登录')
  await app.logIn()
  await app.sees(content)
})

it('a retry loads the rewards for likes too, not only what to post', async () => {
  const reply = { status: 0, msg: '稍后再来', data: null }
  const force = ['config', 'steps'].map(name => ({ path: `/collectZan/${name}`, reply, times: 2 }))
  const app = await openScreen('/pagesCollectZan/collect-zan-index/collect-zan-index', {
    signedIn: true,
    control: { force },
  })
  // The rewards fail after the rest, and both are told at once.
  await app.settled()
  await app.confirm('稍后再来')
  await app.press('没有加载出来')
  await app.sees('集满38个赞')
  await app.sees('发一条朋友圈')
})
