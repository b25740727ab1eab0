/*
 * Checks the campus balance pages: the ledger by month, the form for cashing out and the list of
 * cash-outs. Each test opens its own `app` and hands it to the helpers, so nothing is shared
 * between them. Replies of the three paths are held, forced or lost to see what the pages show
 * meanwhile and what they send afterwards. Balances are followed through the sums, from ¥104.00 at
 * the start.
 */
import { expect, it } from 'vitest'
import { openScreen, openStarted, type App } from './app'

const LEDGER = '/campusInfo/campusChanges'
const BALANCE = '/campusInfo/userBalance'
const APPLY = '/campusInfo/campusApply'

const visit = { signedIn: true }
const balance = (app: App) => app.shown('.screen.top header .money')

/**
 * Returns only once the balance is shown, because an amount typed earlier is not limited until the
 * balance comes.
 */
async function openForm() {
  const app = await openScreen('/pagesCampusInfo/cashing-out', visit)
  await balance(app).toBe('¥104.00')
  return app
}

/**
 * The spaces around the account are deliberate input: the field has to keep them, while the
 * request must carry `xiaolan` without them.
 */
async function fillIn(app: App, amount: string, remark = '微信') {
  await app.field('提现金额').fill(amount)
  await app.field('收款账户').fill(' xiaolan ')
  await app.field('收款方姓名').fill('云小澜')
  await app.field('提现备注').fill(remark)
}

/** The cash-outs that were filed. The list of them comes from the same path. */
const filed = async (app: App) => (await app.asked(APPLY)).filter(({ _ }) => !_)

async function pickMonth(app: App, month: string) {
  await app.top('.month').click()
  await app.tap(month)
  // Confirming before the picker has marked the tapped month as selected could still take the
  // previous one.
  await app.page.locator('.van-picker-column__item--selected', { hasText: month }).waitFor()
  await app.press('确定')
}

it('turns the pages of the month that was picked, also while another one is on its way', async () => {
  const app = await openScreen('/pagesCampusInfo/balance-detail', visit)
  const rows = app.top('.ledger-row')
  const pick = (month: string) => pickMonth(app, month)
  await expect.poll(() => rows.count()).toBe(5)
  await app.sees('收入：+27.30')

  // Holds April's reply. June's rows must vanish at once, and when April's reply comes after May
  // has been picked, it must not fill May's list.
  const release = await app.hold(LEDGER)
  await pick('04')
  await expect.poll(() => rows.count()).toBe(0)
  await pick('05')
  release()
  await expect.poll(() => rows.count()).toBe(10)
  // Bringing the last row into view asks for the second page, which adds 8 rows to the first 10.
  await rows.last().scrollIntoViewIfNeeded()
  await expect.poll(() => rows.count()).toBe(18)
  await app.sees('我是有底线的')
  await app.sees('支出：-40.00')
  const asked = (await app.asked(LEDGER)).map(({ year, month, page }) => [year, month, page].join())
  // The full list of requests, in order: one page for June and April, two for May, and none asked
  // for twice.
  expect(asked).toEqual(['2026,06,1', '2026,04,1', '2026,05,1', '2026,05,2'])

  // Picks again without waiting for March's rows; the month picked last, which has no entries,
  // decides what is shown.
  await pick('03')
  await pick('01')
  await app.sees('暂无数据')
})

it('shows no other month’s sums under one that has failed to load', async () => {
  const app = await openScreen('/pagesCampusInfo/balance-detail', visit)
  const sums = () => app.shown('.screen.top header p')
  await sums().toBe('收入：+27.30支出：0.00')
  const total = await app.top('section .money').innerText()
  // Both failures have to be used up before 重试 is pressed, since that press must get the real
  // reply.
  await app.control({ force: { path: LEDGER, http: 500, times: 2 } })
  await pickMonth(app, '05')
  await app.confirm('服务器开小差了', '取消')
  // June's sums may not stand under May. The total in the section below doesn't depend on the
  // month and stays.
  await sums().toBe('')
  expect(await app.top('section .money').innerText()).toBe(total)
  await app.press('重试')
  await sums().toMatch(/支出：-40.00$/)
})

it('lists no cash-outs of a student who has made none, however the server writes that', async () => {
  const control = { force: { path: APPLY, reply: { status: 1, msg: '', data: null } } }
  const app = await openScreen('/pagesCampusInfo/cashing-record', { ...visit, control })
  await app.sees('暂无数据')
})

