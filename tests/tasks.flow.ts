/*
 * Follows a campus task from the grab to its reward or refund, with taker and publisher as two
 * apps on one demo operator. Before each test the task is written straight into the operator's
 * records and opened on the publisher's phone; take() and openTaken() then bring the taker to
 * where a test begins. After one side has acted, the other pulls down to load the new state.
 * Replies that are held, forced or lost make the moments in which a double tap, a refusal or an
 * early departure matters.
 */
import { beforeEach, expect, it } from 'vitest'
import { changes } from '../demo/campus-balance/records'
import { identities, student } from '../demo/identity/records'
import type { Post } from '../demo/posts/post'
import { signIn, users } from '../demo/users/records'
import { openScreen, openStarted, type App } from './app'
import { detailOf, publish } from './posts'

const LIST = '/pagesCampusInfo/my-task-list'
const TAKE = '/campusInfo/taskTake'
const COMPLETE = '/campusInfo/taskComplete'

/** 云小澜, who may take tasks, and a fellow student on another phone. */
let taker: App
let other: App
let task: Post

const says = { title: '打印店取论文', connect_input: { value: 'lunwen-2026' } }

/**
 * These are uids. The first publishes the task; the second has no identity at the start, which the
 * race for the task relies on.
 */
const APPROVED = 20_002
const UNKNOWN = 20_004

/** The task on the phone of somebody else. */
async function openFor(uid: number) {
  const person = users(taker.operator).find(user => user.uid === uid)!
  const userInfo = { ...signIn(taker.operator, person), login: true }
  // The sign-in is put into storage beforehand, so the app starts on the task without a login
  // screen.
  const app = await openScreen(detailOf(task), { beside: taker, stored: { userInfo } })
  await app.sees('打印店取论文')
  return app
}

// The order counts: the task is published in the operator that comes with the taker, and openFor
// needs both of them.
beforeEach(async () => {
  taker = await openStarted({ signedIn: true, ownClock: true })
  task = publish(taker.operator, 31, APPROVED, { says, task_status: 10, reward: 850 })
  other = await openFor(APPROVED)
})

/**
 * The texts of the whole bar are compared as one string, so toBe also proves that no further
 * button is there.
 */
const bar = (app: App) => app.shown('.screen.top .bottom-bar')

/** Opens the task from the list of those that the customer has taken. */
async function openTaken() {
  await taker.top('.post-card').getByText('打印店取论文').click()
  await taker.sees('订单信息')
}

/**
 * Arriving at the list is the sign that the grab succeeded. openTaken() counts on standing there.
 */
async function take() {
  await taker.go(detailOf(task))
  await taker.press('抢单')
  await expect.poll(taker.route).toBe(LIST)
}

it('a task goes from the grab to the reward, each side on their own phone', async () => {
  await take()
  await openTaken()
  const release = await taker.hold(COMPLETE)
  await taker.press('完成')
  await taker.confirm('是否完成该代取快递？')
  // A dispatched event skips the checks of a normal click, so the second tap gets through even if
  // something covers the button. With the reply still held, it falls into the first request.
  await taker.top('.bar-button').getByText('完成', { exact: true }).dispatchEvent('click')
  release()
  await bar(taker).toBe('已完成待确认一键拨号')
  expect(await taker.asked(COMPLETE)).toHaveLength(1)

  await other.pullDown()
  await other.press('确认完成')
  await other.confirm('是否完成该代取快递？')
  await other.sees('审核通过(已完成)')
  expect(changes(taker.operator)[0]).toMatchObject({ uid: 20001, amount: 850 })

  await taker.pullDown()
  await bar(taker).toBe('已完成一键拨号')
  await taker.page.goBack()
  // The list behind the detail took the place of the board's post.
  await expect.poll(taker.route).toBe(LIST)
  await taker.page.goBack()
  await expect.poll(taker.route).toBe('/pages/user/set')
})

