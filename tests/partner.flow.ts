/*
 * Follows a partner through the centre, with its report, orders and team, and through the form
 * that withdraws earnings. Each test opens its own app and bends single replies of the operator,
 * by forcing, holding or losing them, to see what the screen keeps. The requests recorded under
 * `SEND` are the final proof: they show how often money was asked for, how much and for whom.
 * Amounts travel in thousandths of a yuan.
 */
import { expect, it } from 'vitest'
import { openScreen, type App } from './app'

const CENTRE = '/pagesPartner/partner-index/partner-index'
const FORM = '/pagesPartner/partner-withdraw/partner-withdraw'
const ACCOUNT = '/market_partner/userDetail'
const ORDERS = '/market_partner/incomeOrderList'
const SEND = '/market_partner/withdraw'

const visit = { signedIn: true, stored: { appChooseImage: true } }
const amount = ({ page }: App) => page.getByRole('textbox', { name: '提现金额' })
const balance = (app: App) => app.shown('.screen.top header .money')

/**
 * Waits for the balance, because the form measures a typed amount against it.
 */
async function openForm() {
  const app = await openScreen(FORM, visit)
  await balance(app).toBe('¥222.44')
  return app
}

it('each tab of the centre loads what it shows, and keeps the customer’s place during a visit to the form', async () => {
  const app = await openScreen(CENTRE, visit)
  const open = (name: string) => app.page.getByRole('tab', { name }).click()
  const pages = async () => (await app.asked(ORDERS)).map(({ page }) => page)
  const cards = app.top('main > ul > li')
  // Bringing the last element into view is what makes the list load its next page.
  const toBottom = () => app.top('main > :last-child').scrollIntoViewIfNeeded()

  const week = app.top('section').filter({ hasText: '本周' })
  await expect.poll(() => week.innerText()).toContain('54.93')
  await app.settled()
  // 1230 thousandths are shown as 1.23. The week comes as an empty list, and the figure of 54.93
  // from before has to stay.
  const report = { data: { today: { amount: 1230, order_count: 1, child_count: 0 }, week: [] } }
  const reply = { status: 1, msg: '', data: report }
  await app.control({ force: { path: '/market_partner/userReport', reply } })
  // This account is empty too, and must not wipe out the balance that the test reads again further
  // down.
  await app.control({ force: { path: ACCOUNT, reply: { status: 1, msg: '', data: [] } } })
  await app.pullDown()
  await app.sees('1.23')
  expect(await week.innerText()).toContain('54.93')

  await open('收益订单')
  // A page holds ten orders, so twenty cards mean that the second one has been added to the first.
  await expect.poll(() => cards.count()).toBe(10)
  await toBottom()
  await expect.poll(() => cards.count()).toBe(20)
  await balance(app).toBe('¥222.44')
  await app.press('提现')
  await app.sees('提现信息')
  await app.page.goBack()
  // What has been earned since is there, too.
  await expect.poll(pages).toEqual(['1', '2', '1', '2'])

  await open('我的团队')
  await app.sees('已注销用户')
  await toBottom()
  await app.sees('没有更多了')
  // Still the four requests from before: the team's tab loads its own list and leaves the orders
  // alone.
  expect(await pages()).toHaveLength(4)
})

it('shows no account as empty that has failed to load', async () => {
  const force = [ACCOUNT, '/market_partner/userReport'].map(path => ({ path, http: 500, times: 2 }))
  const app = await openScreen(CENTRE, { ...visit, control: { force } })
  // What fails once the dialog has been answered opens another one.
  await app.settled()
  await app.confirm('服务器开小差了', '取消')
  // Dashes stand for sums that are not known. Zeros would tell the partner that there is nothing
  // on the account.
  await app.shown('.screen.top .sums').toBe('--累计收益--已提现--提现中--自购收益')
  // Account and report have failed separately, and each has its own button to try again.
  await app.tap('点击重试')
  await balance(app).toBe('¥222.44')
  await app.tap('重试')
  await app.sees('54.93')
})

it('shows the report to a partner who was on another tab when it was due', async () => {
  // The delay leaves time to change tabs before the account arrives, so the report falls due while
  // its tab is closed.
  const control = { force: { path: ACCOUNT, delay: 2000 } }
  const app = await openScreen(CENTRE, { ...visit, control })
  await app.tap('收益订单')
  await balance(app).toBe('¥222.44')
  await app.tap('收益报表')
  await app.sees('54.93')
})

