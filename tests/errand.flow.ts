/*
 * Orders five kinds of errand and checks that the price is the same in three places: on the form,
 * as the sum of its breakdown, and in the order that was sent. Each row gives a name, the type
 * whose form is opened, and a function that fills in the form; the steps after that are shared.
 */
import { describe, expect, it } from 'vitest'
import { ordering, type Ordering } from './errands'

describe('an errand', () => {
  it.each<[string, number, (me: Ordering) => Promise<unknown>]>([
    [
      'bought nearby, with a budget and a tip',
      11,
      async me => {
        await me.top('textarea').fill('桂花糕两盒')
        await me.amountOf('商品预算', 12)
        await me.amountOf('小费', 4)
      },
    ],
    [
      'sent by car, with a cake and insurance',
      21,
      async me => {
        await me.takeUsual('收货地址')
        await me.row('物品重量')

        await me.tap('3-8 公斤')
        await me.tap('确定')
        await me.row('配送工具')
        await me.press('小轿车')
        await me.top('.charge-group').getByRole('radio', { name: '蛋糕' }).click()
        await me.top('.charge-group').getByRole('radio', { name: '500元内' }).click()
        await me.top('.switch-field').filter({ hasText: '专人直送' }).click()
      },
    ],
    [
      'fetched from a station',
      32,
      async me => {
        await me.amountOf('小费', 6)
        await me.row('快递站点')
        await me.top('[role=dialog] li').first().click()
        await me.tap('确定')
        for (const [label, text] of [
          ['取件码', '1-1-1001'],
          ['手机尾号', '8000'],
        ]) {
          await me.row(label)
          await me.top('[role=dialog] input').fill(text)
          await me.tap('确定')
        }
      },
    ],
    [
      'printed',
      51,
      async me => {
        await me.chooseFile('简历.pdf')
        await me.top('.stepper').getByLabel('增加').click()
        await me.top('.switch-field').filter({ hasText: '彩色打印' }).click()
      },
    ],
    [
      'of a driver',
      61,
      async me => {
        await me.takeUsual('出发地')
        await me.takeUsual('目的地', '林小满')
      },
    ],
  ])('%s costs what its form shows', async (_, type, fill) => {
    const me = await ordering(type)
    await fill(me)
    // Waits until no newer price is on its way, so the breakdown is compared with the final one.
    const total = await me.total()
    expect(await me.breakdown()).toBe(total)
    await me.submit()
    // The order reaches the records some time after the dialog is confirmed, so its arrival is
    // polled before it is read.
    await expect.poll(() => me.errands().length).toBe(1)
    const [{ sent }] = me.errands()
    // An unreadable price becomes NaN, and toBe counts NaN as equal to NaN, so this check is what
    // rules out two failed readings.
    expect(total).toBeGreaterThan(0)
    expect(Number(sent.client_actual)).toBe(total)
  })
})
