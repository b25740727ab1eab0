import { expect } from 'vitest'
import { errands } from '../demo/errands/records'
import { openScreen, type App, type Visit } from './app'

export type Ordering = Awaited<ReturnType<typeof ordering>>

/** A signed-in customer on the form of one type of errand, which may repeat a stored one. */
export async function ordering(type: number, visit: Visit = {}) {
  const { id } = Object(visit.handed?.again_order)
  const form = `/pages/rider/form?id=${type}${id ? `&of=${id}` : ''}`
  const app = await openScreen(form, { signedIn: true, ...visit })
  const { page, top } = app
  const bar = top('.errand-bar')
  await top('.errand > section').first().waitFor()

  const amount = async (selector: string) =>
    Number(/¥([\d.]+)/.exec((await top(selector).last().innerText()).replace(/\s/g, ''))?.[1])

  /** Waits for the way back to the form, which is there before the browser has gone back to its address. */
  const back = () => expect.poll(app.route).toContain('/pages/rider/form')

  return {
    ...app,
    amount,
    back,
    errands: () => errands(app.operator),
    tapSubmit: () => bar.getByText('提交订单').click(),
    async submit() {
      await bar.getByText('提交订单').click()
      await app.confirm('确定要提交订单吗')
    },
    row: (label: string) => top('.field-row').filter({ hasText: label }).click(),

    /** The total, once no other is on its way. */
    async total() {
      await bar.locator('.total:not(.old)').waitFor()
      return amount('.errand-bar .total')
    },
    async amountOf(label: string, yuan: number) {
      await top('.field-row').filter({ hasText: label }).click()
      await app.press(`¥${yuan}`)
      await app.tap('确认')
    },
    /** Picks the file that is to be printed. */
    async chooseFile(name: string) {
      const chooser = page.waitForEvent('filechooser')
      await top('.field-row').filter({ hasText: '打印文件' }).click()
      const file = { name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF') }
      await (await chooser).setFiles(file)
      await app.sees(name)
    },
    async addParcel(code: string) {
      await app.tap('+ 添加取件物品')
      await app.press('快递站点')
      await app.press('鼓楼快递驿站')
      await app.tap('确定')
      await top('[placeholder=请填写取件码]').fill(code)
      await app.field('手机尾号').fill('8866')
      await app.tap('确认添加')
      await back()
    },
    /** Takes an address from the customer's book. */
    async takeUsual(label: string, person = '林国平') {
      await top('.address-field')
        .filter({ hasText: label })
        .getByText('常用', { exact: true })
        .click()
      await app.tap(person)
      await back()
    },
    async breakdown() {
      await bar.getByText('费用明细').click()
      await page.waitForURL(/detailed/)
      await app.sees('费用合计')
      const sum = await amount('.total')
      await page.goBack()
      await bar.waitFor()
      return sum
    },
  }
}

/** Drags the errands' map to the left by a third of the screen, once it stands still. */
export async function dragMap({ page, linger, top }: App, by = 120) {
  const { mouse } = page
  // The map's code may come later than the name of the place.
  await top('#rider-map').waitFor()
  await top('#rider-map .leaflet-pan-anim').waitFor({ state: 'detached' })
  await mouse.move(200, 160)
  await mouse.down()
  await mouse.move(200 - by, 160, { steps: 5 })
  // A finger that rests before it lifts gives the map no speed of its own.
  await linger(100)
  await mouse.up()
}
