/*
 * Opens the checkout and the errand form while requests fail, and compares their text with that of
 * an undisturbed opening, which openFailing does first. With one refusal per request nothing may
 * be missing. When one path keeps failing, some text must be missing, the button for ordering must
 * not lead to a confirmation, and retrying must bring everything back.
 */
import { describe, expect, it } from 'vitest'
import type { Command } from '../demo/protocol/control'
import { openScreen } from './app'
import { noodles, openCheckout } from './checkout/steps'
import { openFailing } from './missing'

const refused = { reply: { status: 0, msg: '忙' } }

const open = {
  checkout: (control: Command) => openCheckout({ ...noodles, hasCoupon: true, ...control }),
  errand: (control: Command) => openScreen('/pages/rider/form?id=11', { signedIn: true, control }),
}

describe.each(Object.entries(open))('the %s', (_, open) => {
  it('is whole although each request was refused once', async () => {
    const app = await openFailing(open, refused)
    expect(await app.missing()).toEqual([])
    await app.noDialog()
  })
})

it.each<[keyof typeof open, string, button?: string, failure?: object]>([
  ['checkout', '/home/getShopInfo'],
  ['checkout', '/address/getDefault', '立即支付'],
  // Its refusal says that there are no surcharges.
  ['checkout', '/order/getCustomizeFeeCost', '立即支付', { http: 500 }],
  ['checkout', '/order/calculate_price', '立即支付'],
  ['checkout', '/coupon/showUserOrderCoupons'],
  ['errand', '/home/getRunTypeOne'],
  ['errand', '/address/all', '提交订单'],
  ['errand', '/run/calculate_price', '提交订单'],
  ['errand', '/coupon/showUserRunCoupons'],
])(
  'the %s says 重试 in the place of %s, and sends no order without',
  async (name, path, button, failure = refused) => {
    // The 99 repeats outlast the app's own attempts, so the path stays broken until retryAll makes
    // the operator forget the forced replies.
    const app = await openFailing(open[name], { path, ...failure, times: 99 })
    const missing = await app.missing()
    expect(missing).not.toEqual([])
    const isTold = () => app.page.locator('dialog[open]').count()
    // A failure may or may not open a dialog; an open one has to be answered before the button can
    // be tapped.
    if (await isTold()) await app.answer()
    if (button) {
      await app.tap(button)
      await app.settled()
      expect((await app.page.locator('dialog[open]').allInnerTexts()).join()).not.toContain(
        '确定要提交',
      )
      if (await isTold()) await app.answer()
    }
    await app.retryAll()
    expect(await app.missing()).toEqual([])
  },
)
