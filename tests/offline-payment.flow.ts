/*
 * Plays a customer who types a sum on a shop's pay screen, hands it to the messenger and then
 * tells the app whether the payment went through. The sums that reach the shop are checked in the
 * messenger and in the requests to `/offline_code/scan`. The answer to the closing question
 * decides whether the customer stays or is led home.
 */
import { expect, it } from 'vitest'
import { openApp } from './app'

const code = '/rule/buyer/a1?type=offlineCodePay&shop_id=1304&shop_name=清泉桶装水'

it('pays a shop what the customer types, also at the second try', async () => {
  const app = await openApp(code, { signedIn: true })
  const type = async (keys: string) => {
    for (const key of keys) await app.page.getByRole('button', { name: key, exact: true }).click()
  }
  await app.sees('清泉桶装水')
  // The first dot becomes `0.` and the second is dropped, so typing 29 next makes 0.29.
  await type('..')
  await app.shown('.top .amount').toBe('¥0.')
  await type('29')
  await app.tap('转账')
  await app.messenger.getByText('转账给清泉桶装水').waitFor()
  await app.messenger.getByText('¥0.29').waitFor()
  await app.answerMessenger('取消')

  await app.confirm('支付完成了吗', '还没有支付')
  await app.shown('.top .amount').toBe('¥0.29')
  // One digit less turns 0.29 into 0.2, which the messenger shows as ¥0.20 and the request carries
  // as '0.2'.
  await app.page.getByLabel('删除').click()
  await app.tap('转账')
  await app.messenger.getByText('¥0.20').waitFor()
  await app.answerMessenger('立即支付')
  await app.confirm('支付完成了吗', '已完成支付')
  // A picture of success is what shops accept, so the customer's word makes none.
  await app.sees('云澜老城')
  expect(await app.asked('/offline_code/scan')).toEqual([
    { shop_id: '1304', money: '0.29' },
    { shop_id: '1304', money: '0.2' },
  ])
})

it('asks about an earlier payment where another sum is to be paid, and stays there', async () => {
  const app = await openApp(code, { signedIn: true })
  const payFive = async () => {
    await app.tap('5')
    await app.tap('转账')
    await app.answerMessenger('立即支付')
    await expect.poll(app.dialog).toContain('支付完成了吗')
  }
  await payFive()
  // A new load before the answer leaves the first payment open. Settling it on arrival keeps the
  // customer here, while the same answer about the second payment leads home.
  await app.page.goto(app.url + code)
  await app.confirm('支付完成了吗', '已完成支付')
  await app.noDialog()
  await payFive()
  await app.answer('已完成支付')
  await app.sees('云澜老城')
  expect(await app.asked('/offline_code/scan')).toHaveLength(2)
})

it('keeps the amount of a customer who has to log in first, and of one whom the shop refuses', async () => {
  const app = await openApp(code)
  await app.sees('转账给店铺')
  await app.tap('0')
  await app.tap('转账')
  // The transfer of 0 went nowhere, so this key is added to it: the screen keeps 08 as typed, and
  // ¥8.00 goes out at the end.
  await app.tap('8')
  await app.tap('转账')
  await app.confirm('当前未登录')
  await app.logIn()
  await app.shown('.top .amount').toBe('¥08')
  await app.control({ force: { path: '/offline_code/scan', reply: { status: 0, msg: '已打烊' } } })
  await app.tap('转账')
  await app.confirm('已打烊')
  await app.tap('转账')
  await app.messenger.getByText('¥8.00').waitFor()
})