it('a taken task is called off for a reason, which its taker may refuse and then accept', async () => {
  await take()
  await openTaken()

  // Needs a taken task. The first confirmation is sent without a reason and must leave the dialog
  // open for the second. Afterwards the publisher has no buttons, and the taker stands before the
  // refund, with the answer left to the caller.
  async function ask(reason: string) {
    await other.pullDown()
    await other.press('取消')
    await other.answer('确定')
    await other.shown('.notice').toBe('请填写取消原因')
    await other.page.getByRole('dialog').getByRole('textbox').fill(reason)
    await other.answer('确定')
    await other.sees('退款申请中...')
    await expect.poll(() => other.top('.publisher-bar button').count()).toBe(0)
    await taker.pullDown()
    await taker.press('处理退款')
    await taker.sees(`退款说明：${reason}`)
  }

  // On the publisher's phone, nobody has taken it yet.
  await other.press('取消')
  await other.confirm('是否取消该订单？')
  await other.confirm('请填写取消原因')

  // A reason that could not be sent is still there on the second try.
  await other.control({
    force: { path: '/campusInfo/taskCancel', reply: { status: 0, msg: '系统繁忙' } },
  })
  await other.press('取消')
  await other.page.getByRole('dialog').getByRole('textbox').fill('论文改了')
  await other.answer('确定')
  await other.confirm('系统繁忙')
  await other.press('取消')
  expect(await other.page.getByRole('dialog').getByRole('textbox').inputValue()).toBe('论文改了')
  await other.answer('取消')

  await ask('我自己去取')
  await taker.press('拒绝退款')
  await expect.poll(taker.route).toBe(LIST)
  await openTaken()
  // A refusal puts the task back to work, with both buttons there again, so the publisher can ask
  // once more.
  await bar(taker).toBe('取消完成一键拨号')

  await ask('真的不用了')
  // The operator carries out the consent, but the taker sees an error. Though the retry is
  // declined, the screen must find out the true state, or the taker could still refuse a refund
  // already granted.
  await taker.loseReply('/campusInfo/taskRefundAccept')
  await taker.press('同意退款')
  await taker.confirm('请求错误啦', '取消')
  await taker.page.getByRole('button', { name: '拒绝退款' }).waitFor({ state: 'detached' })
  await bar(taker).toBe('一键拨号')
  await taker.sees('同意退款')
  // Consent alone shows 同意退款. Only after the clock has moved on do both phones show 已退款.
  await taker.control({ clock: 60 })
  await other.pullDown()
  await other.sees('已退款')
  await taker.pullDown()
  await taker.sees('已退款')
})

it('of two who take a task at once, one gets it; one without an identity is sent to prove it', async () => {
  const late = await openFor(UNKNOWN)
  await late.press('抢单')
  await late.confirm('用户未认证')
  await late.confirm('您当前未认证，是否前往认证？', '取消')

  // The identity is added while the late phone keeps its old page, so its next tap can fail only
  // because the task is gone.
  identities(taker.operator)[UNKNOWN] = student(taker.operator, '陈小雨', '13900007104')
  await take()
  await late.press('抢单')
  await late.confirm('已经被接走')
  await bar(late).toBe('首页收藏分享一键拨号')
  expect(late.route()).toBe(detailOf(task))
  expect(task.taker).toBe(20001)
})

it.each(['during', 'after'])(
  'whoever goes back %s the grab stays there, and hears of it',
  async when => {
    await taker.go(detailOf(task))
    const release = await taker.hold(TAKE)
    await taker.press('抢单')
    await taker.sees('抢单中')
    if (when === 'during') await taker.page.goBack()
    release()
    await taker.sees('抢单成功！')
    if (when === 'after') await taker.page.goBack()
    // Runs the page's clock onward, so that a delayed move to the list would have happened before
    // the route is checked.
    await taker.page.clock.runFor(1500)
    await taker.settled()
    expect(taker.route()).toBe('/pages/user/set')
    expect(await taker.asked(TAKE)).toHaveLength(1)
  },
)

it('the list has a tab for each state, and says where the server refuses', async () => {
  await take()
  const tab = (name: string) => taker.page.getByRole('tab', { name, exact: true }).click()
  const path = '/campusInfo/myTakeList'
  await tab('已接单退款')
  await expect.poll(async () => (await taker.asked(path)).at(-1)?.task_status).toBe('102')
  // The refusals are limited in number, so the later pull gets a real reply and shows the task.
  await taker.control({
    force: { path, reply: { status: 0, msg: '维护中', data: null }, times: 2 },
  })
  await tab('已接单')
  await taker.confirm('维护中')
  await taker.sees('没有加载出来，点击重试')
  await taker.pullDown()
  await taker.sees('打印店取论文')
})
