/*
 * Exercises the list of notices and chats while the demo operator speaks into it through a socket.
 * The helpers read the shared `app`: `write` says a message in one of customer 20001's groups, and
 * `chats` reads the order of rows that must result. Some tests then disturb that path by cutting
 * the line, letting a profile arrive late or signing the customer out, and check that the list
 * misses nothing and shows nobody else's chats.
 */
import { expect, it } from 'vitest'
import { groupsOf } from '../demo/chat/groups'
import { hangUp, say } from '../demo/chat/socket'
import { openHome, openScreen, type App, type Visit } from './app'

let app: App

const row = (text: string) => app.top('.message-row').filter({ hasText: text })
/**
 * Chat rows carry an image and notices don't, which is how the two are told apart.
 */
const chats = () => app.shown('.screen.top .message-row:has(img) .title')
const listed = '#云澜生活客服,#2,#1,#代买商品890001,#4,#8'

async function open(visit?: Visit) {
  app = await openScreen('/pages/user/chat-list/chat-list', { signedIn: true, ...visit })
  await chats().toBe(listed)
}

/** Somebody writes in the chat about an order, a while after the last message. */
function write(order: number, content: string) {
  // The operator's clock is moved first, so that the new message is later than the others and its
  // chat sorts to the top.
  app.operator.ahead += 5
  const group = groupsOf(app.operator, 20001).find(({ content: { id } }) => id === order)!
  say(app.operator, group, { content }, group.staff()[0])
}

it('shows notices, then chats, and leads to what they are about', async () => {
  await open()
  await app
    .shown('.message-row:not(:has(img)) .title')
    .toBe(
      '投诉处理结果-(id:870004),超时赔付-(id:870001),评价反馈-外卖订单(id:870010),' +
        '跑腿投诉-(id:890001),系统消息-跑腿订单(id:890001)',
    )
  expect(await row('系统消息').innerText()).toContain('您的评价投诉已处理，感谢您的反馈')
  for (const [text, route] of [
    ['投诉处理结果', '/pages/user/complaint/complaint-status?id=870004&kind=ORDER'],
    ['跑腿投诉', '/pages/user/complaint/complaint-status?id=890001&kind=RUN'],
    ['超时赔付', '/pagesCoupon/coupon-list'],
    ['系统消息', '/pages/user/chat-list/chat-list'],
    ['咔滋炸鸡', '/pagesChat/online-chat/online-chat?group_id='],
  ]) {
    await row(text).click()
    await expect.poll(app.route).toContain(route)
    // 系统消息 stays on the list, so going back would leave it.
    if (!route.includes('chat-list')) await app.page.goBack()
  }
})

it('puts a chat first when somebody writes, also after a look at another screen', async () => {
  await open()
  await app.shown('.count-mark').toBe('1,1,2')
  write(870004, '<b>炸鸡</b>好了')
  await chats().toBe('#4,#云澜生活客服,#2,#1,#代买商品890001,#8')
  // The mark of #4 goes from 2 to 3 and moves up with its row.
  await app.shown('.count-mark').toBe('3,1,1')
  // Tags in a message are shown as typed, not turned into markup.
  expect(await row('#4').innerText()).toContain('咔滋炸鸡:<b>炸鸡</b>好了')

  await row('超时赔付').click()
  await expect.poll(app.route).toBe('/pagesCoupon/coupon-list')
  write(870008, '咖啡好了')
  await app.page.goBack()
  await chats().toBe('#8,#4,#云澜生活客服,#2,#1,#代买商品890001')
  write(870001, '周日见')
  await chats().toBe('#1,#8,#4,#云澜生活客服,#2,#代买商品890001')
})

it('misses nothing when the line drops, each time', async () => {
  await open({ ownClock: true })
  // Cut before writing, so the line can't carry the message and the list must fetch it.
  hangUp(app.operator)
  write(870001, '一')
  await app.pullDown()
  // The question is not even sent yet.
  hangUp(app.operator)
  await chats().toBe('#1,#云澜生活客服,#2,#代买商品890001,#4,#8')
  for (const order of [870008, 870004]) {
    hangUp(app.operator)
    write(order, '二')
    // The half minute begins when the phone notices, which a busy one does late.
    const first = async () => {
      // Each round of the poll moves the clock on by another 30 seconds, so a late start of the
      // wait is made up for.
      await app.page.clock.fastForward(30_000)
      return row('#').first().innerText()
    }
    // The last digit of the order is the chat's number: 870008 gives #8.
    await expect.poll(first, { interval: 1000 }).toContain(`#${order % 10}`)
  }
})

it.each([
  [
    'comes by a shared card',
    () => openScreen('/pages/shop/shop?shop_id=1001&is_share=true&zone_id=101', { signedIn: true }),
    '/pages/shop/shop?shop_id=1001&is_share=true&zone_id=101',
  ],
  [
    'logs in by name',
    async () => {
      const phone = await openHome()
      await phone.go('/pagesLogin/account-login/account-login')
      await phone.page.getByPlaceholder('请输入用户的名称或电子邮件地址').fill('demo')
      await phone.page.getByPlaceholder('请输入密码').fill('123456')
      await phone.page.getByRole('button', { name: '登录', exact: true }).click()
      return phone
    },
    '/pages/index/index',
  ],
])('hears at once of what is written to a customer who %s', async (_, arrive, route) => {
  app = await arrive()
  await expect.poll(app.route).toBe(route)
  await expect.poll(() => app.asked('/contact/info')).toHaveLength(1)
  await app.go('/pages/tabbar/user-index')
  // The line takes a moment to open.
  await expect
    .poll(() => {
      // Writes anew in each round, as a message said before the line is open might not be heard.
      write(870001, '在吗')
      return app.top('.count-mark').count()
    })
    .toBeGreaterThan(0)
})

it('keeps its chats when a late profile writes the uid as text', async () => {
  const path = '/customer/getMyProfile'
  app = await openScreen('/pages/user/set', { signedIn: true })
  await app.top('.settings').waitFor()
  await app.control({ force: { path, reply: { status: 1, msg: '', data: { uid: '20001' } } } })
  const release = await app.hold(path)
  // Goods for new customers ask for the profile.
  await app.go('/pages/shop/goods?good_id=14020005')
  await expect.poll(() => app.asked(path)).toHaveLength(2)
  await app.go('/pages/user/chat-list/chat-list')
  await chats().toBe(listed)
  release()
  // By now the stored uid is the text '20001'; a strict comparison with the number 20001 would no
  // longer match, and the chats must not depend on one.
  await expect.poll(async () => (await app.stored('userInfo')).uid).toBe('20001')
  await chats().toBe(listed)
})

it('shows nothing of a customer who is signed out, and then the chats of the next one', async () => {
  await open()
  const expired = { path: '/customer2/getOrderDetail', reply: { status: -1, msg: '' } }
  await app.control({ force: expired })
  await app.go('/pages/orders/viewOrder?id=870001')
  await app.confirm('请重新登录')
  await app.sees('立即登录')
  await app.page.goBack()
  await app.page.goBack()
  await app.sees('没有加载出来')
  expect(await app.top('.message-row').count()).toBe(0)

  await app.tap('重试')
  await app.confirm('当前未登录')
  await app.logIn('新用户')
  await expect.poll(app.route).toBe('/pages/index/index')
  await app.go('/pages/user/chat-list/chat-list')
  // The service chat is the new customer's single one; the five others of the former customer must
  // be gone.
  await chats().toBe('#云澜生活客服')
  expect(await app.top('.message-row').innerText()).toContain('微信用户，您好')
})
