/*
 * Follows a remark from its text box to the order that is placed. `openRemark` starts at a priced
 * checkout, opens the box and adds helpers to the app; `orderedRemark` places the order and reads
 * back what was sent. The tests leave the box by button, back step and reload, and the text has to
 * reach the order each time. The last one opens the box without a checkout, where saving must fail
 * visibly.
 */
import { expect, it } from 'vitest'
import { openScreen } from './app'
import { noodles, openCheckout, type Cart } from './checkout/steps'

async function openRemark(more: Partial<Cart> = {}) {
  const app = await openCheckout({ ...noodles, ...more })
  await app.pricedWith({ kind: '0' })
  await app.row('备注留言')
  const box = app.top('textarea')
  await box.waitFor()
  return {
    ...app,
    box,
    holds: (text: string) => expect.poll(() => box.inputValue()).toBe(text),
    own: () => app.shown('.screen.top .phrases .own'),
    async orderedRemark() {
      await app.total().toContain('¥')
      // The order carries its shops as JSON text, and the remark belongs to the first of them.
      return JSON.parse((await app.placed()).shops!)[0].remarks
    },
  }
}

it('sends the remark with the order, and offers its phrases again until they are deleted', async () => {
  const app = await openRemark()
  await app.box.fill('放门口,别敲门')
  await app.tap('不要辣')
  // Seven characters were typed, comma included. The tapped phrase adds a separator and three
  // more, which makes 11.
  await app.sees('11/100个字')
  await app.tap('完成')
  await app.shown('.order-bill').toContain('放门口,别敲门，不要辣')

  await app.row('备注留言')
  await app.holds('放门口,别敲门，不要辣')
  // The typed text is kept as two phrases, split at the comma, which are tapped and deleted singly
  // below. The ready-made 不要辣 is not among them.
  await app.own().toBe('放门口,别敲门')
  // In an empty box a tapped phrase stands alone, without a separator before it.
  await app.box.fill('')
  await app.tap('别敲门')
  await app.holds('别敲门')

  await app.tap('编辑')
  expect(await app.page.getByRole('button', { name: '少放油' }).isDisabled()).toBe(true)
  await app.press('删除放门口')
  expect(await app.stored('historyOrderRemark')).toBe('["别敲门"]')
  await app.press('删除别敲门')
  await app.shown('.quick-phrases header').toBe('快捷输入')
  await app.tap('少放油')
  // Deleting a phrase leaves the box as it was: 别敲门 is still there, and the next phrase is added
  // to it.
  await app.holds('别敲门，少放油')

  // The back button takes the remark along as well.
  await app.page.goBack()
  expect(await app.orderedRemark()).toBe('别敲门，少放油')
})

it('stays with the order while goods are added in the shop', async () => {
  const app = await openRemark({ shop: 1007, goods: [['香脆鸡腿堡', 2]], operator: 'regulars' })
  await app.tap('不要香菜')
  await app.tap('完成')
  await app.tap('去凑单')
  await app.tap('去结算')
  await app.shown('.order-bill').toContain('不要香菜')

  await app.row('备注留言')
  await app.box.fill('不要葱')
  await app.tap('完成')
  await app.shown('.order-bill').toContain('不要葱')
  // The second round through the shop checks that the changed remark is kept, not the first one.
  await app.tap('去凑单')
  await app.tap('去结算')
  await app.shown('.order-bill').toContain('不要葱')
  expect(await app.orderedRemark()).toBe('不要葱')
})

it('keeps what was typed over a reload, and still gets it to the order', async () => {
  const app = await openRemark()
  await app.box.fill('汤和面分开装')
  await app.page.reload()
  await app.holds('汤和面分开装')
  await app.tap('多点葱')
  // A double tap must not go back past the checkout.
  await app.top('.main-button').evaluate((done: HTMLElement) => [done.click(), done.click()])
  await app.shown('.order-bill').toContain('汤和面分开装，多点葱')
  // The draft is emptied once the order has the remark.
  expect(await app.stored('remarkInfo')).toBe('')
  expect(await app.orderedRemark()).toBe('汤和面分开装，多点葱')
})

it('stops at 100 characters, and has no phrases where the operator wants none', async () => {
  const app = await openRemark({ set: { 'settings.order_quick_remark_open': '0' } })
  await app.box.fill('字'.repeat(99))
  // Typed key by key onto 99 characters: the `a` fills the last place and the `b` is dropped.
  await app.box.pressSequentially('ab')
  await app.sees('上限100个字哦')
  await app.sees('100/100个字')
  await app.holds('字'.repeat(99) + 'a')
  expect(await app.top('.quick-phrases').count()).toBe(0)
})

it('says so when a link opened it and there is no order to take the remark', async () => {
  const app = await openScreen('/pages/shop/remark?enable=voice')
  await app.sees('语音留言')
  await app.tap('不要辣')
  await app.tap('完成')
  await app.sees('设置备注失败！')
})
