/*
 * Checks the membership ladder: the card of the chosen level, its benefits and the growth that
 * leads to the next one. A level can be chosen by address, arrow, swipe or name, and the helpers
 * read the card in the middle and the benefits below it to see that both agree. Since benefits are
 * fetched level by level, the flows also hold replies back and count requests.
 */
import { expect, it } from 'vitest'
import { openScreen, type App } from './app'

const ladder = '/pagesVip/vip-detail'

/** The level whose card is chosen and stands in the middle. */
const shownLevel = (app: App) =>
  expect.poll(() =>
    app.top('.level.current').evaluate(card => {
      // left + right equals the window's width when the card is centred, so a sum within 4 pixels
      // puts its centre within 2 of the middle. A card still moving gives false and the poll goes
      // on.
      const { left, right } = card.getBoundingClientRect()
      return Math.abs(left + right - innerWidth) < 4 && card.textContent
    }),
  )
/** The benefits on show, with the look of their icons: "a" for a level that has been reached. */
const benefits = (app: App) =>
  expect.poll(() =>
    app
      .top('.benefits button')
      .evaluateAll(buttons =>
        buttons.map(button => button.textContent.trim() + /-(.)\.png/.exec(button.innerHTML)?.[1]),
      ),
  )

/**
 * Plays a drag with one finger at a fixed height: a value of 200 goes from 180 over 280 to 380. A
 * move to the right leads to the level before.
 */
async function swipe(app: App, by: number) {
  const track = app.top('.van-swipe__track')
  const finger = (clientX: number) => ({ touches: [{ identifier: 0, clientX, clientY: 150 }] })
  await track.dispatchEvent('touchstart', finger(180))
  await track.dispatchEvent('touchmove', finger(180 + by / 2))
  await track.dispatchEvent('touchmove', finger(180 + by))
  await track.dispatchEvent('touchend')
}

it('shows a customer rise to the next level, and what for', async () => {
  // An empty list of benefits must remove the whole section, not leave its heading behind.
  const noRights = { status: 1, msg: '', data: { level: [] } }
  const control = { force: { path: '/vip/levelDetail', reply: noRights } }
  const app = await openScreen(`${ladder}?index=1`, { signedIn: true, control })
  // The next level starts at 800, hence 4 to go from 796.
  await app.shown('.growth').toBe('成长值：796距离下一级：还需4')
  await expect.poll(() => app.top('.benefits').count()).toBe(0)
  await app.shown('.own').toMatch(/到期青铜会员200$/)
  await app.press('去签到')
  await app.press('立即签到')
  await app.sees('签到成功')
  await app.page.goBack()
  // Signing in for the day adds 5: 796 becomes 801, which passes 800 and leaves 1199 to 2000. The
  // figures are new after going back, without a pull.
  await app.shown('.growth').toBe('成长值：801距离下一级：还需1199')
  await app.shown('.own').toMatch(/到期白银会员800$/)
  await app.sees('已签到')

  await app.press('成长值明细')
  await app.shown('.ledger-row:first-child').toMatch(/^每日签到\+5/)
})

it('shows the same level however it is chosen, with its own benefits', async () => {
  // An index beyond the end is brought back to the last level, where the button for the next one
  // is disabled.
  const app = await openScreen(`${ladder}?index=99`, { signedIn: true })
  await shownLevel(app).toBe('钻石会员')
  expect(await app.page.getByLabel('下一级').isDisabled()).toBe(true)

  // The second tap comes before the first has moved the cards.
  await app.page.getByLabel('上一级').evaluate(async (button: HTMLElement) => {
    button.click()
    // Gives the page one turn to take in the first tap. The second must count from the level just
    // chosen, or the cards would stop one short of 黄金会员.
    await new Promise(resolve => setTimeout(resolve))
    button.click()
  })
  await shownLevel(app).toBe('黄金会员')
  // The d marks the icons of a level the customer has not reached yet.
  await benefits(app).toEqual(['优惠券奖励d', '商品费优惠d', '配送费优惠d', '储值卡赠送d'])
  await app.tap('商品费优惠')
  await app.sees('1、商品满20元减1元')
  await app.tap('我知道了')

  // The swipe asks for the benefits of 白银会员 and that reply is held. It comes after 青铜会员 has been
  // chosen and must not replace the benefits on show.
  const release = await app.hold('/vip/levelDetail')
  await swipe(app, 200)
  await shownLevel(app).toBe('白银会员')
  await app.top('.level-line').getByText('青铜会员').click()
  await benefits(app).toEqual(['优惠券奖励a'])
  release()
  await app.settled()
  await benefits(app).toEqual(['优惠券奖励a'])
  await swipe(app, 200)
  await shownLevel(app).toBe('普通会员')
  // A screen reader scrolls to what it reads.
  const last = app.top('.level strong').last()
  await last.evaluate(name => name.scrollIntoView())
  // The scroll moves the box without a swipe, and the chosen level has to stay centred all the
  // same.
  await shownLevel(app).toBe('普通会员')
  await app.sees('成长值获取')
  expect(await app.top('.benefits').count()).toBe(0)
})

it('asks for no more than the benefits on the way to another level, also from a shared link', async () => {
  const app = await openScreen(`${ladder}?index=1&is_share=1`, { signedIn: true, ownClock: true })
  await benefits(app).toEqual(['优惠券奖励a'])
  await app.settled()
  // Lets timers from the opening run out before the record is emptied, so that a late request of
  // theirs is not put down to the change of level.
  await app.page.clock.runFor(5000)
  await app.control({ forget: true })
  await app.top('.level-line').getByText('黄金会员').click()
  await benefits(app).toHaveLength(4)
  await app.settled()
  expect(app.operator.received.map(({ path }) => path)).toEqual(['/vip/levelDetail'])
})

it('asks a visitor to sign in, and is filled then', async () => {
  const app = await openScreen(ladder)
  await app.confirm('当前未登录')
  await app.logIn()
  await app.shown('.growth').toMatch('成长值：')
  // Signing in fills the screen with a single request for the levels.
  expect(await app.asked('/vip/levelList')).toHaveLength(1)
})

it('words the benefits of each level as the operator does', async () => {
  // An empty list and null both count as no benefit, so the first level reads 暂无权益. The rules of
  // the second follow its heading in the order given.
  const data = [
    { id: 1, name: '铜', coupon_rules: [], member_value_rules: null },
    { id: 2, name: '银', coupon_rules: [], member_value_rules: ['充100送1', '充500送10'] },
  ]
  const app = await openScreen('/pagesVip/level-detail', {
    signedIn: true,
    control: { force: { path: '/vip/levelList', reply: { status: 1, data } } },
  })
  await app.shown('section.card-l').toBe('铜暂无权益,银储值卡赠送充100送1充500送10')
})
