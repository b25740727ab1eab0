/*
 * Checks when the agreements and the rules of a campaign can be read, before and after signing in,
 * and that their markup fits a phone.
 */
import { expect, it } from 'vitest'
import { openHome, openScreen } from './app'

it('lets a visitor read both agreements before accepting them', async () => {
  const app = await openScreen('/pagesLogin/login/login')
  await app.press('立即登录')
  for (const [name, text] of [
    ['《用户协议》', '二、您的账号'],
    ['《用户隐私协议》', '一、我们收集哪些信息'],
  ]) {
    // Going back has to return to the question of the login, or the second agreement and the
    // button to accept could not be pressed.
    await app.press(name)
    await app.sees(text)
    await app.page.goBack()
  }
  await app.press('同意并继续')
  await app.messenger.getByText('云小澜', { exact: true }).waitFor()
})

it('shows the rules of a campaign to those who sign in, and the home to those who decline', async () => {
  const app = await openHome()
  const rules = '/pagesCommon/common-rule?type=lucky&title=抽奖规则'
  await app.go(rules)
  await app.confirm('当前未登录', '取消')
  await expect.poll(app.route).toBe('/pages/index/index')

  // The second visit shows that declining once doesn't settle the matter, and that signing in
  // leads on to the rules and not to the home.
  await app.go(rules)
  await app.confirm('当前未登录')
  await app.logIn()
  await app.sees('每人有3次免费抽奖机会')
  await app.sees('抽奖规则')
})

it('fits an agreement from a desktop editor to the phone', async () => {
  // The table is wider than the screen, and line breaks stand between the tags. The checks below
  // expect a table under 375 pixels and no `br` made from those line breaks.
  const row = '<tr><td>3公里内</td><td>3元</td></tr>'
  const user_protocol = `<p>配送费</p>\n<table style="width: 900px">\n${row}</table>\n<img src="/icon.svg">`
  const app = await openScreen('/pagesCommon/common-rule?type=user', {
    control: {
      force: { path: '/common/protocolUser', reply: { status: 1, data: { user_protocol } } },
    },
  })
  await app.sees('3公里内')
  const text = app.top('.rich-text')
  expect(await text.locator('br').count()).toBe(0)
  expect(await text.locator('img').getAttribute('loading')).toBe('lazy')
  expect(await text.locator('table').evaluate(table => table.clientWidth)).toBeLessThan(375)
})