it('pays a typed amount to the payee on the screen, once', async () => {
  const app = await openForm()
  await amount(app).fill('-')
  await app.sees('请准确输入金额')
  await expect.poll(() => amount(app).inputValue()).toBe('')
  // Both amounts exceed the balance of 222.44 and are cut down to it. The second one comes when
  // the field already holds the limit, so the text has to be corrected although the resulting
  // amount is the same.
  for (const tooMuch of ['300', '301']) {
    await amount(app).fill(tooMuch)
    await expect.poll(() => amount(app).inputValue()).toBe('222.44')
  }
  await amount(app).fill('8.03')
  await app.field('备注').fill('测试')
  await app.field('真实姓名').fill('云大江')
  await app.tap('切换收款码')
  await app.addPictures(await app.page.screenshot())
  await app.press('删除图片')
  await app.addPictures(await app.page.screenshot())
  const kept = async () => (await app.stored('withdrawalDrafts'))[''].payee.pay_image
  // The reload below must wait until the draft holds the uploaded picture's path.
  await expect.poll(kept).toMatch(/^\/uploads/)

  await app.page.reload()
  await app.control({ force: { path: SEND, reply: { status: 0, msg: '稍后再试' } } })
  await app.press('立即提现')
  await app.confirm('确认提现吗?')
  await app.confirm('稍后再试')
  expect(await app.field('真实姓名').inputValue()).toBe('云大江')

  const release = await app.hold(SEND)
  const button = app.top('[type=submit]')
  // Both clicks happen within one step of the page, before the screen has a chance to lock the
  // button. A third follows below while the request is on its way.
  await button.evaluate((button: HTMLElement) => [button.click(), button.click()])
  await app.confirm('确认提现吗?')
  await app.sees('提交中...')
  await button.evaluate((button: HTMLElement) => button.click())
  await app.page.goBack()
  release()
  await app.sees('已发起申请')
  // 222.44 less the 8.03 withdrawn.
  await balance(app).toBe('¥214.41')
  expect(await amount(app).inputValue()).toBe('')
  expect(await app.field('备注').inputValue()).toBe('测试')
  await expect.poll(() => app.field('真实姓名').inputValue()).toBe('云大江')
  // The first request is the one that was refused with '稍后再试'. After it there may be exactly one
  // more, despite three clicks and a step back.
  const [, sent, ...more] = await app.asked(SEND)
  expect([sent.amount, sent.real_name, more]).toEqual(['8030', '云大江', []])
  expect(sent.pay_image).toMatch(/^\/uploads\/\w+\.png$/)

  await app.control({ clock: 60 })
  await app.tap('提现记录')
  await app.shown('.screen.top td:last-child').toBe('审核未通过,已通过,审核未通过,已通过')
  await app.top('td button').first().click()
  await app.sees('备注中有“测试”')
})

it('pays the payee that the partner has seen, also when another one comes late', async () => {
  const app = await openForm()
  await amount(app).fill('5')
  await app.field('备注').fill('支付宝')
  // The account now names another payee and a balance of 100,000 thousandths, which is shown as
  // ¥100.
  const data = { balance: 100_000, real_name: '云大江', alipay_account: 'dajiang' }
  await app.control({ force: { path: ACCOUNT, reply: { status: 1, msg: '', data } } })
  const release = await app.hold(ACCOUNT)
  await app.pullDown()
  await app.press('立即提现')
  await app.sees('确认提现吗?')
  // The reply is let go while the confirmation is open. The new balance appears, but the
  // withdrawal must still go to the payee who was on the screen when it was asked for.
  release()
  await balance(app).toBe('¥100')
  await app.answer()
  await app.sees('已发起申请')
  const [{ alipay_account }] = await app.asked(SEND)
  expect(alipay_account).toBe('xiaolan@example.com')
})

it('pays the next one to the same payee, whom the account may name late or never', async () => {
  const app = await openForm()
  const withdraw = async (yuan: string) => {
    await amount(app).fill(yuan)
    await app.press('立即提现')
    await app.confirm('确认提现吗?')
    await expect.poll(() => amount(app).inputValue()).toBe('')
  }
  await app.field('备注').fill('测试')
  await app.field('真实姓名').fill('云大江')
  // When this reply comes at last it holds a balance and no payee, so the name typed by the
  // partner must not be cleared by it.
  const release = await app.hold(ACCOUNT, { status: 1, msg: '', data: { balance: 100_000 } })
  await withdraw('5')
  await withdraw('6')
  release()
  await app.settled()
  expect(await app.field('真实姓名').inputValue()).toBe('云大江')
  expect((await app.asked(SEND)).map(({ real_name }) => real_name)).toEqual(['云大江', '云大江'])
})

it('reads the balance anew after a lost reply, and warns before more is sent', async () => {
  const app = await openForm()
  await app.tap('全部提现')
  await app.field('备注').fill('支付宝')
  // The operator carries out the withdrawal, and only its answer is lost. That is why the balance
  // reads ¥0 afterwards although the phone has seen an error.
  await app.loseReply(SEND)
  // The first attempt to read the account again fails as well, so the balance has to come from a
  // further one.
  await app.control({ force: { path: ACCOUNT, http: 500 } })
  await app.press('立即提现')
  await app.confirm('确认提现吗?')
  await app.confirm('请求错误啦', '取消')
  await balance(app).toBe('¥0')
  await app.press('立即提现')
  await app.confirm('可能已经成功', '查看提现记录')
  await app.sees('处理中')
  // The second press has led to the records instead of sending the same withdrawal again.
  expect(await app.asked(SEND)).toHaveLength(1)
})
