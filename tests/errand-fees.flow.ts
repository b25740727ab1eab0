/*
 * Opens the list of fees, once with lines handed over directly and once from an order form, and
 * checks the sum and the way to the price rules and back. Each way is walked twice, since
 * returning must leave the rules within reach.
 */
import { expect, it } from 'vitest'
import { openScreen } from './app'
import { ordering } from './errands'

const line = (description: string, price: number | string) => ({ description, price, unit: '元' })

it('adds up what an errand costs, and shows the standard as often as it is asked for', async () => {
  const unit = '元，不足一公里的路程也按一公里计算，夜间另外收费'
  const app = await openScreen('/pages/rider/detailed', {
    handed: {
      rider_detail_list: [line('优惠券', -2), line('起步价', 8), line('加重', '1.50')],
      rider_detail_list1: [line('服务小费', 3)],
      fee_rules: { distance: { title: '里程', rules: [{ name: '每公里', p: 1.5, unit }] } },
    },
    control: { set: { 'settings.rule_explain': '夜间&gt;22:00' } },
  })
  const rows = () => app.shown('.screen.top .fee-row')
  // Both lists count, in numbers as well as in text: -2 + 8 + 1.50 + 3 = 10.50.
  await rows().toBe('优惠券-2元,起步价8元,加重1.50元,服务小费3元,费用合计¥10.50')
  await app.sees('夜间>22:00')
  for (const _ of ['once', 'again']) {
    await app.tap('计费标准')
    await rows().toBe(`每公里1.5${unit}`)
    // The long unit must not squeeze the name beside it into several lines.
    expect((await app.top('.fee-row .label').boundingBox())!.height).toBeLessThan(30)
    await app.page.goBack()
    await app.sees('费用合计')
  }

  await app.control({ set: { 'settings.rule_explain': '', 'settings.show_run_fee_rule': 0 } })
  await app.store({ rider_detail_list: [line('优惠券', -5)] })
  await app.page.reload()
  // Only the first list was replaced: -5 + 3 would be -2, but the sum stops at zero.
  await rows().toBe('优惠券-5元,服务小费3元,费用合计¥0.00')
  await expect.poll(() => app.page.getByText(/计费标准|规则说明/).count()).toBe(0)
})

it('shows the price tables of an errand whose fees are not told in words', async () => {
  const app = await ordering(43)
  for (const _ of ['once', 'again']) {
    await app.tap('费用明细')
    await app.tap('计费标准')
    await app.sees('公斤不加价')
    await app.page.goBack()
    await app.sees('费用合计')
    await app.page.goBack()
    await app.settled()
  }

  await app.tap('费用明细')
  for (const _ of ['once', 'again']) {
    await app.sees('费用合计')
    // Both pages are reloaded, and going back still has to work afterwards.
    await app.page.reload()
    await app.tap('计费标准')
    await app.sees('公斤不加价')
    await app.page.reload()
    await app.sees('公斤不加价')
    await app.page.goBack()
  }
})