it('files what is on the screen, once, and gives refused money back', async () => {
  const app = await openForm()
  // Both amounts are above 104 and are cut to it. In the second round the field already said
  // 104.00 before, so the correction must also work when its result is the same as the last one.
  for (const tooMuch of ['1000', '1001']) {
    await fillIn(app, tooMuch, '测试')
    await expect.poll(() => app.field('提现金额').inputValue()).toBe('104.00')
  }
  // This amount is typed before the reload and sent after it without being typed again, so the
  // form has to survive a reload.
  await app.field('提现金额').fill('8.03')
  await app.page.reload()
  await balance(app).toBe('¥104.00')

  // A refused request: the balance stays whole and the form can be sent again. It is still counted
  // among the filed ones, as the first.
  await app.control({ force: { path: APPLY, reply: { status: 0, msg: '稍后再试' } } })
  await app.press('立即提现')
  await app.confirm('确认提现吗?')
  await app.confirm('稍后再试')

  const release = await app.hold(APPLY)
  const button = app.top('[type=submit]')
  // Both clicks happen in one go inside the page, before it can react to the first. A third
  // follows while the request is held; together they may file one cash-out.
  await button.evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('确认提现吗?')
  await app.sees('提交中...')
  await button.evaluate((button: HTMLElement) => button.click())
  release()
  await app.sees('已发起申请')
  // 104.00 − 8.03 = 95.97.
  await balance(app).toBe('¥95.97')
  const kept = ['收款账户', '收款方姓名', '提现备注'].map(name => app.field(name).inputValue())
  expect(await Promise.all(kept)).toEqual([' xiaolan ', '云小澜', '测试'])
  // The other fields keep their text, but the amount is gone after success, so sending again
  // straight away is turned down.
  await app.press('立即提现')
  await app.sees('提现金额必须大于0')
  // Skips the refused request. An empty `more` proves that the repeated clicks sent nothing else.
  const [, sent, ...more] = await filed(app)
  expect([sent, more]).toEqual([
    { amount: '8.03', account: 'xiaolan', realname: '云小澜', remarks: '测试' },
    [],
  ])

  await app.tap('提现记录')
  await app.sees('处理中')
  // Moves the clock on so that the pending cash-out gets decided. It is refused for its remark,
  // and 95.97 becomes 104.00 again.
  await app.control({ clock: 60 })
  await app.pullDown()
  await app.top('td button').first().click()
  await app.sees('备注中有“测试”')
  await app.press('关闭')
  await app.page.goBack()
  await balance(app).toBe('¥104.00')
})

it('leaves what is typed before the balance has come, unless that is less', async () => {
  const app = await openStarted(visit)
  const release = await app.hold(BALANCE)
  await app.go('/pagesCampusInfo/cashing-out')
  const amount = app.field('提现金额')
  // Typed key by key while no balance is known: nothing may cut the 200 yet. It is reduced to
  // 104.00 once the reply is in.
  await amount.pressSequentially('200')
  expect(await amount.inputValue()).toBe('200')
  release()
  await balance(app).toBe('¥104.00')
  await expect.poll(() => amount.inputValue()).toBe('104.00')
})

it('warns before more is sent after a lost reply', async () => {
  const app = await openForm()
  await fillIn(app, '20')
  // The request arrives and only its answer is lost: the balance falls to 104 − 20 = 84, while the
  // form reports an error and keeps the amount.
  await app.loseReply(APPLY)
  await app.press('立即提现')
  await app.confirm('确认提现吗?')
  await app.confirm('请求错误啦', '取消')
  await balance(app).toBe('¥84.00')
  expect(await app.field('提现金额').inputValue()).toBe('20')

  await app.press('立即提现')
  await app.confirm('可能已经成功', '查看提现记录')
  await app.sees('处理中')
  await app.page.goBack()
  // Looking at the list has not settled the question, so the warning comes again. Answering that
  // it has succeeded leads to the list without a second request, and clears the amount.
  await app.press('立即提现')
  await app.confirm('可能已经成功', '已经成功')
  await app.sees('处理中')
  expect(await filed(app)).toHaveLength(1)
  await app.go('/pagesCampusInfo/cashing-out')
  await balance(app).toBe('¥84.00')
  expect(await app.field('提现金额').inputValue()).toBe('')
})

it('takes no balance that has failed to load for nothing, and shows the old one afterwards', async () => {
  const control = { force: { path: BALANCE, http: 500, times: 2 } }
  const app = await openScreen('/pagesCampusInfo/cashing-out', { ...visit, control })
  await app.confirm('服务器开小差了', '取消')
  // An unknown balance is not zero: there is no offer to cash out everything, and the 20 typed
  // below must not be cut.
  expect(await app.page.getByText('全部提现').count()).toBe(0)
  await fillIn(app, '20')
  await app.tap('点击重试')
  await balance(app).toBe('¥104.00')
  expect(await app.field('提现金额').inputValue()).toBe('20')
  // Forces the same failures again, now with a balance on the screen, which has to stay there.
  await app.control(control)
  await app.pullDown()
  await app.confirm('服务器开小差了', '取消')
  await balance(app).toBe('¥104.00')
})
