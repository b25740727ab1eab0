/*
 * Plays the daily sign-in and the reward for a streak, and checks that each counts once. Replies
 * are held or lost on purpose, to see what the screen shows before or without them, and the
 * recorded requests are counted. Two further tests measure the line between the days and follow a
 * visitor who turns back from the login.
 */
import { expect, it } from 'vitest'
import { onAnyServer } from './any-server'
import { openScreen, openStarted } from './app'

const screen = '/pagesSign/sign/sign'
const SIGN_IN = '/market_sign_in/signIn'
const CLAIM = '/market_sign_in/takeContinuityReward'

onAnyServer('a day is signed in once, and a streak’s reward can be claimed once', async () => {
  const app = await openScreen(screen, { signedIn: true })
  const button = app.page.getByRole('button', { name: '立即签到' })
  await app.sees('连续签到6/7天')
  // With this reply held, 签到成功 and 已签到 must come from the sign-in itself; the streak moves from 6
  // to 7 after the release.
  const releaseState = await app.hold('/market_sign_in/userDetail')
  // Both clicks fall in one call, before the page can redraw the button, yet one request may go
  // out.
  await button.evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.sees('签到成功')
  await app.sees('已签到')
  releaseState()
  await app.sees('连续签到7/7天')
  await app.sees('连续签到7/14天')
  expect(await app.asked(SIGN_IN)).toHaveLength(1)
  expect(await button.count()).toBe(0)

  const reward = app.top('li').filter({ hasText: '7/7天' }).getByRole('button')
  // The reward must read 已领取 before the configuration is read again, and still do so afterwards.
  const release = await app.hold('/market_sign_in/getConfig')
  await reward.click()
  await expect.poll(() => app.asked(CLAIM)).toHaveLength(1)
  await expect.poll(() => reward.innerText()).toBe('已领取')
  release()
  await app.settled()
  expect(await reward.innerText()).toBe('已领取')
  expect(await app.asked(CLAIM)).toHaveLength(1)

  await app.tap('签到记录')
  await app.shown('.screen.top li >> nth=0').toMatch('签到奖励云豆+7.00')
})

it('a sign-in and a claim count although their replies were lost', async () => {
  const app = await openScreen(screen, { signedIn: true })
  await app.loseReply(SIGN_IN)
  await app.press('立即签到')
  await app.confirm('请求错误啦', '取消')
  // The dialog was declined, so the seventh day shows that the server had counted the sign-in
  // whose reply was lost.
  await app.sees('连续签到7/7天')

  await app.loseReply(CLAIM)
  const reward = app.top('li').filter({ hasText: '7/7天' }).getByRole('button')
  await reward.click()
  await app.confirm('请求错误啦', '取消')
  await expect.poll(() => reward.innerText()).toBe('已领取')
})

it('days are joined by a line that breaks after each week', async () => {
  const app = await openScreen(screen, { signedIn: true })
  await app.sees('9天')
  // Gives the places, counted from 1, of days without a line on that side. `side` is handed over
  // because the function runs in the page and cannot see this scope.
  const ends = (side: string) =>
    app
      .top('ol > li')
      .evaluateAll(
        (days, side) =>
          days.flatMap((day, place) =>
            getComputedStyle(day.firstElementChild!, side).content === 'none' ? place + 1 : [],
          ),
        side,
      )
  // No line leads into days 1 and 8 or out of days 7 and 14, so each week stands alone.
  expect([await ends('::before'), await ends('::after')]).toEqual([
    [1, 8],
    [7, 14],
  ])
})

it('a visitor who turns back from the login is not asked again until they want to', async () => {
  const app = await openStarted()
  await app.go(screen)
  await app.confirm('当前未登录')
  await app.sees('立即登录')
  await app.page.goBack()
  await app.tap('重试')
  await app.confirm('当前未登录')
  await app.logIn()
  await app.sees('已连续签到')
})
